import type {
  ContestAnswer,
  ContestTemplate,
  RankFinishRow,
  RoundPlan,
  StudentRankRow,
} from '../../protocol/contest/events';
import { endRule } from '../../protocol/contest/ends';
import { ranked } from '../../protocol/contest/order';
import type { RobotAction } from '../../protocol/contest/robots';
import { clockAt, levelAt, slotsOf } from '../../protocol/contest/schedule';
import { isRight } from '../../protocol/marking';
import type { Flag } from '../../protocol/records';

export interface SavedPlayer {
  id: number;
  name: string;
  avatar: string;
  group: number;
  batonIndex: string;
  robot?: 'T';
  action?: RobotAction[];
}

/** What is known of a round when it is sent; with the answers everything else follows from it. */
export interface SavedRound extends RoundPlan {
  roomId: number;
  players: SavedPlayer[];
}

/** An answer as it is stored. One that doesn't count has no mark. */
export interface SavedAnswer extends ContestAnswer {
  userId: number;
  r: Flag | '';
  score: number;
}

type Figures = Pick<
  StudentRankRow,
  'right' | 'wrong' | 'score' | 'usetime' | 'lastU' | 'lastAnswerAt' | 'lastModifyTime'
>;
type Player = SavedPlayer & Figures & { slots: Set<number>; done: number };

export const start: Figures = {
  right: 0,
  wrong: 0,
  score: 0,
  usetime: 0,
  lastU: '[]',
  lastAnswerAt: '',
  lastModifyTime: 0,
};

const points = 10;
/** By level: harder ones bring more. */
const levelPoints = [10, 15, 20];
/** No round without a clock lasts longer, or goes on for so long without an answer. */
const longest = 600_000;
const longestSilence = 60_000;
/** Clocks differ a little: so long after a level's end its answers still count. */
const grace = 1000;

function note(player: Player, { slot, r, score, m, at }: SavedAnswer): void {
  player.slots.add(slot);
  if (r === 'T') player.right++;
  if (r === 'F') player.wrong++;
  player.score += score;
  player.usetime += m;
  player.lastU = JSON.stringify([{ qi: slot, score }]);
  player.lastAnswerAt = player.lastModifyTime = Math.max(player.lastModifyTime, at);
}

/** One round: a function of what was saved, of the answers and of the time. */
export class Round {
  readonly players = new Map<number, Player>();
  readonly templates: readonly ContestTemplate[];
  /** When it was over; answers given later don't count. */
  endedAt = Infinity;

  constructor(readonly saved: SavedRound) {
    this.templates = slotsOf(saved.parts, saved.templates);
    for (const player of saved.players) this.join(player);
  }

  join(player: SavedPlayer): void {
    this.players.set(player.id, { ...player, ...start, slots: new Set(), done: 0 });
  }

  /** When the clock is at 0, or when a round without a clock has lasted too long. */
  private get limit(): number {
    const { starttime, time } = this.saved;
    return starttime + (time > 0 ? time * 1000 : longest);
  }

  /** New answers as they are to be stored, each judged after the ones before it. `now` is when they came in. */
  judge(userId: number, answers: readonly ContestAnswer[], now: number): SavedAnswer[] {
    const known = this.players.get(userId)!;
    const player = { ...known, slots: new Set(known.slots) };
    return answers.flatMap((answer) => {
      if (player.slots.has(answer.slot) || !this.saved.questions[answer.slot]) return [];
      const saved = this.mark(player, answer, now);
      note(player, saved);
      return [saved];
    });
  }

  private mark(player: Player, { slot, ua, m, at }: ContestAnswer, now: number): SavedAnswer {
    const { starttime, questions } = this.saved;
    // Nobody answers before their last answer, or in the future.
    const given = Math.max(starttime, player.lastModifyTime, Math.min(at, now));
    const counts = this.isOpen(player, slot, given);
    const right = counts && isRight(questions[slot]!.a, ua, this.templates[slot]?.group);
    return {
      userId: player.id,
      slot,
      ua,
      m: Math.min(m, Math.max(0, now - starttime)),
      at: given,
      r: counts ? (right ? 'T' : 'F') : '',
      score: right ? this.pointsOf(slot) : 0,
    };
  }

  private isOpen({ right, wrong }: Player, slot: number, at: number): boolean {
    const { starttime, heart, gameSettings } = this.saved;
    if (at > Math.min(this.limit, this.endedAt) || (heart > 0 && wrong >= heart)) return false;
    // Nobody answers faster than once a second; clocks differ a little.
    if (right + wrong > 1 + (at - starttime) / 1000) return false;
    const { levelSettings } = gameSettings;
    const level = this.templates[slot]?.levelIndex;
    const isNow = (time: number) => {
      const now = levelAt(starttime, levelSettings!, time);
      return now.levelIndex === level && now.remainGrassTime === 0;
    };
    return !levelSettings || isNow(at) || isNow(at - grace);
  }

  private pointsOf(slot: number): number {
    const level = this.saved.gameSettings.levelSettings && this.templates[slot]?.levelIndex;
    return level ? (levelPoints[level - 1] ?? levelPoints.at(-1)!) : points;
  }

  apply(answer: SavedAnswer): void {
    const player = this.players.get(answer.userId);
    if (player && !player.slots.has(answer.slot)) note(player, answer);
  }

  /** Robots answer at their planned times. Tells whether anything has changed. */
  advance(now: number): boolean {
    let changed = false;
    const { starttime, gameSettings } = this.saved;
    const { levelSettings } = gameSettings;
    for (const player of this.players.values()) {
      while (player.action && player.done < player.action.length) {
        const { t, a } = player.action[player.done]!;
        if (t > Math.min(now, this.limit, this.endedAt)) break;
        let slot = player.done++;
        if (levelSettings) {
          const { levelIndex, remainGrassTime } = levelAt(starttime, levelSettings, t);
          if (remainGrassTime) continue;
          slot = this.templates.findIndex((template, i) => template.levelIndex === levelIndex && !player.slots.has(i));
          if (slot < 0) continue;
        }
        const m = t - (player.lastModifyTime || starttime);
        this.apply({ userId: player.id, slot, ua: '', r: a, score: a === 'T' ? this.pointsOf(slot) : 0, m, at: t });
        changed = true;
      }
    }
    return changed;
  }

  /** `isReady`: who is connected. */
  isOver(now: number, isReady: (id: number) => boolean): boolean {
    const { starttime, time } = this.saved;
    if (now >= this.limit) return true;
    if (now < starttime) return false;
    const players = [...this.players.values()];
    const rows = players.map((player) => ({ ...player, ready: isReady(player.id) }));
    const clock = time > 0 ? clockAt(starttime, time, now) : undefined;
    // In a round's last seconds the clock alone decides.
    if (endRule({ time, slots: this.templates.length }, clock, rows) === 'end') return true;
    const lastAnswer = Math.max(starttime, ...players.map(({ lastModifyTime }) => lastModifyTime));
    return time <= 0 && now - lastAnswer >= longestSilence;
  }

  finishList(): RankFinishRow[] {
    return ranked([...this.players.values()]).map(({ id, right, wrong, lastU, score, usetime, lastAnswerAt }) => ({
      userId: id,
      qright: right,
      qwrong: wrong,
      lastU,
      score,
      usetime,
      lastAnswerAt,
    }));
  }
}
