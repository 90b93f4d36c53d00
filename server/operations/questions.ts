import { langCodes, languageKey } from '../../protocol/languages';
import { listeningKey, MOST_SPOKEN, readListening } from '../../protocol/listening';
import { recordIn } from '../../protocol/storage';
import { type Context, type Handlers } from '../operation';
import { Refusal } from '../refusal';
import { eachOptions, eachQuestion } from '../questions';
import { inPieces } from '../fair-use';
import { rates, type Rate } from '../speech/clips';
import { inWords, languageOf } from '../speech/words';

/**
 * Most characters in a text to speak. The app's longest sentence, a safety rule in Russian, has 89. Longer texts would
 * only delay others.
 */
const LONGEST_ITEM = 100;
/** Most digits in a text to speak. The longest number in any question is a cube of twenty digits. */
const MOST_DIGITS = 60;
const isLong = (item: string) => item.length > LONGEST_ITEM || item.replace(/\D/g, '').length > MOST_DIGITS;

/** Returns what the pupil has stored under a key. */
const shared = ({ store, user }: Context, key: string) =>
  store.one<{ val: string }>('select val from sharedValues where userId = ? and key = ?', user.id, key)?.val;

export const questions = {
  levelQuestions: async (request, { user }) => ({ questions: await inPieces(user.id, eachQuestion(request)) }),
  genOptions: async (request, { user }) => ({ options: await inPieces(user.id, eachOptions(request)) }),

  async onlineTts({ text_put = '', spd = '', ver, lang }, context) {
    const lists = text_put.split('|').map((question) => question.split(','));
    const items = lists.flat();
    if (!text_put || items.length > MOST_SPOKEN) throw new Refusal('要读的内容太多了');
    if (items.some(isLong)) throw new Refusal('要读的内容太长了');
    context.clips.start();
    const chosen = lang ?? recordIn(shared(context, languageKey)).langmkstudent;
    const own = langCodes.find((code) => code === chosen) ?? 'CN';
    const listening = readListening(shared(context, listeningKey));
    const rate = spd in rates ? (spd as Rate) : 'medium';
    const say = (item: string, index: number) => {
      // In the terms of a question, the pupil may want to hear the plus signs, too.
      const isAdded = ver && listening.readPlus === 'T' && index > 0 && /^\s*[\d.]+\s*$/.test(item);
      const language = languageOf(item, own);
      // The settings for numbers don't apply to texts such as "第10题".
      const how = ver || !/\p{L}/u.test(item) ? listening : {};
      const words = inWords(isAdded ? `+${item.trim()}` : item, language, how);
      return context.clips.address(language, rate, words, context.user.id);
    };
    function* addresses(): Generator<string> {
      for (const question of lists) for (const [index, item] of question.entries()) yield say(item, index);
    }
    return { data: (await inPieces(context.user.id, addresses())).join('|') };
  },
} satisfies Partial<Handlers>;
