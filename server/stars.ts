import { gameId, pages, serverName, tiles } from '../game/pages';
import { sortsIn } from '../protocol/sorts';
import { starsOfSums } from '../protocol/stars';
import type { Store } from './store';

type Round = Readonly<Record<string, string | number>>;

/** Stars of a round: those that its end showed, else by the right answers. `shown` isn't believed where they were mended. */
export function starsOfRound(round: Round, shown?: string): number {
  const { isSuccess, score, levelId, fun } = round;
  if (shown) return Math.min(3, Math.max(0, Math.floor(Number(shown)) || 0));
  if (isSuccess === 'F') return 0;
  // Games of levels score in stars; practices of calculations count right answers there.
  if (levelId !== undefined && fun === undefined && (score === 1 || score === 2 || score === 3)) return score;
  const right = Number(round.qright) || 0;
  return starsOfSums(right, right + (Number(round.qwrong) || 0));
}

/** What a round of calculations practised, as its tile's address calls it. */
function kindOf({ qfrom, paramJson, qparamsJson, type, subFun }: Round): string {
  const asked = `${qfrom ?? ''} ${paramJson ?? ''} ${qparamsJson ?? ''}`;
  const course = /\b(formula|prone|level)_/.exec(asked)?.[1];
  const families = sortsIn(String(type ?? subFun ?? '')).map(({ family }) => family);
  const family = families.find((one) => one !== 'plus') ?? 'plus';
  // Numbers are rounded off on the page of products.
  return course ?? (family === 'round' ? 'multiply' : family);
}

const beadGames = pages
  .filter(({ launchers }) => launchers?.includes('tkGame'))
  .flatMap((page) => [gameId(page), serverName(page)]);

/** The tile whose stars a round wins. Earlier versions of the app don't say it: the game and what it asked do. */
export function tileOf(gameName: string, round: Round, told?: string): string | undefined {
  if (told && tiles.some(({ address }) => address === told)) return told;
  const own = tiles.filter((tile) => serverName(tile) === gameName && !tile.starless);
  const kind = kindOf(round);
  const tile = own.length > 1 ? [...own, ...tiles].find(({ address }) => address.endsWith(`?type=${kind}`)) : own[0];
  return tile?.address ?? (beadGames.includes(gameName) ? 'find/tkGame' : undefined);
}

export function winStars(store: Store, userId: number, tile: string | undefined, stars: number): void {
  if (!tile || !stars) return;
  store.run(
    'insert into tileStars values (?, ?, ?) on conflict do update set stars = max(stars, excluded.stars)',
    userId,
    tile,
    stars,
  );
}

/** For data of earlier versions: what was won until now. */
export function fillTileStars(store: Store): void {
  const some = 'select id, userId, gameName, record from results where id > ? order by id limit 500';
  for (let last = 0; ;) {
    const rows = store.all<{ id: number; userId: number; gameName: string; record: string }>(some, last);
    if (!rows.length) return;
    for (const { userId, gameName, record } of rows) {
      const round = JSON.parse(record) as Round;
      winStars(store, userId, tileOf(gameName, round), starsOfRound(round));
    }
    last = rows.at(-1)!.id;
  }
}
