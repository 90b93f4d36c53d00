/*
 * Runs one `Clips` with the real speaker process on a temporary folder. The first test covers
 * eviction and a restart on the same folder, the second the turns between pupils. Both share the
 * cache, so their texts differ.
 */
import { mkdtempSync, readdirSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { Clips } from './clips';

const folder = mkdtempSync(path.join(tmpdir(), 'clips-'));
const LIMIT = 12_000;
const clips = new Clips({ folder, secret: 'x', limit: LIMIT });
/**
 * `get` expects only the file name, without the route before it.
 */
const ask = (text: string, pupil = 1, isGone?: () => boolean) =>
  clips.get(path.basename(clips.address('CN', 'medium', text, pupil)), isGone);
afterAll(() => clips.close());

test('the clip cache stays within its size limit, and a deleted clip is created again on request', async () => {
  const first = await ask('四十四');
  for (const text of ['五十五', '六十六']) expect(await ask(text)).toBeDefined();
  const size = () => readdirSync(folder).reduce((sum, name) => sum + statSync(path.join(folder, name)).size, 0);
  // Evicted files are deleted without waiting, so the folder may be too big for a moment.
  await expect.poll(size).toBeLessThanOrEqual(LIMIT);
  expect(readdirSync(folder)).toHaveLength(2);
  expect(await ask('四十四')).toEqual(first);
  // The next start finds the files of the last one, and deletes those of an earlier version.
  writeFileSync(path.join(folder, `${'a'.repeat(32)}.mp3`), 'old');
  // With half the limit only one clip fits. The old file goes because its name lacks the current
  // ending.
  new Clips({ folder, secret: 'x', limit: LIMIT / 2 });
  await expect.poll(() => readdirSync(folder)).toHaveLength(1);
  expect(readdirSync(folder)[0]).not.toMatch(/^a+\.mp3$/);
});

test('one pupil’s long list of clips doesn’t delay others, and cancelled requests create no clips', async () => {
  const spoken: string[] = [];
  const note = (name: string, clip: Promise<unknown>) => clip.then(() => spoken.push(name));
  const long = Array.from({ length: 12 }, (_, i) => note('long', ask('一二三四五六七八九十'.repeat(3) + i)));
  // These reject when their turn comes, without reaching the speaker.
  const left = Promise.allSettled(Array.from({ length: 1000 }, (_, i) => ask(`${i}`, 4, () => true)));
  await Promise.all([...long, note('short', ask('五', 2)), note('same', ask('五', 3))]);
  expect(spoken).toHaveLength(14);
  expect((await left).every(({ status }) => status === 'rejected')).toBe(true);
  expect(spoken.indexOf('short')).toBeLessThan(4);
  // The file name leaves out the pupil, so this request shares its clip with 'short'.
  expect(spoken.indexOf('same')).toBeLessThan(5);
});
