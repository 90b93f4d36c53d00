import { t } from '../kit/fit';

/** A Chinese text to look up, or a number. */
export type Words =
  | string
  | number
  | {
      text: string;
      /** For the placeholders; texts are looked up too. */
      values?: readonly (string | number)[];
      /** The second, shorter wording: the tags between the beads are small. */
      short?: boolean;
    };

export function say(words: Words): string {
  if (typeof words !== 'object') return t(String(words));
  const { text, values, short } = words;
  const customize = values?.map((value) => (typeof value === 'string' ? t(value) : value));
  return t(text, { customize, TEP: short ? 2 : 1, returnSelfIfCN: 'always' });
}
