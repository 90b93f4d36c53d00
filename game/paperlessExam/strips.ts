import type { Box, Point } from '../../engine';
import type { GameType, StripGame } from '../../protocol/contest/games';
import { BattleProgress } from './battle-progress';
import { SeaWaveProgress } from './sea-wave-progress';

/** How the teams stand, above the questions. It gets its width from the screen. */
export interface TeamStrip extends Box {
  /** The ranking has changed. It isn't called while a number is flashed. */
  update(): void;
  /** The pupil has answered. `from`: where on the stage. */
  answered?(isRight: boolean, from: Point): void;
  /** Nothing in it may move now. */
  isStill?: () => boolean;
  /** The time is up; the result follows in some seconds. */
  goFinish?(): void;
}

interface StripKind {
  new (): TeamStrip;
  /** From the screen's upper edge. */
  readonly HEIGHT: number;
}

/** By the room's game. A game without one has the whole screen for its questions. */
export const strips: Partial<Record<GameType, StripKind>> = {
  again: BattleProgress,
  boat: SeaWaveProgress,
} satisfies Record<StripGame, StripKind>;
