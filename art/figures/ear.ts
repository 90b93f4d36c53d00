import { circle, group, line } from '../draw';
import { icons } from '../icons';
import { tokens } from '../tokens';

/** Returns the sign for "listen": an ear on a blue disc. Without the disc it looks like a 9 beside numbers. */
export const heard = (x: number, y: number, radius: number): string => {
  const scale = radius / 27;
  const ear = group(line(icons.ear, tokens.color.ink, 4), x - 24.5 * scale, y - 24 * scale, scale);
  return circle(x, y, radius, tokens.color.skyBright) + ear;
};
