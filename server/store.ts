import Database from 'libsql';
import {
  closeSync,
  existsSync,
  mkdirSync,
  openSync,
  readSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import path from 'node:path';
import { chargeRoom, hasRoom } from './shares';
import { damageAdvice, isDamaged, isFull, isHeld, kindOf, LONGEST_HOLD, noteTrouble } from './trouble';
import { Later } from './turns';
import { updates } from './updates';

const fileName = 'school.db';
/** A store without a file: what it holds goes with it. */
export const IN_MEMORY = ':memory:';

/** What a field takes besides its text, places in lists included. */
const ROW_COST = 10;

/** Milliseconds that a write waits for another program, and how long the next one leaves it alone. */
const [SHORT_WAIT, HELD_PAUSE] = [20, 100];

/** Characters of rows. */
const LONGEST_ANSWER = 3e6;

/** Milliseconds of writes that share one wait for the disk; then others come in between. */
const LONGEST_GROUP = 30;

type Value = string | number | null;
type Row = Record<string, Value>;

/** The driver takes every number for a real one, and the text of that is "7.0". */
const whole = (value: Value) => (Number.isSafeInteger(value) ? BigInt(value!) : value);

/** From this size on an update takes so long that somebody might think it hangs. */
const LARGE = 50e6;
/** Kilobytes of the file that are kept in memory; the system keeps more of it. */
const [USUAL_CACHE, UPDATE_CACHE] = [2000, 200_000];

/** Somebody has copied it from where there was nothing, or onto a full disk: a new school in its place would hide that. */
function refuseEmpty(file: string): void {
  if (statSync(file, { throwIfNoEntry: false })?.size === 0)
    throw new Error(`${file} is empty. Put a backup in its place, or delete it to start with a new school.`);
}

/** What the last file has left would be written into a backup that was put beside it, and spoil both. */
function refuseRest(file: string): void {
  if (!existsSync(file) || !statSync(`${file}-wal`, { throwIfNoEntry: false })?.size) return;
  const head = Buffer.alloc(20);
  const opened = openSync(file, 'r');
  readSync(opened, head);
  closeSync(opened);
  // 2 in a file that was in use.
  if (head[18] === 1)
    throw new Error(
      `${file} is a backup, but ${file}-wal and ${file}-shm belong to the data before it. Delete these two and start again.`,
    );
}

/** A copy of the data as it is at this moment; the server may go on writing. Never writes over a file. */
export function backup(folder: string, file: string): void {
  const source = path.join(folder, fileName);
  // It would be made, and an empty backup with it.
  if (!existsSync(source)) throw new Error(`there is no ${source}`);
  refuseEmpty(source);
  if (existsSync(file)) throw new Error(`${file} exists already`);
  // What has its name is whole.
  const part = `${file}.part`;
  rmSync(part, { force: true });
  const db = new Database(source, { timeout: 5000 });
  try {
    db.prepare('vacuum into ?').run(part);
    renameSync(part, file);
  } finally {
    db.close();
    rmSync(part, { force: true });
  }
}

/** So much of the disk is kept free for the small files that a start needs: a full one holds no server back. */
const RESERVE = 1e6;
const reserveOf = (folder: string) => path.join(folder, 'reserve');

/** Called when the server has everything open. */
export function fillReserve(folder: string): void {
  try {
    writeFileSync(reserveOf(folder), Buffer.alloc(RESERVE));
  } catch {
    // What fits is kept.
  }
}

/**
 * Keeps a data folder for one server: a second one would play the same rounds beside it. The lock goes with its process,
 * however that ends.
 */
export function claim(folder: string, advice = 'Set DATA_DIR to use another folder.'): { free(): void } {
  const file = path.join(folder, 'server.lock');
  const lock = (): Database.Database => {
    // A server that has just been stopped may need a moment.
    const db = new Database(file, { timeout: 2000 });
    try {
      db.exec('begin exclusive');
      return db;
    } catch (error) {
      db.close();
      throw error;
    }
  };
  const locked = (): Database.Database => {
    try {
      return lock();
    } catch (error) {
      if (!isFull(error) || !existsSync(reserveOf(folder))) throw error;
      rmSync(reserveOf(folder));
      return lock();
    }
  };
  try {
    mkdirSync(folder, { recursive: true });
    const db = locked();
    rmSync(reserveOf(folder), { force: true });
    return { free: () => db.close() };
  } catch (error) {
    if (kindOf(error) === 5) throw new Error(`The app is running already with the data in ${folder}. ${advice}`);
    throw unusable(file, error);
  }
}

/** A damaged page shows only when it is read. */
export const explained = (folder: string, error: unknown) =>
  isDamaged(error) ? unusable(path.join(folder, fileName), error) : error;

const unusable = (file: string, error: unknown) =>
  new Error(`${file} can't be used: ${(error as Error).message}. ${adviceOn(error)}`);

class Newer extends Error {}

/** What to do about a data file that can't be opened. The pupils' data is only moved away when nothing else helps. */
export function adviceOn(error: unknown): string {
  const { code, message } = error as { code?: string; message: string };
  const kind = kindOf(error);
  if (error instanceof Newer) return 'Start it with that version.';
  if (isFull(error)) return 'Make room on the disk and start again.';
  if (kind === 5 || kind === 6) return 'Another program is using it: end that one first.';
  if (isDamaged(error)) return damageAdvice;
  if (kind === 8 || kind === 14 || /^E(ACCES|PERM|ROFS)$/.test(code ?? '') || /Unable to open/.test(message))
    return 'The user who starts the app must be allowed to write to it and to its folder.';
  return 'Nothing in it was changed.';
}

/** The server's data: one SQLite file. */
export class Store {
  private readonly db: Database.Database;
  private readonly statements = new Map<string, Database.Statement>();

  /** `isGuest`: another program may be the data's server, perhaps an earlier version; it stays as that one knows it. */
  constructor(
    readonly folder: string,
    { isGuest = false } = {},
  ) {
    const file = folder === IN_MEMORY ? folder : path.join(folder, fileName);
    const isNew = !existsSync(file);
    refuseEmpty(file);
    refuseRest(file);
    try {
      if (folder !== IN_MEMORY) mkdirSync(folder, { recursive: true });
      this.db = new Database(file, { timeout: 5000 });
      // FULL: an answered write also survives a power cut.
      this.db.exec('pragma journal_mode = wal; pragma synchronous = full; pragma foreign_keys = on;');
      // Read inside: a second server may be starting on the same folder.
      const isUpdated = this.together(() => {
        const version = Number(this.one('pragma user_version')?.user_version);
        if (version > updates.length) throw new Newer('a newer version of the app made it');
        // A full disk takes nothing, but may still be read.
        return version < updates.length && !isGuest && this.update(version, isNew ? 0 : statSync(file).size);
      });
      // Only now: a full disk shows at the end.
      if (isUpdated) console.log('The data is up to date.');
      this.db.exec(`pragma busy_timeout = ${SHORT_WAIT}`);
    } catch (error) {
      // Nothing is in it yet.
      if (isNew && statSync(file, { throwIfNoEntry: false })?.size === 0) rmSync(file);
      throw unusable(file, error);
    }
  }

  /** Inside one transaction: who ends it on the way finds the file as it was. True if somebody was told to wait. */
  private update(version: number, size: number): boolean {
    const isLong = size > LARGE;
    if (isLong)
      console.log(
        `The pupils' data (${(size / 1e9).toFixed(1)} GB) is brought up to date. That takes a few minutes, once.`,
      );
    // Rows go to many places, each of which would be written again and again.
    this.db.exec(`pragma cache_size = -${UPDATE_CACHE}`);
    for (const update of updates.slice(version)) {
      if (typeof update === 'string') this.db.exec(update);
      else update(this);
    }
    this.db.exec(`pragma user_version = ${updates.length}; pragma cache_size = -${USUAL_CACHE}`);
    return isLong;
  }

  /** Until then nothing is written: another program has the file, and whoever only reads must not wait for it. */
  private heldUntil = 0;
  private heldSince = 0;

  private begin(): void {
    if (performance.now() < this.heldUntil) throw Object.assign(new Error('database is locked'), { rawCode: 5 });
    try {
      this.db.exec('begin immediate');
      this.heldSince = 0;
    } catch (error) {
      if (isHeld(error)) {
        this.heldSince ||= performance.now();
        this.heldUntil = performance.now() + HELD_PAUSE;
      }
      throw error;
    }
  }

  private statement(sql: string): Database.Statement {
    let statement = this.statements.get(sql);
    if (!statement) this.statements.set(sql, (statement = this.db.prepare(sql)));
    return statement;
  }

  one<Result extends object = Row>(sql: string, ...values: Value[]): Result | undefined {
    return this.all<Result>(sql, ...values)[0];
  }

  all<Result extends object = Row>(sql: string, ...values: Value[]): Result[] {
    return this.statement(sql).all(values.map(whole)) as Result[];
  }

  /**
   * Long rows of one answer, one after the other: others may come in between. Pupils' real ones together have a tenth of
   * what it may hold; what is beyond that stays away. `sql` finds one by its id.
   */
  *each<Result extends object = Row>(sql: string, ids: Iterable<{ id: number }>): Generator<Result> {
    let length = 0;
    for (const { id } of ids) {
      const row = this.one<Result>(sql, id);
      for (const value of Object.values(row ?? {})) length += String(value).length;
      if (length > LONGEST_ANSWER) return;
      if (row) yield row;
    }
  }

  /** How many rows were changed, and the id of the last one added. */
  run(sql: string, ...values: Value[]): { changes: number; id: number } {
    const run = () => this.statement(sql).run(values.map(whole));
    // Never without a transaction: where another program has the file, the driver would leave the statement open, and no
    // later transaction could end.
    const { changes, lastInsertRowid } = this.db.inTransaction ? run() : this.together(run);
    return { changes, id: Number(lastInsertRowid) };
  }

  /** Adds a row from a record; gives its id, or nothing when a row with the same unique fields stands there. */
  add(table: string, row: Row): number | undefined {
    const fields = Object.keys(row);
    const places = fields.map(() => '?').join();
    const { changes, id } = this.run(
      `insert into ${table} (${fields.join()}) values (${places}) on conflict do nothing`,
      ...Object.values(row),
    );
    return changes ? id : undefined;
  }

  /** Adds a row that a pupil, or somebody without a login, has sent: all of it counts in their share of the disk. */
  addOwn(table: string, row: Row & { userId: number | null }): number | undefined {
    const owner = row.userId ?? 0;
    if (!hasRoom(owner)) throw new Later();
    const id = this.add(table, row);
    // Only what is there now: a write that is held up is tried again many times.
    let size = 0;
    for (const value of Object.values(row)) size += Buffer.byteLength(String(value)) + ROW_COST;
    if (id !== undefined) chargeRoom(owner, size);
    return id;
  }

  /** All of it or nothing. */
  together<Result>(work: () => Result): Result {
    const isInside = this.db.inTransaction;
    const [commit, rollback] = isInside
      ? ['release inner', 'rollback to inner; release inner']
      : ['commit', 'rollback'];
    if (isInside) this.db.exec('savepoint inner');
    else this.begin();
    try {
      const result = work();
      this.db.exec(commit);
      return result;
    } catch (error) {
      // A full disk has ended the transaction already.
      if (this.db.inTransaction) this.db.exec(rollback);
      throw error;
    }
  }

  private queue: (() => () => void)[] = [];
  private waiting?: NodeJS.Timeout;

  /**
   * For writes that come by the hundred: those of one moment share the wait for the disk. `within`: milliseconds that
   * this one may wait for others. Resolves when it's there.
   */
  grouped<Result>(work: () => Result, within = 0): Promise<Result> {
    return new Promise((resolve, reject) => {
      this.queue.push(() => {
        try {
          const result = this.together(work);
          return () => resolve(result);
        } catch (error) {
          return () => reject(error);
        }
      });
      if (!within) setImmediate(() => this.writeQueue());
      else this.waiting ??= setTimeout(() => this.writeQueue(), within);
    });
  }

  private writeQueue(isLast = false) {
    clearTimeout(this.waiting);
    this.waiting = undefined;
    const queue = this.queue.splice(0);
    if (!queue.length) return;
    let answers: (() => void)[] = [];
    const end = isLast ? Infinity : performance.now() + LONGEST_GROUP;
    try {
      this.together(() => {
        for (const write of queue) {
          answers.push(write());
          if (!this.db.inTransaction) throw new Error('a write has ended the transaction of all');
          if (performance.now() > end) break;
        }
      });
      const others = queue.slice(answers.length);
      this.queue.unshift(...others);
      if (others.length) setImmediate(() => this.writeQueue());
    } catch (error) {
      if (isHeld(error) && !isLast && performance.now() - this.heldSince < LONGEST_HOLD) {
        this.queue.unshift(...queue);
        this.waiting ??= setTimeout(() => this.writeQueue(), HELD_PAUSE);
        return;
      }
      // A full disk, most likely: nobody's write is there.
      answers = queue.map((write) => write());
      noteTrouble('store: written one by one', error);
    }
    for (const answer of answers) answer();
  }

  close(): void {
    this.heldUntil = 0;
    this.db.exec('pragma busy_timeout = 5000');
    this.writeQueue(true);
    // A copy of the data file then has everything in it.
    this.db.exec('pragma wal_checkpoint(truncate)');
    this.db.close();
  }
}
