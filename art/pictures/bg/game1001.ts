/*
 * Builds a barn from plain rectangles, with a rice sheaf, a ladder and a basket on top.
 */
import { group, line, picture, rect } from '../../draw';
import { scene } from '../../draw/landscape';

/**
 * One path for all the gaps between wall boards, 120 apart from -240 to 2160. They run down to
 * 790, but the floor drawn later covers them from 640.
 */
const boards = Array.from({ length: 21 }, (_, i) => `M${i * 120 - 240} 0V790`).join('');

/**
 * The window depends on its order: frame, sky, meadow, then the bar across both.
 */
export default {
  /** Inside a barn, with a window to the meadow. */
  game1001: scene(
    rect(-240, 0, 2400, 1080, 0, '#FBEBD0') +
      line(boards, '#F0D9B2', 8) +
      rect(1390, 270, 260, 220, 30, '#C98A4B') +
      rect(1410, 290, 220, 180, 16, '#DDF0FB') +
      rect(1410, 400, 220, 70, 16, '#AEDB90') +
      rect(1514, 290, 12, 180, 0, '#C98A4B') +
      rect(-240, 640, 2400, 440, 0, '#E9C58D') +
      rect(-240, 640, 2400, 12, 0, '#F7DDB2') +
      rect(-240, 800, 2400, 280, 0, '#C98A4B') +
      rect(-240, 800, 2400, 12, 0, '#E0AC72') +
      group(picture('sheaf-of-rice'), 120, 440, 7) +
      group(picture('ladder'), 260, 330, 10) +
      group(picture('basket'), 1680, 560, 6),
  ),
};
