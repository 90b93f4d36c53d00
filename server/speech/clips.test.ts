import { mkdtempSync, readdirSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, test } from 'vitest';
import { Clips } from './clips';

test('the cache keeps to its limit, and a clip that made way is made again', async () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'clips-'));
  const limit = 12_000;
  let clips = new Clips({ folder, secret: 'x', limit });
  const names = ['四十四', '五十五', '六十六'].map((text) => path.basename(clips.address('CN', 'medium', text)));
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
