/*
 * Builds translations for the names of calculation formulas. Names whose type describes a sum get
 * a text computed by `sum`, and the remaining names are translated by hand. All of them end up in
 * one object, where a later entry replaces an earlier one with the same name.
 */
import { beadRules, formulaList } from '../protocol/rhymes';
import type { Row, Rows } from './table';

/** Returns a formula as it is written in all languages except Chinese, for example +6 = +10 -4. */
function sum(type: string): Row {
  // Captures the sign and the digit, so 6-9:+7 gives + and 7.
  const both = /^6-9:(.)(\d)$/.exec(type);
  // Here +7 becomes +7 = +10 -5 +2, and -8 becomes -8 = -10 +5 -3. Other types only get spaces, so
  // +6=+10-4 becomes +6 = +10 -4.
  const text = both
    ? `${both[1]}${both[2]} = ${both[1] === '+' ? '+10 -5 +' : '-10 +5 -'}${Number(both[2]) - 5}`
    : type.replace('=', ' = ').replace(/(\d)([+-])/, '$1 $2');
  return [text, text, text, text];
}

export const rhymes: Rows = {
  ...Object.fromEntries(
    formulaList.types.filter(({ type }) => /=|^6-9:/.test(type)).map(({ type, name }) => [name, sum(type)]),
  ),
  ...Object.fromEntries(Object.entries(beadRules).map(([type, name]) => [name, sum(type)])),
  口诀集合: ['All formulas', '공식 모음', 'Все формулы', 'きまりのまとめ'],
  '10的加法': ['Adding through 10', '10의 보수 덧셈', 'Сложение через 10', '10のたし算'],
  '10的减法': ['Subtracting through 10', '10의 보수 뺄셈', 'Вычитание через 10', '10のひき算'],
  '6-9的组合': ['Making 6 to 9', '6~9 모으기', 'Состав 6–9', '6～9を作る'],
  '6-9的分解': ['Splitting 6 to 9', '6~9 가르기', 'Разложение 6–9', '6～9を分ける'],
  '0-4下珠': ['0 to 4: lower beads', '0~4 아래알', '0–4: нижние косточки', '0～4 一珠'],
  '1-5上下珠': ['1 to 5: both beads', '1~5 위아래알', '1–5: обе косточки', '1～5 五珠と一珠'],
  '6-9上下珠混合': ['6 to 9: both beads', '6~9 위아래알 함께', '6–9: обе косточки', '6～9 五珠と一珠'],
  直加: ['Adding directly', '바로 더하기', 'Прямое сложение', 'そのままたす'],
  直减: ['Subtracting directly', '바로 빼기', 'Прямое вычитание', 'そのままひく'],
};
