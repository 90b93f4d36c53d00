import { thousandSeparator } from '../kit/format';
import { normalizeAnswer } from '../../protocol/marking';

/** What the pupil has typed so far. */
export interface Answer {
  /** The answer that is marked, without separators. */
  readonly val: string;
  /** Text in the reply field. */
  readonly reply: string;
}

export type AnswerKey = '0' | '1' | '2' | '3' | '4' | '5' | '6' | '7' | '8' | '9' | '.' | 'minus' | 'del' | 'clear';

/** Order in which digits are typed. 'left' begins with the highest place, 'right' with the units. */
export type InputOrder = 'left' | 'right';

export interface AnswerRules {
  /** `val` while nothing has been typed. */
  empty: '' | '0';
  /** Whether a point at the end is shown immediately, but only counts from the next digit on. */
  lateDot?: boolean;
  /** Whether `val` is always a plain number: 05 becomes 5, and 1.50 becomes 1.5. */
  plain?: boolean;
  /**
   * Whether typing from the left refuses what no number has: a second 0, a point without a digit, or a sign after
   * digits.
   */
  strict?: boolean;
  /** `toggle` adds or removes the sign at any time. `raw` does the same, but shows no separators until the next key. */
  sign: 'toggle' | 'raw';
  /** Whether the sign stays when the last digit is deleted. */
  keepSign?: boolean;
  /** From this length on, further digits are refused. */
  maxLength?: number;
}

/** For the pages with calculations, practice and level tests. */
export const gameRules: AnswerRules = { empty: '0', lateDot: true, sign: 'raw', keepSign: true };
/** For the arcade games. */
export const arcadeRules: AnswerRules = { empty: '0', lateDot: true, plain: true, sign: 'toggle', maxLength: 31 };
/** For papers and contest questions. */
export const paperRules: AnswerRules = { empty: '', sign: 'toggle' };
/** For sums that flash for a class. */
export const flashRules: AnswerRules = { empty: '', strict: true, sign: 'toggle', keepSign: true };

const PLAIN_LENGTH = 13;

export const emptyAnswer = (rules: AnswerRules): Answer => ({ val: rules.empty, reply: '' });

/** Returns the answer after a key, or `undefined` if the keypad refuses the key. */
export function pressKey(
  rules: AnswerRules,
  answer: Answer,
  key: AnswerKey,
  order: InputOrder = 'left',
): Answer | undefined {
  const typed = answer.reply.replaceAll(',', '');
  const hasDot = typed.includes('.');
  const refused = { '0': typed === '0', '.': !typed, minus: !!typed }[key as string];
  if (rules.strict && order === 'left' && refused) return undefined;
  const show = (text: string): Answer => {
    if (!text) return emptyAnswer(rules);
    const val = rules.plain && text.length <= PLAIN_LENGTH ? normalizeAnswer(text) : text;
    return { val, reply: thousandSeparator(text) };
  };
  /** Puts a key before the digits, but after the sign. */
  const inFront = (text: string) => (typed.includes('-') ? '-' : '') + text + typed.replace('-', '');

  switch (key) {
    case 'clear':
      return emptyAnswer(rules);

    case 'del': {
      const rest = order === 'right' ? typed.slice(1) : typed.slice(0, -1);
      return show(rest === '-' && !rules.keepSign ? '' : rest);
    }

    case 'minus':
      return pressSign(rules, answer, typed, show);

    case '.':
      if (hasDot) return undefined;
      // A point before the digits changes the number, so it counts immediately.
      if (rules.lateDot && order === 'right')
        return { val: /\d/.test(typed) ? inFront('.') : answer.val, reply: `.${answer.reply}` };
      if (rules.lateDot) return { ...answer, reply: `${answer.reply}.` };
      return show(order === 'right' ? inFront('.') : `${typed}.`);

    default: {
      if (typed.length >= (rules.maxLength ?? Infinity)) return undefined;
      if (order === 'right') return show(inFront(key));
      let text = typed;
      if (rules.plain) text = text.replace(/^(-?)0+(?=[1-9]|0\.)/, '$1').replace(/^-\./, '-0.');
      if (rules.lateDot) text = text.replace(/^\./, '0.');
      return show(text + key);
    }
  }
}

function pressSign(rules: AnswerRules, answer: Answer, typed: string, show: (text: string) => Answer): Answer {
  const toggle = (text: string) => (text.includes('-') ? text.replace('-', '') : `-${text}`);
  if (rules.sign === 'raw')
    return typed === '-' ? emptyAnswer(rules) : { val: toggle(answer.val), reply: toggle(typed) };
  if (!rules.plain) return show(toggle(typed));
  return answer.val === '0' ? { val: '0', reply: '-' } : show(toggle(answer.val));
}
