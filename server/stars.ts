import { gameId, pages, serverName, tiles } from '../game/pages';
import { sortsIn } from '../protocol/sorts';
import { factsOf, isPart, type RoundRecord } from '../protocol/rounds';
import { starsOfSums } from '../protocol/stars';
import { recordIn } from '../protocol/storage';
import type { Store } from './store';

type Round = Readonly<Partial<RoundRecord>>;

/**
 * Courses that practice can take its questions from. Their names begin like this, as in "level_cnzs2020". Otherwise
 * pupils choose the questions themselves.
 */
const courses = ['formula', 'prone', 'level'];
/** Most characters that are read of a type. All sorts of calculations together have fewer. */
const LONGEST_NAME = 1000;

/**
 * Returns the stars of a round: those that its end showed, otherwise by its right answers. `shown` is missing if the
 * server has corrected the answers' marks.
 */
export function starsOfRound(round: Round, shown?: string): number {
  if (isPart(round)) return 0;
  const { isSuccess, score, levelId, fun } = round;
  if (shown) return Math.min(3, Math.max(0, Math.floor(Number(shown)) || 0));
  if (isSuccess === 'F') return 0;
  // Games with levels use stars as their score, but practices of calculations use their right answers.
  if (levelId !== undefined && fun === undefined && (score === 1 || score === 2 || score === 3)) return score;
  const right = Number(round.qright) || 0;
  return starsOfSums(right, right + (Number(round.qwrong) || 0));
}

/** Returns what a round of calculations practised, as in the address of its tile. */
function kindOf(round: Round): string {
  const { request, type } = factsOf(round);
  const course = [round.qfrom, recordIn(request).from]
    .map((from) => (typeof from === 'string' ? from.slice(0, LONGEST_NAME).split('_')[0]! : ''))
    .find((from) => courses.includes(from));
  const families = sortsIn(type.slice(0, LONGEST_NAME)).map(({ family }) => family);
  const family = families.find((one) => one !== 'plus') ?? 'plus';
  // Rounding is practised on the page of products.
  return course ?? (family === 'round' ? 'multiply' : family);
}

const beadGames = pages
  .filter(({ launchers }) => launchers?.includes('tkGame'))
  .flatMap((page) => [gameId(page), serverName(page)]);

/**
 * Returns the tile whose stars a round wins. The round's record names it. In earlier versions it doesn't, and the tile
 * follows from the questions.
 */
export function tileOf(gameName: string, round: Round): string | undefined {
  if (tiles.some(({ address }) => address === round.tile)) return round.tile;
  const own = tiles.filter((tile) => serverName(tile) === gameName && !tile.starless);
  const kind = kindOf(round);
  const tile = own.length > 1 ? [...own, ...tiles].find(({ address }) => address.endsWith(`?type=${kind}`)) : own[0];
  return tile?.address ?? (beadGames.includes(gameName) ? 'find/tkGame' : undefined);
}

/** Whether the tile is in one of the buildings for practice, and not a game. */
export const isPractice = (tile: string | undefined): boolean =>
  tiles.some(({ address, shelf }) => address === tile && (shelf === 'practice' || shelf === 'levelTest'));

/** Key of the stars that were won. It includes the tile, because several tiles may lead to the same game. */
type Winning = [userId: number, tile: string, gameName: string, mode: string, levelId: string];

export function winStars(store: Store, won: Winning, stars: number): void {
  if (!stars) return;
  store.run(
    'insert into starsWon values (?, ?, ?, ?, ?, ?) on conflict do update set stars = max(stars, excluded.stars)',
    ...won,
    stars,
  );
}
