import { orders, type Listening } from '../../protocol/listening';
import type { InputOrder } from './answer';

const families = [
  ['plusMinusName', /plus|minus/],
  ['multiplyName', /multiply/],
  ['divideName', /divide/],
] as const satisfies readonly [keyof Listening['inputOrder'], RegExp][];

/** The order in which the pupil wants to type the answers to questions of this type. */
export function inputOrder(type: unknown, setting: Listening['inputOrder']): InputOrder {
  // A type that names several operations belongs to the last one.
  const family = families.filter(([, words]) => words.test(String(type))).pop()?.[0];
  return family && setting[family] === orders[1] ? 'right' : 'left';
}
