import { expect, test } from 'vitest';
import { Panel, View } from '../../engine';
import { openScreen } from '../../tests/headless';
import { Abacus } from './abacus';
import { AbacusMental, DragAbacus } from './drag-abacus';
import { vabacus } from './vabacus';
import { calA, workOf } from './work';

async function open(make: () => DragAbacus) {
  let abacus!: DragAbacus;
  const game = await openScreen(() => new View().add((abacus = make())));
  return { game, abacus, bead: (name: string) => game.place(name) };
}

test('several fingers can push beads at the same time, and the digits follow', async () => {
  const { game, abacus, bead } = await open(() => new DragAbacus());
  const by = (name: string, y: number) => ({ x: bead(name).x, y: bead(name).y + y });
  // The third bead takes those above it along.
  await game.drag('c0/b3', by('c0/b3', -60));
  await game.run(300);
  expect(abacus.val).toBe('3');
  // Less than half of the way, so the bead goes back.
  await game.drag('c0/b2', by('c0/b2', 30));
  await game.run(300);
  expect(abacus.val).toBe('3');
  const [upper, lower] = [game.press('c0/b5'), game.press('c1/b4')];
  await Promise.all([upper.move(by('c0/b5', 80)), lower.move(by('c1/b4', -200))]);
  await upper.release();
  await lower.release();
  await game.run(300);
  expect([abacus.val, game.text('rc1'), game.text('rc0')]).toEqual(['48', '4', '8']);
  // A thumb that rests on the first bead keeps the second one from staying at the beam alone.
  const thumb = game.press('c2/b1');
  await game.drag('c2/b2', by('c2/b2', -80));
  await game.run(300);
  await thumb.release();
  expect([abacus.val, game.text('rc2'), game.value('c2/b2', 'y')]).toEqual(['48', '0', game.value('c3/b2', 'y')]);
  abacus.locked = true;
  await game.drag('c1/b1', by('c1/b1', 200));
  expect(abacus.val).toBe('48');
});

test('a worked example ends at its answer with every fingering', async () => {
  const { game, abacus } = await open(() => new DragAbacus());
  vabacus.speed = 'fast';
  for (const fingering of ['1', '2', '3', '4'] as const) {
    vabacus.fingering = fingering;
    abacus.playExample('999+7-58+4');
    await game.until(() => abacus.isExampleComplete, 'the end', 200);
    expect(abacus.val).toBe('952');
  }
  vabacus.fingering = '1';
});

test('an example can be stepped forwards and back, paused, and continued after the pupil has moved beads', async () => {
  const { game, abacus, bead } = await open(() => new DragAbacus(11));
  abacus.playExample('21+7+8', true);
  const next = async () => {
    abacus.stepFingerings('next');
    await game.run(2000);
    return abacus.val;
  };
  expect([await next(), await next(), await next()]).toEqual(['20', '21', '28']);
  abacus.stepFingerings('back');
  expect([abacus.val, abacus.stepIndex]).toEqual(['21', 2]);
  await game.run(300);
  await game.drag('c5/b1', { x: bead('c5/b1').x, y: bead('c5/b1').y - 90 });
  await game.run(300);
  expect(abacus.val).toBe('100021');
  // The last step is played again, and then the next one.
  abacus.stepFingerings('next');
  await game.run(4000);
  expect([abacus.val, abacus.stepIndex]).toEqual(['28', 3]);
  abacus.resumeExample();
  await game.run(300);
  abacus.pauseExample();
  await game.run(5000);
  expect(abacus.isExampleComplete).toBe(false);
  abacus.resumeExample();
  await game.run(2000);
  expect([abacus.val, abacus.isExampleComplete]).toEqual(['36', true]);
});

test('the mental abacus only shows beads while they move', async () => {
  const { game, abacus } = await open(() => new AbacusMental());
  const seen = () => [...abacus.digits].some((_, rod) => game.sees(`c${rod}/b1`));
  abacus.playExample('3+4', true);
  expect(seen()).toBe(false);
  abacus.stepFingerings('next');
  await game.until(seen, 'the beads that move', 20);
  await game.run(3000);
  expect([seen(), abacus.val]).toEqual([false, '3']);
});

test('products are calculated digit by digit, and questions that the beads can’t show are rejected', () => {
  expect(workOf('24,*36', 9)).toMatchObject({
    terms: ['600', '+120', '+120', '+24'],
    totals: ['600', '720', '840', '864'],
  });
  expect(workOf('24×3', 9, 'low').moves.map(({ factors }) => factors)).toEqual(['4×3', '20×3']);
  expect(workOf('007,+5=', 9).terms).toEqual(['7', '+5']);
  for (const question of ['3-4+9', '84,/0', '999999999+1', '2*3*4', '2+3*4', '8/4/2', ''])
    expect(() => workOf(question, 9)).toThrow(/\p{Script=Han}/u);
});

test('answers are rounded to two decimals, with halves rounded up', () => {
  const answers = { '12,*3=': '36', '7/2': '3.5', '10÷3': '3.33', '20/3': '6.67', '1,/8': '0.13', '0.1+0.2': '0.3' };
  for (const [question, a] of Object.entries(answers)) expect(calA(question)).toBe(a);
  expect(['5-7+2', '1.25*1.1', '3420.23,/34.1'].map(calA)).toEqual(['0', '1.38', '100.3']);
});

test('a division ends with the dividend used up and the quotient on the left rods', async () => {
  const { game, abacus } = await open(() => new DragAbacus(11));
  vabacus.speed = 'fast';
  const questions = [
    '84,/4',
    '3820554,/417',
    '16935.32,/33.2',
    '1410,/5',
    '7/2',
    '20/3',
    '1/4',
    '2/300',
    '9999/1000',
    '0/7',
  ];
  for (const question of questions) {
    abacus.playExample(question);
    await game.until(() => abacus.isExampleComplete, 'the end', 600);
    const { work, reading } = abacus;
    expect(work!.totals.at(-1), question).toBe('0');
    const { unit, from } = reading.quotient ?? { unit: 0, from: 0 };
    const { digits } = abacus;
    expect(digits.slice(0, from).every((digit) => !digit)).toBe(true);
    const read = Number(digits.slice(from).reverse().join('')) / 10 ** (unit - from);
    expect(read, question).toBe(Number(calA(question)));
  }
  vabacus.speed = 'middle';
});

test('in a list on a phone, an inexact tap moves a bead, and a slanting swipe only scrolls', async () => {
  const abacus = new Abacus();
  abacus.drawingBoard(8, { tapOn: 'click' });
  const list = new Panel().set({ scroll: 'x', width: 900, height: 600 });
  const game = await openScreen(() => new View().add(list.add(abacus.set({ scale: 0.7 }))));
  await game.turn(844, 390);
  const slide = (by: { x: number; y: number }) => {
    const { x, y } = game.place('bead-5-4');
    return game.drag('bead-5-4', { x: x + by.x, y: y + by.y });
  };
  await slide({ x: -15, y: 0 });
  expect([abacus.val, list.offset]).toEqual(['400000', 0]);
  await slide({ x: -50, y: 40 });
  expect(abacus.val).toBe('400000');
  expect(list.offset).toBeGreaterThan(50);
});
