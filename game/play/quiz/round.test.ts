import { expect, test } from 'vitest';
import type { Reply } from '../../../protocol/records';
import { openPage, type Game, type Options } from '../../../tests/headless';
import { pages } from '../../pages';

const questions = [
  { id: '1', t: 'plus', q: '12,-5,7', a: '14' },
  { id: '2', t: 'multiply', q: '12,*3', a: '36' },
  { id: '3', t: 'divide', q: '84,/7', a: '12' },
];
const templates = questions.map(() => ({ group: 'game', isHorizontal: true }));

const open = (page: string, session: Options['session'] = {}, query = 'mode=exam') =>
  openPage(`${page}?${query}`, { session: { questions, templates, ...session } });

/** Taps the right answer or another one; gives what was tapped. */
async function answer(game: Game, isRight: boolean): Promise<string> {
  const { a, list } = game.value<{ a: string; list: string[] }>('round', 'question');
  const at = list.findIndex((one) => (one === a) === isRight);
  await game.tap(`option${at + 1}`);
  return list[at]!;
}
const nextQuestion = (game: Game) => game.until(() => game.value('option1', 'state') === 'open', 'the next question');
const handedBack = (game: Game) => game.told('setPeloraReplies').at(-1) as Reply[];

const scenes = pages.filter(({ path }) => path.startsWith('mini/')).map(({ path }) => path);

test.each(scenes)('%s plays a paper to its end and hands it back', async (page) => {
  const game = await open(page);
  await game.run(500);
  const chosen = [await answer(game, true)];
  await nextQuestion(game);
  chosen.push(await answer(game, false));
  await nextQuestion(game);
  chosen.push(await answer(game, true));
  await game.until(() => game.told('goFinish').length, 'the end');
  const replies = handedBack(game);
  expect(replies.map(({ r, u, h }) => [r, u, h?.length])).toEqual(['T', 'F', 'T'].map((r, i) => [r, chosen[i], 1]));
  expect(game.told('setPeloraQuestions')).toMatchObject([questions]);
  expect(game.told('goFinish')).toHaveLength(1);
});
