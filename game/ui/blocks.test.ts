import { expect, test } from 'vitest';
import { openScreen } from '../../tests/headless';
import { Button, timers, View } from '../../engine';
import { Backwards } from '../kit/Backwards';
import { SoundManager } from '../kit/SoundManager';
import {
  askToLeave,
  LevelGrid,
  Round,
  shake,
  showEnd,
  showFirstMove,
  Text,
  Tile,
  TopBar,
  type EndChoice,
  type Words,
} from '.';
import type { LangCode } from '../../protocol/records';
import { spotOn } from './hand';

const stars = (level: number) => [3, 2, 0, 1][level - 1] ?? 0;

test('the top bar shows the time, question number and hearts of its round', async () => {
  const round = new Round({ hearts: 3, questions: 5, limit: 20_000 });
  const game = await openScreen(() => new View().add(new TopBar({ round, clock: true, middle: 'stars' })));
  round.start();
  await game.run(11_500);
  expect([game.text('time'), game.texts()]).toEqual(['00:09', ['00:09', '1 / 5']]);
  round.answer(false);
  await game.run(600);
  expect([game.texts()[1], game.value('heart1', 'skin')]).toEqual(['2 / 5', 'common/heart-off-paper']);
  // The round still works after its screen has been destroyed.
  game.screen.destroy();
  round.answer(false);
  expect(round.hearts).toBe(1);
});

test('the leave dialog closes if its round ends meanwhile', async () => {
  const round = new View();
  const game = await openScreen(() => round);
  const answer = askToLeave(undefined, round);
  await game.run(600);
  expect(game.sees('dialog')).toBe(true);
  round.destroy();
  expect(await answer).toBe(false);
  await game.run(600);
  expect(game.sees('dialog')).toBe(false);
});

test('the leave dialog pauses and hides the whole page, which continues if the pupil stays', async () => {
  const game = await openScreen(() => new View().add(new Text().set({ words: '清单' })));
  let seconds = 0;
  const clockwork = {};
  timers.loop(1000, clockwork, () => seconds++);
  Backwards.play(() => seconds++);
  SoundManager.playSound('common/win', 1, () => seconds++);
  const round = new Round({ limit: 5000 });
  round.start();
  for (const [press, leaves] of [
    [() => game.tap('继续玩'), false],
    // The phone's back key must not end a round by accident.
    [() => game.tell('back'), false],
    [() => game.tap('离开'), true],
  ] as const) {
    const answer = askToLeave();
    await game.run(5000);
    expect(game.sees('清单')).toBe(false);
    // Looking at another app meanwhile doesn't start the time again.
    await game.tell('pause');
    await game.tell('resume');
    await game.run(5000);
    await press();
    expect(await answer).toBe(leaves);
    // Nothing goes on behind the card while it disappears.
    await game.run(100);
    expect([game.sees('dialog'), game.sees('清单')]).toEqual([true, false]);
    await game.run(120);
    expect(game.texts()).toContain('清单');
  }
  expect([round.isOver, round.clock.used < 1000, seconds]).toEqual([false, true, 0]);
  await game.run(4000);
  expect(seconds).toBe(6);
  timers.clear(clockwork);
});

test('a double tap on a button that closes a dialog doesn’t reach the nodes below it', async () => {
  let taps = 0;
  const board = new Tile({ width: 1920, height: 1080 }).on('click', {}, () => taps++);
  const game = await openScreen(() => new View().add(board));
  void askToLeave();
  await game.tapTwice('继续玩');
  expect(taps).toBe(0);
  await game.run(200);
  await game.tap({ x: 900, y: 500 });
  expect(taps).toBe(1);
});

test('a node that is shaken repeatedly returns to its place', async () => {
  const tile = new Tile({ x: 300 });
  const game = await openScreen(() => new View().add(tile));
  for (let i = 0; i < 5; i++) {
    shake(tile);
    await game.run(70);
  }
  await game.run(1000);
  expect(tile.x).toBe(300);
});

test('only open levels can be played', async () => {
  const chosen: number[] = [];
  const choose = (level: number) => void chosen.push(level);
  const game = await openScreen(() => new View().add(new LevelGrid({ count: 12, stars, choose })), { ratio: '4:3' });
  await game.tap('level1', 'level3', 'level4', 'level5');
  await game.run(500);
  await game.tap('next', 'level12');
  // This thumb was already there before the page is turned.
  const thumb = game.press('level11');
  await game.run(50);
  await game.tap('previous');
  await game.run(50);
  await thumb.release();
  await game.tap('level2');
  expect(chosen).toEqual([1, 3, 4, 2]);
});

test('a new level unlocks visibly, even if the levels are updated several times meanwhile', async () => {
  let won = 1;
  let grid!: LevelGrid;
  const game = await openScreen(() => {
    grid = new LevelGrid({ count: 5, stars: (level) => (level <= won ? 3 : 0), choose: () => {} });
    return new View().add(grid);
  });
  grid.update();
  won = 2;
  grid.update();
  grid.update();
  const seen = [game.value('level3', 'skin')];
  await game.run(500);
  seen.push(game.value('level3', 'skin'));
  expect(seen).toEqual(['common/level-closed', 'common/level-next']);
});

test.each<[string, Parameters<typeof showEnd>[0], string, EndChoice]>([
  ['won', { isWon: true, stars: 2, levels: { level: 2, count: 5, stars } }, '下一关', 3],
  ['lost', { isWon: false, levels: { level: 3, count: 5, stars } }, '再玩一次', 3],
  ['the last level', { isWon: true, stars: 3, levels: { level: 5, count: 5, stars } }, '再玩一次', 5],
  ['an earlier level', { isWon: true, levels: { level: 2, count: 5, stars } }, 'level2', 2],
  ['back to the levels', { isWon: true, levels: { level: 2, count: 5, stars } }, '选关', 'leave'],
  ['a game without levels', { isWon: true, time: 61_000, best: 59_000 }, '再玩一次', 1],
])('the end card returns the pupil’s choice: %s', async (_, settings, name, choice) => {
  const game = await openScreen(() => new View());
  const end = showEnd(settings);
  await game.run(3000);
  await game.tap(name);
  expect(await end).toBe(choice);
  await game.run(300);
  expect(game.texts()).toEqual([]);
});

test.each([
  [undefined, ['00:42.000', '00:38.250']],
  [true, ['00:42', '00:38']],
])('the end card of a lost round also shows its time, the best time and a note', async (isShort, times) => {
  const game = await openScreen(() => new View());
  void showEnd({ isWon: false, stars: 0, time: 41_999.6, best: 38_250, isShort, note: '时间到了，再试一次吧' });
  await game.run(1000);
  expect(game.texts()).toEqual(expect.arrayContaining(['时间到了，再试一次吧', '历史最高:', ...times]));
});

test.each<[LangCode, Words, string[]]>([
  ['CN', { text: '还差【-x1-】只小动物', values: [5] }, ['还差5只小动物']],
  ['RUS', { text: '【-x2-】题对了【-x1-】题', values: [4, 12] }, ['Верно 4 из 12']],
  ['JA', { text: '还差【-x1-】只小动物', values: [5] }, ['のこりの', 'どうぶつ：5']],
])('the mascot’s bubble breaks no words in %s', async (lang, note, lines) => {
  const game = await openScreen(() => new View(), { lang });
  void showEnd({ isWon: false, note });
  await game.run(1000);
  expect(game.value('note', 'lines')).toEqual(lines);
});

test('a tap on the background hides the end card to show the round, and the replay button still works', async () => {
  const game = await openScreen(() => new View().add(new Text().set({ words: '清单' })));
  const end = showEnd({ isWon: false, canLook: true });
  await game.run(1500);
  expect(game.sees('title')).toBe(true);
  await game.tap({ x: 960, y: 760 });
  await game.run(1000);
  expect([game.sees('title'), game.texts()]).toEqual([false, ['清单', '再玩一次']]);
  await game.tap('再玩一次');
  expect(await end).toBe(1);
});

test('a hand shows the first move once, until the pupil touches the screen', async () => {
  const tile = new Tile({ words: '开始', x: 300, y: 300, width: 300 });
  const game = await openScreen(() => new View().add(tile));
  expect(showFirstMove(tile)).toBeDefined();
  await game.run(1000);
  expect(game.sees('hand')).toBe(true);
  await game.tap('开始');
  await game.run(200);
  expect([game.sees('hand'), showFirstMove(tile)]).toEqual([false, undefined]);
});

test.each([
  ['below its digit', { y: 300 }, false],
  [
    'from above, if the name in its picture is at the lower edge of the stage',
    { y: 790, labelPadding: '190,0,0,0' },
    true,
  ],
])('the hand points at a card %s', async (_, place, isAbove) => {
  const card = new Button().set({ x: 300, width: 280, height: 280, label: '4', labelSize: 60, ...place });
  await openScreen(() => new View().add(card));
  const spot = spotOn(card);
  expect(spot.isAbove ?? false).toBe(isAbove);
  const words = isAbove ? card.y + 190 : card.y + 140 + 20;
  expect(isAbove ? spot.y < words : spot.y > words).toBe(true);
});
