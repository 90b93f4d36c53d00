/** Too much at once: the same request will succeed later. Phones keep their results until then. */
export class Later extends Error {}

interface Options {
  /** Nobody waits for it any more: its turn goes to the next one. */
  isGone?: () => boolean;
  /** Goes on with something that was let in: it comes before all else of the same one, and is never turned away. */
  isPart?: boolean;
}

interface Wish extends Options {
  begin(): Promise<void>;
  drop(why: Error): void;
}

/** For what all need and only some can have at once: they take turns, so that many wishes of one hold up no other. */
export class Turns<Who> {
  /** Who has had no turn for longest stands first. */
  private readonly lines = new Map<Who, Wish[]>();
  private running = 0;

  /** `most`: wishes that each one may have waiting; `rest`: before each turn. */
  constructor(
    private readonly most = Infinity,
    private readonly atOnce = 1,
    private readonly rest?: () => Promise<void> | undefined,
  ) {}

  isWaiting = (who: Who): boolean => Boolean(this.lines.get(who)?.length);

  /** Does it when its turn has come. The next one's comes when it is done. */
  take<Result>(who: Who, work: () => Result | Promise<Result>, options: Options = {}): Promise<Result> {
    return new Promise((resolve, reject) => {
      const own = this.lines.get(who) ?? [];
      if (!options.isPart && own.length >= this.most) throw new Later();
      const begin = async () => {
        try {
          resolve(await work());
        } catch (error) {
          reject(error);
        }
      };
      own.splice(options.isPart ? 0 : own.length, 0, { ...options, begin, drop: reject });
      this.lines.set(who, own);
      if (this.running < this.atOnce) void this.serve();
    });
  }

  private async serve(): Promise<void> {
    this.running++;
    await this.rest?.();
    for (let wish = this.next(); wish; wish = this.next()) {
      await wish.begin();
      await this.rest?.();
    }
    this.running--;
  }

  private next(): Wish | undefined {
    for (const [who, own] of this.lines) {
      const wish = own.shift();
      if (!wish) continue;
      // To the end of the row, also with nothing left: who hasn't had a turn for long comes first.
      this.lines.delete(who);
      this.lines.set(who, own);
      if (!wish.isGone?.()) return wish;
      wish.drop(new Later());
    }
    this.lines.clear();
    return undefined;
  }
}
