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

interface Result {
  id: number;
  userId: number;
  gameName: string;
  round: Round;
}

/** All rounds of all pupils, for data of earlier versions. */
function* everyRound(store: Store): Generator<Result> {
  const some = 'select id, userId, gameName, record from results where id > ? order by id limit 500';
  for (let last = 0; ;) {
    const rows = store.all<{ id: number; userId: number; gameName: string; record: string }>(some, last);
    if (!rows.length) return;
    for (const { record, ...row } of rows) yield { ...row, round: JSON.parse(record) as Round };
    last = rows.at(-1)!.id;
  }
}

/** What was won until now. */
export function fillTileStars(store: Store): void {
  for (const { userId, gameName, round } of everyRound(store)) {
    const [tile, stars] = [tileOf(gameName, round), starsOfRound(round)];
    if (!tile || !stars) continue;
    store.run(
      'insert into tileStars values (?, ?, ?) on conflict do update set stars = max(stars, excluded.stars)',
      userId,
      tile,
      stars,
    );
  }
}

/**
 * The stars of a game stood in one row, whichever tiles had led to it. How many each of them has shown for it isn't known
 * any more, but never more than the tile has.
 */
export function fillStarsWon(store: Store): void {
  for (const { id, userId, gameName, round } of everyRound(store)) {
    const level = [gameName, round.mode ?? '', String(round.levelId ?? '')] as const;
    const best = store.one<{ resultId: number; stars: number }>(
      'select resultId, stars from bests where userId = ? and gameName = ? and mode = ? and levelId = ?',
      userId,
      ...level,
    );
    if (!best || (id !== best.resultId && !starsOfRound(round))) continue;
    const tile = tileOf(gameName, round) ?? '';
    const shown = store.one<{ stars: number }>(
      'select stars from tileStars where userId = ? and tile = ?',
      userId,
      tile,
    );
    winStars(store, [userId, tile, ...level], tile ? Math.min(best.stars, shown?.stars ?? 0) : best.stars);
  }
  // Not every record says through which tile it was played: what a tile has shown stays.
  for (const tile of tiles.filter(({ starless }) => !starless))
    store.run(
      `insert into starsWon select userId, tile, ?, '', '', stars from tileStars t where tile = ? and not exists
          (select 1 from starsWon w where w.userId = t.userId and w.tile = t.tile and w.stars >= t.stars)
        on conflict do update set stars = excluded.stars`,
      ...[serverName(tile), tile.address],
    );
}
