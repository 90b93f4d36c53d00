import { mkdtempSync, readdirSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, test } from 'vitest';
import { Clips } from './clips';

test('the cache keeps to its limit, and a clip that made way is made again', async () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'clips-'));
  const limit = 12_000;
  let clips = new Clips({ folder, secret: 'x', limit });
  const names = ['四十四', '五十五', '六十六'].map((text) => path.basename(clips.address('CN', 'medium', text, 1)));
  const first = await clips.get(names[0]!);
  expect(await clips.get(names[1]!)).toBeDefined();
  clips.close();

  // The next start knows the files of the last one.
  clips = new Clips({ folder, secret: 'x', limit });
  expect(await clips.get(names[2]!)).toBeDefined();
  const size = () => readdirSync(folder).reduce((sum, name) => sum + statSync(path.join(folder, name)).size, 0);
  await expect.poll(size).toBeLessThanOrEqual(limit);
  expect(readdirSync(folder)).toHaveLength(2);
  expect(await clips.get(names[0]!)).toEqual(first);
  clips.close();
  rmSync(folder, { recursive: true });
});

test('pupils take turns: a long list of one holds up nobody else', async () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'clips-'));
  const clips = new Clips({ folder, secret: 'x' });
  const ask = (text: string, pupil: number) => clips.get(path.basename(clips.address('CN', 'medium', text, pupil)));
  const spoken: string[] = [];
  const note = (name: string, clip: Promise<unknown>) => clip.then((mp3) => void (mp3 && spoken.push(name)));
  const long = Array.from({ length: 12 }, (_, i) => note('long', ask('一二三四五六七八九十'.repeat(3) + i, 1)));
  await Promise.all([...long, note('short', ask('五', 2)), note('same', ask('五', 3))]);
  expect(spoken).toHaveLength(14);
  expect(spoken.indexOf('short')).toBeLessThan(4);
  expect(spoken.indexOf('same')).toBeLessThan(5);
  clips.close();
  rmSync(folder, { recursive: true });
});
