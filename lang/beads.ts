import type { Rows } from './table';

// Texts of the question player, for kinds of questions that show or set beads.
export const beads: Rows = {
  请拨出这个数: ['Set this number', '이 수를 놓아 보세요', 'Набери это число', 'この数をおいてね'],
  请拨出听到的数: ['Set the number you heard', '들은 수를 놓아 보세요', 'Набери, что слышишь', '聞いた数をおいてね'],
  '每算一步，拨出得数': [
    'Set the total after each step',
    '계산할 때마다 답을 놓아 보세요',
    'После каждого шага набери ответ',
    '1回計算するごとに答えをおいてね',
  ],
  检查: ['Check', '확인', 'Проверить', 'チェック'],
  重来: ['Reset', '다시 놓기', 'Сброс', 'はじめから'],
  '听数字，在您的算盘上拨珠': [
    'Set the number on your own abacus',
    '들은 수를 내 주판에 놓아 보세요',
    'Набери число на своём абакусе',
    '聞いた数を自分のそろばんにおいてね',
  ],
  我拨对了: ['I got it right', '맞게 놓았어요', 'У меня верно', '正しくできた'],
  我拨错了: ['I got it wrong', '틀렸어요', 'У меня ошибка', 'まちがえた'],
};
