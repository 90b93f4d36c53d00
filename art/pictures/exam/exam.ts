// What only the question player shows.
import { beadOutline, bead, circle, group, line, path, sticker, stickerBody, svg, tile, type Tile } from '../../draw';
import { tokens } from '../../tokens';

const { color, night } = tokens;

/** Tall buttons at both edges that move a wide row of abaci. */
const side = (d: string) => (look: Partial<Tile>, ink: string) => {
  const size = { width: 106, height: 281, radius: 36, face: '', edge: night.keyEdge, ...look };
  const plate = tile(size);
  return plate.replace('</svg>', `${group(line(d, ink, 5.5), 24, 106 + (look.sink ?? 0), 1.2)}</svg>`);
};
const sides = Object.fromEntries(
  Object.entries({ left: 'M29 10L14 24L29 38', right: 'M19 10L34 24L19 38' }).flatMap(([name, d]) => [
    [`side-${name}-normal`, side(d)({ face: night.key }, '#fff')],
    [`side-${name}-pressed`, side(d)({ face: night.keySoft, sink: 7 }, '#fff')],
    [`side-${name}-disabled`, side(d)({ face: night.disabledFace, depth: 4, room: 6 }, night.disabledText)],
  ]),
);

/** The hungry bead that eats a question from the left: it looks to the right, mouth shut and mouth open. */
function eater(open: boolean): string {
  const [wide, high] = [250, 190];
  const outline = beadOutline(wide - 5, (high - 5) * 0.93, undefined, high);
  const mouth = open ? 'M118 96L262 22V170Z' : '';
  const feet = 'M92 180V214H112M150 180V214H170';
  const whole = (fill: string) =>
    `<g fill="${fill}" stroke="${fill}" stroke-width="26" stroke-linejoin="round" stroke-linecap="round">${path(outline, fill)}` +
    `<path d="${feet}" fill="none"/></g>`;
  return svg(
    320,
    320,
    group(
      `<clipPath id="body"><path d="${outline}"/></clipPath>` +
        group(whole(color.ink), 0, 8).replace('<g ', '<g opacity=".2" ') +
        whole('#fff') +
        line(feet, color.ink, 10) +
        bead(wide, high, 'gold', { light: false }) +
        (open
          ? `<g clip-path="url(#body)">${path(mouth, '#8E2418')}${path('M176 130Q214 104 262 128V180H200Z', '#FF8B7C')}</g>`
          : line('M150 112Q190 126 226 100', color.ink, 8)) +
        `<ellipse cx="150" cy="52" rx="13" ry="17" fill="${color.ink}"/>` +
        circle(155, 45, 5.5, '#fff') +
        `<ellipse cx="104" cy="96" rx="16" ry="10" fill="#FF8B5E" opacity=".8"/>`,
      34,
      50,
    ),
  );
}

/** The root sign's hook; its bar starts at the top right and is drawn as long as the question (8 thick at scale 0.8). */
const radical = (fill: string) => svg(144, 200, line('M6 118L34 104L72 190L139 5', fill, 10));

/** Straight fingers that move beads. The tip is at the middle of the upper edge, 14 below it. */
const finger = (flip: boolean) => {
  const [scale, tip] = [5.8, 13.5];
  const drawn = stickerBody('backhand-index-pointing-up', { flip });
  return svg(224, 200, group(drawn, 112 - (flip ? 32 - tip : tip) * scale, 2, scale));
};

export default {
  ...sides,
  boy: sticker('boy', { size: 274 }),
  girl: sticker('girl', { size: 274 }),
  /** Says whose answer is being written. */
  arrow: svg(
    110,
    100,
    path(
      'M14 32H54V10L100 50L54 90V68H14Z',
      color.gold,
      `stroke="${color.gold}" stroke-width="12" stroke-linejoin="round"`,
    ),
  ),
  // Whose numbers are whose, when two questions are asked at once.
  'side-panda': sticker('panda', { size: 150 }),
  'side-fox': sticker('fox', { size: 150 }),
  'eater-shut': eater(false),
  'eater-open': eater(true),
  'radical-white': radical('#fff'),
  'radical-ink': radical(color.ink),
  'finger-left': finger(true),
  'finger-right': finger(false),
};
