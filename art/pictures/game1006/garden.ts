/*
 * Draws a rain cloud with moods and what is needed to grow a sunflower: stem, leaves, bud, flower
 * and a measuring post, with the animals that visit it. The cloud's face is put together here from
 * the shared parts and not taken from an icon.
 */
import { group, line, path, picture, rect, sticker, stickerBody, svg } from '../../draw';
import { feeling, inMoods, parts, type Mood } from '../../figures/faces';

/**
 * Eyes sit 4 and cheeks 7 to each side of x 15.5, so the eyes are at 11.5 and 19.5. The "oops"
 * mood has a drop beside the face instead of the cheeks.
 */
const face = (mood: Mood) =>
  [-1, 1]
    .map(
      (side) =>
        group(parts.eyes[mood](), 15.5 + side * 4, 13, 1.4) +
        (mood === 'oops' ? '' : group(parts.cheek('#F9B4C4'), 15.5 + side * 7, 16, 1.15)),
    )
    .join('') +
  group(parts.mouths[mood], 15.5, 15.6, 2.4) +
  (mood === 'oops' ? group(parts.drop, 22.8, 10.6, 1.2) : '');
const vein = 'M16 66Q70 30 150 34M52 48l14 -24M84 38l18 -20M60 46l24 18M96 37l26 16';
/**
 * Twelve marks, counted upwards from y 388 to 58 in steps of 30. Each fourth one is longer, at y
 * 298, 178 and 58.
 */
const marks = Array.from({ length: 12 }, (_, i) => `M8 ${388 - i * 30}h${i % 4 === 3 ? 34 : 18}`).join('');

export default {
  ...inMoods('cloud', (mood) => svg(336, 336, stickerBody('cloud-with-rain') + face(mood), '-3.2 -3.2 38.4 38.4')),
  stem: svg(40, 420, rect(4, 0, 32, 420, 12, '#4FA53D') + rect(8, 0, 10, 420, 5, '#7DC95B')),
  leaf: svg(180, 90, path('M4 70Q50 -14 172 26Q140 104 4 74Z', '#58B046') + line(vein, '#3F8F32', 6)),
  bitten: svg(
    180,
    90,
    path('M4 70Q50 -14 104 12A26 26 0 0 0 124 46A24 24 0 0 0 150 64Q100 98 4 74Z', '#58B046') +
      line('M16 66Q60 36 100 34', '#3F8F32', 6),
  ),
  bud: svg(
    150,
    170,
    path('M75 8Q142 60 124 126Q110 164 75 164T26 126Q8 60 75 8Z', '#58B046') +
      path('M75 12Q108 44 96 92Q75 76 54 92Q42 44 75 12Z', '#FFC533') +
      line('M40 74Q34 120 62 150M110 74Q116 120 88 150', '#3F8F32', 7),
  ),
  sunflower: svg(384, 384, stickerBody('sunflower', { rim: 1.5 }), '-3.2 -3.2 38.4 38.4'),
  bee: sticker('honeybee', { size: 130 }),
  bug: sticker('bug', { size: 150, flip: true }),
  ...feeling('gardener', 'hedgehog', { size: 190, flip: true }),
  drop: svg(26, 38, path('M13 2Q24 20 24 26A11 11 0 0 1 2 26Q2 20 13 2Z', '#3D9BD6')),
  /** A post with a scale, to measure the flower's height. */
  post: svg(
    60,
    420,
    rect(0, 6, 60, 414, 12, '#9A6230') + rect(0, 0, 54, 414, 12, '#E0AC72') + line(marks, '#9A6230', 6),
  ),
  zzz: svg(120, 100, group(picture('zzz'), 10, 4, 2.8)),
};
