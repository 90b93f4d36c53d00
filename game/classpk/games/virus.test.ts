import { expect, test } from 'vitest';
import type { Node } from '../../../engine';
import type { Question } from '../../../protocol/records';
import { begin, openContest } from '../../../tests/headless/contest';
import { Waiting } from '../../play/contest/waiting';

test('players catch germs at their own pace, but two wrong taps in a row delay the next question', async () => {
  const contest = await openContest('virus');
  const { game, pass, room } = contest;
  await begin(contest);
  const asked = () => contest.game.value<Question>('game', 'question');

  const { a, o } = asked();
  await game.tap(`option-${a}`);
  // The other germs can't be caught any more.
  await game.tap(
    `option-${String(o)
      .split(',')
      .find((one) => one !== a)}`,
  );
  await pass(1000);
  await game.tap(
    `option-${String(asked().o)
      .split(',')
      .find((one) => one !== asked().a)}`,
  );
  expect(game.text('question')).toMatch(new RegExp(`=${asked().a}$`));
  await pass(1800);
  // Lets the time of a question run out.
  await pass(12_000);
  await contest.reload();
  await pass(1000);
  expect(contest.game.value('caught', 'place')).toBe(0);
  for (let slot = 3; slot < 12; slot++) {
    await contest.game.tap(`option-${asked().a}`);
    await pass(1100);
  }
  // Taps a wrong answer twice. After that no germ holds up an answer for a while.
  for (let i = 0; i < 2; i++) {
    await contest.game.tap(
      `option-${String(asked().o)
        .split(',')
        .find((one) => one !== asked().a)}`,
    );
    await pass(1800);
  }
  const next = asked();
  await pass(3000);
  expect(asked()).toBe(next);
  const given = room.store.all<{ ua: string; r: string }>('select ua, r from pkAnswers where userId = 1 order by slot');
  expect(given.map(({ r }) => r).join('')).toBe('TFFTTTTTTTTTFF');
  expect(given[2]!.ua).toBe('');
  await pass(2000);
  expect(asked()).not.toBe(next);
  const shown = contest.game.value<Node[]>('viewNode', 'children').map((node) => node.constructor.name);
  expect(shown).not.toContain(Waiting.name);
  await pass(90_000);
  expect(contest.game.text('place')).toMatch(/名/);
});
