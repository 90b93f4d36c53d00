import type { QuestionTemplate } from '../../protocol/records';
import { fill, getLang } from './texts';

interface Group {
  name: string;
  /** What the pupil does there. */
  note: string;
  picture: 'eyes' | 'abacus' | 'headphone' | 'pencil' | 'flash' | 'memory' | 'table' | 'game';
}

const group = (name: string, note: string, picture: Group['picture']): Group => ({ name, note, picture });

/** Question kinds as pupils know them. */
const groups: Record<string, Group | undefined> = {
  memory: group('记数', '看一眼，记下来', 'memory'),
  beadToDigit: group('读珠', '看算珠，写数字', 'abacus'),
  listenBeadToDigit: group('听珠', '听拨珠，写数字', 'headphone'),
  digitDrawBead: group('画珠', '看数字，画算珠', 'pencil'),
  digitChoiceBead: group('选珠', '找出对的算珠', 'abacus'),
  listenDrawBead: group('听数画珠', '听数字，画算珠', 'headphone'),
  listenPluckBead: group('听数拨珠', '听数字，拨算盘', 'headphone'),
  beadAddDigit: group('看珠加数', '算珠和数字加起来', 'abacus'),
  formsDrawBead: group('连续画珠', '每一步都画出算珠', 'pencil'),
  watchBead: group('珠算看算', '看算式，打算盘', 'abacus'),
  listenBead: group('珠算听算', '听算式，打算盘', 'headphone'),
  watch: group('看算', '看一看，算一算', 'eyes'),
  listen: group('听算', '听一听，算一算', 'headphone'),
  light: group('闪算', '数字一闪，马上算', 'flash'),
  listenLight: group('听闪算', '听一闪，马上算', 'flash'),
  doubleCal: group('双算', '两道题一起算', 'eyes'),
  formulaOpt: group('口诀', '选出对的口诀', 'table'),
  tabulation: group('表格算', '把表格填满', 'table'),
  table: group('竖式表', '一列一列算', 'table'),
  matrix: group('数字方阵', '找数字，算一算', 'table'),
};

const other = group('练习', '看清楚，算一算', 'pencil');

export const groupOf = (template: QuestionTemplate | undefined): Group =>
  template?.group === 'game' ? group('游戏模板', '边玩边算', 'game') : (groups[template?.group ?? ''] ?? other);

/** A question's kind by name; game slots also tell the game. */
export function templateName(template: QuestionTemplate | undefined): string {
  const name = getLang(groupOf(template).name);
  if (template?.group !== 'game') return name;
  return `${name}(${getLang(template.id ? (template.name ?? '') : '保卫城堡')})`;
}

export const questionCount = (count: number) => fill('【-x1-】题', count);
