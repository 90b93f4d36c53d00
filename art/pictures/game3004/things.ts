/*
 * Exports signs and stickers built around one paint splash. The splash and its highlight are drawn
 * in small icon units, and each sign enlarges them to its own scale.
 */
import { circle, group, path, picture, sticker, stickerBody, svg } from '../../draw';

/** A splash of paint. */
const blot = (fill: string) =>
  path(
    'M16 5C20 4 22 8 25 9C29 10 30 14 27 17C25 19 27 23 24 25C21 27 19 24 16 26C13 28 9 27 9 23C9 20 4 20 4 16C4 12 8 12 9 9C10 6 13 6 16 5Z',
    fill,
  );
/**
 * The replacement puts an opacity before the end of the tag. It relies on the circle being a
 * self-closing tag; without "/>" the text would stay unchanged and the highlight opaque.
 */
const shine = circle(11.5, 12, 1.6, '#fff').replace('/>', ' opacity=".7"/>');

export default {
  /** Sign for remembering colours. */
  remember: svg(
    190,
    124,
    path(
      'M30 96Q4 92 8 64Q8 40 34 38Q42 8 78 12Q104 -2 126 18Q160 14 164 44Q188 54 176 80Q166 100 138 94Q116 110 92 98Q58 112 30 96Z',
      '#CFE5F5',
    ) +
      circle(26, 112, 9, '#CFE5F5') +
      group(blot('#F4523F') + shine, 54, 12, 2.6),
  ),
  /** Sign for recognising colours. */
  recognise: svg(
    150,
    130,
    group(picture('magnifying-glass-tilted-left'), 12, 0, 4) + group(blot('#F4523F') + shine, 25, 13, 1.75),
  ),
  practice: sticker('pencil', { size: 104, rim: 1.8 }),
  race: sticker('stopwatch', { size: 104, rim: 1.8 }),
  /** The snail, which moves to the left. */
  snail: svg(92, 92, stickerBody('snail', { rim: 1.9 }), '-2.4 -2.4 36.8 36.8'),
};
