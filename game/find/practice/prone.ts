import { operations } from '../../../protocol/operations';
import type { CatalogEntry, Mistake, Question } from '../../../protocol/records';
import type { RoundRecord } from '../../../protocol/rounds';
import { familyOf, type Family } from '../../../protocol/sorts';
import { outbox, SApi } from '../../kit/SApi';
import { within } from '../../kit/within';
import { Contents, loadCatalog, practiceParams, Picked, presentation } from '../../play/courses';
import type { Card, Refusal } from '../../play/settings-screen';
import { digitSteppers } from './digits';
import type { Practice } from './view';

const CATALOG = 'prone_1';
/** Milliseconds to wait for unsent results before the list is loaded. */
const PATIENCE = 1000;
/** Types that need numbers with at least two digits. */
const LONG = ['p_d1s1j', 'p_ts', 'p_sz', 'p_tssz', 'p_d9s9'];

const examples: Record<string, string> = {
  p_69: '6 9',
  p_17: '1 7',
  p_38: '3 8',
  p_ts: '12 21',
  p_sz: '305',
  p_tssz: '102 201',
  p_d1s1j: '39 41',
  p_d9s9: '19 91',
};

/** The pupil's own mistakes by kind. `name` is the question type of a round about them. */
const families: Record<Family, { name: string; label: string }> = {
  plus: { name: 'plus,minus', label: '加减算' },
  multiply: { name: 'multiply', label: '乘算' },
  divide: { name: 'divide', label: '除算' },
  sqrt: { name: 'pow2', label: '平方立方' },
  round: { name: 'up,down', label: '四舍五入' },
};
const kindOf = (mistake: Mistake) => families[familyOf(mistake) ?? 'plus'];
const kinds = Object.values(families);

/**
 * Returns a function that tells whether a mistake is still uncorrected. It includes rounds that the server doesn't have
 * yet.
 */
function stillOpen(): (mistake: Mistake) => boolean {
  const answers = (outbox.waiting(operations.addGameResult.path) as RoundRecord[])
    .flatMap(({ questionsJson }) => JSON.parse(questionsJson || '[]') as Question[])
    .reverse();
  return ({ t, q }) => answers.find((one) => one?.t === t && one.q === q)?.r !== 'T';
}

/** Practises numbers that are easily confused, or the pupil's own mistakes. */
export function pronePractice(): Practice {
  const p = practiceParams({ from: CATALOG, minBit: 1, maxBit: 2 });
  const prones = new Contents<CatalogEntry>(() => loadCatalog(CATALOG));
  const mistakes: Contents<Mistake> = new Contents(async () => {
    // Sends unsent results first, because they may change the server's list. `stillOpen` handles those that take
    // longer.
    await within(PATIENCE, outbox.flush());
    const isOpen = stillOpen();
    mistakes.items = mistakes.items.filter(isOpen);
    return (await SApi.mistakes()).payload.records.filter(isOpen);
  }, '没有要重算的题，真棒！');
  const chosen = { prone: new Picked(), own: new Picked() };
  let book: keyof typeof chosen = 'prone';
  const isOwn = () => book === 'own';
  const many = (name: string) => mistakes.items.filter((mistake) => kindOf(mistake).name === name);

  const cards = (): Card[] =>
    isOwn()
      ? kinds
          .filter(({ name }) => many(name).length)
          .map(({ name, label }) => ({ name, label, example: `× ${many(name).length}` }))
      : prones.items.map(({ type = '', name = '' }) => ({ name: type, label: name, example: examples[type] }));
  const write = () => {
    p.from = isOwn() ? 'custom' : CATALOG;
    p.type = cards()
      .filter(({ name }) => chosen[book].has(name))
      .map(({ name }) => name)
      .join();
  };
  const { block, prepare } = presentation(
    p,
    { times: { min: 0.01, max: 15, places: 2 }, rest: 0.01, disturbances: 5 },
    digitSteppers(p).map((stepper) => ({ ...stepper, shown: () => !isOwn() })),
  );

  return {
    contents: [prones, mistakes],
    settle() {
      // Removes kinds without remaining mistakes.
      for (const name of chosen.own) if (!many(name).length) chosen.own.delete(name);
      chosen.prone.give(prones.items[0]?.type);
      chosen.own.give(kinds.find(({ name }) => many(name).length)?.name);
      write();
    },
    shown: () => void mistakes.load(),
    plan: {
      title: '易错题',
      params: p,
      books: {
        name: 'bookBox',
        items: [
          { name: 'prone', label: '容易看错的数' },
          { name: 'own', label: '我的错题' },
        ],
        isOn: (name) => name === book,
        press(name) {
          book = name as typeof book;
          write();
        },
      },
      blocks: [
        {
          cards: {
            name: 'formulaBox',
            groups: () => (cards().length ? [{ tint: isOwn() ? 'grapeTint' : 'leafTint', items: cards() }] : []),
            isOn: (name) => chosen[book].has(name),
            press(name) {
              chosen[book].press(name);
              write();
            },
            instead: () => (isOwn() ? mistakes : prones).instead(),
          },
        },
        block,
      ],
      address: [],
      check(): Refusal | undefined {
        const list = isOwn() ? mistakes : prones;
        if (!list.items.length) return { text: list.words };
        if (!p.type) return { text: isOwn() ? '请选择题型！' : '请选择易错易混题类型！', at: 'formulaBox' };
        if (!isOwn() && p.maxBit < 2 && LONG.some((type) => chosen.prone.has(type)))
          return { text: '该易错题型，至少要有1笔是2位数或以上!', at: 'maxBitBox' };
        return undefined;
      },
      prepare,
      messageTime: 2500,
      handsOver: false,
      round() {
        const profile = { name: isOwn() ? '我的错题' : '易错题' };
        if (!isOwn()) return { profile };
        const questions = mistakes.items
          .filter((mistake) => chosen.own.has(kindOf(mistake).name))
          .slice(0, p.isSports ? p.qcount_sp : p.qcount)
          .map(({ t, q, a }, i) => ({ id: String(i + 1), t, q, a }));
        return { profile, questions };
      },
    },
  };
}
