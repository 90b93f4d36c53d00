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
  private isByRank = false;

  /**
   * `most`: requests that each user may have waiting. `atOnce`: requests that run at the same time. `rest`: called
   * before each turn. `rank`: see `draw`.
   */
  constructor(
    private readonly most = Infinity,
    private readonly atOnce = 1,
    private readonly rest?: () => Promise<void> | undefined,
    private readonly rank?: (who: Who) => number,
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
    for (const [who, own] of this.rank ? this.draw(this.rank) : this.lines)
      for (let wish = own.shift(); wish; wish = own.shift()) {
        if (wish.isGone?.()) {
          wish.drop(new Later());
          continue;
        }
        // Puts the user last, even if they have nothing left, so that users who haven't had a turn for long come first.
        this.lines.delete(who);
        this.lines.set(who, own);
        return wish;
      }
    this.lines.clear();
    return undefined;
  }

  /**
   * Returns the users who are waiting, for a queue in which anybody can invent users. Every other turn goes to a user with
   * the lowest rank. Everything else is random, so that nobody can be kept out by requests that came earlier.
   */
  private draw(rank: (who: Who) => number): [Who, Wish[]][] {
    for (const [who, own] of this.lines) if (!own.length) this.lines.delete(who);
    this.isByRank = !this.isByRank;
    const places = new Map([...this.lines.keys()].map((who) => [who, Math.random() + (this.isByRank ? rank(who) : 0)]));
    return [...this.lines].sort(([one], [other]) => places.get(one)! - places.get(other)!);
  }
}
