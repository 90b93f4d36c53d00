import { path, sticker, svg } from '../../draw';

export default {
  seal: sticker('seal', { size: 270 }),
  baby: sticker('seal', { size: 120, flip: true }),
  crab: sticker('crab', { size: 120 }),
  rock: svg(
    460,
    190,
    path('M10 180Q20 90 100 70T250 20T420 90Q450 130 452 180Z', '#7C8FA6') +
      path('M60 170Q90 100 170 90T300 60', 'none', 'stroke="#A9B6C6" stroke-width="16" stroke-linecap="round"'),
  ),
  ...Object.fromEntries(
    ['volleyball', 'watermelon', 'teapot', 'soccer-ball', 'cupcake', 'red-apple'].map((name, i) => [
      `thing-${i + 1}`,
      sticker(name, { size: 78, rim: 1.9 }),
    ]),
  ),
} as Record<'seal' | 'baby' | 'crab' | 'rock' | `thing-${1 | 2 | 3 | 4 | 5 | 6}`, string>;
