import { LONGEST_ANSWER, type ContestReply, type ServerEvents } from '../../protocol/contest/events';
import { inTurn } from '../fair-use';
import { PACE_SPAN, type Round } from './round';
import type { World } from './room';

/** Accepts only finite numbers from 0 up, because phones may send anything. */
const isNumber = (value: unknown): value is number => Number.isFinite(value) && (value as number) >= 0;

function isAnswer(answer: Partial<ContestReply> | null, slots: number): answer is ContestReply {
  const { slot, ua, m, at } = answer ?? {};
  return (
    isNumber(slot) && Number.isInteger(slot) && slot < slots && typeof ua === 'string' && isNumber(m) && isNumber(at)
  );
}

/** Stores the answers of a room's players, including those that arrive after their round. */
export class Answers {
  /** Children with answers that aren't stored yet. If storing fails, their phones send them again. */
  readonly owed = new Set<number>();
  /** The last older round for which answers came late. */
  private earlier?: Round;

  constructor(
    private readonly roomId: number,
    private readonly world: World,
    /** Returns the current round, or else the last one played. */
    private readonly latest: () => Round | undefined,
  ) {}

  /**
   * Stores a child's answers for this round or an earlier one, and returns which slots are on the disk. Returns
   * `undefined` if the child didn't take part. `until` is when the child joined another room.
   */
  async take(
    userId: number,
    roundId: number,
    answers: readonly ContestReply[],
    until?: number,
  ): Promise<ServerEvents['SERVER_ANSWERED'] | undefined> {
    if (!Number.isSafeInteger(roundId) || !Array.isArray(answers)) return undefined;
    const { storage } = this.world;
    const now = this.world.now();
    const latest = this.latest();
    const isCurrent = roundId === latest?.saved.roundId;
    const known = isCurrent ? latest.reached.get(userId) : undefined;
    return storage.oneByOne(userId, async () => {
      const round = await this.roundOf(userId, roundId);
      const player = round?.players.get(userId);
      if (!round || !player || player.robot) {
        if (isCurrent) this.owed.add(userId);
        return undefined;
      }
      const given = new Map<number, ContestReply>();
      for (const one of answers as (Partial<ContestReply> | null)[])
        if (isAnswer(one, round.templates.length) && !given.has(one.slot))
          given.set(one.slot, {
            slot: one.slot,
            ua: one.ua.slice(0, LONGEST_ANSWER),
            m: Math.round(one.m),
            at: Math.round(one.at),
          });
      const since = known ?? round.reached.get(userId);
      const others = storage.elsewhere(userId, roundId, round.starttime - PACE_SPAN);
      const judged = round.judge(userId, [...given.values()], { now, since, until, others });
      const late = judged.filter(({ r, slot, at }) => !r && !round.isAsked(player, slot, at)).length;
      if (isCurrent) this.owed.add(userId);
      for (const saved of await storage.answers(round, judged, this.world.now)) {
        round.advance(saved.seen);
        round.apply(saved);
      }
      if (isCurrent) this.owed.delete(userId);
      return { roundId, slots: [...given.keys()], score: player.score, ...(late && { late }) };
    });
  }

  /**
   * Returns a round of this room. Rebuilds an old one from the data file, which counts towards the child's share of
   * server time.
   */
  private async roundOf(userId: number, roundId: number): Promise<Round | undefined> {
    const { storage } = this.world;
    const known = () => [this.latest(), this.earlier].find((round) => round?.saved.roundId === roundId);
    if (!known() && storage.hasPlayed(userId, roundId, this.roomId))
      this.earlier = await inTurn(userId, () => known() ?? storage.round(roundId));
    return known();
  }
}
