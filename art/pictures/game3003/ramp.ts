import { circle, cutOut, path, rect, sticker, svg } from '../../draw';
import { feeling } from '../../figures/faces';
import { tokens } from '../../tokens';

const { white, paperEdge } = tokens.color;

/** A parcel on the lorry, with its own ribbon and sign. */
const load = (ribbon: string, sign: string) =>
  cutOut(
    84,
    74,
    rect(8, 8, 68, 58, 9, '#B9793C') +
      rect(8, 8, 68, 52, 9, '#E0A361') +
      rect(34, 8, 16, 52, 0, ribbon) +
      rect(22, 20, 40, 28, 6, white) +
      path(sign, ribbon),
    undefined,
    5,
  );

/** The open lorry, which shows its load. Its wheels are separate pictures, so that the body can move on its springs. */
const lorry =
  rect(170, 150, 436, 34, 10, '#41506A') +
  rect(186, 122, 420, 34, 8, '#C98A4B') +
  rect(186, 122, 420, 12, 6, '#E3B071') +
  rect(590, 62, 20, 94, 8, '#C98A4B') +
  path('M30 184V104Q30 92 38 84L74 34Q82 24 96 24H170Q184 24 184 38V184Z', '#F47B3B') +
  path('M56 100L88 50Q92 44 100 44H126V100Z', '#8FD3EE') +
  rect(138, 44, 32, 56, 6, '#8FD3EE') +
  rect(30, 146, 154, 38, 6, '#D9602A') +
  rect(18, 160, 60, 24, 10, '#41506A') +
  circle(48, 130, 13, '#FFE08A');

export default {
  /** A parcel from the front, with an empty label. */
  parcel: svg(
    230,
    200,
    rect(2, 8, 226, 192, 24, '#B9C7D4') +
      rect(0, 0, 230, 194, 24, '#fff') +
      rect(9, 9, 212, 176, 16, '#B9793C') +
      rect(9, 9, 212, 164, 16, '#E0A361') +
      rect(94, 9, 42, 164, 0, '#C98A4B') +
      rect(24, 62, 182, 88, 16, paperEdge) +
      rect(24, 58, 182, 86, 16, white),
  ),
  /** An empty place for a parcel. */
  empty: svg(
    230,
    200,
    '<rect x="16" y="22" width="198" height="158" rx="20" fill="#E9D2A8" stroke="#D8B67C" stroke-width="6" stroke-dasharray="20 14"/>',
  ),
  lorry: cutOut(640, 210, lorry),
  wheel: svg(
    100,
    100,
    circle(50, 50, 48, '#fff') +
      circle(50, 50, 40, '#27324A') +
      circle(50, 50, 21, '#D5DDE8') +
      rect(46, 33, 8, 34, 3, '#7C8BA1') +
      rect(33, 46, 34, 8, 3, '#7C8BA1'),
  ),
  'load-1': load('#E2483D', 'M42 44L31 33Q30 25 37 25Q41 25 42 29Q43 25 47 25Q54 25 53 33Z'),
  'load-2': load('#2E86D1', 'M42 23L46 31L54 32L48 38L50 46L42 42L34 46L36 38L30 32L38 31Z'),
  'load-3': load('#3C9A4E', 'M42 24Q56 26 54 44Q38 48 32 38Q34 26 42 24Z'),
  'load-4': load('#8B5FC7', 'M30 34L42 24L54 34L50 34V45H34V34Z'),
  ...feeling('kangaroo', 'kangaroo', { size: 210, rim: 1.6 }),
  joey: sticker('kangaroo', { size: 90, rim: 1.8 }),
};
