// How the child plays each game, and what is written down about it.
import type { Question } from '../../protocol/records';
import { answer as bonk } from '../browser/arcade';
import { answer } from '../browser/round';
import type { Game } from '../headless';
import { shown, type Done } from './done';

type Round = Partial<Done>;
type Play = (game: Game) => Promise<Round[]>;

const sumsOf = (questions: readonly Question[], isRight: boolean) => questions.map(({ q }) => ({ q, isRight }));
/** Reads the newest result by timestamp, because an older one may be sent after it. */
const tookOf = (game: Game) =>
  Number(game.server.results.reduce((a, b) => (Number(b.timestamp) > Number(a.timestamp) ? b : a)).usetime);

async function questionsOf(game: Game, view: string): Promise<Question[]> {
  await game.until(() => game.value<Question[] | undefined>(view, 'questions')?.length, 'the questions');
  return game.value(view, 'questions');
}

async function leave(game: Game): Promise<void> {
  await game.tell('back');
  await game.tap('dialog/leave');
}

/** Answers one calculation after another. `wrong` has the indexes of those to answer wrongly. */
async function calculate(game: Game, wrong: readonly number[] = [], count = Infinity): Promise<Done['sums']> {
  const sums: Done['sums'] = [];
  for (const [place, { q, a }] of (await questionsOf(game, 'gameMainView')).slice(0, count).entries()) {
    const isRight = !wrong.includes(place);
    await answer(game, isRight ? a : `${a}1`);
    await game.run(1700);
    sums.push({ q, isRight });
  }
  return sums;
}

/** Practises with the tile's own settings. The round ends with the third mistake. */
export const practise =
  (wrong: readonly number[] = []): Play =>
  async (game) => {
    if (game.sees('看算')) await game.tap('看算');
    await game.tap('开始');
    return [{ sums: await calculate(game, wrong, wrong.length < 3 ? Infinity : wrong[2]! + 1) }];
  };

/** Takes a test with ten calculations, and then redoes its mistakes. */
export const takeTest =
  (wrong: readonly number[] = []): Play =>
  async (game) => {
    await game.tap('levelId10', '看算', 'startBtn');
    const test: Round = { level: 10, sums: await calculate(game, wrong) };
    if (!wrong.length) return [test];
    await game.tap('查看错题', '重做错题');
    return [test, { isRedo: true, sums: await calculate(game) }];
  };

/** Gives six of ten answers, all right, and leaves. */
export const leaveFruit: Play = async (game) => {
  await game.tap('sureBtn');
  const questions = (await questionsOf(game, 'drill')).slice(0, 6);
  for (const { q, a } of questions) {
    for (const term of q.split(',')) await game.until(() => game.text('numShowLabel') === term, term);
    await answer(game, a);
    await game.run(1000);
  }
  await leave(game);
  return [{ isLeft: true, sums: sumsOf(questions, true) }];
};

/** Gives one right answer and leaves. */
export const leaveHunt: Play = async (game) => {
  await game.tap('start');
  await bonk(game, true);
  const questions = game.value<Question[]>('round', 'questions').slice(0, 1);
  await game.run(1500);
  await leave(game);
  return [{ isLeft: true, sums: sumsOf(questions, true) }];
};

/** Answers all calculations of a hunt correctly, or the first one wrongly until no heart is left. */
export const hunt =
  (isWon: boolean): Play =>
  async (game) => {
    await game.tap('start');
    for (let i = 0; i < (isWon ? 5 : 3); i++) {
      await bonk(game, isWon);
      if (!isWon && i < 2) await game.tap('keyboardBtnAgainNode');
      else await game.run(2100);
    }
    const questions = game.value<Question[]>('round', 'questions');
    await game.run(3000);
    shown.best = game.sees('record') ? game.text('record') : '';
    return [{ sums: sumsOf(isWon ? questions : questions.slice(0, 1), isWon), took: tookOf(game) }];
  };

/** Hits this many moles and waits for the end. This game has points instead of stars. */
export const bonkMoles =
  (times: number): Play =>
  async (game) => {
    await game.tap('start');
    for (let met = 0; met < times; await game.run(100)) {
      const { moles } = game.value<{ moles: { isUp: boolean; kind: number }[] }>('round', 'orchard');
      const up = moles.findIndex(({ isUp, kind }) => isUp && !kind);
      if (up < 0) continue;
      await game.tap(`item${up}`);
      met++;
    }
    await game.run(150_000);
    return [{ stars: 0, points: 100 * times }];
  };

/** Taps the numbers of a level in order, fast enough to win or not. */
export const findNumbers =
  (level: number, isWon: boolean): Play =>
  async (game) => {
    await game.tap('start');
    await game.run(600);
    await game.tap('test', `level${level}`);
    await game.run(4000);
    for (const sign of game.value<{ signs: string[] }>('round', 'table').signs) {
      await game.tap(`cell${sign}`);
      await game.run(isWon ? 100 : 2000);
    }
    await game.run(4000);
    return [{ level, stars: isWon ? 3 : 0, took: tookOf(game) }];
  };
