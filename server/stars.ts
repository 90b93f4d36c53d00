import { gameId, pages, serverName, tiles } from '../game/pages';
import { sortsIn } from '../protocol/sorts';
import { factsOf, isPart, type RoundRecord } from '../protocol/rounds';
import { starsOfSums } from '../protocol/stars';
import { recordIn } from '../protocol/storage';
import type { Store } from './store';

type Round = Readonly<Partial<RoundRecord>>;

/** Where practice takes its questions from, if not from a choice of one's own: "level_cnzs2020". */
const courses = ['formula', 'prone', 'level'];
/** All sorts of calculations at once have fewer characters. */
const LONGEST_NAME = 1000;

/** Stars of a round: those that its end showed, else by the right answers. `shown` isn't believed where they were mended. */
export function starsOfRound(round: Round, shown?: string): number {
  if (isPart(round)) return 0;
  const { isSuccess, score, levelId, fun } = round;
  if (shown) return Math.min(3, Math.max(0, Math.floor(Number(shown)) || 0));
  if (isSuccess === 'F') return 0;
  // Games of levels score in stars; practices of calculations count right answers there.
  if (levelId !== undefined && fun === undefined && (score === 1 || score === 2 || score === 3)) return score;
  const right = Number(round.qright) || 0;
  return starsOfSums(right, right + (Number(round.qwrong) || 0));
}

/** What a round of calculations practised, as its tile's address calls it. */
function kindOf(round: Round): string {
  const { request, type } = factsOf(round);
  const course = [round.qfrom, recordIn(request).from]
    .map((from) => (typeof from === 'string' ? from.slice(0, LONGEST_NAME).split('_')[0]! : ''))
    .find((from) => courses.includes(from));
  const families = sortsIn(type.slice(0, LONGEST_NAME)).map(({ family }) => family);
  const family = families.find((one) => one !== 'plus') ?? 'plus';
  // Numbers are rounded off on the page of products.
  return course ?? (family === 'round' ? 'multiply' : family);
}

const beadGames = pages
  .filter(({ launchers }) => launchers?.includes('tkGame'))
  .flatMap((page) => [gameId(page), serverName(page)]);

/** The tile whose stars a round wins: a fact in its record. Those of earlier versions tell it by what was asked. */
export function tileOf(gameName: string, round: Round): string | undefined {
  if (tiles.some(({ address }) => address === round.tile)) return round.tile;
  const own = tiles.filter((tile) => serverName(tile) === gameName && !tile.starless);
  const kind = kindOf(round);
  const tile = own.length > 1 ? [...own, ...tiles].find(({ address }) => address.endsWith(`?type=${kind}`)) : own[0];
  return tile?.address ?? (beadGames.includes(gameName) ? 'find/tkGame' : undefined);
}

/** Games that several tiles lead to bring each of them stars. */
type Winning = [userId: number, tile: string, gameName: string, mode: string, levelId: string];

export function winStars(store: Store, won: Winning, stars: number): void {
  if (!stars) return;
  store.run(
    'insert into starsWon values (?, ?, ?, ?, ?, ?) on conflict do update set stars = max(stars, excluded.stars)',
    ...won,
    stars,
  );
}
