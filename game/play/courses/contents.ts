import { reasonOf } from '../../kit/http';
import type { Words } from '../../ui';

/** A list that is loaded from the server. While it loads, and after an error, a text is shown in its place. */
export class Contents<T> {
  items: readonly T[] = [];
  /** Text shown in place of the items. */
  words: Words = '正在努力加载中...';
  failed = false;
  private loading = false;
  changed: () => unknown = () => {};

  constructor(
    private readonly ask: () => Promise<readonly T[]>,
    /** Text for an empty list. */
    private readonly empty: Words = '',
  ) {}

  readonly load = async (): Promise<void> => {
    if (this.loading) return;
    this.loading = true;
    this.failed = false;
    this.words = '正在努力加载中...';
    this.changed();
    try {
      this.items = await this.ask();
      this.words = this.empty;
    } catch (error) {
      console.warn('[Contents load]', error);
      this.failed = true;
      this.words = reasonOf(error);
    }
    this.loading = false;
    this.changed();
  };

  readonly instead = (): { words: Words; again?: () => void } => ({
    words: this.words,
    ...(this.failed && { again: () => void this.load() }),
  });
}
