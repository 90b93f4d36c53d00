// Pictures for the end of a round. They load during the round, so first screens don't wait for them.
import { readFileSync } from 'node:fs';
import path from 'node:path';
import { sticker } from '../../../draw';

/** Draws one of the group's pictures at another width, because a stretched picture would be blurred. */
function enlarged(name: string, width: number): string {
  const svg = readFileSync(path.join(import.meta.dirname, '..', `${name}.svg`), 'utf8');
  const [, wide, high] = /width="(\d+)" height="(\d+)"/.exec(svg)!;
  return svg.replace(
    /width="\d+" height="\d+"/,
    `width="${width}" height="${Math.round((Number(high) / Number(wide)) * width)}"`,
  );
}

export default {
  'large-star-on': enlarged('star-on', 376),
  'large-star-off': enlarged('star-off-paper', 300),
  'large-mascot-cheer': enlarged('mascot-cheer', 500),
  'large-mascot-happy': enlarged('mascot-happy', 460),
  'large-mascot-oops': enlarged('mascot-oops', 460),
  'large-mascot-think': enlarged('mascot-think', 430),
  chick: sticker('hatching-chick', { size: 140 }),
  rabbit: sticker('rabbit', { size: 150 }),
};
