/*
 * Draws three friendly fish and exports each as a plain sticker and as a golden "chosen" one,
 * beside a number plate, a heart and a dolphin. The keys of kinds name both the icons and the
 * exported pictures, and friend builds the markup that both variants share, so the face stays the
 * same after a tap.
 */
import { circle, line, path, picture, rect, sticker, stickerBody, svg } from '../../draw';
import { tokens } from '../../tokens';

const { gold, goldEdge, ink } = tokens.color;
/** Position of each fish's eye. */
const kinds = { 'tropical-fish': [7.6, 16], fish: [8.2, 17], blowfish: [8.6, 15.4] } as const;
type Kind = keyof typeof kinds;

/** Returns a friendly fish with large eyes and a smile. */
function friend(name: Kind): string {
  const [x, y] = kinds[name];
  return `<g>${
    picture(name) +
    circle(x, y, 2.5, '#fff') +
    circle(x - 0.3, y + 0.1, 1.5, ink) +
    circle(x - 0.8, y - 0.5, 0.5, '#fff') +
    line(`M${x - 2.6} ${y + 4.2}q1.4 1.5 3.2 .5`, ink, 0.8)
  }</g>`;
}

/** The same fish with a thick golden rim, after it was tapped. */
const chosen = (kind: Kind) => {
  const name = friend(kind);
  // Turns the whole shape into one colour by replacing its fill and stroke values. A value of none
  // stays as it is, or unfilled lines would become solid areas.
  const rim = (width: number, fill: string) =>
    stickerBody(name, { rim: width, shadow: false }).replace(/(fill|stroke)="(?!none)[^"]*"/g, `$1="${fill}"`);
  // The order matters: the 3.9 rim in goldEdge lies lowest, the 3.5 gold rim leaves 0.4 of it in
  // view, and the fish covers the middle.
  return svg(
    264,
    264,
    rim(3.9, goldEdge) + rim(3.5, gold) + stickerBody(name, { shadow: false }),
    '-4.4 -4.4 40.8 40.8',
  );
};

const all = Object.keys(kinds) as Kind[];

export default {
  ...Object.fromEntries(all.map((name) => [name, sticker(friend(name), { size: 206 })])),
  ...Object.fromEntries(all.map((name) => [`${name}-chosen`, chosen(name)])),
  /** Plate for the fish's number. */
  plate: svg(
    132,
    92,
    rect(2, 8, 128, 82, 41, ink, 'opacity=".25"') +
      rect(2, 2, 128, 82, 41, '#FFFFFF') +
      rect(8, 8, 116, 70, 35, '#FFF9EC'),
  ),
  heart: svg(
    90,
    84,
    path(
      'M45 80Q4 46 8 24Q14 2 34 8Q45 12 45 22Q45 12 56 8Q76 2 82 24Q86 46 45 80Z',
      '#fff',
      'stroke="#fff" stroke-width="10"',
    ) +
      path('M45 76Q8 46 12 25Q17 8 34 13Q45 17 45 28Q45 17 56 13Q73 8 78 25Q82 46 45 76Z', '#F4523F') +
      circle(28, 28, 6, '#FFB3A6'),
  ),
  dolphin: sticker('dolphin', { size: 300 }),
};
