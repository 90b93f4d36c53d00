import type { Rows } from './table';

// Question player: what the question kinds say.
export const exam: Rows = {
  '答案是多少？': ['What is the answer?', '답은 얼마일까요?', 'Какой ответ?', '答えはいくつ？'],
  再看一次: ['Look again', '다시 보기', 'Ещё раз', 'もう一度見る'],
  再听一次: ['Listen again', '다시 듣기', 'Ещё раз', 'もう一度聞く'],
  够除: ['Divides', '나누어져요', 'Делится', 'わり切れる'],
  不够除: ["Doesn't divide", '안 나누어져요', 'Не делится', 'わり切れない'],
};
