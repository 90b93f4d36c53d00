import { expect, test } from 'vitest';
import type { Question } from '../../../protocol/records';
import { answer } from '../../../tests/browser/round';
import { openPage } from '../../../tests/headless';

test.each([
  ['plus,minus', '16:9'],
  ['multiply', '20:9'],
  ['divide', '4:3'],
] as const)('two questions shown together (%s) are answered and marked separately', async (type, ratio) => {
  const game = await openPage('find/obdc', { ratio });
  await game.tap(type, 'maxBitBox/plus', 'pass');
  const asked = () => game.value<Question[] | undefined>('gameMainView', 'questions');
  const questions = await game.until(asked, 'questions');
  expect(questions).toHaveLength(20);
  for (let i = 0; i < 20; i += 2) {
    const [left, right] = questions.slice(i, i + 2).map(({ a }) => a) as [string, string];
    if (i === 4) {
      // Begins with the right-hand box.
      await game.until(() => game.call('find', 'keyboardBtn1Node'), 'the keypad');
      await game.tap('rightAnswerBox', 'keyboardBtn7Node', 'leftAnswerBox');
      // Typed digits stay in their box and can be edited later.
      expect([game.text('keyboardReplyNode'), game.texts()]).toEqual(['', expect.arrayContaining(['7'])]);
      await game.tap('rightAnswerBox');
      expect(game.text('keyboardReplyNode')).toBe('7');
      await game.tap('keyboardBtnClearNode');
      await answer(game, `${right}1`);
      await answer(game, left);
      expect(game.texts().map((text) => text.replaceAll(',', ''))).toContain(right);
    } else {
      await answer(game, left);
      await answer(game, right);
    }
    await game.run(1600);
    // A pair only counts as right if both answers are.
    if (i === 6)
      expect(game.value<string[]>('trail', 'steps').slice(0, 4)).toEqual(['right', 'right', 'wrong', 'right']);
  }
  await game.run(1500);
  const [{ questionsJson = '', ...record } = {}] = game.server.results;
  expect(record).toMatchObject({ gameName: 'obdc', isSuccess: 'T', qright: '9', qwrong: '1', qtotal: '20' });
  const marks = (JSON.parse(questionsJson) as Question[]).map(({ r }) => r).join('');
  expect(marks).toBe(`TTTTTF${'T'.repeat(14)}`);
  // Only the wrong question of the pair is listed as a mistake, and it can be repeated separately.
  await game.tap('qwrongBtn', 'redoErrQuesBtn');
  await answer(game, questions[5]!.a);
  await game.run(3000);
  expect(game.server.results[1]).toMatchObject({ qright: '1', qwrong: '0', qtotal: '1' });
});

test('both answers can be typed from the units', async () => {
  const inputOrder = { multiplyName: 'Enter from the low position' };
  const questions = ['17,*4', '16,*3'].map((q, i) => ({ id: `${i + 1}`, t: 'multiply', q, a: i ? '48' : '68' }));
  const game = await openPage('find/obdc', {
    replies: { getSharedVal: { val: JSON.stringify({ inputOrder }) }, levelQuestions: { questions } },
  });
  await game.tap('multiply', 'pass');
  await answer(game, '86');
  expect(game.texts()).toContain('68');
  await answer(game, '84');
  const asked = game.value<Question[]>('gameMainView', 'questions').slice(0, 2);
  expect(asked).toMatchObject([
    { u: '68', r: 'T' },
    { u: '48', r: 'T' },
  ]);
});
