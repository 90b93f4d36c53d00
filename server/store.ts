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
import { Worker } from 'node:worker_threads';
import { chargeRoom, hasRoom } from './fair-use';
import { damageAdvice, isDamaged, isFull, isHeld, kindOf, LONGEST_HOLD, logError } from './errors';
import { Later } from './turns';
import { updates } from './updates';

const fileName = 'school.db';
/** Folder name for a store without a file. Its data is lost when it closes. */
export const IN_MEMORY = ':memory:';

/** Bytes that a field needs besides its text, including its places in indexes. */
const ROW_COST = 10;

/** Milliseconds that a write waits for another program, and milliseconds in which the next writes fail immediately. */
const [SHORT_WAIT, HELD_PAUSE] = [20, 100];

/** Most characters of rows in one answer. */
const LONGEST_ANSWER = 3e6;

/** Milliseconds of writes that share one wait for the disk. After that other requests get a turn. */
const LONGEST_GROUP = 30;

type Value = string | number | null;
type Row = Record<string, Value>;

/** Ends a list of rows at a limit that is ten times what pupils really need. */
export function* limited<Result extends object>(rows: Iterable<Result>): Generator<Result> {
  let length = 0;
  for (const row of rows) {
    for (const value of Object.values(row)) length += String(value).length;
    if (length > LONGEST_ANSWER) return;
    yield row;
  }
}

/** Converts whole numbers, because the driver would store them as floating-point numbers, whose text is "7.0". */
const whole = (value: Value) => (Number.isSafeInteger(value) ? BigInt(value!) : value);

/** Bytes of a data file from which on an update takes so long that somebody might think it hangs. */
const LARGE = 50e6;
/** Kilobytes of the file that are kept in memory, normally and during an update. The operating system caches more. */
const [USUAL_CACHE, UPDATE_CACHE] = [2000, 200_000];

/**
 * Throws if the data file is empty. Somebody has probably copied it from the wrong place, or onto a full disk. Creating
 * a new school would hide that.
 */
function refuseEmpty(file: string): void {
  if (statSync(file, { throwIfNoEntry: false })?.size === 0)
    throw new Error(`${file} is empty. Replace it with a backup, or delete it to start with a new school.`);
}

/**
 * Throws if the data file is a backup that was put beside the remaining files of the data before it. SQLite would write
 * these into the backup and spoil both.
 */
function refuseRest(file: string): void {
  if (!existsSync(file) || !statSync(`${file}-wal`, { throwIfNoEntry: false })?.size) return;
  const head = Buffer.alloc(20);
  const opened = openSync(file, 'r');
  readSync(opened, head);
  closeSync(opened);
  // 1 in a backup, and 2 in a file that was in use.
  if (head[18] === 1)
    throw new Error(
      `${file} is a backup, but ${file}-wal and ${file}-shm belong to older data. Delete these two files and start the app again.`,
    );
}

/**
 * Code of a thread that writes a growing file to the disk, several times a second. Otherwise all of it would be written
 * at its end, and the server's own writes would have to wait.
 */
const writeGrowing = `
  const { fdatasyncSync, openSync } = require('node:fs');
  const { workerData } = require('node:worker_threads');
  let file;
  setInterval(() => {
    try {
      fdatasyncSync((file ??= openSync(workerData, 'r+')));
    } catch {
      // The file doesn't exist yet.
    }
  }, 200);
`;

/** Copies the data as it is at this moment. The server may go on writing. Never overwrites a file. */
export function backup(folder: string, file: string): void {
  const source = path.join(folder, fileName);
  // Otherwise the driver would create the file, and the backup would be empty.
  if (!existsSync(source)) throw new Error(`there is no ${source}`);
  refuseEmpty(source);
  if (existsSync(file)) throw new Error(`${file} already exists`);
  // Writes under another name first, so that a file with the final name is always complete.
  const part = `${file}.part`;
  rmSync(part, { force: true });
  const db = new Database(source, { timeout: 5000 });
  const writer = new Worker(writeGrowing, { eval: true, execArgv: [], workerData: part });
  try {
    db.prepare('vacuum into ?').run(part);
    renameSync(part, file);
  } finally {
    void writer.terminate();
    db.close();
    rmSync(part, { force: true });
  }
}

/**
 * Bytes of the disk that are reserved for the small files that a start needs, so that the server can start on a full
 * disk.
 */
const RESERVE = 1e6;
const reserveOf = (folder: string) => path.join(folder, 'reserve');

/** Called when the server has opened everything. */
export function fillReserve(folder: string): void {
  try {
    writeFileSync(reserveOf(folder), Buffer.alloc(RESERVE));
  } catch {
    // On a full disk, the part that fits is kept.
  }
}

/**
 * Locks a data folder for one server, because a second one would play the same rounds, too. The lock ends with the
 * process, however that ends.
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
    if (kindOf(error) === 5) throw new Error(`The app is already running with the data in ${folder}. ${advice}`);
    throw unusable(file, error);
  }
}

/** Adds advice to an error about damaged data. A damaged page is only noticed when it is read. */
export const explained = (folder: string, error: unknown) =>
  isDamaged(error) ? unusable(path.join(folder, fileName), error) : error;

const unusable = (file: string, error: unknown) =>
  new Error(`${file} can't be used: ${(error as Error).message}. ${adviceOn(error)}`);

class Newer extends Error {}

/**
 * Returns what to do about a data file that can't be opened. It only suggests moving the pupils' data away if nothing
 * else helps.
 */
export function adviceOn(error: unknown): string {
  const { code, message } = error as { code?: string; message: string };
  const kind = kindOf(error);
  if (error instanceof Newer) return 'Start that version instead.';
  if (isFull(error)) return 'Free some disk space and start the app again.';
  if (kind === 5 || kind === 6) return 'Another program is using the file. Close that program first.';
  if (isDamaged(error)) return damageAdvice;
  if (kind === 8 || kind === 14 || /^E(ACCES|PERM|ROFS)$/.test(code ?? '') || /Unable to open/.test(message))
    return 'The user who starts the app needs write access to the file and its folder.';
  return 'The file was not changed.';
}

/** The server's data, in one SQLite file. */
export class Store {
  private readonly db: Database.Database;
  private readonly statements = new Map<string, Database.Statement>();

  /**
   * `isGuest`: another program may be the server of this data, perhaps an earlier version. So the tables aren't
   * updated.
   */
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
      // With "full", data that was confirmed as stored survives a power cut.
      this.db.exec('pragma journal_mode = wal; pragma synchronous = full; pragma foreign_keys = on;');
      // Reads the version inside the transaction, because a second server may be starting with the same folder.
      const isUpdated = this.together(() => {
        const version = Number(this.one('pragma user_version')?.user_version);
        if (version > updates.length) throw new Newer('it was written by a newer version of the app');
        // Writes nothing if there is nothing to update, because data on a full disk can still be read.
        return version < updates.length && !isGuest && this.update(version, isNew ? 0 : statSync(file).size);
      });
      // Printed only after the transaction, because a full disk may only be noticed at its end.
      if (isUpdated) console.log('The data is up to date.');
      this.db.exec(`pragma busy_timeout = ${SHORT_WAIT}`);
    } catch (error) {
      // Deletes the new file, because there is nothing in it yet.
      if (isNew && statSync(file, { throwIfNoEntry: false })?.size === 0) rmSync(file);
      throw unusable(file, error);
    }
  }

  /**
   * Updates the tables inside one transaction, so that an update that is interrupted leaves the file as it was. Returns
   * true if the operator was told to wait.
   */
  private update(version: number, size: number): boolean {
    const isLong = size > LARGE;
    if (isLong)
      console.log(
        `Updating the pupils' data (${(size / 1e9).toFixed(1)} GB). This takes a few minutes and happens only once.`,
      );
    // The larger cache helps, because rows go to many places of the file, which would otherwise be written again and
    // again.
    this.db.exec(`pragma cache_size = -${UPDATE_CACHE}`);
    for (const update of updates.slice(version)) {
      if (typeof update === 'string') this.db.exec(update);
      else update(this);
    }
    this.db.exec(`pragma user_version = ${updates.length}; pragma cache_size = -${USUAL_CACHE}`);
    return isLong;
  }

  /**
   * Until this time all writes fail immediately. Another program has locked the file, and requests that only read
   * mustn't wait for it.
   */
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

  private *rows<Result extends object>(sql: string, ids: Iterable<{ id: number }>): Generator<Result> {
    for (const { id } of ids) yield* this.all<Result>(sql, id);
  }

  /** Yields long rows one at a time, so that other requests get a turn in between. `sql` finds a row by its id. */
  each<Result extends object = Row>(sql: string, ids: Iterable<{ id: number }>): Generator<Result> {
    return limited(this.rows<Result>(sql, ids));
  }

  /** Returns how many rows were changed, and the id of the last one added. */
  run(sql: string, ...values: Value[]): { changes: number; id: number } {
    const run = () => this.statement(sql).run(values.map(whole));
    // Always uses a transaction. Otherwise the driver would leave the statement open if another program has locked the
    // file, and no later transaction could end.
    const { changes, lastInsertRowid } = this.db.inTransaction ? run() : this.together(run);
    return { changes, id: Number(lastInsertRowid) };
  }

  /** Adds a row. Returns its id, or `undefined` if there already is a row with the same unique fields. */
  add(table: string, row: Row): number | undefined {
    const fields = Object.keys(row);
    const places = fields.map(() => '?').join();
    const { changes, id } = this.run(
      `insert into ${table} (${fields.join()}) values (${places}) on conflict do nothing`,
      ...Object.values(row),
    );
    return changes ? id : undefined;
  }

  /**
   * Adds a row that a pupil has sent, or somebody without a login. All of it counts towards their share of the disk.
   */
  addOwn(table: string, row: Row & { userId: number | null }): number | undefined {
    const owner = row.userId ?? 0;
    if (!hasRoom(owner)) throw new Later();
    const id = this.add(table, row);
    // Counts the row only after it was stored, because a write that is held up is tried again many times.
    let size = 0;
    for (const value of Object.values(row)) size += Buffer.byteLength(String(value)) + ROW_COST;
    if (id !== undefined) chargeRoom(owner, size);
    return id;
  }

  /** Runs `work` in a transaction: all of it is stored, or nothing. */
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
      // If the disk is full, the transaction has already ended.
      if (this.db.inTransaction) this.db.exec(rollback);
      throw error;
    }
  }

  private queue: (() => () => void)[] = [];
  private waiting?: NodeJS.Timeout;

  /**
   * Batches writes, so that hundreds of them share one wait for the disk. `within`: milliseconds that this write may
   * wait for others. Resolves when the data is stored.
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
          if (!this.db.inTransaction) throw new Error('a write has ended the transaction that it shares with others');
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
      // The disk is probably full, and nothing was stored. So the writes are tried one by one.
      answers = queue.map((write) => write());
      logError('store: could not write several requests together', error);
    }
    for (const answer of answers) answer();
  }

  close(): void {
    this.heldUntil = 0;
    this.db.exec('pragma busy_timeout = 5000');
    this.writeQueue(true);
    // Writes everything into the data file itself, so that a copy of it is complete.
    this.db.exec('pragma wal_checkpoint(truncate)');
    this.db.close();
  }
}
