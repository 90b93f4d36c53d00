import type { Rows } from './table';

// Drills with flashing numbers while petals or fruit fall.
export const drills: Rows = {
  花瓣雨: ['Petal Rain', '꽃잎 비', 'Дождь из лепестков', '花びらの雨'],
  水果雨: ['Fruit Rain', '과일 비', 'Фруктовый дождь', 'くだものの雨'],
  答题时间: ['Time to answer', '답하는 시간', 'Время на ответ', '答える時間'],
  '·暂时最大支持5位': ['5 digits at most', '최대 5자리까지예요', 'Не больше 5 цифр', '5けたまでだよ'],
  '·【-x1-】笔连减 最大位数太低': [
    '【-x1-】 numbers: make "Digits to" larger',
    '【-x1-】개 연속 빼기: 최대 자릿수를 늘려요',
    'Чисел: 【-x1-】. Увеличь «Цифр до»',
    '【-x1-】口のひき算：「大きい けた数」をふやしてね',
  ],
  '·【-x1-】笔连减 最大位数应大于最小位数': [
    '【-x1-】 numbers need "Digits to" above "from"',
    '【-x1-】개 연속 빼기: 최대가 최소보다 커야 해요',
    'Чисел: 【-x1-】. «До» должно быть больше «от»',
    '【-x1-】口のひき算：「大きい けた数」をふやしてね',
  ],
  '题目·答案': ['Questions and answers', '문제와 답', 'Примеры и ответы', 'もんだいと答え'],
};
