import type { SlotKind } from '../../protocol/kinds';
import type { Question, QuestionTemplate } from '../../protocol/records';
import type { ChapterSetting } from '../../protocol/messages';
import { tableSums } from '../../protocol/sums';
import type { Game, Pupil } from './pupil';

/** What a pupil does on the screen, in a browser or without one. */
type Hands = Pick<Game, 'call' | 'tap' | 'run'> & {
  until(test: () => Promise<unknown>, what?: string, step?: number): Promise<unknown>;
  frame?: Game['frame'];
};

/** Its clock shows a time: the first question is there. The page's own time must not go on meanwhile. */
async function begun(game: Game) {
  // While pictures are waited for, the clock is hidden again.
  const time = () => game.text('timeNode').catch(() => '');
  while ((await game.sees('waiting')) || !(await time())) await game.pupil.page.waitForTimeout(10);
}

/** Opens the question player on its own, with a paper of these slots; the server makes the questions. */
export async function openExam(
  pupil: Pupil,
  templates: QuestionTemplate[],
  setting: Partial<ChapterSetting> = {},
  own?: Question[],
) {
  await pupil.session();
  const reply = await pupil.page.request.post(`${pupil.url}/morvik/student/makePaper`, {
    form: { templates: JSON.stringify(templates) },
  });
  const questions = own ?? ((await reply.json()) as { questions: Question[] }).questions;
  const paper = { templates, ...setting };
  await pupil.page.addInitScript(
    ([questions, paper]) => {
      sessionStorage.setItem('peloraQuestions', questions);
      sessionStorage.setItem('peloraChapterSetting', paper);
    },
    [JSON.stringify(questions), JSON.stringify(paper)] as const,
  );
  await pupil.open('exam');
  const game = await pupil.game();
  await begun(game);
  return { game, questions };
}

/** The question player that the app has opened, and the paper that it plays. */
export async function openedExam(pupil: Pupil) {
  // The last screen slides away; until then its words could be taken for the next one's.
  await pupil.page.waitForFunction(() => document.querySelectorAll('.screen').length < 2);
  const game = await pupil.game();
  await begun(game);
  const paper = await game.frame.evaluate(() =>
    ['peloraQuestions', 'peloraChapterSetting'].map((key) => sessionStorage.getItem(key)!),
  );
  const [questions, { templates }] = paper.map((text) => JSON.parse(text) as unknown) as [
    Question[],
    { templates: QuestionTemplate[] },
  ];
  return { game, questions, templates };
}

/** The name of a choice that is right, or of one that isn't. */
export const optionOf = ({ a, o = '' }: Question, isRight: boolean): string =>
  `option-${isRight ? a : o.split(',').find((one) => one !== a)}`;

/** Types an answer on the keypad as soon as it is there. */
export async function type(game: Hands, answer: string) {
  const keys = [...answer].map((key) => `keyboardBtn${{ '.': 'Dot', '-': 'Minus' }[key] ?? key}Node`);
  await game.until(() => game.call('find', 'keyboardBtnOkNode'), 'the keypad', 200);
  await game.tap(...keys);
}

/** Sets a number on a board, bead by bead. */
export async function setBeads(game: Hands, digits: string, board = 0) {
  const there = `board-${board}/bead-0-1`;
  // A long row brings its boards when its arrow is tapped.
  await game.until(
    async () => {
      if (await game.call('find', there)) return true;
      if (await game.call('find', 'btnRight')) await game.tap('btnRight');
      return false;
    },
    there,
    500,
  );
  for (const [i, sign] of [...digits].entries()) {
    const [rod, digit] = [digits.length - 1 - i, Number(sign)];
    if (digit >= 5) await game.tap(`board-${board}/bead-${rod}-0`);
    if (digit % 5) await game.tap(`board-${board}/bead-${rod}-${digit % 5}`);
  }
}

async function onBoards(game: Hands, [{ a }]: Asked) {
  for (const [i, digits] of a.split(',').entries()) await setBeads(game, digits, i);
  await game.tap('检查');
}

/** Whether a number can be divided is answered by buttons, not keys. */
const buttons: Record<string, string> = { E: 'divisible', N: 'indivisible' };

/** Types one answer after another. */
async function onKeypad(game: Hands, answers: Iterable<string>) {
  for (const answer of answers) {
    const button = buttons[answer];
    if (button) {
      await game.until(() => game.call('find', button), button, 200);
      await game.tap(button);
      continue;
    }
    await type(game, answer);
    await game.tap('keyboardBtnOkNode');
  }
}

/** What is asked at the same time. */
type Asked = readonly [Question, ...Question[]];

/** How a pupil answers a kind where each question isn't one number on the keypad. */
const ways: Partial<Record<SlotKind, (game: Hands, asked: Asked) => Promise<void>>> = {
  digitDrawBead: onBoards,
  listenDrawBead: onBoards,
  formsDrawBead: onBoards,
  digitChoiceBead: (game, [{ a, o }]) => game.tap(`option-${(JSON.parse(o!) as string[]).indexOf(a)}`),
  async listenPluckBead(game) {
    await game.until(() => game.call('find', 'btnRight'), 'the end of the number', 200);
    await game.tap('btnRight');
  },
  async formulaOpt(game, [{ a, o }]) {
    const right = JSON.parse(decodeURIComponent(a)) as string[];
    const all = (JSON.parse(o!) as string[]).map(decodeURIComponent);
    await game.tap(...all.flatMap((one, i) => (right.includes(one) ? [`answer_${i}`] : [])), 'btnConfirm');
  },
  table: (game, asked) => onKeypad(game, tableSums(asked.map(({ q }) => q.split(','))).values()),
  tabulation: (game, [{ a }]) => onKeypad(game, a.split(',')),
};

/** Answers what is on the screen rightly and waits until the next question has come. */
export async function answerRightly(game: Hands, group: SlotKind, ...asked: Asked) {
  const way = ways[group];
  if (way) await way(game, asked);
  else
    await onKeypad(
      game,
      asked.map(({ a }) => a),
    );
  await game.run(1400).catch((error) => {
    // The last answer closes the page.
    if (!game.frame?.isDetached()) throw error;
  });
}
