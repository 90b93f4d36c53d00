/*
 * Maps Chinese texts to their translations, in the order English, Korean, Russian, Japanese.
 */
import type { Rows } from './table';

export const mini: Rows = {
  '出错了，请重试': [
    'Something went wrong. Try again',
    '문제가 생겼어요. 다시 해 보세요',
    'Что-то не так. Попробуй ещё раз',
    'エラーです。もう一度ためしてね',
  ],
  拳击: ['Boxing', '권투', 'Бокс', 'ボクシング'],
  射太阳: ['Sleepy Suns', '잠꾸러기 해님', 'Сонные солнышки', 'ねむい太陽'],
};
