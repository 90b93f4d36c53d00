import { errFailed, errIsLogout, errOk } from './operations';

/**
 * The shell keeps the logged-in pupil's user id here (session storage), so that pages know whose results they send.
 * Another tab may belong to another pupil.
 */
export const pupilKey = 'pupilId';

/** And here through which tile the pupil came (its address): its stars are won there. */
export const tileKey = 'tile';

/** And the phone's id, by which teachers tell the phones of a room apart. */
export const deviceKey = 'devceUuid';

/** A result on its way to the server. Its `timestamp` (end of the round or paper) keeps it single there. */
export type ResultRecord = { timestamp: number } & Record<string, unknown>;

interface Waiting {
  path: string;
  record: ResultRecord;
  refused?: number;
}

export interface OutboxOptions<Reply extends { err?: number }> {
  storage: Pick<Storage, 'getItem' | 'setItem'>;
  /** The logged-in pupil's user id. Another pupil's results stay until that pupil is back. */
  pupil: () => string | number | null | undefined;
  /** Takes something less important away from a full storage; false when there is nothing. */
  makeRoom?: () => boolean;
  /** Rejects when no answer came. */
  send: (path: string, record: ResultRecord) => Promise<Reply>;
  /** Called when the server has a result, or has refused it too often. */
  onDone?: (path: string, record: ResultRecord) => void;
}

/** Here pages tell each other, from tab to tab, that their rounds go on. */
const ROUNDS = 'rounds';
/** A page that is open says so within this time. */
const WORD = 500;

/** So often the server may refuse a result before we give it up; a server in trouble refuses nothing. */
const MAX_REFUSED = 5;

/**
 * Keeps results until the server has them: a result is stored before it is sent, and goes out again with the next one
 * and at the next start.
 */
export class Outbox<Reply extends { err?: number }> {
  private flushing?: Promise<boolean>;
  /** What is under way, by its name. */
  private readonly sending = new Map<string, Promise<Reply>>();
  /** What the storage had no room for. */
  private readonly unwritten = new Map<string, Waiting[]>();
  private readonly page = `${Date.now()}-${Math.random()}`;
  /** The page's own round, as it stands. */
  private round?: Waiting;
  private line?: BroadcastChannel;

  constructor(private readonly options: OutboxOptions<Reply>) {}

  /** Only stores it, also for a pupil whose login has ended meanwhile. */
  keep(path: string, record: ResultRecord, pupil = this.options.pupil()): void {
    const key = keyOf(pupil);
    if (!key) return;
    const kept = { path, record };
    // One that is tried again keeps its place: it must not come in after what was done later.
    this.change(key, (list) =>
      list.some((one) => same(one, path, record))
        ? list.map((one) => (same(one, path, record) ? kept : one))
        : [...list, kept],
    );
  }

  /** How a round stands that isn't over. If its page ends before it does, this is its result; without a record it has ended. */
  begin(path?: string, record?: ResultRecord): void {
    this.round = record && { path: path!, record };
    const key = this.key();
    if (!key) return;
    const { [this.page]: before, ...others } = this.begun(key);
    if (!before && !record) return;
    this.answer();
    this.write(`${key}:begun`, record ? { ...others, [this.page]: { path, record } } : others);
  }

  /** The pupil leaves the round: it counts as it stands. Rejects when the result has to wait. */
  async leave(): Promise<void> {
    const { round } = this;
    this.begin();
    if (round) await this.send(round.path, round.record);
  }

  /** At the app's start: rounds that were cut off count with what was answered. Those in other tabs go on. */
  async closeBegun(): Promise<void> {
    const pupil = this.options.pupil();
    const key = keyOf(pupil);
    const found = key ? Object.keys(this.begun(key)) : [];
    if (!key || !found.length) return;
    const open = await openPages();
    const rounds = Object.entries(this.begun(key)).filter(([page]) => found.includes(page) && !open.has(page));
    for (const [, { path, record }] of rounds) this.keep(path, record, pupil);
    // With a full storage they stay where they are.
    const list = this.stored(key);
    if (!rounds.every(([, round]) => includes(list, round))) return;
    const closed = new Set(rounds.map(([page]) => page));
    this.write(
      `${key}:begun`,
      Object.fromEntries(Object.entries(this.begun(key)).filter(([page]) => !closed.has(page))),
    );
  }

  private answer(): void {
    if (this.line || !globalThis.BroadcastChannel) return;
    const line = (this.line = new BroadcastChannel(ROUNDS));
    line.onmessage = ({ data }) => data === 'who' && line.postMessage(this.page);
  }

  /** By their pages. */
  private begun(key: string): Record<string, Waiting> {
    try {
      const rounds = JSON.parse(this.options.storage.getItem(`${key}:begun`) || '{}') as Record<string, Waiting>;
      // Earlier versions kept one.
      return 'record' in rounds ? { before: rounds as unknown as Waiting } : rounds;
    } catch {
      return {};
    }
  }

  /** Resolves with the server's answer; rejects when there was none, and then the result waits. */
  async send(path: string, record: ResultRecord): Promise<Reply> {
    this.keep(path, record);
    const key = this.key();
    const reply = await this.deliver(key, path, record);
    void this.flush();
    return reply;
  }

  /** Sends what waits, oldest first, until one gets no answer: then it resolves with false. Never rejects. */
  flush(): Promise<boolean> {
    return (this.flushing ??= this.sendWaiting().finally(() => (this.flushing = undefined)));
  }

  /** The logged-in pupil's records that the server doesn't have yet, oldest first. */
  waiting(path: string): ResultRecord[] {
    const key = this.key();
    return key ? this.read(key).flatMap((one) => (one.path === path ? [one.record] : [])) : [];
  }

  get size(): number {
    const key = this.key();
    return key ? this.read(key).length : 0;
  }

  private async sendWaiting(): Promise<boolean> {
    const key = this.key();
    if (!key) return false;
    const tried = new Set<string>();
    for (;;) {
      // What is kept meanwhile comes behind.
      const next = this.read(key).find((one) => !tried.has(nameOf(one)));
      if (!next) return true;
      tried.add(nameOf(next));
      // Somebody else has logged in meanwhile.
      if (this.key() !== key) return false;
      try {
        // What was done later must not overtake one that is under way.
        const { err } = await (this.sending.get(nameOf(next)) ?? this.deliver(key, next.path, next.record));
        if (err === errIsLogout) return false;
      } catch {
        return false;
      }
    }
  }

  private deliver(key: string | undefined, path: string, record: ResultRecord): Promise<Reply> {
    const name = nameOf({ path, record });
    const answer = this.ask(key, path, record).finally(() => {
      if (this.sending.get(name) === answer) this.sending.delete(name);
    });
    this.sending.set(name, answer);
    return answer;
  }

  private async ask(key: string | undefined, path: string, record: ResultRecord): Promise<Reply> {
    const reply = await this.options.send(path, { ...record, sentAt: Date.now() });
    const { err = errOk } = reply;
    if (key && err !== errIsLogout && err !== errFailed) {
      let isDone = false;
      this.change(key, (list) =>
        list.flatMap((one) => {
          if (!same(one, path, record)) return [one];
          const refused = (one.refused ?? 0) + 1;
          isDone = err === errOk || refused >= MAX_REFUSED;
          return isDone ? [] : [{ ...one, refused }];
        }),
      );
      if (isDone) this.options.onDone?.(path, record);
    }
    return reply;
  }

  private key(): string | undefined {
    return keyOf(this.options.pupil());
  }

  private read(key: string): Waiting[] {
    const stored = this.stored(key);
    return [...stored, ...(this.unwritten.get(key) ?? []).filter((one) => !includes(stored, one))];
  }

  private stored(key: string): Waiting[] {
    try {
      const list: unknown = JSON.parse(this.options.storage.getItem(key) || '[]');
      return Array.isArray(list) ? (list as Waiting[]) : [];
    } catch {
      return [];
    }
  }

  /** Reads first: shell and page share the list. */
  private change(key: string, edit: (list: Waiting[]) => Waiting[]): void {
    const list = edit(this.read(key));
    const stored = this.stored(key);
    this.unwritten.delete(key);
    while (!this.write(key, list)) {
      if (this.options.makeRoom?.()) continue;
      // Storage full: what is new is kept as long as the page is there, and only that: others write there, too.
      this.unwritten.set(
        key,
        list.filter((one) => !includes(stored, one)),
      );
      this.write(
        key,
        list.filter((one) => includes(stored, one)),
      );
      return;
    }
  }

  private write(key: string, value: unknown): boolean {
    try {
      this.options.storage.setItem(key, JSON.stringify(value));
      return true;
    } catch (error) {
      console.warn('[Outbox]', error);
      return false;
    }
  }
}

/** Pages in which a round has begun, in whichever tab. */
async function openPages(): Promise<Set<unknown>> {
  const pages = new Set<unknown>();
  if (!globalThis.BroadcastChannel) return pages;
  const line = new BroadcastChannel(ROUNDS);
  line.onmessage = ({ data }) => void pages.add(data);
  line.postMessage('who');
  await new Promise((resolve) => setTimeout(resolve, WORD));
  line.close();
  return pages;
}

const keyOf = (pupil: string | number | null | undefined) => (pupil ? `outbox:${pupil}` : undefined);

const includes = (list: readonly Waiting[], { path, record }: Waiting) => list.some((one) => same(one, path, record));

const nameOf = ({ path, record }: Waiting) => `${path} ${record.timestamp}`;

const same = (one: Waiting, path: string, record: ResultRecord) => nameOf(one) === nameOf({ path, record });
