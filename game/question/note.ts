import { sortOf } from '../../protocol/sorts';
import { isAbout, isRoundingOff, type Asked, type Settings } from '../../protocol/writing';
import { t as say } from '../kit/fit';

/** Products and quotients are rounded to it. */
const PLACES = 2;

/** What of the result counts, where the calculation alone doesn't say it. */
export function resultNote(question: Asked, settings: Settings = {}): string {
  if (sortOf(question.t)?.isBegun) return say('只写商的第一个数字');
  if (!isAbout(question, settings)) return '';
  const places = isRoundingOff(question, settings)
    ? (settings.ansDecimal ?? question.a.split('.')[1]?.length ?? 0)
    : PLACES;
  return say('保留【-x1-】位小数', { customize: [String(places)], returnSelfIfCN: 'always' });
}
