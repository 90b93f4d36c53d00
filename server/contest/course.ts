import type { RankFinishRow } from '../../protocol/contest/events';
import { logError } from '../errors';
import type { Move } from './game';
import { Round, type SavedRound } from './round';
import type { World } from './room';

/** Milliseconds after a round's end in which its last answers may still arrive. */
const SETTLING = 2000;
/**
 * Milliseconds in which phones reconnect after a restart or a lost connection, and send the answers they still have.
 */
export const RETURNING = 10_000;
/** Milliseconds before a failed write is tried again. */
export const RETRY = 10_000;
/** Milliseconds for which a reopened page still shows the last result, because the class may be discussing it. */
const RESULT_KEPT = 600_000;

/**
 * Takes a room through its rounds. Each begins, is played, ends and is stored. The last result is remembered for a
 * while.
 */
export class Course {
  round?: Round;
  /** 'finishing' while the result is being stored, 'over' once it is stored. */
  private state: 'none' | 'running' | 'finishing' | 'over' = 'none';
  /** When the result of an ended round may be stored. */
  private finishAt = Infinity;
  /**
   * After a restart, no result is stored before this time, because phones still have to reconnect and send missing
   * answers.
   */
  private returning = 0;
  /** True if a teacher has ended the round. */
  byTeacher = false;
  /** Ids of those who played, or watched the end. */
  private audience: ReadonlySet<number> = new Set();
  /** Ids of those whose phones were offline at the end and who haven't seen the result yet. */
  private readonly unheard = new Set<number>();

  constructor(private readonly world: World) {}

  get roundId(): number {
    return this.round?.saved.roundId ?? 0;
  }

  /** True until the round's result is stored. */
  get isRunning(): boolean {
    return this.state === 'running' || this.state === 'finishing';
  }

  /** True until storing the result begins. Late answers may still arrive. */
  get isPlaying(): boolean {
    return this.state === 'running';
  }

  /** True once the round has ended. Answers given later don't count. */
  get isEnded(): boolean {
    return this.finishAt < Infinity;
  }

  has(id: number): boolean {
    return this.isRunning && this.round!.players.has(id);
  }

  begin(saved: SavedRound): void {
    saved.roundId = this.world.storage.newRound(saved);
    this.round = new Round(saved);
    this.state = 'running';
    this.byTeacher = false;
    this.finishAt = Infinity;
    this.returning = 0;
  }

  /** Resumes the round that was running when the server stopped. */
  restore(roundId: number): void {
    const { storage } = this.world;
    // Only a room's last round can go on, so an earlier one is finished.
    if (this.round) void storage.finish(this.round).catch((error) => logError('contest', error));
    this.round = storage.round(roundId);
    if (!this.round) return;
    this.state = 'running';
    const now = this.world.now();
    this.round.advance(now);
    this.returning = now + RETURNING;
    this.finishAt = Infinity;
    if (this.round.isOver(now, () => true)) this.end();
  }

  /**
   * Stores a move, then makes it. If storing fails, the move isn't made, because it would be missing after a restart.
   */
  take(move: Move): void {
    const now = this.world.now();
    this.world.storage.addMove(this.roundId, move, now);
    this.round!.move(move, now);
  }

  /** Ends the round, so that answers given later don't count. Returns false if it had ended already. */
  end(byTeacher = false): boolean {
    if (this.state !== 'running' || this.finishAt < Infinity) return false;
    this.byTeacher = byTeacher;
    this.round!.endedAt = this.world.now();
    this.finishAt = Math.max(this.round!.endedAt + SETTLING, this.returning);
    return true;
  }

  /** True when the last answers have arrived and the result can be stored. */
  get isSettled(): boolean {
    return this.state === 'running' && this.world.now() >= this.finishAt;
  }

  /**
   * Stores the result. `hasLine` returns whether a player's phone is connected, and `lookers` are the ids of those who
   * saw the end.
   */
  async finish(
    hasLine: (id: number) => boolean,
    lookers: readonly number[],
  ): Promise<{ list: RankFinishRow[]; byTeacher: boolean }> {
    const round = this.round!;
    this.state = 'finishing';
    try {
      const list = await this.world.storage.finish(round);
      this.state = 'over';
      const children = list.map(({ userId }) => userId).filter((id) => id > 0);
      this.audience = new Set([...children, ...lookers]);
      this.unheard.clear();
      for (const id of this.audience) if (!hasLine(id)) this.unheard.add(id);
      return { list, byTeacher: this.byTeacher };
    } catch (error) {
      // Nothing is lost, because storing is tried again.
      this.finishAt = this.world.now() + RETRY;
      this.state = 'running';
      throw error;
    }
  }

  // ---- the last result

  private get isKept(): boolean {
    return this.state === 'over' && this.world.now() - this.round!.endedAt < RESULT_KEPT;
  }

  /** True while somebody who missed the last result may still come to see it. */
  get isAwaited(): boolean {
    return this.unheard.size > 0 && this.isKept;
  }

  /** Returns whether somebody who opens the page now gets the last result. The room needn't wait for them any more. */
  takeUnread(id: number): boolean {
    this.unheard.delete(id);
    return this.isKept && this.audience.has(id);
  }
}
