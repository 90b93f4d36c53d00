/*
 * Builds the pictures of a band as one object of named drawings: animals and instruments from
 * ready icons, and a stand and notes from hand-written shapes. The drawings are made once, when
 * the module loads.
 */
import { path, rect, sticker, svg } from '../../draw';
import { feelingFriend } from '../../figures/bodies';

/**
 * The white stroke is 14 wide and centred on the outline, so 7 units stick out around the coloured
 * copy painted over it. `head` is defined further down, which works because `note` is first called
 * in the export.
 */
const note = (fill: string, two: boolean) =>
  svg(80, 90, `<g stroke="#fff" stroke-width="14" stroke-linejoin="round">${head('#fff', two)}</g>${head(fill, two)}`);
/**
 * Each variant is one closed outline, so the stroke in `note` runs around the whole shape and
 * leaves no seams between stem and head.
 */
const head = (fill: string, two: boolean) =>
  two
    ? path('M26 14L66 8V60A11 9 0 1 1 58 51V26L34 30V68A11 9 0 1 1 26 59Z', fill)
    : path('M40 10H48Q50 26 62 32Q64 44 56 50Q56 40 48 36V66A12 10 0 1 1 40 57Z', fill);

const SIZE = 144;

export default {
  ...feelingFriend('player-1', 'bear', { size: SIZE }),
  ...feelingFriend('player-2', 'fox', { size: SIZE }),
  ...feelingFriend('player-3', 'rabbit-face', { size: SIZE }),
  ...feelingFriend('player-4', 'cat-face', { size: SIZE }),
  ...feelingFriend('player-5', 'frog', { size: SIZE }),
  ...feelingFriend('player-6', 'panda', { size: SIZE }),
  'thing-1': sticker('drum', { size: 112 }),
  'thing-2': sticker('violin', { size: 112 }),
  'thing-3': sticker('flute', { size: 104 }),
  'thing-4': sticker('accordion', { size: 112 }),
  'thing-5': sticker('trumpet', { size: 108 }),
  'thing-6': sticker('maracas', { size: 104 }),
  'flower-1': sticker('rose', { size: 62 }),
  'flower-2': sticker('tulip', { size: 62 }),
  'flower-3': sticker('hibiscus', { size: 62 }),
  stand: svg(
    150,
    60,
    rect(0, 0, 150, 60, 18, '#fff') + rect(7, 7, 136, 46, 12, '#4A3A86') + rect(7, 7, 136, 28, 12, '#8A72D6'),
  ),
  'note-1': note('#F4523F', false),
  'note-2': note('#2270B5', true),
  'note-3': note('#12805C', false),
};
