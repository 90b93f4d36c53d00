// Reads the frame animations. The default export of each file contains several of them by name.
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { near } from '../../art/draw/near';
import type { Timeline } from '../../art/types';
import { listBelow } from '../run';
import { root } from './files';

const folder = path.join(root, 'art/animations');

/** Rounds numbers to two decimals, because every page loads the index and a screen can't show more precision. */
const short = (timeline: Timeline): Timeline =>
  JSON.parse(
    JSON.stringify(timeline, (_, value) => (typeof value === 'number' ? Math.round(value * 100) / 100 : value)),
  );

export async function readAnimations(pictures: ReadonlySet<string>): Promise<Record<string, Timeline>> {
  const anis: Record<string, Timeline> = {};
  for (const file of listBelow(folder).sort()) {
    if (!file.endsWith('.ts')) continue;
    const made = (await import(pathToFileURL(path.join(folder, file)).href)) as { default: Record<string, Timeline> };
    for (const [name, timeline] of Object.entries(made.default)) {
      const address = `${path.dirname(file)}/${name}`;
      if (address in anis) throw new Error(`two animations are called ${address}`);
      for (const { picture, at } of timeline.parts.flatMap(({ keys }) => keys)) {
        if (at > timeline.ms)
          throw new Error(`the animation ${address} ends at ${timeline.ms} ms, before its key at ${at}`);
        if (picture && !pictures.has(picture))
          throw new Error(`the animation ${address} shows ${picture}, which doesn't exist${near(picture, pictures)}`);
      }
      anis[address] = short(timeline);
    }
  }
  return anis;
}
