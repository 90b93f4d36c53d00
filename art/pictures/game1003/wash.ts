import { circle, path, sticker, svg } from '../../draw';

const blot = (a: number, b: number) =>
  svg(64, 56, path(`M6 28Q4 6 ${a} 8T58 ${b}Q62 50 34 48T6 28Z`, '#8A5A2B') + circle(24, 20, 5, '#A9713C'));

export default {
  elephant: sticker('elephant', { size: 380, rim: 1.5 }),
  pig: sticker('pig', { size: 150 }),
  butterfly: sticker('butterfly', { size: 90 }),
  'mud-1': blot(28, 24),
  'mud-2': blot(36, 30),
  'mud-3': blot(22, 20),
  drop: svg(30, 40, path('M15 2Q28 20 28 27A13 12 0 0 1 2 27Q2 20 15 2Z', '#4FA6D8') + circle(11, 27, 4, '#BFE6F7')),
  puddle: svg(
    300,
    70,
    path('M8 34Q20 4 150 6T292 36Q280 64 150 64T8 34Z', '#8A5A2B') +
      path('M50 30Q90 18 150 20', 'none', 'stroke="#A9713C" stroke-width="8" stroke-linecap="round"'),
  ),
};
