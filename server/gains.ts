import { pages, serverName, tiles } from '../game/pages';
import { gains } from '../game/pages/gains';
import { recordLimits } from '../protocol/limits';

/** Number of ways to play a game that has no levels, such as kinds of questions or steps of a test. */
const OTHER_WAYS = 60;
const known = new Set(pages.map(serverName));
/** Removes games without stars, because the total must not include stars that no tile shows. */
for (const game of new Set(tiles.map(serverName)))
  if (tiles.every((tile) => serverName(tile) !== game || tile.starless)) known.delete(game);

/** Returns the most stars that a game can bring. 0 if there is no such game, or if it has no stars. */
export const mostStars = (gameName: string): number =>
  known.has(gameName) ? 3 * (gains[gameName]?.levels ?? OTHER_WAYS) : 0;

/**
 * Returns the highest score that a round can have: the game's points, otherwise stars or right answers. Without a
 * limit, phones could claim any number.
 */
export const mostScore = (gameName: string, right: number): number =>
  gains[gameName]?.points ?? Math.min(recordLimits.questions, Math.max(3, right));
