/** Error for too much work at once. The same request will succeed later, and phones keep their results until then. */
export class Later extends Error {}

interface Options {
  /** Returns whether nobody waits for the result any more. Its turn then goes to the next one. */
  isGone?: () => boolean;
  /**
   * True for a further part of work that has already begun. It comes before everything else of the same user, and is
   * never refused.
   */
  isPart?: boolean;
}

interface Wish extends Options {
  begin(): Promise<void>;
  drop(why: Error): void;
}

/**
 * Lets users take turns at something that only a few can have at once. So a user with many requests doesn't hold up the
 * others.
 */
export class Turns<Who> {
  /** Waiting requests by user. The user who has had no turn for longest comes first. */
  private readonly lines = new Map<Who, Wish[]>();
  private running = 0;

  /**
   * `most`: requests that each user may have waiting. `atOnce`: requests that run at the same time. `rest`: called
   * before each turn. `order`: sorts the waiting users before each turn, if another order than that of `lines` should
   * decide.
   */
  constructor(
    private readonly most = Infinity,
    private readonly atOnce = 1,
    private readonly rest?: () => Promise<void> | undefined,
    private readonly order?: (waiting: Who[]) => Who[],
  ) {}

  isWaiting = (who: Who): boolean => Boolean(this.lines.get(who)?.length);

  /** Runs `work` when its turn has come. The next one begins when it is done. */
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
    const { lines, order } = this;
    if (order) for (const [who, own] of lines) if (!own.length) lines.delete(who);
    for (const who of order?.([...lines.keys()]) ?? lines.keys()) {
      const own = lines.get(who)!;
      for (let wish = own.shift(); wish; wish = own.shift()) {
        if (wish.isGone?.()) {
          wish.drop(new Later());
          continue;
        }
        // Puts the user last, even if they have nothing left, so that users who haven't had a turn for long come first.
        lines.delete(who);
        lines.set(who, own);
        return wish;
      }
    }
    lines.clear();
    return undefined;
  }
}
