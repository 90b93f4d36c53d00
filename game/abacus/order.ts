import { orders, type Listening } from '../../protocol/listening';
import { sortsIn, type Family } from '../../protocol/sorts';
import type { InputOrder } from './answer';

const settings: Partial<Record<Family, keyof Listening['inputOrder']>> = {
  plus: 'plusMinusName',
  multiply: 'multiplyName',
  divide: 'divideName',
};

/** Returns the order in which the pupil wants to type the answers to questions of this type. */
export function inputOrder(type: unknown, chosen: Listening['inputOrder']): InputOrder {
  // If a type names several operations, the last one decides.
  const family = sortsIn(String(type)).at(-1)?.family;
  const setting = family && settings[family];
  return setting && chosen[setting] === orders[1] ? 'right' : 'left';
}
