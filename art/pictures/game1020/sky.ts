import { circle, line, path, plain, sticker, svg } from '../../draw';

const colours = ['#F4523F', '#FFC533', '#2196F3', '#3FA35A', '#B9A6F2', '#FF9A3D'];
const balloon = (color: string) =>
  svg(
    96,
    130,
    path('M48 8A38 42 0 0 1 48 94A38 42 0 0 1 48 8Z', '#fff', 'stroke="#fff" stroke-width="12"') +
      path('M48 8A38 42 0 0 1 48 94A38 42 0 0 1 48 8Z', color) +
      path('M40 92h16l4 12H36Z', color) +
      circle(34, 34, 8, '#fff').replace('/>', ' opacity=".6"/>') +
      line('M48 104V128', '#4F6178', 3),
  );

export default {
  ...Object.fromEntries(colours.map((color, i) => [`balloon-${i + 1}`, balloon(color)])),
  basket: sticker('basket', { size: 170 }),
  hedgehog: sticker('hedgehog', { size: 140 }),
  moon: sticker('full-moon-face', { size: 330, rim: 1.2 }),
  cloud: plain('cloud', 240),
  bird: sticker('bird', { size: 90 }),
  star: sticker('star', { size: 60 }),
  rocket: sticker('rocket', { size: 130 }),
} as Record<
  'basket' | 'hedgehog' | 'moon' | 'cloud' | 'bird' | 'star' | 'rocket' | `balloon-${1 | 2 | 3 | 4 | 5 | 6}`,
  string
>;
