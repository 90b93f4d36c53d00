/*
 * Lets simulated children play whole rounds and checks that places, points and waiting times come
 * out fair. A child is described by an id, a share of right answers and the milliseconds per
 * answer. `QuickRounds` plays the round and returns its final state, the ranking and the waits,
 * which the tests compare with limits. What the server learns about children carries over between
 * rounds of one school, so some tests reuse a school on purpose and others open a new one for each
 * seed. Since chance plays a part, limits mostly apply to sums or shares over many rounds.
 */
import { expect, onTestFinished, test } from 'vitest';
import { asksPairs, classKinds } from '../../protocol/contest/kinds';
import { classGames, roomOf } from '../../tests/headless/rooms';
import type { TeamBatonStatus } from '../../protocol/contest/events';
import { randomFrom, type Random } from '../questions/chance';
import type { Castle } from './castle';
import { QuickRounds, type Child } from '../../tests/server/quick-rounds';

/**
 * Works only inside a running test, because `onTestFinished` needs one. Schools opened in a loop
 * stay open until the test ends.
 */
function open(random?: Random): QuickRounds {
  const school = new QuickRounds(random);
  onTestFinished(() => school.close());
  return school;
}

test('relay: teams that type random answers finish behind teams that calculate', async () => {
  // Ten teams of three children. In the teams of the first five children, everybody types nonsense.
  const children = Array.from({ length: 30 }, (_, i): Child => {
    // Children 1 to 5, 11 to 15 and 21 to 25 type nonsense, the others calculate.
    const isHonest = i % 10 >= 5;
    return { id: i + 1, right: isHonest ? 0.6 : 0.04, pace: isHonest ? 9000 : 400 };
  });
  for (let seed = 0; seed < 5; seed++) {
    const { placeOf } = await open(randomFrom(seed)).play('relay', children, { hasTeacher: true });
    // These five children stand for the five teams that calculate. With places below 6, they take
    // the first five.
    for (const id of [6, 7, 8, 9, 10]) expect(placeOf(id).place).toBeLessThan(6);
  }
});

/** Thirty quick, average and slow children. The first `idle` of them do nothing. */
const mixed = (idle: number): Child[] =>
  Array.from({ length: 30 }, (_, i): Child => {
    // The four types repeat, so that each makes up about a quarter of the class.
    const [right, pace] = (
      [
        [0.95, 3000],
        [0.8, 6000],
        [0.8, 7000],
        [0.6, 11_000],
      ] as const
    )[i % 4]!;
    // With a pace of Infinity, the next answer never comes due.
    return i < idle ? { id: i + 1, right: 0, pace: Infinity } : { id: i + 1, right, pace };
  });

test('relay: in a diligent class nearly all teams finish, and nobody waits more than 35 s for a turn', async () => {
  let [teams, late] = [0, 0];
  for (let seed = 0; seed < 5; seed++) {
    const school = open(randomFrom(seed));
    // Plays a race first, because the relay's teams depend on how quick each child is.
    await school.play('race', mixed(0), { hasTeacher: true });
    const { round, waits } = await school.play('relay', mixed(0), { hasTeacher: true });
    // `waits` holds a list for each child, so this is the longest single wait in the class.
    expect(Math.max(...[...waits.values()].flat())).toBeLessThan(35_000);
    const news = round.game!.news(true)[0]!.data as TeamBatonStatus[];
    teams += news.length;
    // A team without a finish time hasn't reached the end.
    late += news.filter(({ teamFinishTime }) => !teamFinishTime).length;
  }
  expect(late / teams).toBeLessThan(0.05);
});

test('relay: slow children who miss a turn can answer again', async () => {
  const slow = Array.from({ length: 12 }, (_, i): Child => ({ id: i + 1, right: 0.8, pace: 17_000 }));
  let silent = 0;
  for (let seed = 0; seed < 10; seed++) {
    const { round } = await open(randomFrom(seed)).play('relay', slow, { hasTeacher: true });
    // Counts children with fewer than two answers, who had no second chance or didn't use it.
    for (const { slots } of round.players.values()) silent += Number(slots.size < 2);
  }
  // Out of 120, from ten rounds with twelve children.
  expect(silent).toBeLessThan(10);
});

test('relay: children with 60 % right rarely lose all lives, and teams that only guess soon end', async () => {
  const classOf = (right: number, pace: number) =>
    Array.from({ length: 12 }, (_, i): Child => ({ id: i + 1, right, pace }));
  let out = 0;
  for (let seed = 0; seed < 10; seed++) {
    const school = open(randomFrom(seed));
    const { round } = await school.play('relay', classOf(0.6, 7000), { hasTeacher: true });
    out += [...round.players.values()].filter((player) => round.game!.isOut!(player)).length;
    // Odd seeds play with a teacher and even ones without, so that both cases are covered.
    const blind = await school.play('relay', classOf(0.04, 400), { hasTeacher: seed % 2 > 0 });
    expect(blind.round.endedAt - blind.round.starttime).toBeLessThan(60_000);
  }
  // 120 is ten rounds with twelve children, so at most eleven may be out.
  expect(out / 120).toBeLessThan(0.1);
});

test('relay: robots don’t go on after the children of their team have lost all lives', async () => {
  const children: Child[] = [
    { id: 1, right: 0.04, pace: 1500 },
    { id: 2, right: 0.8, pace: 7000 },
  ];
  let lost = 0;
  for (let seed = 0; seed < 20; seed++) {
    const { round } = await open(randomFrom(seed)).play('relay', children);
    for (const { group, until, teamFinishTime } of round.game!.news(true)[0]!.data as TeamBatonStatus[]) {
      if (until) continue;
      lost++;
      // `toEqual` ignores properties that are undefined, so this passes only if `teamFinishTime`
      // is missing. Seed and group are there to show which case failed.
      expect({ seed, group, teamFinishTime }).toEqual({ seed, group });
    }
  }
  // Without a lost team, the loop above would have checked nothing.
  expect(lost).toBeGreaterThan(0);
});

test('tower: the round waits for careful pupils but not for idle ones, and guessing earns the least', async () => {
  const lengthOf = async (children: readonly Child[]) => {
    const { round, list } = await open().play('tower', children, { hasTeacher: true });
    // Average score of the ids from `first` up to, but not including, `end`: `pointsOf(2, 6)`
    // covers children 2 to 5 and divides by 4.
    const pointsOf = (first: number, end: number) =>
      list.reduce((sum, { userId, score }) => sum + (userId >= first && userId < end ? score : 0), 0) / (end - first);
    const answersOf = (id: number) => round.players.get(id)!.slots.size;
    return { ms: round.endedAt - round.starttime, pointsOf, answersOf };
  };
  const [idle] = mixed(1);
  const usual = Array.from({ length: 14 }, (_, i): Child => ({ id: i + 2, right: 0.8, pace: 5000 }));
  // One child who does nothing mustn't hold up the 14 others.
  expect((await lengthOf([idle!, ...usual])).ms).toBeLessThan(125_000);
  const quick = usual.map((child): Child => ({ ...child, pace: 3000 }));
  const careful: Child = { id: 1, right: 0.9, pace: 9000 };
  // Ten answers take this child about 90 s, but the quick ones only about 30 s, so the round has
  // to go on for one pupil.
  expect((await lengthOf([careful, ...quick])).answersOf(1)).toBe(10);
  // Slow children get the ids 2 to 5 and guessing ones 6 to 15, which the ranges in the last check
  // rely on.
  const slow = usual.slice(0, 4).map((child): Child => ({ ...child, right: 0.7, pace: 9000 }));
  const guessing = usual.slice(4).map(({ id }): Child => ({ id, right: 0.25, pace: 400 }));
  const { pointsOf } = await lengthOf([...slow, ...guessing]);
  expect(pointsOf(2, 6)).toBeGreaterThan(1.5 * pointsOf(6, 16));
});

test.each([
  ['race', 0.5, 9000],
  ['race', 0.95, 2000],
  ['level', 0.8, 9000],
  ['level', 0.95, 2000],
  ['products', 0.8, 9000],
  ['light', 0.8, 5000],
  ['pK', 0.8, 9000],
  ['findFriendView', 0.5, 7000],
  ['findFriendView', 0.95, 4000],
  ['link', 0.5, 7000],
  ['link', 0.8, 4000],
] as const)(
  'robots in the room "%s" suit a single pupil with a success rate of %d and %i ms per answer',
  async (room, right, pace) => {
    // One school for all rounds, because the robots can only suit the pupil if earlier answers are
    // known.
    const school = open();
    const rounds = 50;
    let [wins, lasts] = [0, 0];
    // The first round isn't counted, because the server only learns in it how well the child does.
    for (let i = 0; i <= rounds; i++) {
      const { placeOf } = await school.play(room, [{ id: 1, right, pace }]);
      const { place, last } = placeOf(1);
      // For round 0, `i && …` gives 0. The loop runs up to and including `rounds`, so exactly 50
      // rounds count.
      wins += i && Number(place === 1);
      lasts += i && Number(last);
    }
    // Together with the next line, this allows 13 to 32 wins out of 50.
    expect(wins / rounds).toBeGreaterThan(0.25);
    expect(wins / rounds).toBeLessThan(0.65);
    if (!roomOf(room).settings.pairs) expect(lasts / rounds).toBeLessThan(0.25);
  },
);

test.each([
  [11_000, 15],
  [14_000, 0],
])('a pupil with %i ms per answer wins more than %i of 50 duels, and the robot answers', async (pace, least) => {
  const school = open();
  let wins = 0;
  for (let i = 0; i < 50; i++) {
    const { round, placeOf } = await school.play('pK', [{ id: 1, right: 0.8, pace }]);
    const robot = [...round.players.values()].find((player) => player.robot)!;
    // Makes sure that a win isn't due to a robot that didn't answer.
    expect(robot.right + robot.wrong).toBeGreaterThan(0);
    wins += Number(placeOf(1).place === 1);
  }
  expect(wins).toBeGreaterThan(least);
});

test.each(['race', 'boat', 'virus', 'findFriendView', 'link'] as const)(
  'in the room "%s" weak pupils are last in fewer than half of their first rounds',
  async (room) => {
    let lasts = 0;
    for (let seed = 0; seed < 50; seed++) {
      // A new school for each seed, because only a first round counts here. It is closed at once
      // instead of at the end of the test, so that 50 schools don't pile up.
      const school = new QuickRounds(randomFrom(seed));
      const { placeOf } = await school.play(room, [{ id: 1, right: 0.5, pace: 9000 }]);
      lasts += Number(placeOf(1).last);
      school.close();
    }
    expect(lasts).toBeLessThan(25);
  },
);

test.each(['relay', 'again', 'boat'] as const)(
  'in the room "%s" a new pupil isn’t always last next to a very quick one, who always has a question',
  async (room) => {
    const quick: Child = { id: 1, right: 0.97, pace: 400 };
    let lasts = 0;
    for (let seed = 0; seed < 20; seed++) {
      const school = open(randomFrom(seed));
      // The server gets to know only the quick pupil in this round. Pupil 2 is still new in the
      // next one.
      await school.play(room, [quick]);
      const { placeOf, waits } = await school.play(room, [quick, { id: 2, right: 0.85, pace: 6000 }]);
      lasts += Number(placeOf(2).last);
      // Leaves out the relay, where children wait for their turn.
      if (room !== 'relay') expect(Math.max(...waits.get(1)!)).toBeLessThan(5000);
    }
    expect(lasts).toBeLessThan(17);
  },
);

test('race: a pupil who types nonsense never comes first', async () => {
  const school = open();
  for (let i = 0; i < 20; i++) {
    // A share of 0.05 is far below 0.4, the least that `abilityOfGroup` returns for such
    // questions. Typing nonsense for many rounds therefore can't push the expected share down to
    // the pupil's own.
    const { placeOf } = await school.play('race', [{ id: 1, right: 0.05, pace: 500 }]);
    expect(placeOf(1).place).toBeGreaterThan(1);
  }
});

test('tapping viruses at random earns less than calculating slowly', async () => {
  const school = open();
  const children = Array.from({ length: 6 }, (_, i): Child => {
    // Odd indexes give even ids, so children 2, 4 and 6 calculate. The sums below tell the two
    // groups apart by the same rule.
    const isHonest = i % 2 > 0;
    return { id: i + 1, right: isHonest ? 0.7 : 0.25, pace: isHonest ? 7000 : 400 };
  });
  let [honest, blind] = [0, 0];
  for (let i = 0; i < 10; i++)
    for (const { userId, score } of (await school.play('virus', children, { hasTeacher: true })).list)
      if (userId % 2) blind += score;
      else honest += score;
  expect(honest).toBeGreaterThan(1.2 * blind);
});

test.each([
  ['findFriendView', 1 / 7],
  ['link', 1 / 6],
] as const)('in the room "%s" tapping random pairs earns less than working slowly', async (room, luck) => {
  // One sum for each child, at index id - 1.
  const points = [0, 0, 0];
  for (let seed = 0; seed < 10; seed++) {
    const { list } = await open(randomFrom(seed)).play(
      room,
      [
        { id: 1, right: 0.8, pace: 10_000 },
        { id: 2, right: 0.5, pace: 7000 },
        { id: 3, right: luck, pace: 800 },
      ],
      { hasTeacher: true },
    );
    // Other ids than those of the children would fall outside `points`, so only positive ones are
    // added.
    for (const { userId, score } of list) if (userId > 0) points[userId - 1]! += score;
  }
  // Even the weaker of the two honest children must be clearly ahead of the one who taps at
  // random.
  expect(Math.min(points[0]!, points[1]!)).toBeGreaterThan(1.3 * points[2]!);
});

/**
 * Derived from the kinds themselves, so a new game with these properties is tested without a
 * change here.
 */
const atOwnPace = classGames.filter((game) => {
  const { pace, teams } = classKinds[game];
  return pace === 'own' && !teams && !asksPairs(game);
});

test.each(atOwnPace)('in the room "%s" even the quickest pupils get questions until the end', async (room) => {
  // Paces run from 1200 to 12,800 ms.
  const children = Array.from({ length: 30 }, (_, i): Child => ({ id: i + 1, right: 0.95, pace: 1200 + 400 * i }));
  const { round } = await open().play(room, children, { hasTeacher: true });
  // `timeLimit` is in seconds. A limit of 60, for example, puts the end 63,000 ms after the start.
  const end = round.starttime + 3000 + 1000 * roomOf(room).settings.parts[0]!.timeLimit!;
  for (const { slots, lastModifyTime } of round.players.values()) {
    // Fewer answers than questions means that nobody has used up the supply.
    expect(slots.size).toBeLessThan(round.templates.length);
    // The slowest child needs 12.8 s per answer, so a gap of 30 s would mean that somebody had
    // stopped getting questions.
    expect(end - lastModifyTime).toBeLessThan(30_000);
  }
});

test('class contest: nobody waits for slow or idle pupils, and guessing earns less than calculating', async () => {
  const children: Child[] = [
    { id: 1, right: 0.95, pace: 1500 },
    { id: 2, right: 0.8, pace: 5000 },
    { id: 3, right: 0.6, pace: 10_000 },
    { id: 4, right: 0.03, pace: 400 },
    { id: 5, right: 0, pace: Infinity },
  ];
  const school = open();
  const scores = new Map<number, number>();
  for (let i = 0; i < 10; i++) {
    const { list, waits } = await school.play('light', children, { hasTeacher: true });
    // Up to 5 s, because there is a countdown between two parts.
    expect(Math.max(...[...waits.values()].flat())).toBeLessThanOrEqual(5000);
    for (const { userId, score } of list) scores.set(userId, (scores.get(userId) ?? 0) + score);
  }
  // Sorts by the sum of ten rounds, highest first. The child who guesses may only beat the one who
  // does nothing.
  expect([...scores].sort(([, a], [, b]) => b - a).map(([id]) => id)).toEqual([1, 2, 3, 4, 5]);
});

test.each([
  ['a single pupil with robots', 1, 0.8, 5000],
  ['four pupils who are often wrong', 4, 0.5, 10_000],
  ['a quick class', 12, 0.95, 3000],
])('castle with %s: first battle won, later two of three, and damage matches answers', async (_, n, right, pace) => {
  const school = open();
  const children = Array.from({ length: n }, (_, i): Child => ({ id: i + 1, right, pace }));
  const rounds = 30;
  let [wins, fair, all] = [0, 0, 0];
  for (let i = 0; i < rounds; i++) {
    const { round, list } = await school.play('castle', children);
    // The battle is won if some of the wall is left at the end.
    const isWon = (round.game as Castle).wall > 0;
    if (!i) expect(isWon).toBe(true);
    wins += Number(isWon);
    // Includes the right answers of robots, because `damage` is compared with a share of the whole
    // group's work.
    const rights = list.reduce((sum, { qright }) => sum + qright, 0);
    for (const { userId, qright, damage } of list) {
      // Skips robots, which have negative ids, and children with fewer than four right answers,
      // for whom one answer more or less shifts the ratio too much.
      if (userId < 0 || qright < 4) continue;
      all++;
      // With 5 of 50 right answers, the expected share is 0.1, and a damage between about 0.067
      // and 0.133 counts as fair.
      fair += Number(Math.abs(damage! / (qright / rights) - 1) < 1 / 3);
    }
  }
  // With the next line, this allows 16 to 25 wins out of 30, including the first battle.
  expect(wins / rounds).toBeGreaterThan(0.5);
  expect(wins / rounds).toBeLessThan(0.85);
  expect(fair / all).toBeGreaterThan(0.9);
});

test('castle: a pupil who has lost all hearts can answer again within 20 s', async () => {
  // The last child is nearly always wrong and very quick, and so loses hearts again and again.
  const children: Child[] = [...mixed(1), { id: 31, right: 0.5, pace: 3000 }, { id: 32, right: 0.04, pace: 400 }];
  const { waits } = await open().play('castle', children, { hasTeacher: true });
  expect(Math.max(...[...waits.values()].flat())).toBeLessThan(20_000);
});

test('castle: a weak class wins even if a strong class has played in the room before', async () => {
  const school = open();
  const classOf = (first: number, right: number, pace: number) =>
    Array.from({ length: 8 }, (_, i): Child => ({ id: first + i, right, pace }));
  // Ids 1 to 8 here and 101 to 108 below, so the weak class has no results of its own when it
  // starts.
  for (let i = 0; i < 15; i++) await school.play('castle', classOf(1, 0.95, 2500), { hasTeacher: true });
  for (let i = 0; i < 3; i++) {
    const { round } = await school.play('castle', classOf(101, 0.5, 9000), { hasTeacher: true });
    expect((round.game as Castle).wall).toBeGreaterThan(0);
  }
});

test('castle: robots don’t win the battle for an idle pupil', async () => {
  const school = open();
  for (let i = 0; i < 3; i++) {
    const { round } = await school.play('castle', [{ id: 1, right: 0, pace: Infinity }]);
    // An empty wall means that the battle is lost, although the robots took part.
    expect((round.game as Castle).wall).toBe(0);
  }
});
