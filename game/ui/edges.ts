import { stage } from '../../engine';
import { tokens } from '../../art/tokens';

/** A phone with round corners. */
export const isWide = (): boolean => stage.width > 2100;

/** How far something stays from the side of the screen: wide phones have round corners. */
export const sideEdge = (elsewhere = 40): number => (isWide() ? tokens.stage.safeSide : elsewhere);

/** How large something is shown that is drawn for a stage of 1920: smaller on narrower ones. */
export const narrowScale = (): number => Math.min(1, stage.width / 1920);
