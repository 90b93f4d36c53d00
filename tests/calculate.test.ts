import { expect, test } from 'vitest';
import type { Question } from '../protocol/records';
import { bench, type Game } from './bench';
import { answer, round } from './bench/round';

const { pupil } = bench();

test('a pupil adds flashed numbers; the server keeps what was asked and answered', async () => {
  const anna = await pupil({ handClock: true });
  const { game, record: stored } = await round(anna, 'mode=light&minBit=2&maxBit=3&ncount=3&qcount=3');
  const seen: string[] = [];
  for (let i = 0; i < 3; i++) {
    await game.until(async () => (await game.text('numShowLabel')) === `第${i + 1}题`, 'the number');
    await game.until(async () => !/题/.test((await game.text('numShowLabel')) ?? ''), 'the first term', 17);
    const terms: string[] = [];
    await game.run(400);
    for (; terms.length < 3; await game.run(800)) terms.push((await game.text('numShowLabel'))!);
    seen.push(terms.join());
    expect(await game.text('numShowLabel')).toBeNull();
    const sum = terms.reduce((total, term) => total + Number(term), 0);
    // Two quick taps on OK count once.
    await answer(game, i === 1 ? '00' : `0${sum}`);
    await game.tap('keyboardBtnOkNode');
    expect(await game.text('answerTipLabel')).toBe(sum.toLocaleString('en'));
  }
  await game.run(1000);
  const record = await game.until(stored, 'the record');

  const asked = JSON.parse(String(record.questionJson)) as Question[];
  expect(asked.map(({ q }) => q)).toEqual(seen);
  expect(asked.map(({ u, r }) => `${u} ${r}`)).toEqual([`${asked[0]!.a} T`, '0 F', `${asked[2]!.a} T`]);
  const { time, usetime, paramJson, templateJson, ...rest } = record;
  expect(rest).toMatchObject({
    ...{ gameName: 'zoro-redidirid', fun: 'custom', subFun: 'plus,minus', mode: 'light', isSuccess: 'T' },
    ...{ qright: 2, qwrong: 1, qcount: 3, score: 2, points: '', resultJson: record.questionJson },
  });
  expect(time).toMatch(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d\.\d{3}$/);
  // Three numbers and nine terms, two pauses and the last second; nobody needs time to type here.
  expect(Number(usetime)).toBeGreaterThanOrEqual(3 * 1000 + 9 * 800 + 2 * 1500 + 1000);
  expect(Number(usetime)).toBeLessThan(17_000);
  expect(JSON.parse(String(paramJson))).toEqual({
    ...{ reqFrom: 'zoro-redidirid', from: 'custom', type: 'plus,minus', levelId: 0, qcount: 3, mode: 'light' },
    ...Object.fromEntries([1, 2, 3, 4, 5, 6, 7, 8].map((digits) => [`place${digits}`, 0])),
    ...{ op1: 0, op2: 0, decimal: 0, decimal1: 0, decimal2: 0, minBit: 2, maxBit: 3, ncount: 3, qorder: 1 },
    ...{ placeFirst: 0, interval: 0.8, isScroll: 1 },
  });
  expect(JSON.parse(String(templateJson))).toMatchObject({
    ...{ mode: 'light', speed: 2, interval: 0.8, disturb: 0, study: 'pass', name: '计算练习' },
  });
  expect(anna.errors).toEqual([]);
});

/** Pupils who play at the same time: each login ends the one before. */
const accounts = ['xiaoyu', 'yiming', 'siyuan', 'zihan'];

/** Plays a round with a right and then a wrong answer; gives back what the server keeps of it. */
async function playTwo(mode: string, settings: string, account?: string) {
  const anna = await pupil({ handClock: true });
  const { game, questions, record } = await round(anna, `mode=${mode}&qcount=2&${settings}`, account);
  await answer(game, questions[0]!.a);
  await game.run(1600);
  await answer(game, `${questions[1]!.a}1`);
  await game.run(1100);
  const kept = await game.until(record, 'the record');
  // The tune of the result has ended by then.
  await game.run(4000);
  const { timers, tweens } = await game.call('counts');
  const asked = JSON.parse(String(kept.questionJson)) as Question[];
  return {
    settings,
    counts: [kept.mode, kept.qright, kept.qwrong, kept.qcount, kept.isSuccess].join(' '),
    asked: asked.map(({ q, a, r }) => [q, a, r]),
    wanted: questions.map(({ q, a }, i) => [q, a, i ? 'F' : 'T']),
    left: [timers, tweens, ...anna.errors],
  };
}

test.each([
  [
    'watch',
    ['type=plus&minBit=3&maxBit=5&ncount=5', 'type=multiply&op1=3&op2=2', 'type=more_multiply&ncount=3&isScroll=2'],
  ],
  ['watch', ['type=divide&op1=4&op2=1&decimal1=1', 'type=sqrt2&place=2', 'type=up,down&from=round&op1=3&ansDecimal=1']],
  [
    'watch',
    [
      'type=divide2&op1=2&op2=2&decimal2=1',
      'type=a_clear_divide&nums=3,7&op1=4&isScroll=2',
      'type=divide3&op1=5&op2=2',
      'type=sqrt3&place=2',
    ],
  ],
  ['watch', ['type=pow2&place=3', 'type=pow3&place=2', 'type=divide&op1=3&op2=2&divisible=-1']],
  ['matrix', ['type=minus&ncount=9&minBit=1&maxBit=3', 'type=plus&ncount=6&display=bottomToTop&scroll=1']],
  [
    'mental',
    [
      'type=continue_minus&placeFirst=3&ncount=12&minBit=2&maxBit=2',
      'type=minus&ncount=4&isScroll=2',
      'type=multiply&op1=2&op2=1',
    ],
  ],
  [
    'light',
    [
      'type=divide&op1=3&op2=1&disturb=1',
      'type=plus&decimal=1&disturb=2',
      'type=minus&disturb=3',
      'type=a_clear_multiply&nums=3,4&op1=2&disturb=4',
    ],
  ],
  ['listen', ['type=plus,minus&minBit=1&maxBit=2', 'type=plus&minBit=6&maxBit=6']],
])('%s: rounds with %j take a right and a wrong answer', async (mode, rounds) => {
  for (const played of await Promise.all(rounds.map((settings, i) => playTwo(mode, settings, accounts[i])))) {
    expect(played).toMatchObject({ counts: `${mode} 1 1 2 T`, asked: played.wanted, left: [0, 0] });
  }
});

test('a question stays beside the keypad until it is answered; three mistakes end the round', async () => {
  const anna = await pupil({ handClock: true });
  const {
    game,
    questions,
    record: stored,
  } = await round(anna, 'mode=watch&qcount=5&ncount=4&minBit=2&maxBit=2&type=plus');
  const typed = ['1', '-', '.'];
  for (let i = 0; i < 3; i++) {
    await game.until(() => game.call('find', 'keyboardBtn1Node'), 'the keypad');
    await game.run(20_000);
    expect(await game.texts()).toEqual(expect.arrayContaining(questions[i]!.q.split(',')));
    await answer(game, typed[i]!);
    await game.run(1500);
  }
  const record = await game.until(stored, 'the record');
  expect(record).toMatchObject({ isSuccess: 'F', qright: 0, qwrong: 3, qcount: 5 });
  const asked = JSON.parse(String(record.questionJson)) as Question[];
  expect(asked.slice(0, 3).map(({ u }) => u)).toEqual(typed);
  expect(asked.slice(3)).toEqual(questions.slice(3).map(({ t, a, q }) => ({ t, a, q })));
});

test('a race ends in the middle of a question when its time is up; a pause costs nothing', async () => {
  const anna = await pupil({ handClock: true });
  const {
    game,
    questions,
    record: stored,
  } = await round(anna, 'mode=watch&isSports=true&study=practice&qcount_sp=9&time_sp=0&type=plus');
  const tell = (method: string) =>
    game.frame.evaluate((method) => postMessage({ method, id: `test ${method}` }, '*'), method);
  await answer(game, questions[0]!.a);
  await answer(game, questions[1]!.a);
  await game.run(30_000);
  await tell('pause');
  const clock = await game.text('progressLabel');
  await game.run(30_000);
  expect(await game.text('progressLabel')).toBe(clock);
  await tell('resume');
  await game.run(31_000);
  const record = await game.until(stored, 'the record');
  expect(record).toMatchObject({ isSuccess: 'F', qright: 2, qwrong: 0, qcount: 9, usetime: 60_000 });
  // The tune of the result has ended by then.
  await game.run(4000);
  expect(await game.call('counts')).toMatchObject({ timers: 0, tweens: 0 });
});

test('the pupil leaves whenever they like, and nothing moves, sounds or is sent afterwards', async () => {
  const moments: [string, number][] = [
    ['mode=light', 0],
    ['mode=light', 1500],
    ['mode=light', 4000],
    ['mode=light&disturb=1&interval=3', 6000],
    ['mode=light&disturb=2&interval=3', 6000],
    ['mode=light&disturb=4&interval=3', 6000],
    ['mode=mental&ncount=30&isScroll=2', 6000],
    ['mode=mental&ncount=30', 6000],
    ['mode=watch', 3000],
    ['mode=listen', 5500],
  ];
  const anna = await pupil({ handClock: true });
  let sent = 0;
  anna.page.on('request', (request) => (sent += Number(/add_game_result|userPractice/.test(request.url()))));
  const left = new Set<number>();
  for (const [settings, ms] of moments) {
    const { game } = await round(anna, settings);
    await game.until(async () => (await game.text('progressLabel'))?.includes('/12'), 'the questions');
    await game.run(ms);
    await game.frame.evaluate(() => postMessage({ method: 'back', id: 'test' }, '*'));
    await game.until(async () => !(await game.text('progressLabel')), 'the player to go');
    expect([settings, await game.call('playing')]).toEqual([settings, []]);
    await game.run(10_000);
    expect([settings, await game.call('playing')]).toEqual([settings, []]);
    const { nodes, timers, tweens } = await game.call('counts');
    expect([settings, timers, tweens]).toEqual([settings, 0, 0]);
    left.add(nodes);
  }
  expect([...left]).toHaveLength(1);
  expect(sent).toBe(0);
  expect(anna.errors).toEqual([]);
});

test('what does not come is told, and comes when the pupil asks again', async () => {
  const anna = await pupil({ handClock: true });
  await anna.session();
  const { page } = anna;
  const failure = async (game: Game) => (await game.call('find', 'againBtn')) && (await game.text('tipLabel'));
  await page.route('**/level_questions', (route) => route.abort(), { times: 1 });
  await anna.open('calculatedemo?mode=listen&qcount=1&type=plus');
  const game = await anna.game();
  expect(await game.until(() => failure(game), 'the failure')).toBe('网络出错了，请稍后重试或联系管理员');

  // Then the speech service is away, and after that its first two answers for a term.
  await page.route('**/online_tts', (route) => route.abort(), { times: 2 });
  await game.tap('againBtn');
  await game.until(async () => !(await failure(game)), 'another try');
  expect(await game.until(() => failure(game), 'the failure')).toBe('网络出错了，请稍后重试或联系管理员');
  let clips = 0;
  const lost = (address: URL) => /\.(mp3|wav|ogg)/.test(address.pathname) && !address.pathname.startsWith('/art/');
  await page.route(lost, (route) => (++clips > 1 && clips < 7 ? route.abort() : route.continue()));
  await game.tap('againBtn');
  await game.until(async () => !(await failure(game)), 'another try');
  expect(await game.until(() => failure(game), 'the failure')).toBe('声音没有加载出来');
  clips = 10;
  await game.tap('againBtn');
  await game.until(() => game.call('find', 'keyboardBtn1Node'), 'the keypad');
});
