/*
 * Plays two rounds as a pupil, one with flashed numbers and one read aloud, and compares what the
 * server stored with what the screen showed. `round` starts a round from a query and gives back
 * the running game and a way to fetch the stored record. The first test moves the page's clock
 * itself, because it has to read each number while it is visible. Both end by checking that the
 * page reported no errors.
 */
import { expect, test } from 'vitest';
import type { Question } from '../protocol/records';
import { bench } from './browser';
import { answer, round } from './browser/round';

const { pupil } = bench();

test('a pupil adds flashed numbers, and the server stores the questions and answers', async () => {
  const anna = await pupil({ handClock: true });
  const { game, record: stored } = await round(anna, 'mode=light&minBit=2&maxBit=3&ncount=3&qcount=3');
  const seen: string[] = [];
  for (let i = 0; i < 3; i++) {
    await game.until(async () => (await game.text('numShowLabel')) === `第${i + 1}题`, 'the number');
    await game.until(async () => !/题/.test(await game.text('numShowLabel')), 'the first term', 17);
    const terms: string[] = [];
    // Moves to the middle of the first number's 800 ms. Each further step of 800 ms then lands in
    // the middle of the next number, and the step after the third finds the label hidden.
    await game.run(400);
    for (; terms.length < 3; await game.run(800)) terms.push(await game.text('numShowLabel'));
    // `join` puts commas between the terms, which is also how the stored `q` is written, so the
    // two can be compared directly.
    seen.push(terms.join());
    expect(await game.sees('numShowLabel')).toBe(false);
    const sum = terms.reduce((total, term) => total + Number(term), 0);
    // Two quick taps on OK count as one.
    await answer(game, i === 1 ? '00' : `0${sum}`);
    await game.tap('keyboardBtnOkNode');
    expect(await game.texts()).toContain(sum.toLocaleString('en'));
  }
  await game.run(1000);
  const record = await game.until(stored, 'the record');

  const asked = JSON.parse(String(record.questionJson)) as Question[];
  expect(asked.map(({ q }) => q)).toEqual(seen);
  // Leading zeros are dropped before storing: "00" arrives as "0", and a sum typed with a zero in
  // front equals `a`.
  expect(asked.map(({ u, r }) => `${u} ${r}`)).toEqual([`${asked[0]!.a} T`, '0 F', `${asked[2]!.a} T`]);
  const { time, usetime, paramJson, templateJson, ...rest } = record;
  expect(rest).toMatchObject({
    gameName: 'zoro-redidirid',
    fun: 'custom',
    subFun: 'plus,minus',
    mode: 'light',
    isSuccess: 'T',
    qright: 2,
    qwrong: 1,
    qcount: 3,
    score: 2,
    points: '',
    resultJson: record.questionJson,
  });
  expect(time).toMatch(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d\.\d{3}$/);
  // Three numbers, nine terms, two pauses and the last second. Typing takes no time here.
  expect(Number(usetime)).toBeGreaterThanOrEqual(3 * 1000 + 9 * 800 + 2 * 1500 + 1000);
  expect(Number(usetime)).toBeLessThan(17_000);
  // `toEqual` also fails on an additional parameter, while the `toMatchObject` checks around it
  // tolerate further fields.
  expect(JSON.parse(String(paramJson))).toEqual({
    reqFrom: 'zoro-redidirid',
    from: 'custom',
    type: 'plus,minus',
    levelId: 0,
    qcount: 3,
    mode: 'light',
    ...Object.fromEntries([1, 2, 3, 4, 5, 6, 7, 8].map((digits) => [`place${digits}`, 0])),
    op1: 0,
    op2: 0,
    decimal: 0,
    decimal1: 0,
    decimal2: 0,
    minBit: 2,
    maxBit: 3,
    ncount: 3,
    qorder: 1,
    placeFirst: 0,
    interval: 0.8,
    isScroll: 1,
  });
  expect(JSON.parse(String(templateJson))).toMatchObject({
    mode: 'light',
    speed: 2,
    interval: 0.8,
    disturb: 0,
    study: 'pass',
    name: '计算练习',
  });
  expect(anna.errors).toEqual([]);
});

test('a pupil answers a question that is read aloud, and the server stores the result', async () => {
  const anna = await pupil({ handClock: true });
  const { game, questions, record } = await round(anna, 'mode=listen&qcount=1&type=plus,minus&minBit=1&maxBit=2');
  await answer(game, questions[0]!.a);
  await game.run(1100);
  expect(await game.until(record, 'the record')).toMatchObject({ mode: 'listen', qright: 1, isSuccess: 'T' });
  expect(anna.errors).toEqual([]);
});
