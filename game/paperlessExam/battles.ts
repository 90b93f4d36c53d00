import type { Box, Point } from '../../engine';
import type { GameType, RoundPlan } from '../../protocol/contest/events';

import type { GameAction } from './game-action';
import { Relay } from './relay/relay';

/** A game on a map. It fills the screen, below the panel in which its questions are answered. Emits 'turn' when `nextSlot` has news. */
export interface Battle extends Box {
  getGameAction(): GameAction;
  /** The ranking has changed. */
  update(): void;
  /** Which slot the child answers next; -1: none now. Without it: the first that is open. */
  nextSlot?(): number;
  /** Where the round's time bar stands; below the hit points if it doesn't say. */
  timePlace?(): Point;
}

/** By the room's game. */
export const battles: Partial<Record<GameType, new (plan: RoundPlan) => Battle>> = { relay: Relay };
