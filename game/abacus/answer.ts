import { thousandSeparator } from '../kit/format';
import { normalizeAnswer } from '../../protocol/marking';

/** What the pupil has typed so far. */
export interface Answer {
  /** The answer that is marked: no separators. */
  readonly val: string;
  /** What the reply field shows. */
  readonly reply: string;
}

export type AnswerKey = '0' | '1' | '2' | '3' | '4' | '5' | '6' | '7' | '8' | '9' | '.' | 'minus' | 'del' | 'clear';

/** Where digits go in: 'left' starts with the highest place, 'right' with the units. */
export type InputOrder = 'left' | 'right';

export interface AnswerRules {
  /** `val` while nothing is typed. */
  empty: '' | '0';
  /** A point at the end shows at once but counts from the next digit on. */
  lateDot?: boolean;
  /** `val` is always in plain number form: 05 counts as 5, 1.50 as 1.5. */
  plain?: boolean;
  /** From the left it refuses what no number has: a second zero, a point without a digit, a sign after digits. */
  strict?: boolean;
  /** toggle: sets and takes away the sign at any time; raw: the same, shown without separators until the next key. */
  sign: 'toggle' | 'raw';
  /** Deleting the last digit leaves the sign. */
  keepSign?: boolean;
  /** No more digits from this length on. */
  maxLength?: number;
}

/** The calculation, practice and level-test pages. */
export const gameRules: AnswerRules = { empty: '0', lateDot: true, sign: 'raw', keepSign: true };
/** The arcade flash games. */
export const arcadeRules: AnswerRules = { empty: '0', lateDot: true, plain: true, sign: 'toggle', maxLength: 31 };
/** Test papers and contest questions. */
export const paperRules: AnswerRules = { empty: '', sign: 'toggle' };
/** Sums that flash for a class. */
export const flashRules: AnswerRules = { empty: '', strict: true, sign: 'toggle', keepSign: true };

const PLAIN_LENGTH = 13;

export const emptyAnswer = (rules: AnswerRules): Answer => ({ val: rules.empty, reply: '' });

/** The answer after a key; nothing when the keypad refuses the key. */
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
  /** Puts a key in front of the digits, behind the sign. */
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
      // In front of digits it makes another number of them.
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
