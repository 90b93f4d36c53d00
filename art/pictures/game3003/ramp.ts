import { rect, sticker, stickerBody, svg } from '../../draw';
import { tokens } from '../../tokens';

const { white, paperEdge } = tokens.color;

export default {
  /** A parcel from the front, with a label to write on. */
  parcel: svg(
    230,
    200,
    rect(2, 8, 226, 192, 24, '#B9C7D4') +
      rect(0, 0, 230, 194, 24, '#fff') +
      rect(9, 9, 212, 176, 16, '#B9793C') +
      rect(9, 9, 212, 164, 16, '#E0A361') +
      rect(94, 9, 42, 164, 0, '#C98A4B') +
      rect(24, 62, 182, 88, 16, paperEdge) +
      rect(24, 58, 182, 86, 16, white),
  ),
  /** Where another one could stand. */
  empty: svg(
    230,
    200,
    '<rect x="16" y="22" width="198" height="158" rx="20" fill="#E9D2A8" stroke="#D8B67C" stroke-width="6" stroke-dasharray="20 14"/>',
  ),
  truck: svg(400, 400, stickerBody('delivery-truck', { rim: 1.2 }), '-2 -2 36 36'),
  kangaroo: sticker('kangaroo', { size: 210, rim: 1.6 }),
  joey: sticker('kangaroo', { size: 90, rim: 1.8 }),
};
