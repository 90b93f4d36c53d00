/*
 * Plays rounds on a headless screen and compares what the board has drawn with the question that
 * was asked. `start` opens a round whose question request is answered with the given questions,
 * and `drawn` reads the board back as a line of text.
 */
import { expect, test } from 'vitest';
import type { Question } from '../../../protocol/records';
import { openScreen, type Options } from '../../../tests/headless';
import { read, workOut } from '../../../tests/headless/reader';
import { defaultParams, setParams, startRound } from './index';

/** Starts a round with these questions. The settings are written as in an address. */
function start(settings: string, asked: readonly Pick<Question, 't' | 'q' | 'a'>[], options?: Options) {
  const params = defaultParams();
  // The last duplicate key wins in `Object.fromEntries`, so a `qcount` within `settings` would
  // replace the counted one.
  setParams(params, Object.fromEntries(new URLSearchParams(`qcount=${asked.length}&${settings}`)));
  const questions = asked.map((question, i) => ({ ...question, id: `${i}` }));
  return openScreen(() => startRound({ params }), { replies: { levelQuestions: { questions } }, ...options });
}
type Round = Awaited<ReturnType<typeof start>>;
const drawn = async (game: Round) => read(await game.call('drawn', 'board'));

const sum = (count: number, digits: number) => {
  // `|| 9` avoids a leading zero. Three terms of two digits are 92, 12 + 1 = 13 and 22 + 2 = 24,
  // with the sum 129.
  const terms = Array.from({ length: count }, (_, i) => Number(`${i % 9 || 9}${'123456789'.slice(1, digits)}`) + i);
  return { t: 'plus', q: terms.join(), a: String(terms.reduce((a, b) => a + b)) };
};

test.each(['16:9', '20:9', '4:3'] as const)('a round draws exactly what it asks, at ratio %s', async (ratio) => {
  // Collects all mismatches, so that one failure doesn't hide the others.
  const wrong: string[] = [];
  for (const mode of ['watch', 'matrix'])
    for (const digits of [1, 2, 9])
      for (let count = 2; count <= 20; count += 3) {
        const question = sum(count, digits);
        const game = await start(`mode=${mode}`, [question], { ratio });
        await game.until(() => game.sees('keyboardBtnOkNode'));
        const line = await drawn(game);
        if (workOut(line) !== question.a) wrong.push(`${mode}: ${question.q} reads ${line}`);
      }
  // Inner and outer reflection.
  for (const disturb of [3, 4])
    for (const digits of [3, 12, 15])
      for (const distance of [0, 3]) {
        const q = '123456789012345'.slice(0, digits);
        // The test types no answer, so `0` will do for `a`.
        const game = await start(
          `mode=light&interval=1&disturb=${disturb}&distance=${distance}`,
          [{ t: 'plus', q: `${q},1`, a: '0' }],
          { ratio, seed: distance + digits },
        );
        // The same label also shows the question's number, so being visible is not enough: the
        // text must begin with the term's 1.
        await game.until(() => game.sees('numShowLabel') && game.text('numShowLabel').startsWith('1'));
        await game.run(700);
        const line = await drawn(game);
        if (line !== q) wrong.push(`reflection ${disturb}, distance ${distance}: ${q} reads ${line}`);
      }
  expect(wrong).toEqual([]);
});

test('a flickering disturbance is drawn behind a written product, not over it', async () => {
  const game = await start('mode=light&interval=1&type=multiply&isScroll=1&disturb=1', [
    { t: 'multiply', q: '12,*3', a: '36' },
  ]);
  await game.until(() => game.sees('questionSprite'));
  const { words } = await game.call('drawn', 'board');
  // Words come in drawing order, so the question's three must be the last ones to lie above the
  // flickering digits.
  expect(words.slice(-3).map(({ text }) => text)).toEqual(['12', '3', '×']);
});

test('a flashed calculation stays complete when the phone is rotated', async () => {
  for (const [settings, q, line] of [
    ['isScroll=2', '123456789,*987654321', '123456789×987654321'],
    ['isScroll=1', '123456789012345,*98', '123456789012345×98'],
  ] as const) {
    const game = await start(`mode=light&interval=1&${settings}`, [{ t: 'multiply', q, a: '0' }], { ratio: '20:9' });
    await game.until(async () => (await drawn(game)).startsWith('123'));
    await game.run(200);
    // This turns 20:9 into 4:3. The board must then move the question and shrink it if it is too
    // wide.
    await game.turn(1440, 1080);
    expect(await drawn(game)).toBe(line);
  }
});
