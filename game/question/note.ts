import { sortOf, type SortOf } from '../../protocol/sorts';
import { placesOf, type Asked, type Settings } from '../../protocol/writing';
import { t as say } from '../kit/fit';

/** Names of the operations on a single number. */
export const raisedNames: Record<SortOf<'sqrt'>, string> = {
  pow2: '平方',
  pow3: '立方',
  sqrt2: '开平方',
  sqrt3: '开立方',
};
const isRaised = (sort: string): sort is SortOf<'sqrt'> => Object.hasOwn(raisedNames, sort);

/**
 * Returns a note about the result, such as its number of decimal places, if the calculation alone doesn't say it. For a
 * number that is only heard, the note names the operation.
 */
export function resultNote(question: Asked, settings: Settings = {}, isHeard = false): string {
  if (isHeard && isRaised(question.t)) return say(raisedNames[question.t]);
  if (sortOf(question.t)?.isBegun) return say('只写商的第一个数字');
  const places = placesOf(question, settings);
  if (places === undefined) return '';
  return say('保留【-x1-】位小数', { customize: [String(places)], returnSelfIfCN: 'always' });
}
