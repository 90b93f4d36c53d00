/*
 * Draws a fishing scene: a fish for each color, a white and an ink version of each shape, the
 * sprite with its rod, a bucket, a hook and a jetty. Colors and shapes come from the game's own
 * tables, and their keys become the picture names, so a new entry there adds its pictures here.
 */
import { circle, group, line, path, rect, sticker, svg } from '../../draw';
import { fishColors, fishShapes, type FishColor } from '../../games/fish';
import { spriteBody } from '../../figures/sprite';
import { tokens } from '../../tokens';

const { ink } = tokens.color;

/**
 * Body, tail and fin each begin with their own `M` and end with `Z`. They can therefore be joined
 * into one path for the rim and still be filled separately.
 */
const BODY = 'M24 66Q40 14 96 14T172 66Q160 118 96 118T24 66Z';
const TAIL = 'M34 66L2 32Q-4 66 2 100Z';
const FIN = 'M74 22Q96 -12 132 20Z';

/** A thick fish that looks to the right. */
function fish({ face, shade }: (typeof fishColors)[FishColor]): string {
  // The stroke of 20 adds 10 on all sides and gives the thick outline. The fish uses it twice,
  // first as a shadow 6 lower. There the opacity is set on the group around it, so the overlap of
  // stroke and fill doesn't turn darker.
  const all = (fill: string) =>
    `<g fill="${fill}" stroke="${fill}" stroke-width="20" stroke-linejoin="round"><path d="${BODY}${TAIL}${FIN}"/></g>`;
  // The view box starts left of and above 0 to leave room for the rim. The second `BODY` color is
  // a crescent along the belly, drawn before the eye and the mouth.
  return svg(
    214,
    160,
    `<g transform="translate(0 6)" opacity=".2">${all(ink)}</g>${all('#fff')}` +
      path(TAIL + FIN, shade) +
      path(BODY, face) +
      path('M26 74Q44 118 96 118T171 72Q150 102 96 102T26 74Z', shade) +
      circle(142, 52, 13, '#fff') +
      circle(145, 53, 7.5, ink) +
      circle(148, 50, 2.5, '#fff') +
      line('M158 82Q150 90 140 86', ink, 5),
    '-18 -16 214 160',
  );
}

/**
 * The origin is in the middle of the image, so an outline has to be drawn around 0, 0 and stay
 * within 35 on each side.
 */
const shape = (d: string, fill: string) => svg(70, 70, path(d, fill), '-35 -35 70 70');

/** The sprite with a fishing rod. The tip of the rod is at the upper right. */
const angler = svg(
  440,
  290,
  line('M232 162L424 22', '#fff', 24) +
    line('M232 162L424 22', '#9A6230', 11) +
    line('M232 162L262 140', '#5B3A24', 16) +
    group(spriteBody('hold')),
);

/**
 * The fixed names come after the spread ones, so they would win if a color or shape had the same
 * key. In `bucket` the handle is drawn first and its ends vanish behind the front.
 */
export default {
  ...Object.fromEntries(Object.entries(fishColors).map(([id, colors]) => [id, fish(colors)])),
  ...Object.fromEntries(
    Object.entries(fishShapes).flatMap(([id, { d }]) => [
      [`${id}-white`, shape(d, '#FFFFFF')],
      [`${id}-ink`, shape(d, ink)],
    ]),
  ),
  angler,
  frog: sticker('frog', { size: 120 }),
  worm: sticker('worm', { size: 84 }),
  hook: svg(44, 66, line('M22 6V38Q22 58 10 56T6 38', '#fff', 15) + line('M22 6V38Q22 58 10 56T6 38', '#52647A', 7)),
  /** A bucket. Its front hides the fish that fall into it. */
  bucket: svg(
    170,
    170,
    `<path d="M22 46Q85 -20 148 46" fill="none" stroke="#fff" stroke-width="20"/><path d="M22 46Q85 -20 148 46" fill="none" stroke="#52647A" stroke-width="9"/>` +
      path('M8 40H162L144 166H26Z', '#fff', 'stroke="#fff" stroke-width="8" stroke-linejoin="round"') +
      path('M14 46H156L140 160H30Z', '#2F8BD8') +
      path('M118 46H156L140 160H106Z', '#1F66A6') +
      rect(10, 40, 150, 18, 9, '#7CC0F4'),
  ),
  jetty: svg(
    700,
    250,
    [90, 330, 570].map((x) => rect(x, 30, 34, 220, 8, '#7C5030') + rect(x, 30, 14, 220, 8, '#9A6230')).join('') +
      rect(0, 14, 690, 46, 12, '#9A6230') +
      rect(0, 4, 690, 40, 12, '#C98A4B') +
      line('M110 8V40M232 8V40M354 8V40M476 8V40M598 8V40', '#9A6230', 5),
  ),
};
