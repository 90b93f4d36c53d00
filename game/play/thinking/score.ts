import { $_configs } from '../../kit/records';
import { bestResult, keepStored, levelKey } from '../../kit/results';
import { SApi } from '../../kit/SApi';
import type { EndSettings } from '../../ui';
import { rankingTile } from './ranking';
import { RoundView } from './round';

/** Where the best score is kept: the level's own record is the fastest round. */
const BEST = { mode: 'best', levelId: 1 } as const;

export const bestScore = (): number => Number(bestResult(levelKey(BEST))?.score) || 0;

/** Whether it is higher than the best so far. */
export function keepScore(score: number): boolean {
  if (score <= bestScore()) return false;
  const { userId = '', name: gameName } = $_configs;
  keepStored({ ...BEST, score, isSuccess: 'T', usetime: 0, userId, gameName });
  return true;
}

/** A round without levels, for as many points as can be. It ends with the best score and the way to the ranking. */
export abstract class ScoreRound extends RoundView {
  private isRecord = false;

  override play(): void {
    super.play();
    // The best may come from another phone.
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
      // A record is a feast, whatever has ended the round; no points at all are none.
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
