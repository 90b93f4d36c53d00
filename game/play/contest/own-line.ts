import type { Picture } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { asksPairs, isFlawless } from '../../../protocol/contest/kinds';
import { ranked } from '../../../protocol/contest/order';
import type { Words } from '../../ui';
import { counts, head, RankLine, space, signed, written, type Column } from './rank-line';
import { $_RANK, $_USER, firstGroup } from './records';
import type { FinishedRow } from './session';
import { accuracyOf, answersOf, quickest } from './team-results';

const { color } = tokens;
const HEIGHT = 104;

export interface Joy {
  icon: Picture;
  words: Words;
}

/** Returns a compliment for each player. All of them are true. */
export function joysOf(rows: readonly FinishedRow[]): Joy[] {
  const fast = quickest(rows.filter((row) => answersOf(row) >= 5));
  const counts = rows.map(answersOf).sort((a, b) => b - a);
  const keen = rows.find((row) => answersOf(row) === counts[0]);
  const usual = counts[counts.length >> 1] ?? 0;
  const group = firstGroup();
  const slots = $_RANK.parts.reduce((sum, { count }) => sum + count, 0);
  const isSure = (row: FinishedRow) => row.right >= 3 && accuracyOf(row) >= 0.8 && !asksPairs(group);
  return rows.map((row): Joy => {
    const { right } = row;
    if (isFlawless(row, group, slots)) return { icon: 'contest/joy-all', words: '全部答对' };
    if (row === fast) return { icon: 'contest/joy-fast', words: '速度最快' };
    if (row === keen && right) return { icon: 'contest/joy-most', words: '答得最多' };
    if (isSure(row)) return { icon: 'contest/joy-sure', words: '稳稳当当' };
    if (right && answersOf(row) >= usual) return { icon: 'contest/joy-on', words: '坚持到底' };
    if (right) return { icon: 'common/mark-right', words: { text: '答对【-x1-】题', values: [right] } };
    return { icon: 'contest/joy-on', words: '勇敢参加' };
  });
}

/** A player with the compliment shown in their line. */
export type GladRow = FinishedRow & { joy: Joy };

export function withJoys(rows: readonly FinishedRow[]): GladRow[] {
  const joys = joysOf(rows);
  return rows.map((row, i) => ({ ...row, joy: joys[i]! }));
}

export const gladly = (width: number, size = 30, sign = 40): Column<GladRow> =>
  signed({
    width,
    size,
    sign,
    name: 'joy',
    flows: true,
    color: '#35600F',
    skin: ({ joy }) => joy.icon,
    words: ({ joy }) => joy.words,
  });

/** A child's own part in the team's result: place, right and wrong answers, share of the points, and a compliment. */
export class OwnLine extends RankLine<GladRow> {
  static readonly HEIGHT = HEIGHT;

  constructor(mates: readonly FinishedRow[], own: FinishedRow, width: number) {
    super();
    const order = withJoys(ranked(mates));
    const place = order.findIndex(({ id }) => id === own.id);
    const points = mates.reduce((sum, { score }) => sum + score, 0);
    const share: Words = { text: '占全队【-x1-】%', values: [Math.round((100 * own.score) / (points || 1))] };
    const unit = (width - 110) / 100;
    this.look = {
      width,
      height: HEIGHT,
      ground: 'paper',
      columns: [
        space(14),
        head(76),
        written({
          name: 'ownPlace',
          size: 40,
          width: 25 * unit,
          words: ({ score }) => (score ? { text: '队里第【-x1-】名', values: [place + 1] } : ''),
        }),
        ...counts(11 * unit),
        written({ size: 34, width: 26 * unit, color: color.inkSoft, words: ({ score }) => (score ? share : '') }),
        gladly(27 * unit, 34),
      ],
    };
    this.show(order[place]!, place, true);
    this.set({ name: 'ownLine', mouseEnabled: false });
  }

  /** Returns `undefined` for somebody who only watched. */
  static of(rows: readonly FinishedRow[], width: number): OwnLine | undefined {
    const own = rows.find(({ id }) => id === $_USER.id);
    return own?.group
      ? new OwnLine(
          rows.filter(({ group }) => group === own.group),
          own,
          width,
        )
      : undefined;
  }
}
