import { stage } from '../../engine';
import { tokens } from '../../art/tokens';

/** Whether the stage is as wide as that of a phone with round corners. */
export const isWide = (): boolean => stage.width > 2100;

/**
 * Returns the distance to keep from the sides of the screen. It is greater on wide phones, which have round corners.
 */
export const sideEdge = (elsewhere = 40): number => (isWide() ? tokens.stage.safeSide : elsewhere);

/** Returns the scale for things that are drawn for a stage 1920 pixels wide. They are smaller on narrower stages. */
export const narrowScale = (): number => Math.min(1, stage.width / 1920);
