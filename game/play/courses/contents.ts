import { reasonOf } from '../../kit/http';
import type { Words } from '../../ui';

/** A list that comes from the server: until it is there, and when it can't come, there are words in its place. */
export class Contents<T> {
  items: readonly T[] = [];
  /** Shown in place of the items. */
  words: Words = '正在努力加载中...';
  failed = false;
  private loading = false;
  changed: () => unknown = () => {};

  constructor(
    private readonly ask: () => Promise<readonly T[]>,
    /** Where there is nothing in the list. */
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
