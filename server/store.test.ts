/*
 * Runs the store on real files in temporary folders and brings about the troubles a data file can
 * have: no space, a lock held by another connection, damaged or empty contents, and leftovers of
 * an older database. The tests check both the error and what remains afterwards, because a failed
 * call must neither lose rows that were reported as written nor leave files behind.
 */
import Database from 'libsql';
import { copyFileSync, mkdirSync, mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, test } from 'vitest';
import { adviceOn, backup, Store } from './store';
import { patiently } from './errors';

test('writes on a full disk fail without losing earlier ones, and succeed again once there is space', async () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'store-'));
  const store = new Store(folder);
  // SQLite refuses to let the file grow beyond this number of pages, which has the same effect as
  // a full disk. With its default pages of 4096 bytes, 80 pages are about 328 kB, while the 200
  // records below hold 600 kB.
  const room = (pages: number) => store.all(`pragma max_page_count = ${pages}`);
  const write = () =>
    store.grouped(() => store.add('visits', { gameName: '', record: 'x'.repeat(3000), createdate: '' }));
  room(80);
  const writes = await Promise.allSettled(Array.from({ length: 200 }, write));
  const failed = writes.filter((result) => result.status === 'rejected');
  expect(failed.length).toBeGreaterThan(50);
  for (const { reason } of failed) expect(String(reason)).toContain('full');
  const count = () => store.one('select count(*) as count from visits')!.count;
  const kept = writes.length - failed.length;
  // Each write that was reported as done must have its row, and no rejected one may have left any.
  expect(count()).toBe(kept);
  room(8000);
  await write();
  expect(count()).toBe(kept + 1);

  // A copy can be made while the server runs, and never overwrites a file.
  const copy = path.join(folder, 'copy/school.db');
  mkdirSync(path.dirname(copy));
  backup(folder, copy);
  expect(() => backup(folder, copy)).toThrow('exists');
  // A store opens school.db in the folder it is given, so the copy needs that name to be opened
  // here.
  const other = new Store(path.dirname(copy));
  expect(other.one('select count(*) as count from visits')!.count).toBe(kept + 1);
  other.close();
  store.close();
});

test('while another program locks the data file, reads work, and retried writes aren’t lost', async () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'store-'));
  const store = new Store(folder);
  const other = new Database(path.join(folder, 'school.db'));
  const write = () => store.run(`insert into settings values ('a', 'b')`);
  // This takes the write lock at once, before anything is written, and holds it until the commit
  // below.
  other.exec('begin immediate');
  const began = performance.now();
  // Nobody tries this write again, but it mustn't hold up later ones.
  expect(() => store.run('delete from notices')).toThrow('locked');
  // The next writes fail immediately, without waiting.
  for (let i = 0; i < 1000; i++) expect(write).toThrow('locked');
  // Writes that fail use nothing of a pupil's share, however often they are tried.
  const visit = { userId: 1, gameName: '', record: 'x'.repeat(1e7), createdate: '' };
  for (let i = 0; i < 5; i++) expect(() => store.addOwn('visits', visit)).toThrow('locked');
  const writes = [patiently(write), store.grouped(() => store.add('schools', { name: '' }))];
  // The pauses give the two waiting writes at least 200 ms in which they could run. The reads in
  // between must answer and still find no school.
  for (let i = 0; i < 10; i++) {
    expect(store.all('select * from schools')).toEqual([]);
    await new Promise((resolve) => setTimeout(resolve, 20));
  }
  // If each of the thousand writes had waited, this would have taken twenty seconds.
  expect(performance.now() - began).toBeLessThan(10_000);
  // The lock has to go before the writes are awaited, or they could never finish.
  other.exec('commit');
  await Promise.all(writes);
  expect(store.all('select val from settings')).toHaveLength(1);
  expect(store.all('select id from schools')).toHaveLength(1);
  for (const one of [other, store]) one.close();
});

test('a failed backup leaves no file, and an empty data file is refused', () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'store-'));
  const file = path.join(folder, 'copy.db');
  // These bytes don't begin with SQLite's file header, so they can't be read as a database.
  writeFileSync(path.join(folder, 'school.db'), 'x'.repeat(5000));
  expect(() => backup(folder, file)).toThrow();
  writeFileSync(path.join(folder, 'school.db'), '');
  expect(() => backup(folder, file)).toThrow('is empty');
  expect(() => new Store(folder)).toThrow('is empty');
  // Neither a partial copy nor a WAL file may remain.
  expect(readdirSync(folder)).toEqual(['school.db']);
});

test('if the data file can’t be opened but isn’t damaged, the advice doesn’t suggest replacing it', () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'store-'));
  const store = new Store(folder);
  store.run('pragma user_version = 99');
  store.close();
  expect(() => new Store(folder)).toThrow('Start that version instead');
  // SQLite's extended codes keep the general code in their lowest byte: 4874 is 19 * 256 + 10, an
  // I/O error, and 1544 is 6 * 256 + 8, a read-only database.
  const full = Object.assign(new Error('disk I/O error'), { code: 'SQLITE_IOERR_SHMSIZE', rawCode: 4874 });
  const readOnly = Object.assign(new Error('attempt to write a readonly database'), { rawCode: 1544 });
  expect([full, readOnly].map(adviceOn).join()).not.toMatch(/move|backup/i);
});

test('a restored backup isn’t opened next to old WAL files, and the error names the files to delete', () => {
  const before = mkdtempSync(path.join(tmpdir(), 'before-'));
  const folder = mkdtempSync(path.join(tmpdir(), 'store-'));
  const store = new Store(before);
  store.add('schools', { name: 'A' });
  backup(before, path.join(folder, 'school.db'));
  // B is written after the backup, so only the old WAL could bring it into the restored file.
  store.add('schools', { name: 'B' });
  const rest = ['school.db-wal', 'school.db-shm'];
  // The files must be copied while the store is open, because SQLite normally deletes them when
  // the last connection closes.
  for (const name of rest) copyFileSync(path.join(before, name), path.join(folder, name));
  store.close();
  // The second attempt also shows that the first refusal deleted neither file.
  for (const name of rest) expect(() => new Store(folder)).toThrow(path.join(folder, name));
  for (const name of rest) rmSync(path.join(folder, name));
  const restored = new Store(folder);
  expect(restored.all('select name from schools')).toEqual([{ name: 'A' }]);
  restored.close();
});
