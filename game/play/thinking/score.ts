import { $_configs } from '../../kit/records';
import { bestResult, keepStored, levelKey } from '../../kit/results';
import { SApi } from '../../kit/SApi';
import type { EndSettings } from '../../ui';
import { rankingTile } from './ranking';
import { RoundView } from './round';

/** Where the best score is stored. The level's own record can't hold it, because that is the fastest round. */
const BEST = { mode: 'best', levelId: 1 } as const;

export const bestScore = (): number => Number(bestResult(levelKey(BEST))?.score) || 0;

/** Stores a score if it is higher than the best so far. Returns whether it is. */
export function keepScore(score: number): boolean {
  if (score <= bestScore()) return false;
  const { userId = '', name: gameName } = $_configs;
  keepStored({ ...BEST, score, isSuccess: 'T', usetime: 0, userId, gameName });
  return true;
}

/**
 * A round without levels, in which the pupil collects as many points as possible. It ends with the best score and a
 * button for the ranking.
 */
export abstract class ScoreRound extends RoundView {
  private isRecord = false;

  override play(): void {
    super.play();
    // The best score may come from another phone.
    SApi.game_rank_list({ kind: 1, period: 'total' }).then(
      ({ myGameRank }) => keepScore(myGameRank?.score ?? 0),
      (error: unknown) => console.warn('[score]', error),
    );
  }

  override get isKept(): boolean {
    return true;
  }

  override result(isWon: boolean) {
    const { score } = this.round;
    this.isRecord = keepScore(score);
    const { result, params } = super.result(isWon);
    return { result: { ...result, score }, params };
  }

  override ending(isWon: boolean): Partial<EndSettings> {
    return {
      // A new record is always celebrated, however the round ended. A round without points never is.
      isWon: this.isRecord || (isWon && this.round.score > 0),
      title: this.isRecord ? '新纪录！' : isWon ? '时间到！' : undefined,
      facts: [
        { name: 'score', icon: 'common/star-on', caption: '得分', value: this.round.score },
        { name: 'scoreTop', icon: 'common/trophy', caption: '最高分', value: bestScore() },
      ],
      more: rankingTile(),
    };
  }
}
