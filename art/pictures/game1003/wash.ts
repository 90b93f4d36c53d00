/*
 * Draws the elephant, the pig, the butterfly and the mud and water around them. The three mud
 * pictures are one blot, turned by 0, 130 and 240 degrees about its middle, so a change to its
 * circles shows in all three.
 */
import { circle, group, line, path, sticker, svg } from '../../draw';
import { feeling } from '../../figures/faces';

/** A splash of mud with a few drops around it. */
const blot = (turn: number) =>
  svg(
    100,
    96,
    group(
      [
        [-16, -8, 22],
        [14, -12, 22],
        [20, 14, 18],
        [-6, 18, 20],
        [-28, 14, 12],
        [38, -30, 6],
        [-38, -28, 5],
      ]
        .map(([x, y, r]) => circle(x!, y!, r!, '#7A4B22'))
        .join('') + line('M-22 -12Q-14 -22 -2 -20', '#A9713C', 7),
      50,
      48,
      1,
      turn,
    ),
  );

/**
 * The bubble gets its opacity by text replacement at the end of the circle's tag, so it depends on
 * circle closing its tag with a slash. If that text weren't found, the bubble would be solid
 * white.
 */
export default {
  elephant: sticker('elephant', { size: 440, rim: 1.4 }),
  ...feeling('pig', 'pig', { size: 210, flip: true }),
  butterfly: sticker('butterfly', { size: 150 }),
  'mud-1': blot(0),
  'mud-2': blot(130),
  'mud-3': blot(240),
  drop: svg(40, 52, path('M20 3Q36 26 36 34A16 16 0 0 1 4 34Q4 26 20 3Z', '#3D9BD6') + circle(14, 34, 5, '#DDF0FB')),
  bubble: svg(
    90,
    90,
    circle(45, 45, 42, '#fff').replace('/>', ' opacity=".75"/>') + line('M24 40Q28 24 44 22', '#8FD3EE', 7),
  ),
  puddle: svg(
    440,
    130,
    path('M8 76Q20 20 120 24Q180 -4 250 18Q360 10 420 50Q450 110 330 118Q140 138 60 116Q10 110 8 76Z', '#7A4B22') +
      line('M70 62Q130 44 190 50M250 92q40 8 80 -4', '#A9713C', 10),
  ),
  /** Waves around the feet in the water. */
  ripple: svg(
    560,
    90,
    path('M6 46Q60 16 140 30T300 24T430 30T554 46Q540 88 280 88T6 46Z', '#8FD3EE') +
      line('M10 44Q60 16 140 30T300 24T430 30T550 44', '#DDF3FC', 10),
  ),
};
