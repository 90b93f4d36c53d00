import type {
  ContestReply,
  ContestTemplate,
  RankFinishRow,
  RoundPlan,
  StudentRankRow,
} from '../../protocol/contest/events';
import { endRule } from '../../protocol/contest/ends';
import type { GameType, MapGame } from '../../protocol/contest/games';
import { ranked } from '../../protocol/contest/order';
import { pointsFor } from '../../protocol/contest/points';
import type { RobotAction } from '../../protocol/contest/robots';
import { clockAt, LEAD_IN, getCurrentLevelAndTemplate, levelRemaining, slotsOf } from '../../protocol/contest/schedule';
import type { Game, Move } from './game';
import { Castle, type CastleStart } from './castle';
import { Relay } from './relay';
import { Steps } from './steps';
import { comparedAs } from '../../protocol/kinds';
import { isRight } from '../../protocol/marking';
import type { Flag } from '../../protocol/records';

export interface SavedPlayer {
  id: number;
  name: string;
  avatar: string;
  group: number;
  batonIndex: string;
  /** When a player who came after the start joined, in server time. */
  since?: number;
  robot?: 'T';
  action?: RobotAction[];
  /** A robot answers from this server time on: until then a pupil who comes late takes its seat. */
  from?: number;
  /** What the child has shown in earlier battles of the castle. */
  strength?: number;
}

/** At this time, in server time, each of these players left their seat, or took it again. */
export type SeatChange = [time: number, ...ids: number[]];

/** Who plays, and since when. */
export interface Seating {
  players: SavedPlayer[];
  seats?: SeatChange[];
}

/** What is known of a round when it is sent; with the answers and its seats everything else follows from it. */
export interface SavedRound extends RoundPlan, Seating {
  roomId: number;
  castle?: CastleStart;
  /** Written at the end: see `Round.reached`. */
  reached?: Record<number, number>;
}

/** When answers came in, and when they can have been given. */
export interface Arrival {
  now: number;
  /** What was given earlier has come before: the line has carried since. */
  since?: number;
  /** The child plays elsewhere from then on. */
  until?: number;
  /** When the same child has answered in other rounds. */
  others?: readonly number[];
}

/** An answer as it is stored. One that doesn't count has no mark. */
export interface SavedAnswer extends ContestReply {
  userId: number;
  r: Flag | '';
  score: number;
  /** Since when it counts, in server time. */
  seen: number;
}

type Figures = Pick<
  StudentRankRow,
  'right' | 'wrong' | 'score' | 'usetime' | 'lastU' | 'lastAnswerAt' | 'lastModifyTime'
>;
/** `slots`: how each was answered; `times`: of the answers that count. */
export type Player = SavedPlayer &
  Figures & {
    slots: Map<number, Flag | ''>;
    times: number[];
    isSeated: boolean;
    /** When the seat was taken last. */
    seatedAt: number;
  };

export const start: Figures = {
  right: 0,
  wrong: 0,
  score: 0,
  usetime: 0,
  lastU: '[]',
  lastAnswerAt: '',
  lastModifyTime: 0,
};

export const newPlayer = (player: SavedPlayer): Player => ({
  ...{ ...player, ...start, slots: new Map(), times: [] },
  ...{ isSeated: true, seatedAt: player.since ?? 0 },
});

/** What a page needs to know of a round. */
export function planOf({ roomId: _room, players: _players, seats: _seats, castle: _castle, ...plan }: SavedRound) {
  return plan satisfies RoundPlan;
}

/** No round without a clock lasts longer, or goes on for so long without an answer. */
const LONGEST = 600_000;
const LONGEST_SILENCE = 60_000;
/** Clocks differ a little, and phones look at theirs only now and then: so long after an end answers still count. */
const GRACE = 1000;
/** Nobody answers faster than once a second: so it is over this time, and a little more at a stretch. */
export const PACE_SPAN = 10_000;

/** `from`: when the round began. `isOne`: the answer isn't part of another one. */
function note(player: Player, { slot, r, score, m, at }: SavedAnswer, from: number, isOne: boolean): void {
  player.slots.set(slot, r);
  if (r) player.times.push(at);
  if (r === 'T' && isOne) player.right++;
  if (r === 'F' && isOne) player.wrong++;
  player.score += score;
  // Two answers that are given together have taken their time once, and nobody takes longer than the round lasts.
  if (r) player.usetime += Math.max(0, Math.min(m, at - (player.lastModifyTime || from)));
  player.lastU = JSON.stringify([{ qi: slot, score }]);
  player.lastAnswerAt = player.lastModifyTime = Math.max(player.lastModifyTime, at);
}

/** What those on maps add to a round; in the others points alone count. */
const mapGames: Partial<Record<GameType, (round: Round) => Game>> = {
  relay: ({ players, templates, saved }) => new Relay(players, templates, saved),
  castle: ({ players, templates, saved }) => new Castle(players, templates.length, saved.castle!),
} satisfies Record<MapGame, (round: Round) => Game>;

/** One round: a function of what was saved, of the answers and of the time. */
export class Round {
  readonly players = new Map<number, Player>();
  private readonly robots: Player[] = [];
  readonly templates: readonly ContestTemplate[];
  readonly game?: Game;
  /** When it was over. */
  endedAt = Infinity;
  /** For each child: until when all that the phone had to say has come. */
  readonly reached: Map<number, number>;
  /** Changes of the seats that are still to come, the next one first. */
  private changes: { t: number; run: () => void }[] = [];

  constructor(readonly saved: SavedRound) {
    this.templates = slotsOf(saved.parts, saved.templates);
    this.reached = new Map(Object.entries(saved.reached ?? {}).map(([id, time]) => [Number(id), time]));
    for (const player of saved.players) if (!player.since) this.join(player);
    this.plan(
      saved.players.filter(({ since }) => since),
      saved.seats,
    );
    const { gameType } = saved.gameSettings;
    if (saved.pkType) this.game = new Steps(this.players, this.templates, saved);
    else if (gameType) this.game = mapGames[gameType]?.(this);
  }

  /** 0 while the game waits for something. */
  get starttime(): number {
    return this.game?.starttime ?? this.saved.starttime;
  }

  private join(player: SavedPlayer): void {
    const joined = newPlayer(player);
    this.players.set(player.id, joined);
    if (player.action) this.robots.push(joined);
    this.game?.seated?.(joined);
  }

  /** Takes or leaves the seat. */
  private changeSeat(id: number, time: number): void {
    const player = this.players.get(id);
    if (!player) return;
    player.isSeated = !player.isSeated;
    if (player.isSeated) player.seatedAt = time;
    this.game?.seated?.(player);
  }

  private plan(late: readonly SavedPlayer[], seats: readonly SeatChange[] = []): void {
    this.changes.push(
      ...late.map((player) => ({ t: player.since!, run: () => this.join(player) })),
      ...seats.map(([t, ...ids]) => ({ t, run: () => ids.forEach((id) => this.changeSeat(id, t)) })),
    );
    // Players who come at the same time are there first.
    this.changes.sort((a, b) => a.t - b.t);
  }

  /** Players and seats as they are from `now` on. Nobody is taken off the lists: they only grow. */
  reseat({ players, seats = [] }: Seating, now: number): void {
    const { saved } = this;
    const known = saved.players.length;
    for (const { id, group } of players.slice(0, known)) this.players.get(id)!.group = group;
    this.plan(players.slice(known), seats.slice(saved.seats?.length ?? 0));
    Object.assign(saved, { players, seats });
    this.advance(now);
  }

  /** When the clock is at 0, or when a round without a clock has lasted too long. */
  private get limit(): number {
    const { time } = this.saved;
    return this.starttime ? this.starttime + (time > 0 ? time * 1000 : LONGEST) : Infinity;
  }

  /** New answers as they are to be stored, each judged after the ones before it. */
  judge(userId: number, answers: readonly ContestReply[], arrival: Arrival): SavedAnswer[] {
    this.advance(arrival.now);
    const known = this.players.get(userId)!;
    const player = { ...known, slots: new Map(known.slots), times: [...known.times, ...(arrival.others ?? [])] };
    return answers.flatMap((answer) => {
      if (player.slots.has(answer.slot) || !this.saved.questions[answer.slot]) return [];
      const saved = this.mark(player, answer, arrival);
      this.note(player, saved);
      return [saved];
    });
  }

  private note(player: Player, answer: SavedAnswer): void {
    note(player, answer, this.starttime, this.game?.isOne?.(answer.slot) ?? true);
  }

  /** All lives are gone. */
  private isOut({ wrong }: Player): boolean {
    const heart = this.game?.heart?.() ?? this.saved.heart;
    return heart > 0 && wrong >= heart;
  }

  private mark(
    player: Player,
    { slot, ua, m, at }: ContestReply,
    { now, since = 0, until = Infinity }: Arrival,
  ): SavedAnswer {
    const { starttime } = this;
    // What the line would have brought is new, unless a busy phone has handed it in when the time was up.
    const isNew = at < since - GRACE && !this.game?.endsAt?.(slot, at);
    // Nobody answers before their last answer, or in the future.
    const given = Math.max(player.lastModifyTime, isNew ? now : Math.min(at, now));
    const counts = given >= starttime && given <= until && this.isOpen(player, slot, given);
    const { right, score } = (counts && this.judged(player, slot, ua)) || { right: false, score: 0 };
    return {
      userId: player.id,
      slot,
      ua,
      m: Math.min(m, Math.max(0, now - starttime)),
      at: given,
      r: counts ? (right ? 'T' : 'F') : '',
      score,
      seen: now,
    };
  }

  private judged(player: Player, slot: number, ua: string): { right: boolean; score: number } {
    if (this.game?.judge) return this.game.judge(player, slot, ua);
    const right = isRight(this.saved.questions[slot]!.a, ua, comparedAs(this.templates[slot]?.group));
    return { right, score: right ? pointsFor(this.templates[slot]!) : 0 };
  }

  private isOpen(player: Player, slot: number, at: number): boolean {
    const { times } = player;
    if (this.isOut(player)) return false;
    const from = Math.max(this.starttime, at - PACE_SPAN);
    const given = times.filter((time) => time >= from && time <= at).length;
    return given <= 1 + ((this.game?.pace ?? 1) * (at - from)) / 1000 && this.isAsked(player, slot, at);
  }

  /** Neither the question's time nor the round is over. */
  isAsked(player: Player, slot: number, at: number): boolean {
    const { starttime } = this;
    if (at > Math.min(this.limit, this.endedAt) + GRACE) return false;
    if (this.game && !this.game.isOpen(player, slot, at)) return false;
    const { levelSettings } = this.saved.gameSettings;
    const level = this.templates[slot]?.levelIndex;
    const isNow = (time: number) => {
      const now = getCurrentLevelAndTemplate(starttime, levelSettings!, time);
      return now.levelIndex === level && now.remainGrassTime === 0;
    };
    return !levelSettings || isNow(at) || isNow(at - GRACE);
  }

  apply(answer: SavedAnswer): void {
    const player = this.players.get(answer.userId);
    if (!player || player.slots.has(answer.slot)) return;
    this.note(player, answer);
    this.game?.note(player, answer);
  }

  move(move: Move, at: number): void {
    this.advance(at);
    this.game?.move(move, at);
  }

  /**
   * What the time brings, one after the other: robots' answers, the game's own steps and changes of the seats. Tells
   * whether there was any.
   */
  advance(now: number): boolean {
    for (let changed = false; ; changed = true) {
      let first = this.game?.next();
      for (const player of this.robots) {
        const next = player.isSeated ? this.robotAnswer(player) : undefined;
        if (next && !(first && first.t <= next.t)) first = next;
      }
      if (first && first.t > Math.min(now, this.limit, this.endedAt)) first = undefined;
      const [change] = this.changes;
      if (change && change.t <= now && !(first && first.t <= change.t)) first = this.changes.shift();
      if (!first) return changed;
      first.run();
    }
  }

  /** What a player is asked next after a moment, and since when. */
  private turnOf(player: Player, from: number): { slot: number; since: number } | undefined {
    if (this.isOut(player)) return undefined;
    if (this.game) return this.game.turn(player);
    const { starttime, templates } = this;
    const { levelSettings } = this.saved.gameSettings;
    const since = Math.max(starttime + LEAD_IN, from);
    const level = levelSettings && getCurrentLevelAndTemplate(starttime, levelSettings, since);
    const slot = templates.findIndex(
      ({ levelIndex }, i) => !player.slots.has(i) && (!level || levelIndex === level.levelIndex),
    );
    if (slot >= 0) return { slot, since: since + (level?.remainGrassTime ?? 0) };
    // Who has answered a whole level goes on with the next one.
    const hasMore = level && level.levelIndex < levelSettings.set.length;
    return hasMore ? this.turnOf(player, since + levelRemaining(starttime, levelSettings, level, since)) : undefined;
  }

  private robotAnswer(player: Player, from = player.lastModifyTime): { t: number; run: () => void } | undefined {
    const turn = this.turnOf(player, from);
    const action = turn && player.action![turn.slot];
    if (!action) return undefined;
    const { slot, since } = turn;
    // Of the plan only steps and marks count: who misses a question goes on with the next one.
    const before = player.action![slot - 1]?.t ?? this.saved.starttime;
    const t = Math.max(since, player.seatedAt, player.from ?? 0) + action.t - before;
    const { levelSettings } = this.saved.gameSettings;
    const isLate =
      levelSettings &&
      getCurrentLevelAndTemplate(this.starttime, levelSettings, t).levelIndex !== this.templates[slot]!.levelIndex;
    if (isLate) return this.robotAnswer(player, t);
    const run = () => {
      const score = action.a === 'T' ? (this.game?.worth?.(player, slot) ?? pointsFor(this.templates[slot]!)) : 0;
      this.apply({ userId: player.id, slot, ua: '', r: action.a, score, m: t - since, at: t, seen: t });
    };
    return { t, run };
  }

  /** `isReady`: who is connected. */
  isOver(now: number, isReady: (id: number) => boolean): boolean {
    const { starttime } = this;
    const { time } = this.saved;
    if (now >= this.limit) return true;
    if (!starttime || now < starttime) return false;
    if (this.game) return this.game.isOver(now);
    const players = [...this.players.values()];
    const rows = players.map(({ id, right, wrong, robot }) => ({ right, wrong, robot, ready: isReady(id) }));
    const { heart } = this.saved;
    const clock = time > 0 ? clockAt(starttime, time, now) : undefined;
    // In a round's last seconds the clock alone decides.
    if (endRule({ time, slots: this.templates.length, heart }, clock, rows) === 'end') return true;
    const lastAnswer = Math.max(starttime, ...players.map(({ lastModifyTime }) => lastModifyTime));
    return time <= 0 && now - lastAnswer >= LONGEST_SILENCE;
  }

  /** A player who left the seat before the first answer hasn't played: nobody is ranked behind them. */
  get placed(): Player[] {
    return [...this.players.values()].filter(({ isSeated, slots }) => isSeated || slots.size > 0);
  }

  finishList(): RankFinishRow[] {
    return ranked(this.placed).map(({ id, right, wrong, lastU, score, usetime, lastAnswerAt }) => ({
      userId: id,
      qright: right,
      qwrong: wrong,
      lastU,
      score,
      usetime,
      lastAnswerAt,
      ...this.game?.shareOf?.(id),
    }));
  }
}
