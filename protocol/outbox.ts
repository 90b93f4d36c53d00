import { errFailed, errIsLogout, errOk } from './operations';
import { recordIn } from './storage';

/**
 * Session storage key of the logged-in pupil's user id. The shell writes it, so that pages know whose results they
 * send. Another tab may belong to another pupil.
 */
export const pupilKey = 'pupilId';

/** Session storage key of the tile that the pupil has opened, by its address. Stars are counted for this tile. */
export const tileKey = 'tile';

/** Key of the phone's id, by which teachers can distinguish the phones in a room. */
export const deviceKey = 'devceUuid';

/** A result for the server. Its `timestamp` (end of the round or paper) keeps the server from storing it twice. */
export type ResultRecord = { timestamp: number } & Record<string, unknown>;

interface Waiting {
  path: string;
  record: ResultRecord;
  refused?: number;
}

/** Whether a result was stored or refused, and when, in milliseconds since 1970. */
export interface Outcome {
  isRefused: boolean;
  at: number;
}

export interface OutboxOptions<Reply extends { err?: number }> {
  storage: Pick<Storage, 'getItem' | 'setItem'>;
  /** Returns the logged-in pupil's user id. Results of other pupils wait until these log in again. */
  pupil: () => string | number | null | undefined;
  /** Deletes something less important from a full storage. Returns `false` if there is nothing to delete. */
  makeRoom?: () => boolean;
  /** Sends a result. Rejects if there was no reply. */
  send: (path: string, record: ResultRecord) => Promise<Reply>;
  /** Called when the server has stored a result, or has refused it too often. */
  onDone?: (path: string, record: ResultRecord) => void;
}

/** Name of the channel through which tabs tell each other which pages are still open. */
const ROUNDS = 'rounds';
/** Milliseconds within which an open page replies on this channel. */
const WORD = 500;

/** Number of refusals after which a result is dropped. Errors on the server don't count as refusals. */
const MAX_REFUSED = 5;
/** Number of results whose outcome is remembered. */
const MAX_OUTCOMES = 50;

/**
 * Stores results until the server has them. Each result is stored before it is sent. Waiting ones are sent again with
 * the next result and when the app starts.
 */
export class Outbox<Reply extends { err?: number }> {
  private flushing?: Promise<boolean>;
  /** Results that are being sent, by their names. */
  private readonly sending = new Map<string, Promise<Reply>>();
  /** Results that didn't fit into the storage. */
  private readonly unwritten = new Map<string, Waiting[]>();
  private readonly page = `${Date.now()}-${Math.random()}`;
  /** Current state of the page's own round. */
  private round?: Waiting;
  private line?: BroadcastChannel;

  constructor(private readonly options: OutboxOptions<Reply>) {}

  /** Stores a result without sending it. Also works for a pupil whose login has ended. */
  keep(path: string, record: ResultRecord, pupil = this.options.pupil()): void {
    const key = keyOf(pupil);
    if (!key) return;
    const kept = { path, record };
    // A result that is sent again keeps its place, so that results reach the server in their order. It also keeps the
    // number of refusals, because a refused result would otherwise be sent for ever.
    this.change(key, (list) =>
      list.some((one) => same(one, path, record))
        ? list.map((one) => (same(one, path, record) ? { ...one, ...kept } : one))
        : [...list, kept],
    );
  }

  /**
   * Stores the state of an unfinished round. If the page is closed, this becomes the round's result. Without a record,
   * the stored state is deleted, because the round has ended.
   */
  begin(path?: string, record?: ResultRecord): void {
    this.round = record && { path: path!, record };
    const key = this.key();
    if (!key) return;
    const { [this.page]: before, ...others } = this.begun(key);
    if (!before && !record) return;
    this.answer();
    this.write(`${key}:begun`, record ? { ...others, [this.page]: { path, record } } : others);
  }

  /**
   * Called when the pupil leaves the round. Its current state is sent as its result. Rejects if the result has to wait.
   */
  async leave(): Promise<void> {
    const { round } = this;
    this.begin();
    if (round) await this.send(round.path, round.record);
  }

  /**
   * Called when the app starts. Rounds whose pages were closed count with the answers given so far. Rounds that are
   * still open in other tabs are left alone.
   */
  async closeBegun(): Promise<void> {
    const pupil = this.options.pupil();
    const key = keyOf(pupil);
    const found = key ? Object.keys(this.begun(key)) : [];
    if (!key || !found.length) return;
    const open = await openPages();
    const rounds = Object.entries(this.begun(key)).filter(([page]) => found.includes(page) && !open.has(page));
    for (const [, { path, record }] of rounds) this.keep(path, { ...record, unRead: 'T' }, pupil);
    // If the storage is full, the rounds stay stored as unfinished.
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

  /** Returns the unfinished rounds by page. */
  private begun(key: string): Record<string, Waiting> {
    try {
      const rounds = JSON.parse(this.options.storage.getItem(`${key}:begun`) || '{}') as Record<string, Waiting>;
      // Earlier versions stored only one round.
      return 'record' in rounds ? { before: rounds as unknown as Waiting } : rounds;
    } catch {
      return {};
    }
  }

  /**
   * Stores and sends a result. Resolves with the server's reply. If there is none, the promise rejects and the result
   * waits.
   */
  async send(path: string, record: ResultRecord): Promise<Reply> {
    this.keep(path, record);
    const key = this.key();
    const reply = await this.deliver(key, path, record);
    void this.flush();
    return reply;
  }

  /** Sends waiting results, oldest first. Resolves to `false` as soon as one gets no reply. Never rejects. */
  flush(): Promise<boolean> {
    return (this.flushing ??= this.sendWaiting().finally(() => (this.flushing = undefined)));
  }

  /** Returns the logged-in pupil's results that the server doesn't have yet, oldest first. */
  waiting(path: string): ResultRecord[] {
    const key = this.key();
    return key ? this.read(key).flatMap((one) => (one.path === path ? [one.record] : [])) : [];
  }

  /**
   * Returns what became of the logged-in pupil's latest results, by their timestamps. It is read from the storage,
   * because another page may have sent them.
   */
  outcomes(path: string): Map<number, Outcome> {
    const key = this.key();
    const known = Object.entries(key ? this.ended(key) : {});
    return new Map(
      known.flatMap(([name, outcome]) => {
        const [to, timestamp] = name.split(' ');
        return to === path ? [[Number(timestamp), outcome]] : [];
      }),
    );
  }

  private ended(key: string): Record<string, Outcome> {
    return recordIn(this.options.storage.getItem(`${key}:ended`)) as Record<string, Outcome>;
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
      // Reads the list again each time, because new results may have been added.
      const next = this.read(key).find((one) => !tried.has(nameOf(one)));
      if (!next) return true;
      tried.add(nameOf(next));
      // Another pupil has logged in in the meantime.
      if (this.key() !== key) return false;
      try {
        // Waits for a result that is already being sent, so that later ones don't overtake it.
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
      // Another page may have removed the result meanwhile.
      let isDone = err === errOk;
      this.change(key, (list) =>
        list.flatMap((one) => {
          if (!same(one, path, record)) return [one];
          const refused = (one.refused ?? 0) + 1;
          isDone = err === errOk || refused >= MAX_REFUSED;
          return isDone ? [] : [{ ...one, refused }];
        }),
      );
      if (isDone) {
        const outcome: Outcome = { isRefused: err !== errOk, at: Date.now() };
        const latest = Object.entries(this.ended(key)).slice(1 - MAX_OUTCOMES);
        this.write(`${key}:ended`, Object.fromEntries([...latest, [nameOf({ path, record }), outcome]]));
        this.options.onDone?.(path, record);
      }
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

  /** Reads the list before changing it, because the shell and the pages share it. */
  private change(key: string, edit: (list: Waiting[]) => Waiting[]): void {
    const list = edit(this.read(key));
    const stored = this.stored(key);
    this.unwritten.delete(key);
    while (!this.write(key, list)) {
      if (this.options.makeRoom?.()) continue;
      // If the storage is full, new results are kept in memory as long as the page is open. Only these, because others
      // write to the storage too.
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

/** Returns all pages with an unfinished round, in any tab. */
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
