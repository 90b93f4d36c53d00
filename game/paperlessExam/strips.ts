import type { Box, Point } from '../../engine';
import type { GameType, StripGame } from '../../protocol/contest/games';
import { BattleProgress } from './battle-progress';
import { SeaWaveProgress } from './sea-wave-progress';

/** Shows above the questions how the teams are doing. The screen sets its width. */
export interface TeamStrip extends Box {
  /** Called when the ranking has changed, but not while a number is flashed. */
  update(): void;
  /** Called when the pupil has answered. `from`: place of the answer on the stage. */
  answered?(isRight: boolean, from: Point): void;
  /** Returns whether a number is being flashed, because nothing in the strip may move then. */
  isStill?: () => boolean;
  /** Called when the time is up. The result follows in a few seconds. */
  goFinish?(): void;
}

interface StripKind {
  new (): TeamStrip;
  /** Height in px, from the screen's upper edge. */
  readonly HEIGHT: number;
}

/** Strips by the room's game. Games without one have the whole screen for their questions. */
export const strips: Partial<Record<GameType, StripKind>> = {
  again: BattleProgress,
  boat: SeaWaveProgress,
} satisfies Record<StripGame, StripKind>;
