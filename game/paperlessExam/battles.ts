import type { Box, Point } from '../../engine';
import type { RoundPlan } from '../../protocol/contest/events';
import type { GameType, MapGame } from '../../protocol/contest/games';
import type { OverDialog } from '../play/contest/podium';
import type { ResultView } from '../play/contest/result-view';
import type { FinishedRow } from '../play/contest/session';
import type { GameAction } from './game-action';
import { Castle } from './castle/castle';
import { Relay } from './relay/relay';

/**
 * A game on a map that fills the screen. Its questions are answered in a panel over the map. Emits 'turn' when
 * `nextSlot` returns something new.
 */
export interface Battle extends Box {
  getGameAction(): GameAction;
  /** Called when the ranking has changed. */
  update(): void;
  /**
   * Returns the slot that the child answers next, or -1 if there is none now. Games without this method ask the first
   * open slot.
   */
  nextSlot?(): number;
  /** Milliseconds of the child's own turn. If `undefined`, the time of the round is shown. */
  readonly countdown?: { left: number; all: number } | undefined;
  /** Place for the note that the round is for practice. If `undefined`, the note is beside the time. */
  readonly notePlace?: (Point & { most: number }) | undefined;
  /** Lives to show beside the child's answers. Not needed in games that show them at the figures. */
  readonly lives?: number;
  /** True if music plays during the game. */
  readonly hasMusic?: boolean;
  makeResult(rows: readonly FinishedRow[]): ResultView;
  /** Returns the result for a teacher's page. */
  makeOver(rows: readonly FinishedRow[]): OverDialog;
}

type BattleKind = new (plan: RoundPlan) => Battle;

/** Games on maps, by the room's game. */
export const battles: Partial<Record<GameType, BattleKind>> = {
  relay: Relay,
  castle: Castle,
} satisfies Record<MapGame, BattleKind>;
