import { expect, test } from 'vitest';
import { roles, routeLength, routes } from '../../protocol/contest/castle';
import { initRobot } from '../../protocol/contest/robots';
import { slotsOf } from '../../protocol/contest/schedule';
import { paper } from '../questions';
import { seeded } from '../questions/testing';
import { Castle } from './castle';
import { Round, type Player, type SavedPlayer } from './round';
import { rooms } from './settings';

const { settings } = rooms.find(({ id }) => id === 6)!;
const slots = slotsOf(settings.parts, settings.templates);
const random = seeded(6);
const questions = paper(slots, random);

/** A round that robots play from its first to its last answer. */
function play(count: number, { right = 0.8, pace = 6000, strength = 1, map = 1 } = {}): Castle {
  const players = Array.from({ length: count }, (_, i): SavedPlayer => ({
    id: -1 - i,
    name: '',
    avatar: '',
    group: 0,
    batonIndex: '',
    robot: 'T',
  }));
  const config = { accuracyBase: right, accuracyFloat: 0, answerTimeOnceFloat: 0.5 };
  const paces = slots.map(() => pace);
  initRobot(players, { starttime: 0, paces }, { ...config, answerTimeFloat: 0.5, answerTimeBase: 0.5 }, random);
  const castle = { opened: 1e12, map, strength };
  const plan = { roundId: 1, roomId: 6, starttime: 0, mode: '' as const, qparams: {}, questions, castle };
  const round = new Round({ ...plan, ...settings, players });
  for (let now = 1e12; !round.isOver(now, () => true); now += 1000) round.advance(now);
  return round.game as Castle;
}

test.each([
  [4, 0.8, 6000, 100],
  [12, 0.95, 4000, 25],
  [4, 0.5, 12_000, 40],
])(
  '%i players, %d right, an answer in %i ms: the first round is won, later ones in two of three',
  (count, right, pace, rounds) => {
    let strength = 0.2;
    const wins = Array.from({ length: rounds }, (_, i) => {
      const game = play(count, { right, pace, strength, map: (i % 5) + 1 });
      strength = game.strengthAfter;
      return game.wall > 0;
    });
    expect(wins[0]).toBe(true);
    const share = wins.filter(Boolean).length / wins.length;
    expect(share).toBeGreaterThan(0.5);
    expect(share).toBeLessThan(0.9);
  },
);

test('every map has its way and its roles, and shares add up', () => {
  for (const map of routes.keys()) expect(routeLength(map + 1)).toBeGreaterThan(1500);
  expect(roles.map(({ roleId }) => roleId)).toEqual([1, 2, 3, 4, 5, 6, 7, 8]);
  const game = play(20);
  const shares = Array.from({ length: 20 }, (_, i) => game.shareOf(-1 - i));
  expect(shares.reduce((sum, { damage }) => sum + damage, 0)).toBeCloseTo(1);
});

test('a skill stays loaded until there is something to hit, and strikes once', () => {
  const opened = 1e12;
  const player = { id: 1, right: 10, wrong: 0, slots: new Set<number>() } as Partial<Player> as Player;
  const game = new Castle(new Map([[1, player]]), 100, { opened, map: 1, strength: 1 });
  game.move({ userId: 1, kind: 'role', data: { pointId: 3, roleId: 1 } }, opened);
  const strikes = (at: number) => {
    for (let event = game.next(); event && event.t <= at; event = game.next()) event.run();
    game.move({ userId: 1, kind: 'skill', data: { n: 1 } }, at);
    return game
      .news(false)
      .flatMap(({ event, data }) => (event === 'SERVER_CASTLE' ? (data as { hits: unknown[] }).hits : []));
  };
  expect(strikes(opened + 3000)).toEqual([]);
  expect(strikes(opened + 36_000)).toMatchObject([[1, 'hit-3-1', [expect.anything()]]]);
  expect(strikes(opened + 37_000)).toEqual([]);
});
