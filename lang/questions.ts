import type { Rows } from './table';

/** Reasons why the server can't create questions for some settings. */
export const refusals: Rows = {
  '没有这种题型 !': [
    'There is no such question type.',
    '그런 문제 유형이 없어요.',
    'Таких примеров нет.',
    'そのもんだいはないよ。',
  ],
  '题数要在 1 到 1000 之间 !': [
    'Choose 1 to 1000 questions.',
    '문제 수는 1~1000개로 골라요.',
    'Выбери от 1 до 1000 примеров.',
    'もんだいの数は1～1000にしてね。',
  ],
  '题目太长了，请减少笔数或位数 !': [
    'The questions are too long. Choose fewer numbers or digits.',
    '문제가 너무 길어요. 수의 개수나 자릿수를 줄여요.',
    'Примеры слишком длинные. Выбери меньше чисел или цифр.',
    'もんだいが長すぎるよ。口数か、けた数をへらしてね。',
  ],
  '题目太多了，请减少题数 !': [
    'That is too much. Choose fewer questions.',
    '문제가 너무 많아요. 문제 수를 줄여요.',
    'Слишком много примеров. Выбери меньше.',
    'もんだいが多すぎるよ。数をへらしてね。',
  ],
  '请选择一口清的数字 !': [
    'Choose the one-digit numbers.',
    '한 자리 수를 골라요.',
    'Выбери однозначные числа.',
    '1けたの数字をえらんでね。',
  ],
  '被除数的位数不能少于除数的位数 !': [
    'The dividend needs at least as many digits as the divisor.',
    '나누어지는 수는 나누는 수보다 자릿수가 적을 수 없어요.',
    'В делимом должно быть не меньше цифр, чем в делителе.',
    'わられる数のけた数は、わる数のけた数いじょうにしてね。',
  ],
  '被除数的位数太少，排不出这样的表格 !': [
    'The dividends need more digits for such a table.',
    '이런 표를 만들려면 나누어지는 수의 자릿수가 더 필요해요.',
    'Для такой таблицы в делимых мало цифр.',
    'このひょうには、わられる数のけた数が足りないよ。',
  ],
  '口诀题的位数太多 !': [
    'Too many digits for formula questions.',
    '공식 문제로는 자릿수가 너무 많아요.',
    'Для формул слишком много цифр.',
    'きまりのもんだいには、けた数が多すぎるよ。',
  ],
};
