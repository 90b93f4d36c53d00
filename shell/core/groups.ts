import { findPage } from '../../game/pages';
import { isQuestionKind, kindName, shortKindName, withDetail, type QuestionKind } from '../../protocol/kinds';
import type { HomeworkPart, QuestionTemplate } from '../../protocol/records';
import { kindsOf } from './homework';
import { fill, getLang } from './texts';

type Look = readonly [
  /** Short instruction that tells the pupil how to answer such a question. */
  note: string,
  picture: 'eyes' | 'abacus' | 'headphone' | 'pencil' | 'flash' | 'memory' | 'table' | 'game',
];

const looks: Record<QuestionKind | 'game', Look> = {
  memory: ['看一眼，记下来', 'memory'],
  beadToDigit: ['看算珠，写数字', 'abacus'],
  listenBeadToDigit: ['听拨珠，写数字', 'headphone'],
  digitDrawBead: ['看数字，画算珠', 'pencil'],
  digitChoiceBead: ['找出对的算珠', 'abacus'],
  listenDrawBead: ['听数字，画算珠', 'headphone'],
  listenPluckBead: ['听数字，拨算盘', 'headphone'],
  beadAddDigit: ['算珠和数字加起来', 'abacus'],
  formsDrawBead: ['每一步都画出算珠', 'pencil'],
  watchBead: ['看算式，打算盘', 'abacus'],
  listenBead: ['听算式，打算盘', 'headphone'],
  watch: ['看一看，算一算', 'eyes'],
  listen: ['听一听，算一算', 'headphone'],
  light: ['数字一闪，马上算', 'flash'],
  listenLight: ['听得快，算得快', 'flash'],
  doubleCal: ['两道题一起算', 'eyes'],
  formulaOpt: ['选出对的口诀', 'table'],
  tabulation: ['把表格填满', 'table'],
  table: ['一列一列算', 'table'],
  matrix: ['找数字，算一算', 'table'],
  game: ['边玩边算', 'game'],
};

/** Returns the game of a slot. Without an id it is the castle. */
export const gameOf = ({ id, name = '' }: QuestionTemplate) => (id ? { id, name } : { id: 'castle', name: '保卫城堡' });

export function groupOf(template: QuestionTemplate | undefined) {
  const group = template?.group ?? '';
  const [note, picture] =
    isQuestionKind(group) || group === 'game' ? looks[group] : (['看清楚，算一算', 'pencil'] as const);
  // Each game has its own picture.
  const game = group === 'game' ? findPage(`mini/${gameOf(template!).id}`) : undefined;
  return {
    name: group === 'game' ? '游戏模板' : kindName(group) || '练习',
    short: shortKindName(group) || '练习',
    note,
    picture: game ? (`shell/tile-${game.icon}` as const) : (`shell/kind-${picture}` as const),
  };
}

/** Returns the name of a question's kind. For games it includes the game's name. */
export function templateName(template: QuestionTemplate | undefined): string {
  const name = getLang(groupOf(template).name);
  if (template?.group !== 'game') return name;
  return withDetail(name, getLang(gameOf(template).name));
}

/** Returns a paper's name. Papers with the generic label '游戏模板' are named after the game of their first question. */
export const paperName = (name: string, first: QuestionTemplate | undefined) =>
  name === '游戏模板' ? templateName(first) : getLang(name);
export const quesNames = (part: HomeworkPart) => paperName(part.name, kindsOf(part)[0]);

export const questionCount = (count: number) => fill('【-x1-】题', count);
