import { circle, group, line } from '../draw';
import { icons } from '../icons';
import { tokens } from '../tokens';

/** "Listen": an ear on a blue disc. Alone, it reads as a 9 beside numbers. */
export const heard = (x: number, y: number, radius: number): string => {
  const scale = radius / 27;
  const ear = group(line(icons.ear, tokens.color.ink, 4), x - 24.5 * scale, y - 24 * scale, scale);
  return circle(x, y, radius, tokens.color.skyBright) + ear;
};
