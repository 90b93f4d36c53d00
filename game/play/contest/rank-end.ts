import { mostPoints, pointsToWin } from '../../../protocol/contest/points';
import { ranked } from '../../../protocol/contest/order';
import type { Words } from '../../ui';
import { gladly, withJoys, type GladRow } from './own-line';
import { counts, head, placed, scored, timed, written, type Column } from './rank-line';
import { RankingView } from './ranking-view';
import { $_RANK, $_USER } from './records';
import type { FinishedRow } from './session';

/** Columns: place, name, a compliment, right and wrong answers, time, points. */
const columns: readonly Column<GladRow>[] = [
  placed,
  head(70),
  // Up to twelve letters are readable at this width.
  written({ width: 160, words: ({ name }) => name }),
  gladly(180),
  ...counts(80),
  timed(134),
  scored(104),
];

/** How many of the first places are celebrated. */
const CELEBRATED = 3;
/** After this place, the title no longer names the place, because that isn't what a child should read first. */
const FAR = 10;

/**
 * Returns how many points a player lacks to overtake the one before, or 0 if speed or care would have been enough. With
 * equal points fewer mistakes win, so a player with no fewer mistakes needs more points. The same is true with equal
 * points and mistakes, but fewer right answers.
 */
const pointsTo = (before: FinishedRow, { score, right, wrong }: FinishedRow): number => {
  const gap = before.score - score;
  const needsMore = gap ? wrong >= before.wrong : wrong === before.wrong && right < before.right;
  const least = gap + Number(needsMore);
  return least && pointsToWin(least, $_RANK.parts, $_RANK.templates);
};

/** Returns what the player would have needed for the next place. */
function needed(rows: readonly FinishedRow[], own: number): Words {
  if (!rows[0]?.score) return '下次一定行！加油！';
  // Among those without points nobody is ahead.
  if (!rows[own]?.score && !rows[own - 1]?.score) return '';
  if (!own) return '太棒了，你是冠军！';
  const [before, row] = [rows[own - 1]!, rows[own]!];
  const gap = pointsTo(before, row);
  const isFar = own >= FAR;
  const score = row.score + gap;
  if (gap && score <= mostPoints($_RANK.parts, $_RANK.templates)) {
    // Players with equal points are overtaken together.
    const place = ranked([...rows.slice(0, own), { ...row, score, right: 0 }]).findIndex(({ id }) => id === row.id);
    return isFar && place === own - 1
      ? { text: '你是第【-x1-】名，再得【-x2-】分就能前进一名', values: [own + 1, gap] }
      : { text: '再得【-x1-】分就是第【-x2-】名', values: [gap, place + 1] };
  }
  // Without mistakes, the time would have decided.
  if (gap && row.wrong) return '下次再仔细一点，会更棒！';
  // With equal points, the number of mistakes decides first.
  if (row.wrong > before.wrong)
    return isFar
      ? { text: '你是第【-x1-】名，再仔细一点就能前进一名', values: [own + 1] }
      : { text: '再仔细一点就是第【-x1-】名', values: [own] };
  return isFar
    ? { text: '你是第【-x1-】名，再快一点就能前进一名', values: [own + 1] }
    : { text: '再快一点就是第【-x1-】名', values: [own] };
}

function titleOf(rows: readonly FinishedRow[], own: number): Words {
  if (rows[own]?.score && own < FAR) return { text: '第【-x1-】名！', values: [own + 1] };
  const right = rows[own]?.right;
  return right ? { text: '答对【-x1-】题！', values: [right] } : '比赛结束！';
}

/**
 * Returns title and note for two players against each other: their result comes first, then the place in the class. The
 * one who has lost isn't celebrated.
 */
function duelOf(rows: readonly FinishedRow[], place: number) {
  const own = rows[place];
  const other = own?.group ? rows.find(({ id, group }) => group === own.group && id !== own.id) : undefined;
  if (!own || !other || $_RANK.pkType !== 1) return undefined;
  // Without points, everybody is first.
  const rank = rows[0]?.score ? place + 1 : 1;
  const winner: Words = own.right > other.right ? '你赢了！' : { text: '【-x1-】赢了！', values: [other.name] };
  return {
    title: own.right === other.right ? '平局！' : winner,
    note: { text: '【-x1-】比【-x2-】，全班第【-x3-】名', values: [own.right, other.right, rank] },
    celebrated: own.right < other.right ? 0 : CELEBRATED,
  };
}

/** The result of games in which everybody plays alone, or against one other. */
export class RankEnd extends RankingView<GladRow> {
  constructor(rows: readonly FinishedRow[]) {
    const own = rows.findIndex(({ id }) => id === $_USER.id);
    super({
      ...(duelOf(rows, own) ?? { title: titleOf(rows, own), note: needed(rows, own), celebrated: CELEBRATED }),
      figures: rows,
      own,
      // Without points nobody has won.
      places: rows.map((_, place) => (rows[0]!.score ? place : undefined)),
      rows: withJoys(rows),
      columns,
      heading: '总分',
    });
  }
}
