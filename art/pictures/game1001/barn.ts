import { group, line, path, plain, sticker, stickerBody, svg } from '../../draw';

const straw = (seed: number) =>
  Array.from({ length: 34 }, (_, i) => {
    const x = 20 + ((i * 67 + seed * 31) % 640);
    const y = 30 + ((i * 29 + seed * 17) % 90);
    const turn = ((i * 53) % 40) - 20;
    return `M${x} ${y}l${46 + (i % 4) * 10} ${turn}`;
  }).join('');

export default {
  hen: sticker('chicken', { size: 260 }),
  egg: sticker('egg', { size: 112 }),
  'egg-cracked': svg(
    134,
    134,
    group(stickerBody('egg'), 11, 11, 3.5) + line('M36 70l16 -14l14 16l16 -16l14 14', '#8A5A2B', 6),
  ),
  hatching: sticker('hatching-chick', { size: 112 }),
  chick: sticker('front-facing-baby-chick', { size: 118 }),
  duck: sticker('duck', { size: 170, flip: true }),
  'nest-back': svg(
    700,
    170,
    path('M10 40Q350 -30 690 40Q700 150 350 168Q0 150 10 40Z', '#B9813F') + line(straw(1), '#D9A65C', 8),
  ),
  'nest-front': svg(
    700,
    130,
    path('M0 20Q350 90 700 20Q690 110 350 128Q10 110 0 20Z', '#D9A65C') + line(straw(4), '#F0C987', 8),
  ),
  wheat: plain('sheaf-of-rice', 150),
};
