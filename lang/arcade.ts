/*
 * Gives short captions in English, Korean, Russian and Japanese, keyed by Chinese text.
 */
import type { Rows } from './table';

export const arcade: Rows = {
  打台球: ['Billiards', '당구', 'Бильярд', 'ビリヤード'],
  干扰: ['Golden Number', '황금 숫자', 'Золотое число', '金の数字'],
  每个数: ['Each number', '수마다', 'Число видно', '1つの数'],
  重看: ['Again', '다시', 'Ещё раз', 'もう一度'],
};
