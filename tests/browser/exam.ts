import type { SlotKind } from '../../protocol/kinds';
import type { Question, QuestionTemplate } from '../../protocol/records';
import type { ChapterSetting } from '../../protocol/messages';
import { unsigned } from '../../protocol/marking';
import { tableSums } from '../../protocol/sums';
import type { Game, Pupil } from './pupil';

/** The methods of a game that these functions need. Browser tests and tests without a browser both have them. */
type Hands = Pick<Game, 'call' | 'tap' | 'run'> & {
  until(test: () => Promise<unknown>, what?: string, step?: number): Promise<unknown>;
  frame?: Game['frame'];
};

/**
 * Waits for the first question, which is there when the clock shows a time. The page's own time must not advance
 * meanwhile.
 */
async function begun(game: Game) {
  // The clock is hidden again while pictures are loading.
  const time = () => game.text('timeNode').catch(() => '');
  while ((await game.sees('waiting')) || !(await time())) await game.pupil.page.waitForTimeout(10);
}

/** Opens the question player separately with these slots. The server makes the questions. */
export async function openExam(
  pupil: Pupil,
  templates: QuestionTemplate[],
  setting: Partial<ChapterSetting> = {},
  own?: Question[],
  query = '',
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
  await pupil.open(`exam?${query}`);
  const game = await pupil.game();
  await begun(game);
  return { game, questions };
}

/** Returns the question player that the app has opened, and its paper. */
export async function openedExam(pupil: Pupil) {
  // Waits until the previous screen has gone, because its texts could be mistaken for those of the next one.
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

/** Returns the name of a right or a wrong choice. */
export const optionOf = ({ a, o = '' }: Question, isRight: boolean): string =>
  `option-${isRight ? a : o.split(',').find((one) => one !== a)}`;

/** Returns the name of a keypad's node for a key of a computer's keyboard. */
export const keyNode = (key: string): string =>
  `keyboardBtn${{ '.': 'Dot', '-': 'Minus', Enter: 'Ok' }[key] ?? key}Node`;

/** Waits for the keypad and types an answer. */
export async function type(game: Hands, answer: string) {
  const keys = [...answer].map(keyNode);
  await game.until(() => game.call('find', 'keyboardBtnOkNode'), 'the keypad', 200);
  await game.tap(...keys);
}

/** Sets a number on a board, bead by bead. */
export async function setBeads(game: Hands, digits: string, board = 0) {
  const there = `board-${board}/bead-0-1`;
  // In a long row, the next boards appear after a tap on the arrow.
  await game.until(
    async () => {
      if (await game.call('find', there)) return true;
      if (await game.call('find', 'btnRight')) {
        await game.tap('btnRight');
        // A tap on a board would stop the row before it has come to rest.
        await game.run(500);
      }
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
  let decimals = 0;
  for (const [i, answer] of a.split(',').entries()) {
    const [whole = '', fraction = ''] = unsigned(answer).split('.');
    // Once a board has rods for decimals, the later ones have them, too.
    decimals = Math.max(decimals, fraction.length);
    await setBeads(game, decimals ? `${whole}.${fraction.padEnd(decimals, '0')}` : whole, i);
  }
  await game.tap('检查');
}

/** Answers to the question whether a number can be divided, which has buttons instead of keys. */
const buttons: Record<string, string> = { E: 'divisible', N: 'indivisible' };

/** Types several answers, one after another. */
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

/** The questions that are asked at the same time. */
type Asked = readonly [Question, ...Question[]];

/** How to answer the question kinds that don't just need a number on the keypad. */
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

/** Gives the right answer to the current question, and waits for the next one. */
export async function answerRightly(game: Hands, group: SlotKind, ...asked: Asked) {
  const way = ways[group];
  if (way) await way(game, asked);
  else
    await onKeypad(
      game,
      asked.map(({ a }) => a),
    );
  try {
    await game.run(1400);
    // A question of another kind may be announced first.
    if (await game.call('find', 'notice')) await game.run(1500);
  } catch (error) {
    // The page closes after the last answer.
    if (!game.frame?.isDetached()) throw error;
  }
}
