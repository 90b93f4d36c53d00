import type { InputOrder as OrderSetting } from '../kit/records';
import type { InputOrder } from './answer';

const LOW = 'Enter from the low position';

const families = [
  ['plusMinusName', /plus|minus/],
  ['multiplyName', /multiply/],
  ['divideName', /divide/],
] as const;

/** The order in which the pupil wants to type the answers to questions of this type. */
export function inputOrder(type: unknown, setting: OrderSetting | null | undefined): InputOrder {
  // A type that names several operations belongs to the last one.
  const family = families.filter(([, words]) => words.test(String(type))).pop()?.[0];
  return family && setting?.[family] === LOW ? 'right' : 'left';
}
