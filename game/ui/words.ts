import { t } from '../kit/fit';

/** A Chinese text to look up, or a number. */
export type Words =
  | string
  | number
  | {
      text: string;
      /** Values for the placeholders. Texts among them are translated, too. */
      values?: readonly (string | number)[];
      /** Whether to use the second, shorter wording, because there is little room. */
      short?: boolean;
    };

export function say(words: Words): string {
  if (typeof words !== 'object') return t(String(words));
  const { text, values, short } = words;
  const customize = values?.map((value) => (typeof value === 'string' ? t(value) : value));
  return t(text, { customize, TEP: short ? 2 : 1, returnSelfIfCN: 'always' });
}

/** Returns the caption of something below it, which needs no colon. */
export const sayAbove = (words: Words): string => say(words).replace(/[:：]$/, '');
