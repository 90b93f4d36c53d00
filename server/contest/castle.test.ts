/*
 * Plays castle battles on a simulated clock. `battle` hands out the roles, `answer` reports right
 * answers, and `hits` runs the events that are due and returns the strikes. Times count in
 * milliseconds from `OPENED`: roles are chosen at 0, so the battle starts at 3000 and the first
 * wave comes at 6000. Times must not go back between calls, because events that have run stay
 * done.
 */
import { expect, test } from 'vitest';
import { openPoints, pointKind, roles, routeLength, routes } from '../../protocol/contest/castle';
import { Castle } from './castle';
import type { Player, SavedAnswer } from './round';

const OPENED = 1e12;
const playerOf = (id: number, right = 0) =>
  ({
    id,
    right,
    wrong: 0,
    slots: new Map(),
    isSeated: true,
    ...(id < 0 && { robot: 'T' }),
  }) as Partial<Player> as Player;

/** Starts a battle with these players in their places. `hits` returns the strikes reported up to a moment. */
function battle(map: number, posts: readonly { player: Player; pointId: number; roleId: number }[]) {
  const game = new Castle(new Map(posts.map(({ player }) => [player.id, player])), 100, { opened: OPENED, map });
  // The battle begins once the last child has a role, and later choices are refused. A robot gets
  // the post given here only if it is listed before that child.
  for (const { player, ...data } of posts) game.move({ userId: player.id, kind: 'role', data }, OPENED);
  return {
    game,
    answer(player: Player, at: number) {
      player.right++;
      game.note(player, { r: 'T', seen: OPENED + at } as SavedAnswer);
    },
    hits(at: number) {
      for (let event = game.next(); event && event.t <= OPENED + at; event = game.next()) event.run();
      // Fetching the news empties the list of hits, so each call returns only strikes since the
      // previous one.
      return game.news(false).flatMap(({ event, data }) => {
        return event === 'SERVER_CASTLE' ? (data as { hits: [number, string, [number, number][]][] }).hits : [];
      });
    },
  };
}

test('each map has a route and twelve places for players, and there are eight roles', () => {
  for (const map of routes.keys()) {
    expect(routeLength(map + 1)).toBeGreaterThan(1500);
    expect(openPoints(map + 1)).toHaveLength(12);
  }
  expect(roles.map(({ roleId }) => roleId)).toEqual([1, 2, 3, 4, 5, 6, 7, 8]);
});

test('from every place a correct answer strikes within two seconds, or as soon as there is a monster', () => {
  for (const map of routes.keys())
    for (const pointId of openPoints(map + 1)) {
      const player = playerOf(1);
      // A role that doesn't fit the kind of point is refused, and the battle would then start only
      // after 20 seconds.
      const { answer, hits } = battle(map + 1, [{ player, pointId, roleId: pointKind(pointId) === 's1' ? 2 : 8 }]);
      // No monster is there yet.
      hits(4000);
      for (let i = 0; i < 5; i++) answer(player, 4000);
      expect(hits(5900)).toEqual([]);
      expect(hits(50_000).length).toBe(5);
      for (let at = 50_000; at < 80_000; at += 5000) {
        answer(player, at);
        // A strike without a target looks again every 250 ms, and from 1500 ms on it can hit any
        // monster, so the sixth look is the latest one needed.
        expect(hits(at + 2000), `map ${map + 1}, point ${pointId}`).toHaveLength(1);
      }
    }
});

test('a robot leaves the only monster to a child whose strike is ready', () => {
  const [child, robot] = [playerOf(1), playerOf(-1)];
  const { answer, hits } = battle(1, [
    { player: robot, pointId: 2, roleId: 2 },
    { player: child, pointId: 3, roleId: 2 },
  ]);
  hits(4000);
  answer(robot, 4000);
  for (let i = 0; i < 3; i++) answer(child, 4000);
  expect(hits(8000)[0]![0]).toBe(1);
});

test('a skill isn’t used up while there is no monster to hit, and strikes only once', () => {
  const player = playerOf(1, 10);
  const { game, hits } = battle(1, [{ player, pointId: 3, roleId: 1 }]);
  const strikes = (at: number) => {
    hits(at);
    // No answers are noted in this test, so only the skill can cause a strike.
    game.move({ userId: 1, kind: 'skill', data: { n: 1 } }, OPENED + at);
    return hits(at);
  };
  expect(strikes(3000)).toEqual([]);
  expect(strikes(36_000)).toMatchObject([[1, 'hit-3-1', [expect.anything()]]]);
  expect(strikes(37_000)).toEqual([]);
});

test('robots get no strength and don’t change that of the pupils, however many answers they give', () => {
  const strengths = (...robots: Player[]) => {
    const children = [playerOf(1, 20), playerOf(2, 10)].map((player) => ({ ...player, strength: 0.5 }));
    const { game, hits } = battle(
      1,
      [...children, ...robots].map((player, i) => ({ player, pointId: 2 + i, roleId: 2 })),
    );
    hits(40_000);
    return game.strengthsAfter;
  };
  // With 20 and 10 right answers the mean is 15, so the children show 0.5 * 20 / 15 = 0.67 and
  // 0.33. Averaged with 0.5, that makes 0.58 and 0.42 before the factor for the result. Counting
  // the robot's 50 would shift both.
  expect(strengths(playerOf(-1), playerOf(-2, 50))).toEqual(strengths());
});
