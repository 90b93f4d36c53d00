import { routes } from '../../protocol/contest/castle';
import { ROUND_NOTICE, type ContestTemplate, type RankFinishRow, type RoundPart } from '../../protocol/contest/events';
import { isClocked, slotsOf } from '../../protocol/contest/schedule';
import { now as today } from '../operation';
import { chargeRoom } from '../fair-use';
import type { Store } from '../store';
import { Turns } from '../turns';
import { accountsOf, bookRound, pointsOf } from './accounts';
import { Castle } from './castle';
import { abilityOfGroup, type Ability, type GivenAnswer } from './ability';
import type { Move } from './game';
import { fillProps } from './props';
import {
  newPlayer,
  Round,
  type Player,
  type SavedAnswer,
  type SavedPlayer,
  type SavedRound,
  type Seating,
} from './round';
import { rooms, type ContestRoom } from './settings';

/** Most messages with answers that may wait for one child. A normal phone sends two or three. */
const MOST_WAITING = 20;

/** Estimated size of a move in the data file, in bytes. */
const MOVE_COST = 100;

/** How many recent answers are used to judge how well a child does. */
const LAST_ANSWERS = 150;

/** A question that wasn't answered in time counts as this multiple of its time limit. */
const MISSED = 1.25;

/** Stores rounds, answers and moves in the data file, and reads them. */
export class ContestStorage {
  /** `sharing`: milliseconds for which a class's answers are collected before they are written together. */
  constructor(
    private readonly store: Store,
    private readonly sharing = 200,
  ) {}

  room(id: number, schoolId: number): ContestRoom | undefined {
    return this.rooms(schoolId).find((room) => room.id === id);
  }

  /** Returns the rooms that a school may use, ordered by number. */
  rooms(schoolId: number): ContestRoom[] {
    const own = this.store.all<{ id: number }>('select id from pkRooms where schoolId = ?', schoolId);
    return rooms.filter((room) => own.some(({ id }) => id === room.id));
  }

  /** Returns all points that a user ever earned. */
  total = (userId: number): number => accountsOf(this.store, userId).total;

  /** Returns a user's points without those of a round (`score`), and the points of that round so far (`gain`). */
  gain(userId: number, roundId: number): { roundId: number; score: number; gain: number } {
    const gain = pointsOf(this.store, userId, roundId);
    return { roundId, score: this.total(userId) - gain, gain };
  }

  /** Returns how well these children did in their last rounds, together and one by one. */
  abilities(userIds: readonly number[]): { all: Ability; each: Ability[] } {
    const answers = this.lastAnswers(userIds);
    return { all: abilityOfGroup(answers), each: answers.map((own) => abilityOfGroup([own])) };
  }

  private lastAnswers(userIds: readonly number[]): GivenAnswer[][] {
    const templates = new Map<number, ContestTemplate[]>();
    const templatesOf = (roundId: number) => {
      if (!templates.has(roundId)) {
        const row = this.store.one<{ parts: string; templates: string }>(
          `select json_extract(record, '$.parts') as parts, json_extract(record, '$.templates') as templates
            from pkRounds where id = ?`,
          roundId,
        )!;
        templates.set(
          roundId,
          slotsOf(JSON.parse(row.parts) as RoundPart[], JSON.parse(row.templates) as ContestTemplate[]),
        );
      }
      return templates.get(roundId)!;
    };
    return userIds.map((userId) =>
      this.store
        .all<Omit<GivenAnswer, 'kind'> & { roundId: number; slot: number }>(
          `select roundId, slot, r, m, at from pkAnswers where userId = ? and r <> '' order by roundId desc, id desc
              limit ?`,
          ...[userId, LAST_ANSWERS],
        )
        .reverse()
        .flatMap(({ roundId, slot, ...answer }, i, all): GivenAnswer[] => {
          const { group: kind, writeTimes = 0 } = templatesOf(roundId)[slot]!;
          if (!isClocked(kind)) return [{ ...answer, kind }];
          // Adds the questions that the child missed. The child would have needed longer than their time limit.
          const last = all[i - 1]?.roundId === roundId ? all[i - 1]!.slot : -1;
          const missed: GivenAnswer = { kind, r: '', m: MISSED * writeTimes, at: answer.at };
          return [...Array.from({ length: Math.max(0, slot - last - 1) }, () => missed), { ...answer, kind }];
        }),
    );
  }

  /** Returns the map for the room's next round. */
  nextMap(roomId: number): number {
    const last = this.store.one<{ map: number | null }>(
      `select json_extract(record, '$.castle.map') as map from pkRounds where roomId = ? order by id desc limit 1`,
      roomId,
    );
    return ((last?.map ?? 0) % routes.length) + 1;
  }

  /** Returns the `turn` of the room's next round. */
  nextTurn(roomId: number): number {
    const last = this.store.one<{ turn: number | null }>(
      `select json_extract(record, '$.turn') as turn from pkRounds where roomId = ? order by id desc limit 1`,
      roomId,
    );
    return (last?.turn ?? -1) + 1;
  }

  /** Returns how strong a child was in earlier castle battles, or `undefined` before the first one. */
  strength = (userId: number): { strength: number } | undefined =>
    this.store.one('select strength from castleStrengths where userId = ?', userId);

  /** Sorts children by their places in the room's last round. Those who weren't in it come last. */
  lastOrder<Child extends { id: number }>(roomId: number, children: readonly Child[]): Child[] {
    const row = this.store.one<{ finish: string }>(
      `select finish from pkRounds where roomId = ? and finish <> '' order by id desc limit 1`,
      roomId,
    );
    const ids = row ? (JSON.parse(row.finish) as RankFinishRow[]).map(({ userId }) => userId) : [];
    const placeOf = ({ id }: Child) => (ids.includes(id) ? ids.indexOf(id) : ids.length);
    return [...children].sort((a, b) => placeOf(a) - placeOf(b));
  }

  fillProps = (userIds: readonly number[]): void => fillProps(this.store, userIds);

  /**
   * Stores a new round and returns its id. The id is the current time, so that none is used twice, even after a fresh
   * start or with an old backup. Otherwise phones could send old answers to the wrong round.
   */
  newRound({ roundId: _, ...round }: SavedRound): number {
    const { last } = this.store.one<{ last: number | null }>('select max(id) as last from pkRounds')!;
    const id = Math.max(Date.now(), (last ?? 0) + 1);
    const record = JSON.stringify(round);
    this.store.add('pkRounds', { id, roomId: round.roomId, record, createdate: today() });
    const children = round.players.filter(({ robot }) => !robot);
    for (const child of children) chargeRoom(child.id, record.length / children.length);
    return id;
  }

  /** Stores a round's new players and seats. */
  reseat(roundId: number, { players, seats = [] }: Seating): void {
    this.store.run(
      `update pkRounds set record = json_set(record, '$.players', json(?), '$.seats', json(?)) where id = ?`,
      ...[JSON.stringify(players), JSON.stringify(seats), roundId],
    );
  }

  /** Returns a round's players, without their answers. */
  players(roundId: number): Player[] {
    const row = this.store.one<{ players: string }>(
      `select json_extract(record, '$.players') as players from pkRounds where id = ?`,
      roundId,
    );
    return (JSON.parse(row!.players) as SavedPlayer[]).map(newPlayer);
  }

  /** Returns the latest time stored for unfinished rounds. */
  latest(): number {
    const { time } = this.store.one<{ time: number | null }>(
      `select max(time) as time from (
        select max(json_extract(record, '$.starttime') - ?, coalesce(json_extract(record, '$.castle.opened'), 0),
          coalesce((select max(json_extract(value, '$.since')) from json_each(record, '$.players')), 0),
          coalesce((select max(json_extract(value, '$[0]')) from json_each(record, '$.seats')), 0),
          coalesce((select max(seen) from pkAnswers where roundId = r.id), 0),
          coalesce((select max(seen) from pkMoves where roundId = r.id), 0)) as time
        from pkRounds r where finish = '')`,
      ROUND_NOTICE,
    )!;
    return time ?? 0;
  }

  /** Returns whether a child played in this round of a room. */
  hasPlayed = (userId: number, roundId: number, roomId: number): boolean =>
    !!this.store.one(
      `select 1 from pkRounds r, json_each(record, '$.players') p
        where r.id = ? and roomId = ? and json_extract(p.value, '$.id') = ?`,
      ...[roundId, roomId, userId],
    );

  /** Returns when a child answered in other rounds, after the time `from`. */
  elsewhere = (userId: number, roundId: number, from: number): number[] =>
    this.store
      .all<{ at: number }>(
        `select at from pkAnswers where userId = ? and at > ? and roundId <> ? and r <> ''`,
        ...[userId, from, roundId],
      )
      .map(({ at }) => at);

  private readonly children = new Map<number, Turns<number>>();

  /**
   * Handles a child's requests one after the other, because marking an answer depends on all earlier ones, in any room.
   */
  oneByOne<Result>(userId: number, work: () => Promise<Result>): Promise<Result> {
    const child = this.children.get(userId) ?? new Turns<number>(MOST_WAITING);
    this.children.set(userId, child);
    return child.take(userId, work);
  }

  /** Rebuilds a round from the data file. `endedAt` is the end of a round whose result isn't stored yet. */
  round(roundId: number, endedAt = Infinity): Round | undefined {
    const row = this.store.one<{ record: string; endedAt: number }>(
      'select record, endedAt from pkRounds where id = ?',
      roundId,
    );
    if (!row) return undefined;
    const round = new Round({ ...(JSON.parse(row.record) as SavedRound), roundId });
    round.endedAt = row.endedAt || endedAt;
    const answers = this.store.all<SavedAnswer>(
      'select userId, slot, ua, r, score, m, at, seen from pkAnswers where roundId = ? order by id',
      roundId,
    );
    const moves = this.store
      .all<Omit<Move, 'data'> & { data: string; seen: number }>(
        'select userId, kind, data, seen from pkMoves where roundId = ? order by id',
        roundId,
      )
      .map(({ data, ...move }) => ({ ...move, data: JSON.parse(data) as Move['data'] }));
    for (const answer of answers) {
      while (moves[0] && moves[0].seen < answer.seen) round.move(moves[0], moves.shift()!.seen);
      round.advance(answer.seen);
      round.apply(answer);
    }
    for (const move of moves) round.move(move, move.seen);
    // Adds players who joined later, because late answers may be theirs.
    if (round.endedAt < Infinity) round.advance(round.endedAt);
    return round;
  }

  addMove(roundId: number, { data, ...move }: Move, seen: number): void {
    this.store.add('pkMoves', { roundId, ...move, data: JSON.stringify(data), seen });
    chargeRoom(move.userId, MOVE_COST);
  }

  /**
   * Returns the final ranking, or `undefined` while the round is running. With `roomId`, only if the round was played
   * there.
   */
  finishList(roundId: number, roomId?: number): RankFinishRow[] | undefined {
    const row = this.store.one<{ finish: string }>(
      'select finish from pkRounds where id = ?1 and roomId = coalesce(?2, roomId)',
      ...[roundId, roomId ?? null],
    );
    return row?.finish ? (JSON.parse(row.finish) as RankFinishRow[]) : undefined;
  }

  /** Returns rounds that were running when the server stopped. */
  unfinished(): { roomId: number; schoolId: number; roundId: number }[] {
    // The plus makes SQLite use the index of unfinished rounds. Otherwise it would read every round ever played, in the
    // order of ids.
    return this.store.all(
      `select roomId, schoolId, r.id as roundId from pkRounds r join pkRooms p on p.id = roomId where finish = ''
        order by +r.id`,
    );
  }

  /**
   * Stores answers and returns the new ones. They count from the moment of writing, because the round has gone on
   * meanwhile, and a replay must apply them at the same moment. After the round's end, their points are added to the
   * account here.
   */
  answers({ saved }: Round, answers: readonly SavedAnswer[], now: () => number): Promise<SavedAnswer[]> {
    const { roundId, mode } = saved;
    if (!answers.length) return Promise.resolve([]);
    return this.store.grouped(() => {
      const seen = now();
      const added = answers
        .map((answer) => ({ ...answer, seen }))
        .filter((answer) => this.store.addOwn('pkAnswers', { roundId, ...answer }) !== undefined);
      if (mode !== 'test' && this.finishList(roundId))
        for (const { userId, score } of added) bookRound(this.store, userId, roundId, score);
      return added;
    }, this.sharing);
  }

  /** Ends a round: stores its ranking and everybody's points in one transaction. */
  finish({ saved, endedAt, reached }: Round): Promise<RankFinishRow[]> {
    const { roundId, mode } = saved;
    return this.store.grouped(() => {
      const done = this.finishList(roundId);
      if (done) return done;
      // Rebuilds the round from the data file, which may already have answers that the round in memory lacks.
      const round = this.round(roundId, endedAt)!;
      const list = round.finishList();
      this.store.run(
        `update pkRounds set finish = ?, endedAt = ?, record = json_set(record, '$.reached', json(?)) where id = ?`,
        ...[JSON.stringify(list), endedAt, JSON.stringify(Object.fromEntries(reached)), roundId],
      );
      const { game } = round;
      // A battle that was cut short says nothing about the children's strength.
      if (game instanceof Castle && mode !== 'test' && round.isOver(endedAt, () => false))
        for (const [userId, strength] of game.strengthsAfter)
          this.store.run('insert or replace into castleStrengths (userId, strength) values (?, ?)', userId, strength);
      for (const { userId, score } of list)
        if (userId > 0 && mode !== 'test') bookRound(this.store, userId, roundId, score);
      return list;
    });
  }
}
