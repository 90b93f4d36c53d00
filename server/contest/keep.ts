import { routes } from '../../protocol/contest/castle';
import { ROUND_NOTICE, type ContestTemplate, type RankFinishRow, type RoundPart } from '../../protocol/contest/events';
import { isClocked, slotsOf } from '../../protocol/contest/schedule';
import { now as today } from '../operation';
import { chargeRoom } from '../shares';
import type { Store } from '../store';
import { Turns } from '../turns';
import { accountsOf, bookRound, pointsOf } from './accounts';
import { Castle } from './castle';
import { formTogether, type Form, type GivenAnswer } from './form';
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

/** Messages with answers of one child; an honest phone has two or three. */
const MOST_WAITING = 20;

/** Bytes of a move in the data file. */
const MOVE_COST = 100;

/** So many answers of a child tell how it does. */
const LAST_ANSWERS = 150;

/** What a question that wasn't answered in time would have taken, as a multiple of it. */
const MISSED = 1.25;

/** What a room's state follows from, in the data file. */
export class Keep {
  /** `sharing`: milliseconds in which a class's answers go to the disk together. */
  constructor(
    private readonly store: Store,
    private readonly sharing = 200,
  ) {}

  room(id: number, schoolId: number): ContestRoom | undefined {
    return this.rooms(schoolId).find((room) => room.id === id);
  }

  /** What a school may play, in the order of their numbers. */
  rooms(schoolId: number): ContestRoom[] {
    const own = this.store.all<{ id: number }>('select id from pkRooms where schoolId = ?', schoolId);
    return rooms.filter((room) => own.some(({ id }) => id === room.id));
  }

  /** All points that somebody ever earned. */
  total = (userId: number): number => accountsOf(this.store, userId).total;

  /** All points but those of a round, and what that one has brought so far. */
  gain(userId: number, roundId: number): { roundId: number; score: number; gain: number } {
    const gain = pointsOf(this.store, userId, roundId);
    return { roundId, score: this.total(userId) - gain, gain };
  }

  /** How these children did in their last rounds, together and each. */
  forms(userIds: readonly number[]): { all: Form; each: Form[] } {
    const answers = this.lastAnswers(userIds);
    return { all: formTogether(answers), each: answers.map((own) => formTogether([own])) };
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
          // Questions that went by unanswered would have taken longer than they may.
          const last = all[i - 1]?.roundId === roundId ? all[i - 1]!.slot : -1;
          const missed: GivenAnswer = { kind, r: '', m: MISSED * writeTimes, at: answer.at };
          return [...Array.from({ length: Math.max(0, slot - last - 1) }, () => missed), { ...answer, kind }];
        }),
    );
  }

  /** The map that comes next in this room. */
  nextMap(roomId: number): number {
    const last = this.store.one<{ map: number | null }>(
      `select json_extract(record, '$.castle.map') as map from pkRounds where roomId = ? order by id desc limit 1`,
      roomId,
    );
    return ((last?.map ?? 0) % routes.length) + 1;
  }

  /** How strong a child has proved in the castle; nothing before the first battle. */
  strength = (userId: number): { strength: number } | undefined =>
    this.store.one('select strength from castleStrengths where userId = ?', userId);

  /** Children by their places in the room's last round; who wasn't in it comes last. */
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
   * Its number is the moment: after a fresh start or with an old backup none comes back, and no phone takes the answers
   * that it still has for those of another round.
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

  /** Who plays in a round from now on. */
  reseat(roundId: number, { players, seats = [] }: Seating): void {
    this.store.run(
      `update pkRounds set record = json_set(record, '$.players', json(?), '$.seats', json(?)) where id = ?`,
      ...[JSON.stringify(players), JSON.stringify(seats), roundId],
    );
  }

  /** Who played in a round, without what they did. */
  players(roundId: number): Player[] {
    const row = this.store.one<{ players: string }>(
      `select json_extract(record, '$.players') as players from pkRounds where id = ?`,
      roundId,
    );
    return (JSON.parse(row!.players) as SavedPlayer[]).map(newPlayer);
  }

  /** The time that unfinished rounds have reached. */
  latest(): number {
    const { time } = this.store.one<{ time: number | null }>(
      `select max(time) as time from (
        select max(json_extract(record, '$.starttime') - ?, coalesce(json_extract(record, '$.castle.opened'), 0),
          coalesce((select max(seen) from pkAnswers where roundId = r.id), 0),
          coalesce((select max(seen) from pkMoves where roundId = r.id), 0)) as time
        from pkRounds r where finish = '')`,
      ROUND_NOTICE,
    )!;
    return time ?? 0;
  }

  /** Whether a child played in this round of a room. */
  hasPlayed = (userId: number, roundId: number, roomId: number): boolean =>
    !!this.store.one(
      `select 1 from pkRounds r, json_each(record, '$.players') p
        where r.id = ? and roomId = ? and json_extract(p.value, '$.id') = ?`,
      ...[roundId, roomId, userId],
    );

  /** When a child has answered in other rounds, from a moment on. */
  elsewhere = (userId: number, roundId: number, from: number): number[] =>
    this.store
      .all<{ at: number }>(
        `select at from pkAnswers where userId = ? and at > ? and roundId <> ? and r <> ''`,
        ...[userId, from, roundId],
      )
      .map(({ at }) => at);

  private readonly children = new Map<number, Turns<number>>();

  /** One after the other for each child: an answer is judged by all that came before it, in whichever room. */
  oneByOne<Result>(userId: number, work: () => Promise<Result>): Promise<Result> {
    const child = this.children.get(userId) ?? new Turns<number>(MOST_WAITING);
    this.children.set(userId, child);
    return child.take(userId, work);
  }

  /** A round as it stands by what was saved; `endedAt` if it is over but not written yet. */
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
    // All who came are there when late answers ask for them.
    if (round.endedAt < Infinity) round.advance(round.endedAt);
    return round;
  }

  addMove(roundId: number, { data, ...move }: Move, seen: number): void {
    this.store.add('pkMoves', { roundId, ...move, data: JSON.stringify(data), seen });
    chargeRoom(move.userId, MOVE_COST);
  }

  /** The finish list; nothing while the round runs. `roomId`: only if it was played there. */
  finishList(roundId: number, roomId?: number): RankFinishRow[] | undefined {
    const row = this.store.one<{ finish: string }>(
      'select finish from pkRounds where id = ?1 and roomId = coalesce(?2, roomId)',
      ...[roundId, roomId ?? null],
    );
    return row?.finish ? (JSON.parse(row.finish) as RankFinishRow[]) : undefined;
  }

  /** Rounds that a stopped server has left. */
  unfinished(): { roomId: number; schoolId: number; roundId: number }[] {
    // The plus keeps their own index in use: in the order of ids every round ever played would be read.
    return this.store.all(
      `select roomId, schoolId, r.id as roundId from pkRounds r join pkRooms p on p.id = roomId where finish = ''
        order by +r.id`,
    );
  }

  /**
   * Stores answers and gives those that are new. They count from the moment that they are written: the round has gone on
   * meanwhile, and a replay has to meet it as they did. Points that come after the round's end are booked with them.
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

  /** Ends a round: its list and everybody's points, together. */
  finish({ saved, endedAt, reached }: Round): Promise<RankFinishRow[]> {
    const { roundId, mode } = saved;
    return this.store.grouped(() => {
      const done = this.finishList(roundId);
      if (done) return done;
      // From what is stored: an answer may be on its way to the disk right now.
      const round = this.round(roundId, endedAt)!;
      const list = round.finishList();
      this.store.run(
        `update pkRounds set finish = ?, endedAt = ?, record = json_set(record, '$.reached', json(?)) where id = ?`,
        ...[JSON.stringify(list), endedAt, JSON.stringify(Object.fromEntries(reached)), roundId],
      );
      const { game } = round;
      // One that was cut short tells nothing of the children.
      if (game instanceof Castle && mode !== 'test' && round.isOver(endedAt, () => false))
        for (const [userId, strength] of game.strengthsAfter)
          this.store.run('insert or replace into castleStrengths (userId, strength) values (?, ?)', userId, strength);
      for (const { userId, score } of list)
        if (userId > 0 && mode !== 'test') bookRound(this.store, userId, roundId, score);
      return list;
    });
  }
}
