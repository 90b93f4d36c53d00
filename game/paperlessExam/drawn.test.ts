import { expect, test } from 'vitest';
import type { SlotKind } from '../../protocol/kinds';
import type { Question } from '../../protocol/records';
import { answer, begin, openContest, takePlace, type Contest } from '../../tests/headless/contest';
import { read, workOut } from '../../tests/headless/reader';
import type { RoomName } from '../../tests/headless/rooms';

/** Returns templates for sums of 2 to 20 numbers. Half of the numbers have two digits. */
const templatesOf = (group: SlotKind, most: number) =>
  [2, 3, 5, 6, 8, 11, 12, 13, 16, 19, 20]
    .filter((count) => count <= most)
    .map((count, i) => ({
      group,
      ...({ type: 'fill', time: -1, queType: i % 2 ? 'plus,minus' : 'plus', queFrom: 'custom' } as const),
      place1: [Math.floor(count / 2)],
      place2: [Math.ceil(count / 2)],
    }));

async function choose(contest: Contest) {
  const { game, pass } = contest;
  await pass(500);
  await game.tap('readyBtn');
  await pass(600);
  await takePlace(contest, 1);
  await pass(27_000);
}

/**
 * For each room: the kind of question, the node that knows the question, the node that draws it, and the most numbers
 * that fit there.
 */
const rooms: [RoomName, SlotKind, place: string, drawn: string, most: number][] = [
  ['race', 'watch', 'slots', 'template', 20],
  ['boat', 'watch', 'slots', 'template', 20],
  ['castle', 'watch', 'gameAction', 'template', 20],
  ['virus', 'virus', 'game', 'sign', 10],
];

test.each(['16:9', '20:9', '4:3'] as const)('a contest draws exactly what it asks, at ratio %s', async (ratio) => {
  const wrong: string[] = [];
  for (const [room, group, place, drawn, most] of rooms) {
    const templates = templatesOf(group, most);
    const parts = templates.map((_, temIndex) => ({ temIndex, count: 1, timeLimit: temIndex ? undefined : 300 }));
    const contest = await openContest(room, { ratio, settings: { templates, parts, heart: 0, time: 600 } });
    const { game } = contest;
    await (room === 'castle' ? choose : begin)(contest);
    for (let left = templates.length; left; left--) {
      const { q, a } = game.value<Question>(place, 'question');
      const line = read(await game.call('drawn', drawn));
      if (workOut(line) !== a) wrong.push(`${room}: ${q} reads ${line}`);
      // A right answer stays on its sign for a while.
      await answer(contest, true, drawn === 'sign' ? 4000 : 700);
    }
  }
  expect(wrong).toEqual([]);
});
