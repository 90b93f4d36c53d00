import type { Box, Point } from '../../engine';
import type { RoundPlan } from '../../protocol/contest/events';
import type { GameType, MapGame } from '../../protocol/contest/games';
import type { OverDialog } from '../play/contest/podium';
import type { ResultView } from '../play/contest/result-view';
import type { FinishedRow } from '../play/contest/session';
import type { GameAction } from './game-action';
import { Castle } from './castle/castle';
import { Relay } from './relay/relay';

/** A game on a map. It fills the screen, below the panel in which its questions are answered. Emits 'turn' when `nextSlot` has news. */
export interface Battle extends Box {
  getGameAction(): GameAction;
  /** The ranking has changed. */
  update(): void;
  /** Which slot the child answers next; -1: none now. Without it: the first that is open. */
  nextSlot?(): number;
  /** Milliseconds of the child's own turn; else the round's are shown. */
  readonly countdown?: { left: number; all: number } | undefined;
  /** Where the page says that the round is for practice; else it finds room beside the time. */
  readonly notePlace?: (Point & { most: number }) | undefined;
  makeResult(rows: readonly FinishedRow[]): ResultView;
  /** The same for a teacher's page. */
  makeOver(rows: readonly FinishedRow[]): OverDialog;
}

type BattleKind = new (plan: RoundPlan) => Battle;

/** By the room's game. */
export const battles: Partial<Record<GameType, BattleKind>> = {
  relay: Relay,
  castle: Castle,
} satisfies Record<MapGame, BattleKind>;
