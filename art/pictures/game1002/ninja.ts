/*
 * Draws a cat dressed as a ninja, the seven places where it can hide, and the other pictures of
 * its game, such as a puff of smoke and a scroll. The cat icon is recoloured once into head, which
 * every mood shares. The features come from look and are laid over that head, both for the peeping
 * head and for the whole figure.
 */
import { bead, circle, group, line, path, picture, rect, sticker, svg } from '../../draw';
import { friend } from '../../figures/bodies';
import { bare, face, inMoods, type Mood } from '../../figures/faces';

/**
 * Keys are in small letters, because the lookup in head finds just small hex digits and compares
 * them exactly. A colour without an entry stays as it is.
 */
const coat: Record<string, string> = {
  '#ffb02e': '#4F4674',
  '#ff822d': '#7A6FA8',
  '#ff6723': '#8D84B0',
  '#f70a8d': '#F9B4C4',
  '#bb1d80': '#F9B4C4',
};
const band =
  path('M3.6 10.8Q16 14.6 28.4 10.8V14.4Q16 18 3.6 14.4Z', '#F4523F') +
  path('M27.4 12.4L31.8 9 32.4 12.2 29 14.2ZM27.6 13.4L31.8 16.8 29.8 18.8 27.2 15.4Z', '#C42A1B');
/**
 * The band is added after the recolouring, so the coat table can't change its colours.
 */
const head = `<g>${bare(picture('cat-face'), 'cat-face').replace(/#[0-9a-f]{6}/g, (one) => coat[one] ?? one)}${band}</g>`;
/** Returns the cat's face, with eyes that shine in the dark. */
const look = (mood: Mood) => face('cat-face', mood).replaceAll('#1B3350', '#FFD94A');
const belt = path('M5 38Q16 42 27 38V41.4Q16 45.4 5 41.4Z', '#F4523F');

/**
 * The fur has the same colour as the first entry of coat, so that body and head match; change them
 * together. In the puff, the tinted circles have a radius 2 larger than the white ones and lie 12
 * to 14 lower, which leaves a shaded edge below. The rods of the scroll work alike: 34 high in
 * dark brown, with 26 of lighter brown on top.
 */
export default {
  /** The head that looks out of a hiding place. */
  ...inMoods('peep', (mood) => sticker(head, { size: 158, over: look(mood) })),
  ...inMoods('ninja', (mood) =>
    friend('cat-face', { size: 140, face: head, fur: '#4F4674', wears: belt, over: look(mood) }),
  ),
  'place-1': sticker('basket', { size: 190 }),
  'place-2': sticker('potted-plant', { size: 210 }),
  'place-3': svg(
    190,
    262,
    rect(22, 40, 146, 198, 10, '#fff') +
      rect(10, 8, 170, 56, 14, '#fff') +
      rect(32, 50, 126, 180, 4, '#B9624A') +
      line('M32 100H158M32 140H158M32 180H158M80 62V100M120 100V140M70 140V180M112 180V230', '#E59A7A', 6) +
      rect(20, 18, 150, 36, 8, '#8C4534'),
  ),
  'place-4': sticker('red-paper-lantern', { size: 220 }),
  'place-5': sticker('umbrella', { size: 230 }),
  'place-6': sticker('evergreen-tree', { size: 270 }),
  'place-7': sticker('shinto-shrine', { size: 270, rim: 1.5 }),
  owl: sticker('owl', { size: 170 }),
  leaf: sticker('maple-leaf', { size: 90 }),
  tile: svg(110, 60, path('M6 6H104V30Q92 56 80 30Q68 56 55 30Q42 56 30 30Q18 56 6 30Z', '#C7B4E8')),
  puff: svg(
    230,
    210,
    [
      [70, 80, 56],
      [140, 66, 58],
      [170, 124, 50],
      [100, 140, 60],
      [50, 134, 40],
    ]
      .map(([x, y, r]) => circle(x!, y! + 8, r!, '#D9CBEF'))
      .join('') +
      [
        [70, 76, 54],
        [140, 62, 56],
        [170, 120, 48],
        [100, 134, 58],
        [50, 130, 38],
      ]
        .map(([x, y, r]) => circle(x!, y!, r!, '#fff'))
        .join('') +
      line('M66 92q14 -30 44 -22M120 130q26 6 40 -18', '#E5DBF5', 9),
  ),
  /** The scroll that the master gives as a prize. */
  scroll: svg(
    330,
    360,
    rect(34, 30, 262, 300, 6, '#FFF6E4') +
      rect(34, 30, 262, 20, 0, '#F0DDB8') +
      group(bead(190, 102), 70, 136) +
      line('M80 280H250M110 300H220', '#E0C79A', 7) +
      [14, 316].map((y) => rect(6, y, 318, 34, 17, '#9A6230') + rect(6, y, 318, 26, 13, '#C98A4B')).join(''),
  ),
};
