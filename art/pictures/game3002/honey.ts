import { bead, circle, group, hollowBead, path, plain, rect, sticker, stickerBody, svg, text } from '../../draw';

const leaf = '#5CA843';
/** A bush to hide behind. */
const bush = (dark: string, light: string) =>
  path('M8 150Q-6 96 46 88Q50 34 110 44Q146 -4 196 40Q256 30 258 88Q308 96 292 150Z', dark) +
  path('M20 150Q10 108 58 102Q64 54 116 62Q148 20 190 60Q240 52 246 104Q290 112 280 150Z', light);

export default {
  /** The comb: a board for twelve cells. */
  comb: svg(
    500,
    330,
    rect(0, 12, 500, 318, 60, '#B97A1E') + rect(0, 0, 500, 316, 60, '#F0B43C') + rect(16, 16, 468, 284, 46, '#FFD980'),
  ),
  cell: svg(142, 66, hollowBead(142, 66, '#F3C25A', '#D99A2B', 5)),
  honey: svg(142, 66, bead(142, 66, 'gold')),
  bee: sticker('honeybee', { size: 84, rim: 1.6 }),
  bear: sticker('bear', { size: 170, rim: 1.6 }),
  bush: svg(300, 152, bush('#3F8A30', leaf)),
  tree: plain('deciduous-tree', 330),
  pot: sticker('honey-pot', { size: 130, rim: 1.6 }),
  paw: svg(54, 54, circle(27, 27, 27, '#fff') + circle(27, 27, 21, '#A56953')),
  spoon: svg(120, 120, stickerBody('spoon', { rim: 1.6 }), '-2.4 -2.4 36.8 36.8'),
  drop: svg(30, 36, group(path('M15 2Q28 18 28 24A13 12 0 0 1 2 24Q2 18 15 2Z', '#FFB02E'), 0, 0)),
  sleep: svg(
    130,
    120,
    text('z', 24, 92, 54, '#27456A') + text('z', 62, 60, 74, '#27456A') + text('Z', 104, 24, 70, '#27456A'),
  ),
};
