import type { RankFinishRow } from '../../protocol/contest/events';
import { noteTrouble } from '../trouble';
import type { Move } from './game';
import { Round, type SavedRound } from './round';
import type { World } from './room';

/** Answers given before the end may still be on their way. */
const SETTLING = 2000;
/** After a restart phones come back within seconds, and after a cut line they send what they couldn't. */
export const RETURNING = 10_000;
/** What couldn't be written is tried again after this time. */
export const RETRY = 10_000;
/** Milliseconds for which a reopened page still shows the last result, because the class may be discussing it. */
const RESULT_KEPT = 600_000;

/** The course of a room's rounds: each begins, is played, ends and is written down; the last one's result is remembered. */
export class Course {
  round?: Round;
  /** The round's end is being written, or it is over. */
  private state: 'none' | 'running' | 'finishing' | 'over' = 'none';
  /** When an ended round's list is written. */
  private finishAt = Infinity;
  /** Until then phones come back to a server that was stopped, and send what is missing: no list is written before. */
  private returning = 0;
  private byTeacher = false;
  /** Who played or looked on at its end. */
  private audience: ReadonlySet<number> = new Set();
  /** Whose phones were away then, until they have heard the result. */
  private readonly unheard = new Set<number>();

  constructor(private readonly world: World) {}

  get roundId(): number {
    return this.round?.saved.roundId ?? 0;
  }

  /** Until its list is written. */
  get isRunning(): boolean {
    return this.state === 'running' || this.state === 'finishing';
  }

  /** It can still be played. */
  get isPlaying(): boolean {
    return this.state === 'running';
  }

  /** No answer counts any more, but its list isn't written yet. */
  get isEnded(): boolean {
    return this.finishAt < Infinity;
  }

  has(id: number): boolean {
    return this.isRunning && this.round!.players.has(id);
  }

  begin(saved: SavedRound): void {
    saved.roundId = this.world.keep.newRound(saved);
    this.round = new Round(saved);
    this.state = 'running';
    this.byTeacher = false;
    this.finishAt = Infinity;
    this.returning = 0;
  }

  /** Goes on with the round that a stopped server has left. */
  restore(roundId: number): void {
    const { keep } = this.world;
    // Only the last one can still be played.
    if (this.round) void keep.finish(this.round).catch((error) => noteTrouble('contest', error));
    this.round = keep.round(roundId);
    if (!this.round) return;
    this.state = 'running';
    const now = this.world.now();
    this.round.advance(now);
    this.returning = now + RETURNING;
    this.finishAt = Infinity;
    if (this.round.isOver(now, () => true)) this.end();
  }

  /** What can't be kept doesn't happen: the round would be another one after a restart. */
  take(move: Move): void {
    const now = this.world.now();
    this.world.keep.addMove(this.roundId, move, now);
    this.round!.move(move, now);
  }

  /** No answer counts from now on. False if it had ended already. */
  end(byTeacher = false): boolean {
    if (this.state !== 'running' || this.finishAt < Infinity) return false;
    this.byTeacher = byTeacher;
    this.round!.endedAt = this.world.now();
    this.finishAt = Math.max(this.round!.endedAt + SETTLING, this.returning);
    return true;
  }

  /** The last answers are here: the list can be written. */
  get isSettled(): boolean {
    return this.state === 'running' && this.world.now() >= this.finishAt;
  }

  /** `hasLine`: whose phones hear the result; `lookers`: who has seen it. */
  async finish(
    hasLine: (id: number) => boolean,
    lookers: readonly number[],
  ): Promise<{ list: RankFinishRow[]; byTeacher: boolean }> {
    const round = this.round!;
    this.state = 'finishing';
    try {
      const list = await this.world.keep.finish(round);
      this.state = 'over';
      const children = list.map(({ userId }) => userId).filter((id) => id > 0);
      this.audience = new Set([...children, ...lookers]);
      this.unheard.clear();
      for (const id of this.audience) if (!hasLine(id)) this.unheard.add(id);
      return { list, byTeacher: this.byTeacher };
    } catch (error) {
      // Nothing is lost, and it is tried again.
      this.finishAt = this.world.now() + RETRY;
      this.state = 'running';
      throw error;
    }
  }

  // ---- the last result

  private get isKept(): boolean {
    return this.state === 'over' && this.world.now() - this.round!.endedAt < RESULT_KEPT;
  }

  /** Somebody may still come to hear it. */
  get isAwaited(): boolean {
    return this.unheard.size > 0 && this.isKept;
  }

  /** For somebody who opens the page now. The room needn't wait for them any more. */
  takeUnread(id: number): boolean {
    this.unheard.delete(id);
    return this.isKept && this.audience.has(id);
  }
}
