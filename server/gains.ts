import { pages, serverName, tiles } from '../game/pages';
import { gains } from '../game/pages/gains';
import { recordLimits } from '../protocol/limits';

/** Ways to play a game that has no levels of its own: kinds of questions, steps of a test. */
const OTHER_WAYS = 60;
const known = new Set(pages.map(serverName));
/** Games that know no stars: what their tiles don't show must not stand in the total. */
for (const game of new Set(tiles.map(serverName)))
  if (tiles.every((tile) => serverName(tile) !== game || tile.starless)) known.delete(game);

/** All stars that a game can bring; none, if there is no such game or it knows none. */
export const mostStars = (gameName: string): number =>
  known.has(gameName) ? 3 * (gains[gameName]?.levels ?? OTHER_WAYS) : 0;

/** The score that a round can have: the game's points, else stars or right answers, of which the phone may say anything. */
export const mostScore = (gameName: string, right: number): number =>
  gains[gameName]?.points ?? Math.min(recordLimits.questions, Math.max(3, right));
