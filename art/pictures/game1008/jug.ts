import { line, path, rect, sticker, svg } from '../../draw';

export default {
  crow: sticker('blackbird', { size: 190 }),
  'crow-small': sticker('blackbird', { size: 96, flip: true }),
  rock: sticker('rock', { size: 70, shadow: false, rim: 1 }),
  turtle: sticker('turtle', { size: 96 }),
  water: svg(200, 260, rect(0, 0, 200, 260, 24, '#7CC6EA') + rect(0, 0, 200, 14, 7, '#BFE6F7')),
  jug: svg(
    270,
    330,
    path('M26 10Q44 40 26 70V290Q26 322 62 322H208Q244 322 244 290V70Q226 40 244 10Z', '#EAF6FC', 'opacity=".35"') +
      line('M26 10Q44 40 26 70V290Q26 322 62 322H208Q244 322 244 290V70Q226 40 244 10', '#fff', 12) +
      line('M56 90V240', '#fff', 10, 'opacity=".8"'),
  ),
  straw: svg(60, 260, line('M14 250V70L46 14', '#F4523F', 14) + line('M14 210V230M14 150V170M14 90V110', '#fff', 14)),
};
