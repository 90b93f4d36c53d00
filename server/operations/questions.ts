import type { LangCode } from '../../protocol/records';
import { type Context, type Handlers } from '../operation';
import { Refusal } from '../refusal';
import { genOptions, levelQuestions } from '../questions';
import { rates, type Rate } from '../speech/clips';
import { inWords, languageOf } from '../speech/words';

const languages: readonly string[] = ['CN', 'EN', 'KOR', 'RUS', 'JA'] satisfies LangCode[];
const MOST_ITEMS = 3000;
const LONGEST_ITEM = 200;

/** A shared value of the pupil's as a record; empty when there is none or it can't be read. */
function setting({ store, user }: Context, key: string): Record<string, unknown> {
  const row = store.one<{ val: string }>('select val from sharedValues where userId = ? and key = ?', user.id, key);
  try {
    return Object(JSON.parse(row?.val ?? '')) as Record<string, unknown>;
  } catch {
    return {};
  }
}

export const questions = {
  levelQuestions: (request) => ({ questions: levelQuestions(request) }),
  genOptions: (request) => ({ options: genOptions(request) }),

  onlineTts({ text_put = '', spd = '', ver, lang }, context) {
    const lists = text_put.split('|').map((question) => question.split(','));
    const items = lists.flat();
    if (!text_put || items.length > MOST_ITEMS) throw new Refusal('要读的内容太多了');
    if (items.some((item) => item.length > LONGEST_ITEM)) throw new Refusal('要读的内容太长了');
    context.clips.start();
    const chosen = lang ?? setting(context, 'user-language-config').langmkstudent;
    const own = languages.includes(String(chosen)) ? (chosen as LangCode) : 'CN';
    const { readPlus, read10, notUnit } = setting(context, 'user-listen-config');
    const rate = spd in rates ? (spd as Rate) : 'medium';
    const say = (item: string, index: number) => {
      // Terms of a question: the pupil may want to hear the plus signs too.
      const isAdded = ver && readPlus === 'T' && index > 0 && /^\s*[\d.]+\s*$/.test(item);
      const language = languageOf(item, own);
      const words = inWords(isAdded ? `+${item.trim()}` : item, language, {
        read10: read10 === 'T',
        notUnit: notUnit === 'T',
      });
      return context.clips.address(language, rate, words, context.user.id);
    };
    return { data: lists.flatMap((question) => question.map(say)).join('|') };
  },
} satisfies Partial<Handlers>;
