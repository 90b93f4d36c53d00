import type { Rows } from './table';

export const arcade: Rows = {
  打台球: ['Billiards', '당구', 'Бильярд', 'ビリヤード'],
  每个数: ['Each number', '수마다', 'Число видно', '1つの数'],
  重看: ['Again', '다시', 'Ещё раз', 'もう一度'],
};
