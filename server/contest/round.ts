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
import { RoundSlots } from '../../protocol/contest/slots';
import { clockAt, LEAD_IN, getCurrentLevelAndTemplate, levelRemaining, slotsOf } from '../../protocol/contest/schedule';
import type { Game, Move } from './game';
import { Castle, type CastleStart } from './castle';
import { Relay } from './relay';
import { Steps } from './steps';
import { Tables } from './tables';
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
  /** Server time from which on a robot answers. Until then a late pupil can take its seat. */
  from?: number;
  /** How strong the child was in earlier castle battles. */
  strength?: number;
}

/** A server time, and the ids of players who left their seat or took it again at that time. */
export type SeatChange = [time: number, ...ids: number[]];

/** A round's players, and the changes of their seats. */
export interface Seating {
  players: SavedPlayer[];
  seats?: SeatChange[];
}

/** A round as it is stored. With its answers and moves, everything else can be worked out from it. */
export interface SavedRound extends RoundPlan, Seating {
  roomId: number;
  castle?: CastleStart;
  /** Number of the round in its room, from 0, because kinds of question take turns. */
  turn?: number;
  /** Stored at the end. See `Round.reached`. */
  reached?: Record<number, number>;
}

/** When answers arrived, and limits for when they can have been given. */
export interface Arrival {
  now: number;
  /** Answers given before this time have already arrived, because the connection has worked since. */
  since?: number;
  /** When the child went to another room. */
  until?: number;
  /** Times at which the same child answered in other rounds. */
  others?: readonly number[];
}

/** An answer as it is stored. `r` is "" if the answer doesn't count. */
export interface SavedAnswer extends ContestReply {
  userId: number;
  r: Flag | '';
  score: number;
  /** Server time from which on the answer counts. */
  seen: number;
}

type Figures = Pick<
  StudentRankRow,
  'right' | 'wrong' | 'score' | 'usetime' | 'lastU' | 'lastAnswerAt' | 'lastModifyTime'
>;
/** `slots`: the mark of each answer. `times`: when the answers that count were given. */
export type Player = SavedPlayer &
  Figures & {
    slots: Map<number, Flag | ''>;
    times: number[];
    isSeated: boolean;
    /** When the player last took the seat. */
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
  ...player,
  ...start,
  slots: new Map(),
  times: [],
  isSeated: true,
  seatedAt: player.since ?? 0,
});

/** Returns the part of a round that pages need. */
export function planOf({
  roomId: _room,
  players: _players,
  seats: _seats,
  castle: _castle,
  turn: _turn,
  ...plan
}: SavedRound) {
  return plan satisfies RoundPlan;
}

/** Limits for rounds without a clock, in milliseconds: the whole round, and the time since the last answer. */
const LONGEST = 600_000;
const LONGEST_SILENCE = 60_000;
/**
 * Milliseconds after an end for which answers still count, because clocks differ a little and phones check theirs only
 * now and then.
 */
const GRACE = 1000;
/** Span in milliseconds over which `Game.pace` limits a player's answers. Short bursts are allowed. */
export const PACE_SPAN = 10_000;

/** Adds an answer to a player's results. */
function note(
  player: Player,
  { slot, r, score, m, at }: SavedAnswer,
  { starttime: from, game, slots }: Pick<Round, 'starttime' | 'game' | 'slots'>,
): void {
  const isExtra = game?.isExtra?.(slot) ?? false;
  const isOne = !isExtra && (game?.isOne?.(slot) ?? slots.isOne(slot));
  player.slots.set(slot, r);
  // A table's first column has the points of the whole table, so it takes as long as all columns.
  const count = slots.isTable(slot) ? slots.spans[slot]! : 1;
  if (r) player.times.push(...Array<number>(count).fill(at));
  if (r === 'T' && isOne) player.right++;
  if (r === 'F' && isOne) player.wrong++;
  player.score += score;
  // Two answers given together count their time once, and no answer takes longer than the round has lasted.
  if (r && !isExtra) player.usetime += Math.max(0, Math.min(m, at - (player.lastModifyTime || from)));
  player.lastU = JSON.stringify([{ qi: slot, score }]);
  player.lastAnswerAt = player.lastModifyTime = Math.max(player.lastModifyTime, at);
}

/** Games on maps, with rules of their own. In the other games only points count. */
const mapGames: Partial<Record<GameType, (round: Round) => Game>> = {
  relay: ({ players, templates, saved }) => new Relay(players, templates, saved),
  castle: ({ players, templates, saved }) => new Castle(players, templates.length, saved.castle!),
} satisfies Record<MapGame, (round: Round) => Game>;

/** A round. Its state depends only on what was stored, the answers, the moves and the time. */
export class Round {
  readonly players = new Map<number, Player>();
  private readonly robots: Player[] = [];
  readonly templates: readonly ContestTemplate[];
  readonly game?: Game;
  readonly slots: RoundSlots;
  private readonly tables: Tables;
  private readonly total: number;
  /** When the round ended. */
  endedAt = Infinity;
  /** For each child, the time up to which all answers from the phone have arrived. */
  readonly reached: Map<number, number>;
  /** Planned changes of the seats, earliest first. */
  private changes: { t: number; run: () => void }[] = [];

  constructor(readonly saved: SavedRound) {
    this.templates = slotsOf(saved.parts, saved.templates);
    this.slots = new RoundSlots(this.templates);
    this.tables = new Tables(this.slots, saved.questions);
    this.total = this.slots.total;
    this.reached = new Map(Object.entries(saved.reached ?? {}).map(([id, time]) => [Number(id), time]));
    for (const player of saved.players) if (!player.since) this.join(player);
    this.plan(
      saved.players.filter(({ since }) => since),
      saved.seats,
    );
    const { gameType } = saved.gameSettings;
    if (saved.pkType) this.game = new Steps(this.players, this.slots, saved);
    else if (gameType) this.game = mapGames[gameType]?.(this);
  }

  /** 0 until the game has fixed its start. */
  get starttime(): number {
    return this.game?.starttime ?? this.saved.starttime;
  }

  private join(player: SavedPlayer): void {
    const joined = newPlayer(player);
    this.players.set(player.id, joined);
    if (player.action) this.robots.push(joined);
    this.game?.seated?.(joined);
  }

  /** Takes a player off their seat, or back onto it. */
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
    // Players who join come before seat changes of the same time.
    this.changes.sort((a, b) => a.t - b.t);
  }

  /** Applies new players and seats from `now` on. Both lists only grow. */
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

  /** Marks new answers for storing, each with the ones before it taken into account. */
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
    note(player, answer, this);
  }

  /** Returns whether a player has lost all lives. */
  private isOut(player: Player): boolean {
    if (this.game?.isOut) return this.game.isOut(player);
    const heart = this.game?.heart?.() ?? this.saved.heart;
    return heart > 0 && player.wrong >= heart;
  }

  private mark(
    player: Player,
    { slot, ua, m, at }: ContestReply,
    { now, since = 0, until = Infinity }: Arrival,
  ): SavedAnswer {
    const { starttime } = this;
    // An answer that should have arrived long ago counts as given now. The exception is an answer that a busy phone
    // sent when the question's time was up.
    const isNew = at < since - GRACE && !this.game?.endsAt?.(slot, at);
    // An answer can't be given before the previous one, or in the future.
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
    if (this.slots.isTable(slot)) return this.tables.judge(slot, ua);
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

  /** Returns whether the question and the round were still open at this time. */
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
   * Applies everything that time brings until `now`, in order: robots' answers, the game's own events and changes of
   * the seats. Returns whether there was anything.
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

  /** Returns a player's next question after the time `from`, and since when it can be answered. */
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
    // A player who has answered a whole level continues with the next one when that begins.
    const hasMore = level && level.levelIndex < levelSettings.set.length;
    return hasMore ? this.turnOf(player, since + levelRemaining(starttime, levelSettings, level, since)) : undefined;
  }

  private robotAnswer(player: Player, from = player.lastModifyTime): { t: number; run: () => void } | undefined {
    const turn = this.turnOf(player, from);
    const action = turn && player.action![turn.slot];
    if (!action) return undefined;
    const { slot, since } = turn;
    // Only the intervals and marks of the planned answers count, because a robot that misses a question continues with
    // the next one.
    const before = player.action![slot - 1]?.t ?? this.saved.starttime;
    const t = Math.max(since, player.seatedAt, player.from ?? 0) + action.t - before;
    const { levelSettings } = this.saved.gameSettings;
    const isLate =
      levelSettings &&
      getCurrentLevelAndTemplate(this.starttime, levelSettings, t).levelIndex !== this.templates[slot]!.levelIndex;
    if (isLate) return this.robotAnswer(player, t);
    const run = () => {
      const score = action.a === 'T' ? this.worth(player, slot) : 0;
      this.apply({ userId: player.id, slot, ua: '', r: action.a, score, m: t - since, at: t, seen: t });
    };
    return { t, run };
  }

  /** Returns the points for a robot's right answer. */
  private worth(player: Player, slot: number): number {
    if (this.slots.isTable(slot)) return this.tables.worth(slot);
    return this.game?.worth?.(player, slot) ?? pointsFor(this.templates[slot]!);
  }

  /** `isReady` returns whether a player is connected. */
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
    // In a round's last seconds only the clock can end it.
    if (endRule({ time, slots: this.total, heart }, clock, rows) === 'end') return true;
    if (time > 0) return false;
    const children = players.filter(({ robot }) => !robot);
    // A child who has finished only waits for children, because robots may go on for minutes.
    const isWaiting = children.some((child) => !this.turnOf(child, now));
    const answering = isWaiting ? children : players;
    const lastAnswer = Math.max(starttime, ...answering.map(({ lastModifyTime }) => lastModifyTime));
    return now - lastAnswer >= LONGEST_SILENCE;
  }

  /**
   * Players for the ranking. Those who left their seat before the first answer haven't played, so nobody is ranked
   * behind them.
   */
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
