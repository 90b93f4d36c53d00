/*
 * Works out from a stored result the tile it was played through and the stars it won, and keeps
 * the highest numbers in two tables. Both exported functions page through results by ascending id
 * and share tileOf and starsOf. starsWon reads the table that tileStars fills, so tileStars has to
 * run first: its numbers cap what a tile is given, and what a tile has shown beyond that is added
 * at the end.
 */
import { familyOf, recordIn, textOf, type Data, type Sent } from './data';

const own = (folder: string, names: string) => names.split(' ').map((name) => [`${folder}/${name}`, name] as const);

/** The tiles through which stars are won, and the names of their games. */
const tiles = new Map<string, string>([
  ...own('thought', 'fanfankan puzzle lianliankan hyjj garbage dfinder tangram lostfruit shopping astroke zhbbt txbm'),
  ...own('thought', 'fish listen memory animal dinosaureggs gongge schulte saveanimal sudoku sum24'),
  ...own('find', 'tkGame virus snake link translate redrain fruit dabaizi tabulation obdc remember level expert rank'),
  ['find/game3001?sourceColumn=basic', 'zhuoqiu'],
  ['find/game3006?sourceColumn=basic', 'kangganrao'],
  ['find/game3007?sourceColumn=basic', 'hitMole2'],
  ['find/game3004?sourceColumn=basic', 'zoro-redidirid'],
  ['find/game3005?sourceColumn=basic', 'vadir'],
  ['find/game3008?sourceColumn=basic', 'game3008'],
  ['find/game3009?sourceColumn=basic', 'game3009'],
  ['find/vabacusexample?type=example', 'vabacusexample'],
  ...['level', 'formula', 'prone'].map((type) => [`find/practice?type=${type}`, 'practice'] as const),
  ...['plus', 'multiply', 'divide', 'sqrt'].map((type) => [`find/calculate?type=${type}`, 'zoro-redidirid'] as const),
]);
const starless = [
  ...['thought/people', 'thought/hitmole', 'thought/security', 'thought/friends', 'find/leak'],
  ...['thought/findfriend2?sourceColumn=basic', 'find/vabacusexample?type=free'],
];
/**
 * A later tile replaces an earlier one with the same game name. That concerns practice and
 * zoro-redidirid, which tileOf resolves before it looks here.
 */
const tileOfGame = new Map(Array.from(tiles, ([tile, gameName]) => [gameName, tile]));

/** Its record says it, or what it asked. */
function tileOf(gameName: string, round: Sent): string | undefined {
  const tile = textOf(round.tile);
  // A tile named in the record goes before the one derived from the game, even when it is
  // starless; an unknown one is ignored.
  if (tiles.has(tile) || starless.includes(tile)) return tile;
  if (gameName === 'practice' || gameName === 'zoro-redidirid') return tileOfSums(round);
  // Games of the fair of beads.
  return tileOfGame.get(gameName) ?? (/^(ddh|game(1\d{3}|2\d{3}|3002))$/.test(gameName) ? 'find/tkGame' : undefined);
}

function tileOfSums({ qfrom, paramJson, qparamsJson, type, subFun }: Sent): string {
  // The part before the first underscore names the course: 'level_cnzs2020' gives 'level'. A
  // course goes before the kind of sum.
  const courses = [qfrom, recordIn(paramJson || qparamsJson).from].map((from) => textOf(from).split('_')[0]!);
  const course = courses.find((one) => ['formula', 'prone', 'level'].includes(one));
  if (course) return `find/practice?type=${course}`;
  const sorts = textOf(type ?? subFun);
  // The whole text is tried as one sort before it is split at commas, and parts without a family
  // drop out. If no family but plus is left, plus is used; round shares the tile of multiply.
  const families = (familyOf(sorts) ? [sorts] : sorts.split(',')).flatMap((sort) => familyOf(sort) ?? []);
  const family = families.find((one) => one !== 'plus') ?? 'plus';
  return `find/calculate?type=${family === 'round' ? 'multiply' : family}`;
}

function starsOf({ isPart, isSuccess, score, levelId, fun, qright, qwrong }: Sent): number {
  if (isPart === 'T' || isSuccess === 'F') return 0;
  // A score stands for stars just in a round with a levelId and without fun. Other rounds are
  // judged by their answers.
  if (levelId !== undefined && fun === undefined && (score === 1 || score === 2 || score === 3)) return score;
  const right = Number(qright) || 0;
  const all = right + (Number(qwrong) || 0);
  // 10 right and 1 wrong make 90 after rounding down, which reaches 60 and 80 and so wins two
  // stars. Fewer than five answers win one at most.
  const rate = all ? Math.floor((100 * right) / all) : 0;
  const stars = [60, 80, 100].filter((least) => rate >= least).length;
  return Math.min(stars, all < 5 ? 1 : 3);
}

interface Result {
  id: number;
  userId: number;
  gameName: string;
  record: string;
}
/** In pieces: a school has millions. */
function* results(data: Data): Generator<Result> {
  const some = 'select id, userId, gameName, record from results where id > ? order by id limit 500';
  for (let last = 0; ;) {
    const rows = data.all<Result>(some, last);
    if (!rows.length) return;
    // The page is already in memory here, so the caller can write to the database between rows.
    yield* rows;
    last = rows.at(-1)!.id;
  }
}

/** The most that a round has won through each tile. */
export function tileStars(data: Data): void {
  for (const { userId, gameName, record } of results(data)) {
    const round = recordIn(record);
    const [tile, stars] = [tileOf(gameName, round), starsOf(round)];
    if (tile && stars)
      data.run(
        'insert into tileStars values (?, ?, ?) on conflict do update set stars = max(stars, excluded.stars)',
        ...[userId, tile, stars],
      );
  }
}

/**
 * The stars of a game stood in one row, whichever tiles had led to it. How many each of them has shown for it isn't known
 * any more, but never more than the tile has.
 */
export function starsWon(data: Data): void {
  for (const { id, userId, gameName, record } of results(data)) {
    const round = recordIn(record);
    const level = [gameName, textOf(round.mode), textOf(round.levelId)];
    const [best] = data.all<{ resultId: number; stars: number }>(
      'select resultId, stars from bests where userId = ? and gameName = ? and mode = ? and levelId = ?',
      ...[userId, ...level],
    );
    // The round behind the best row counts even if starsOf gives it nothing, because the stars
    // come from bests. Another round must have won stars itself.
    if (!best || (id !== best.resultId && !starsOf(round))) continue;
    const tile = tileOf(gameName, round) ?? '';
    const [shown] = data.all<{ stars: number }>(
      'select stars from tileStars where userId = ? and tile = ?',
      userId,
      tile,
    );
    // A best of 3 through a tile that has shown 2 gives 2, and a tile without a row gives 0 and is
    // left out. Without a tile there is no cap, so the best stands under ''.
    const stars = tile ? Math.min(best.stars, shown?.stars ?? 0) : best.stars;
    if (stars)
      data.run(
        'insert into starsWon values (?, ?, ?, ?, ?, ?) on conflict do update set stars = max(stars, excluded.stars)',
        ...[userId, tile, ...level, stars],
      );
  }
  // Not every record says through which tile it was played: what a tile has shown stays.
  for (const [tile, gameName] of tiles)
    data.run(
      `insert into starsWon select userId, tile, ?, '', '', stars from tileStars t where tile = ? and not exists
          (select 1 from starsWon w where w.userId = t.userId and w.tile = t.tile and w.stars >= t.stars)
        on conflict do update set stars = excluded.stars`,
      ...[gameName, tile],
    );
}
