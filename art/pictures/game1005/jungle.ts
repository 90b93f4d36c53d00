import { line, path, plain, rect, sticker, svg } from '../../draw';

const rings = Array.from({ length: 11 }, (_, i) => `M6 ${i * 60 + 30}Q60 ${i * 60 + 54} 114 ${i * 60 + 30}`).join('');
const frond = (turn: number) =>
  `<g transform="rotate(${turn} 300 200)">${path('M300 200Q430 90 590 170Q450 160 300 216Z', '#4FA53D')}${line('M310 202Q440 120 570 168', '#7DC95B', 6)}</g>`;

export default {
  monkey: sticker('monkey', { size: 210 }),
  trunk: svg(
    120,
    660,
    rect(0, 0, 120, 660, 0, '#B27C45') + rect(0, 0, 34, 660, 0, '#CB9860') + line(rings, '#8F5F30', 9),
  ),
  crown: svg(600, 330, [-160, -200, -235, -18, 20, 52].map(frond).join('')),
  coconut: sticker('coconut', { size: 110 }),
  banana: sticker('banana', { size: 90 }),
  mouse: sticker('mouse-face', { size: 100 }),
  snail: sticker('snail', { size: 100 }),
  parrot: sticker('parrot', { size: 130 }),
  cloud: plain('cloud', 200),
};
