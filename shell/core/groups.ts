import { findPage } from '../../game/pages';
import {
  isQuestionKind,
  kindName,
  questionKindOf,
  shortKindName,
  withDetail,
  type QuestionKind,
} from '../../protocol/kinds';
import type { HomeworkPart, QuestionTemplate } from '../../protocol/records';
import { kindsOf } from './homework';
import { fill, getLang } from './texts';

type KindPicture = 'eyes' | 'abacus' | 'headphone' | 'pencil' | 'flash' | 'memory' | 'table' | 'game';

const pictures: Record<QuestionKind | 'game', KindPicture> = {
  memory: 'memory',
  beadToDigit: 'abacus',
  listenBeadToDigit: 'headphone',
  digitDrawBead: 'pencil',
  digitChoiceBead: 'abacus',
  listenDrawBead: 'headphone',
  listenPluckBead: 'headphone',
  beadAddDigit: 'abacus',
  formsDrawBead: 'pencil',
  watchBead: 'abacus',
  listenBead: 'headphone',
  watch: 'eyes',
  listen: 'headphone',
  light: 'flash',
  listenLight: 'flash',
  doubleCal: 'eyes',
  formulaOpt: 'table',
  tabulation: 'table',
  table: 'table',
  matrix: 'table',
  game: 'game',
};

/** Returns the game of a slot. Without an id it is the castle. */
export const gameOf = ({ id, name = '' }: QuestionTemplate) => (id ? { id, name } : { id: 'castle', name: '保卫城堡' });

export function groupOf(template: QuestionTemplate | undefined) {
  const group = template?.group ?? '';
  const picture = isQuestionKind(group) || group === 'game' ? pictures[group] : 'pencil';
  // Each game has its own picture.
  const game = group === 'game' ? findPage(`mini/${gameOf(template!).id}`) : undefined;
  return {
    name: group === 'game' ? '游戏模板' : kindName(group) || '练习',
    short: shortKindName(group) || '练习',
    note: group === 'game' ? '边玩边算' : (questionKindOf(group)?.note ?? '看清楚，算一算'),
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
export function paperName(name: string, first: QuestionTemplate | undefined): string {
  if (name !== '游戏模板') return getLang(name);
  return first?.group === 'game' ? getLang(gameOf(first).name) : templateName(first);
}
export const quesNames = (part: HomeworkPart) => paperName(part.name, kindsOf(part)[0]);

export const questionCount = (count: number) => fill('【-x1-】题', count);
