import type { Rows } from './table';

/** Second wordings, asked for with `TEP: 2`: beside a caption that says what is counted. */
export const TEP2: Rows = {
  '【-x1-】题': ['【-x1-】', '【-x1-】문제', '【-x1-】', '【-x1-】問'],
};

/** Tables of sums. */
export const tables: Rows = {
  序号: ['No.', '번호', '№', '番号'],
  合计: ['Total', '합계', 'Итого', '合計'],
  答案: ['Answer', '정답', 'Ответ', '答え'],
};
