import { expect, test, vi } from 'vitest';
import { pupilKey } from '../../../protocol/outbox';
import type { Reply } from '../../../protocol/records';
import { openPage, openScreen, type Game, type Options } from '../../../tests/headless';
import { pages } from '../../pages';
import { QuizRound } from './round';
import { QuizScene } from './scene';

const questions = [
  { id: '1', t: 'plus', q: '12,-5,7', a: '14' },
  { id: '2', t: 'multiply', q: '12,*3', a: '36' },
  { id: '3', t: 'divide', q: '84,/7', a: '12' },
  { id: '4', t: 'plus', q: '306,25', a: '331' },
  { id: '5', t: 'plus', q: '45,-9', a: '36' },
];
const templates = questions.map(() => ({ group: 'game', isHorizontal: true }));

const open = (page: string, session: Options['session'] = {}, query = 'mode=exam', replies?: Options['replies']) =>
  openPage(`${page}?${query}`, { session: { [pupilKey]: 7, questions, templates, ...session }, replies });

/** Taps the right answer or another one. Returns what was tapped. */
async function answer(game: Game, isRight: boolean): Promise<string> {
  const { a, list } = game.value<{ a: string; list: string[] }>('round', 'question');
  const at = list.findIndex((one) => (one === a) === isRight);
  await game.tap(`option${at + 1}`);
  return list[at]!;
}
const isOpen = (game: Game) => game.value('option1', 'state') === 'open';
const nextQuestion = (game: Game) => game.until(() => isOpen(game), 'the next question');
const handedBack = (game: Game, method: 'setPeloraReplies' | 'setReplies' = 'setPeloraReplies') =>
  game.told(method).at(-1) as Reply[];

test('the next question comes even if a scene throws an error or does nothing', async () => {
  class Broken extends QuizScene {
    protected readonly times = { right: 1000, wrong: 1000 };
    protected start(): void {}
    protected rest(): void {}
    protected works(): void {
      throw new Error('no such picture');
    }
    protected fails(): void {}
  }
  const thrown: unknown[] = [];
  vi.stubGlobal('queueMicrotask', (run: () => void) => {
    try {
      run();
    } catch (error) {
      thrown.push(error);
    }
  });
  const scene = () => new Broken();
  const game = await openScreen(() => new QuizRound({ scene, ground: 'bg/boxing', music: 'tunes/sea' }), {
    session: { questions: questions.slice(0, 2), templates },
  });
  game.screen.play();
  await game.until(() => game.text('option1'), 'the first question');
  await answer(game, true);
  await nextQuestion(game);
  await answer(game, false);
  await game.until(() => game.told('goFinish').length, 'the end');
  vi.unstubAllGlobals();
  expect(thrown).toHaveLength(1);
});

/** Milliseconds from the tap to the next question. Some mistakes have longer scenes than others. */
const lengths: Record<string, [right: number, wrong: number, longest?: number]> = {
  boxing: [3300, 3300],
  fireworks: [3000, 2500],
  hair: [2000, 2000],
  baby: [2600, 2300],
  castle: [2400, 2600],
  deepsea: [2500, 3200, 3400],
  fish: [2600, 2400],
  jigswa: [1800, 1900],
  shootsun: [2500, 2500],
  stomach: [2000, 2000],
};
const scenes = pages.filter(({ path }) => path.startsWith('mini/')).map(({ path }) => path);

test.each(scenes)('%s plays a paper to its end, and hands back the right and wrong answers', async (page) => {
  const [right, wrong, longest = wrong] = lengths[page.replace('mini/', '')]!;
  const game = await open(page);
  await game.run(500);
  await game.until(() => game.text('option1'), 'the first question');
  const chosen: string[] = [];
  const marks = [true, false, false, false, true];
  for (const isRight of marks) {
    await nextQuestion(game);
    chosen.push(await answer(game, isRight));
    if (chosen.length === marks.length) break;
    await game.run((isRight ? right : wrong) - 60);
    expect(isOpen(game)).toBe(false);
    await game.run((isRight ? 0 : longest - wrong) + 120);
    expect(isOpen(game)).toBe(true);
  }
  await game.until(() => game.told('goFinish').length, 'the end');
  const replies = handedBack(game);
  expect(replies.map(({ r, u, h }) => [r, u, h?.length])).toEqual(marks.map((r, i) => [r ? 'T' : 'F', chosen[i], 1]));
  expect(game.told('setPeloraQuestions')).toMatchObject([questions]);
  expect(game.told('goFinish')).toHaveLength(1);
  // Otherwise the next start would send the paper as a game.
  expect(localStorage.getItem('outbox:7:begun')).toBeNull();
});

test.each(scenes)('%s looks the same after a break, and the time to think counts', async (page) => {
  const seen = async (game: Game) => {
    await nextQuestion(game);
    await game.run(1500);
    const { shapes } = await game.call('drawn', 'story');
    // The castle's monster never stands still.
    const still = shapes.filter(({ skin }) => !skin?.endsWith('-walk'));
    return still.map(({ skin, area }) => `${skin} ${Math.round(area.x / 4)} ${Math.round(area.y / 4)}`).sort();
  };
  const game = await open(page);
  await game.until(() => game.text('option1'), 'the first question');
  for (const isRight of [true, false, true, true]) {
    await nextQuestion(game);
    await answer(game, isRight);
  }
  const before = await seen(game);
  const usetime = Number(game.told('keepTime').at(-1));
  await game.run(10_000);
  await game.tell('pause');
  expect(game.told('keepTime').at(-1)).toBeGreaterThan(usetime + 10_000);
  const begun = { replies: handedBack(game), usetime };
  expect(await seen(await open(page, { peloraChapterSetting: { begun } }))).toEqual(before);
});

test('a question that times out counts as wrong, and the next one comes', async () => {
  const game = await open('mini/castle');
  await game.until(() => game.text('option1'), 'the first question');
  // The time limit for a sum with four digits.
  await game.run(28_000 - 600);
  expect(isOpen(game)).toBe(true);
  await game.run(1000);
  expect(isOpen(game)).toBe(false);
  await game.run(1200);
  expect(isOpen(game)).toBe(true);
  expect(handedBack(game)).toMatchObject([{ r: 'F', u: '超时未作答' }]);
});

test('the story before the first question can be skipped, takes no working time, and isn’t repeated later', async () => {
  const game = await open('mini/shootsun');
  await game.tap('tale');
  await game.run(400);
  expect(game.text('caption')).toBe('它们一起出来玩，大地热得冒烟。');
  await game.run(4000);
  await game.tap('btn_jump');
  await nextQuestion(game);
  await answer(game, true);
  expect(game.told('keepTime').at(-1)).toBeLessThan(3000);
  const begun = { replies: handedBack(game), usetime: 900 };
  const later = await open('mini/shootsun', { peloraChapterSetting: { begun } });
  await later.run(100);
  expect([await later.call('find', 'tale'), isOpen(later)]).toEqual([null, true]);
});

test('a paper that was closed after its last answer is finished immediately, with its full time', async () => {
  const replies = questions.map(({ a }) => ({ u: a, r: 'T', m: 900 }));
  const begun = { replies, usetime: 12_000 };
  let tries = 0;
  const game = await open('mini/hair', { peloraChapterSetting: { begun } }, 'mode=exam', {
    genOptions: () => (tries++ ? { options: [] } : { err: -1, msg: '' }),
  });
  await game.tap('reload');
  await game.until(() => game.told('goFinish').length, 'the end');
  expect(handedBack(game)).toEqual(replies);
  expect(game.texts()).toContain('00:12.000');
});

test.each([true, false])('the win sound only plays if an answer was right: %s', async (isRight) => {
  const game = await open('mini/fish', { questions: questions.slice(0, 1) });
  await game.until(() => game.text('option1') && isOpen(game), 'the question');
  await answer(game, isRight);
  await game.until(() => game.told('goFinish').length, 'the end');
  expect((await game.call('playing')).includes('common/win')).toBe(isRight);
  // The app's own result shows the same time.
  expect(game.texts()).toContain(`00:0${(Number(game.told('keepTime').at(-1)) / 1000).toFixed(3)}`);
});

test('the settings of the homework part decide about the answers to choose from', async () => {
  const session = { [pupilKey]: 7, questions, templates };
  const game = await openPage('mini/hair?mode=exam', { session, param: { sameNumber: 'T', reqFrom: 'hw' } });
  await game.until(() => game.text('option1'), 'the first question');
  expect(game.server.sent('genOptions')).toMatchObject([{ isSame: 'T', reqFrom: 'hw' }]);
});

test('a redone question keeps its earlier attempts', async () => {
  const before = [{ u: '13', r: 'F', m: 900, h: [{ u: '13', r: 'F', m: 900 }] }];
  const game = await open('mini/hair', { questions: questions.slice(0, 1), replies: before }, '');
  const play = async () => {
    await game.until(() => game.text('option1') && isOpen(game), 'the question');
    await answer(game, true);
    await game.until(() => game.told('goFinish').length, 'the end');
  };
  await play();
  expect(handedBack(game, 'setReplies')).toMatchObject([{ u: '14', r: 'T', h: [{ u: '13' }, { u: '14' }] }]);
});

test('a teacher’s preview can go forwards and back, stores nothing, and never ends by itself', async () => {
  const session = { questions: [], teacherExamQuestions: questions.slice(0, 2), teacherExamTemplates: templates };
  const game = await open('mini/fireworks', session, 'mode=preview');
  await game.until(() => game.text('option1'), 'the first question');
  const shown = () => game.value<{ id: string }>('round', 'question').id;
  await game.look('following');
  const fingers = [game.press('following'), game.press('following')];
  for (const finger of fingers) await finger.release();
  expect(shown()).toBe('2');
  await answer(game, true);
  await game.run(8000);
  await game.tap('previous');
  expect(shown()).toBe('1');
  await answer(game, false);
  await nextQuestion(game);
  expect(shown()).toBe('2');
  expect([...game.told('setReplies'), ...game.told('goFinish'), ...game.told('previewFinish')]).toEqual([]);
  await game.tell('back');
  expect(game.told('previewFinish')).toHaveLength(1);
});
