// Switches, clocks, and the progress of a round.
import { readFileSync } from 'node:fs';
import path from 'node:path';
import { bead, circle, fadedBead, group, hollowBead, line, path as shape, rect, star, svg, text } from '../../draw';
import { tokens } from '../../tokens';
import { lock } from './levels/beads';

const { color, night } = tokens;

const toggle = (
  rail: string,
  border: string,
  x: number,
  style: Parameters<typeof bead>[2],
  sign: string,
  ink: string,
) =>
  svg(
    176,
    84,
    rect(2, 12, 172, 60, 30, rail, `stroke="${border}" stroke-width="4"`) +
      group(bead(104, 72, style) + line(sign, ink, 8), x, 6),
  );
const tick = 'M38 35L49 46L67 25';

const clock = (fill: string) =>
  svg(
    58,
    58,
    line('M10 16L18 9M48 16L40 9', fill, 7) +
      circle(29, 32, 22, fill) +
      circle(29, 32, 15, '#fff') +
      line('M29 23V33L35 36', color.ink, 5),
  );

/** The seals in the size in which they are stamped onto a whole screen. */
const seal = (name: string) =>
  readFileSync(path.join(import.meta.dirname, `mark-${name}.svg`), 'utf8').replace(
    'width="100" height="100"',
    'width="240" height="240"',
  );

/** One bead for each question, on the rod at the bottom. The current one is larger. */
const step = (body: string) => svg(52, 34, body);
const stepNow = (fill: string) => svg(68, 46, hollowBead(68, 46, fill, color.gold, 3));

/** Larger beads for the rod along which the mascot walks, with the flag at its end. */
const bigStep = (body: string) => svg(70, 46, body);
const flag = svg(
  60,
  112,
  rect(2, 0, 10, 112, 5, color.wood) +
    shape('M14 6h42l-14 18l14 18h-42z', color.gold, `stroke="${color.gold}" stroke-width="5" stroke-linejoin="round"`),
);

/**
 * A bead on its rod, which drops during the countdown. It is drawn larger than the 200 pixels at which it is shown,
 * because it grows.
 */
const count = (digit: string, style: 'white' | 'gold', size: number, ink: string) =>
  svg(
    300,
    300,
    rect(89, 0, 22, 200, 0, color.wood) +
      rect(89, 0, 7, 200, 0, color.woodLight) +
      group(bead(196, 140, style, { light: false }) + text(digit, 98, 65, size, ink), 2, 30),
    '0 0 200 200',
  );

export default {
  'rod-steps-paper': svg(48, 8, rect(0, 0, 48, 8, 4, color.wood)),
  'rod-steps-night': svg(48, 8, rect(0, 0, 48, 8, 4, night.rod)),

  'toggle-on': toggle(color.rightBright, color.right, 72, 'gold', tick, color.ink),
  'toggle-off': toggle('#DCCBAC', '#B49D74', 0, 'white', 'M42 35H62', color.inkSoft),
  'toggle-on-disabled': toggle(color.disabledFace, color.disabledEdge, 72, fadedBead, tick, '#94866C'),
  'toggle-off-disabled': toggle(color.disabledFace, color.disabledEdge, 0, fadedBead, 'M42 35H62', '#94866C'),
  'check-on': svg(64, 64, rect(0, 0, 64, 64, 18, color.right) + line('M16 33L28 45L48 21', '#fff', 8)),
  'check-off': svg(64, 64, rect(2, 2, 60, 60, 16, '#fff', `stroke="${color.paperEdge}" stroke-width="4"`)),

  clock: clock(color.gold),
  'clock-hurry': clock(color.wrongBright),

  'step-right': step(bead(52, 34, 'gold', { light: false })),
  'step-wrong': step(bead(52, 34, 'white', { light: false }) + line('M19 9L33 23M33 9L19 23', color.wrong, 6)),
  'step-now-paper': stepNow('#fff'),
  'step-now-night': stepNow(night.ground),
  'step-open-paper': step(hollowBead(52, 34, '#FBF1E0', '#C9AE80', 2)),
  'step-open-night': step(hollowBead(52, 34, night.beadEmpty, night.beadEmptyLine, 2)),

  'trail-right': bigStep(bead(70, 46, 'gold', { light: false })),
  'trail-wrong': bigStep(bead(70, 46, 'white', { light: false }) + line('M27 13L43 29M43 13L27 29', color.wrong, 6)),
  'trail-now': svg(80, 52, hollowBead(80, 52, night.ground, color.gold, 6)),
  'trail-open': bigStep(hollowBead(70, 46, night.beadEmpty, night.beadEmptyLine, 4)),
  'trail-flag': flag,

  'rod-count': svg(33, 48, rect(0, 0, 33, 48, 0, color.wood) + rect(0, 0, 10.5, 48, 0, color.woodLight)),
  'count-3': count('3', 'white', 104, '#5A6E86'),
  'count-2': count('2', 'white', 104, '#5A6E86'),
  'count-1': count('1', 'gold', 122, color.ink),

  // The bar of the time left for stars, with borders of 14 pixels at both ends.
  'bar-rail': svg(64, 33, rect(2.5, 2.5, 59, 28, 14, '#fff', `stroke="${color.wood}" stroke-width="5"`)),
  'bar-fill': svg(40, 20, rect(0, 0, 40, 20, 10, color.rightBright)),
  'bar-bead': svg(92, 64, bead(92, 64)),

  'seal-right': seal('right'),
  'seal-wrong': seal('wrong'),

  lock: svg(64, 64, lock(0, 0, 1.333, '#94805B', '#EFE4D0')),
  /** The empty place for a star on a gold bead. */
  'star-slot': svg(100, 104, star('#E29A0A')),
  badge: svg(60, 60, circle(30, 30, 30, '#fff') + circle(30, 30, 25, color.wrong)),
  info: svg(100, 100, circle(50, 50, 49, '#fff') + circle(50, 50, 42, color.sky) + text('i', 50, 50, 64, '#fff')),
};
