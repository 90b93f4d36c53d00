/*
 * Draws a frog in its moods, the same animal sunk in the water, and the plants of the pond. The
 * sitting frog is put together from drawn legs and an icon head, and the mood is laid over it as a
 * separate face.
 */
import { circle, group, line, path, picture, sticker, stickerBody, svg } from '../../draw';
import { bare, face, inMoods } from '../../figures/faces';

/** A sitting frog. Its head is an icon, and its legs are our own drawing. */
const legs =
  path('M7 22Q-2 24 -1.6 33Q-1 39 6 39H13L12 30ZM25 22Q34 24 33.6 33Q33 39 26 39H19L20 30Z', '#00A556') +
  path('M8 20Q6 32 9 38H23Q26 32 24 20Z', '#00D26A') +
  path('M11 26Q16 30 21 26L21.4 37Q16 39 10.6 37Z', '#FCD53F') +
  path('M9.4 29Q7 38 5.6 39.6Q9 41.4 13 39.8L12.6 30ZM22.6 29Q25 38 26.4 39.6Q23 41.4 19 39.8L19.4 30Z', '#00D26A');
/**
 * Used for the head and for the face on top of it. Both need the same shift and scale, or the
 * features would slide off the head.
 */
const head = (drawing: string) => group(drawing, 0.8, -2, 0.95);
const frog = `<g>${legs}${head(bare(picture('frog'), 'frog'))}</g>`;
/**
 * Drawn twice in the exported pad: in dark green 14 lower, then in light green, which gives the
 * leaf a thick edge.
 */
const pad = 'M190 8Q360 12 366 96Q362 126 330 146L228 104L300 168Q250 186 186 186Q20 182 14 98Q20 12 190 8Z';

/**
 * In the sunk picture the clip path is measured inside the group, before its scale of 6. Its lower
 * edge at 14 lands at 14 × 6 + 14 = 98, close to the first wave at y 104.
 */
export default {
  ...inMoods('frog', (mood) =>
    svg(230, 276, stickerBody(frog, { rim: 1.7, over: head(face('frog', mood)) }), '-5 -5 42 50.4'),
  ),
  /** The frog in the water, with only its eyes above the surface. */
  sunk: svg(
    260,
    150,
    group(`<g clip-path="url(#water)">${stickerBody('frog', { rim: 1.7, shadow: false })}</g>`, 34, 14, 6) +
      `<defs><clipPath id="water"><path d="M-6 -6H40V14H-6Z"/></clipPath></defs>` +
      line('M10 104q30 -16 60 0t60 0t60 0t60 0', '#DDF3FC', 12) +
      line('M50 130q24 -12 48 0t48 0t48 0', '#DDF3FC', 8),
  ),
  bubble: svg(
    70,
    70,
    circle(35, 35, 30, '#fff').replace('/>', ' opacity=".8"/>') + line('M20 32Q22 20 34 18', '#8FD3EE', 6),
  ),
  pad: svg(
    380,
    206,
    path(pad, '#3A8A47', 'transform="translate(0 14)"') +
      path(pad, '#57B05C') +
      line('M190 96L80 40M190 96L60 110M190 96L120 164M190 96L200 24M190 96L310 60', '#7FCB7D', 8),
  ),
  bud: svg(
    84,
    84,
    path('M42 8Q70 40 56 70Q42 82 28 70Q14 40 42 8Z', '#F9B4D4') +
      path('M42 8Q52 40 42 78Q32 40 42 8Z', '#F48FC0') +
      path('M16 70Q42 90 68 70Q60 84 42 84T16 70Z', '#3A8A47'),
  ),
  lotus: sticker('lotus', { size: 92, rim: 1.7 }),
  small: sticker('frog', { size: 66 }),
};
