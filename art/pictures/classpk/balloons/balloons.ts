/*
 * Builds the pictures for a balloon contest between a blue and a red team, as strings that are
 * made once when the module loads. Both balloons come from one function, which takes the team's
 * colours and a row of signs for the white band, so the teams differ in shape as well as colour.
 * The basket is a separate picture without team colours, and the sash for it brings them in.
 */
import { circle, cutOut, group, line, path, rect, sticker, svg } from '../../../draw';
import { teams, type TeamLook } from '../../../games/contest';
import { tokens } from '../../../tokens';

const { color } = tokens;
/**
 * The shaded right side in `envelope` repeats the right half of this curve, number by number.
 * Change both together, or the shade will stand out from the balloon.
 */
const skin =
  'M0 -150C90 -150 134 -88 134 -22C134 50 72 106 38 142H-38C-72 106 -134 50 -134 -22C-134 -88 -90 -150 0 -150Z';

/**
 * A balloon with its ropes, drawn around its middle. `sign` distinguishes the teams without colours, like their flags.
 */
const envelope = ({ face, shade, light, edge }: TeamLook, sign: string) =>
  cutOut(
    300,
    400,
    line('M-34 140L-56 232M34 140L56 232M-12 142L-18 232M12 142L18 232', color.woodEdge, 6) +
      path(skin, face) +
      path('M0 -150C90 -150 134 -88 134 -22C134 50 72 106 38 142H12C40 90 66 40 66 -22C66 -90 40 -150 0 -150Z', shade) +
      path(
        'M0 -150C26 -150 34 -80 34 -22C34 40 22 100 12 142H-12C-22 100 -34 40 -34 -22C-34 -80 -26 -150 0 -150Z',
        light,
        'opacity=".55"',
      ) +
      path('M-131 -40Q0 8 131 -40Q138 -4 128 22Q0 68 -128 22Q-138 -4 -131 -40Z', '#fff') +
      sign +
      rect(-42, 136, 84, 16, 6, edge),
    '-150 -164 300 400',
    8,
  );

const spikes = [-92, -46, 0, 46, 92].map((x) => {
  // Lowers the signs towards the middle, as the white band sags: 22 at x = 0, about 16.7 at 46 and
  // about 0.8 at 92. The dots use the same formula.
  const y = 22 - (x * x) / 400;
  return path(`M${x - 17} ${y - 16}H${x}L${x + 17} ${y}L${x} ${y + 16}H${x - 17}Z`, teams.blue.face);
});
const dots = [-92, -46, 0, 46, 92].map((x) => circle(x, 22 - (x * x) / 400, 15, teams.red.face));

/**
 * The middle row is shifted by 10, half of the step of 20, to look woven. It ends at x = 74, close
 * to the slanting side of the basket.
 */
const weave = [0, 1, 2].flatMap((row) =>
  Array.from({ length: 7 }, (_, i) =>
    rect(-70 + i * 20 + (row % 2 ? 10 : 0), 20 + row * 19, 14, 9, 4, color.woodLight),
  ),
);
/**
 * The origin is the middle of the basket's upper edge. The rim is drawn last and covers that edge.
 */
const basket = cutOut(
  190,
  112,
  path('M-80 0H80L70 78Q68 86 58 86H-58Q-68 86 -70 78Z', color.wood) +
    weave.join('') +
    rect(-88, -6, 176, 20, 10, color.woodEdge),
  '-95 -14 190 112',
  7,
);

/** A paper flower with five petals. */
const flower = (petal: string, heart: string) =>
  svg(
    56,
    56,
    [0, 72, 144, 216, 288].map((turn) => group(circle(0, -14, 12.5, petal), 28, 28, 1, turn)).join('') +
      circle(28, 28, 9, heart),
  );

/** A cloth on the basket for the team's points and name. */
const sash = ({ text, edge }: TeamLook) =>
  svg(206, 116, rect(0, 6, 206, 110, 24, edge) + rect(0, 0, 206, 110, 24, text));

export default {
  'sash-blue': sash(teams.blue),
  'sash-red': sash(teams.red),
  'balloon-blue': envelope(teams.blue, spikes.join('')),
  'balloon-red': envelope(teams.red, dots.join('')),
  basket,
  flame: svg(
    60,
    90,
    path('M30 0Q56 40 54 62Q50 90 30 90T6 62Q4 40 30 0Z', '#FF9A3D') +
      path('M30 34Q44 56 42 70Q40 84 30 84T18 70Q16 56 30 34Z', '#FFE28F'),
  ),
  /** Smoke from the burner, after a mistake. */
  smoke: svg(100, 70, circle(30, 42, 24, '#C3CBD6') + circle(58, 32, 28, '#D5DCE5') + circle(80, 46, 18, '#C3CBD6')),
  carrier: sticker('dove', { size: 150 }),
  'flower-1': flower('#FF8FA8', '#FFE28F'),
  'flower-2': flower('#FFC533', '#F4523F'),
  'flower-3': flower('#A793EA', '#FFF3CF'),
  'flower-4': flower('#FFFFFF', '#FFC533'),
};
