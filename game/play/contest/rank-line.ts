import { Box, Image, List, nth, register, type Picture } from '../../../engine';
import { teamOf } from '../../../art/games/contest';
import { tokens } from '../../../art/tokens';
import type { StudentRankRow } from '../../../protocol/contest/events';
import { asksPairs } from '../../../protocol/contest/kinds';
import { wholeSeconds } from '../../../protocol/digits';
import { Text, type Words } from '../../ui';
import { Avatar } from './player';
import { firstGroup } from './records';

const { color, night } = tokens;
/** Space in px between a column's text and the next column. */
const GAP = 6;
/** Space in px above the first of several lines, and below the last. */
const EDGE = 6;
const MEDAL = 72;
const STRIPE = 40;

/** Place and text colour of a line, which its columns get besides the row. */
interface Line {
  place: number;
  ink: string;
}

type Show<Row> = (row: Row, line: Line) => void;

/**
 * A column of a ranking. `build` creates its nodes in a cell that is as high as the line, and returns a function that
 * shows a row there.
 */
export interface Column<Row> {
  width: number;
  /** Text above the column, if the list has headings. */
  heading?: Words;
  build: (cell: Box) => Show<Row>;
}

export interface Look<Row> {
  columns: readonly Column<Row>[];
  width: number;
  height: number;
  /** "striped": paper behind every other line. */
  ground: 'paper' | 'striped' | 'night';
}

/** Builds columns side by side into a box. Returns a function that shows a row in them. */
export function lay<Row>(box: Box, columns: readonly Column<Row>[], { x = 0, y = 0, height = 0 }): Show<Row> {
  const shows = columns.map(({ width, build }) => {
    const cell = new Box();
    box.add(cell.set({ x, y, width, height }));
    x += width;
    return build(cell);
  });
  return (row, line) => {
    for (const show of shows) show(row, line);
  };
}

/** A line of a ranking. The player's own line, or the chosen one, is golden. */
export class RankLine<Row> extends Box {
  private readonly bg = new Image();
  private ground: Look<Row>['ground'] = 'paper';
  private fill: Show<Row> = () => {};

  set look({ columns, width, height, ground }: Look<Row>) {
    this.ground = ground;
    this.add(this.bg.set({ width, height }));
    this.set({ width, height });
    this.fill = lay(this, columns, { height });
  }

  show(row: Row, place: number, isMarked = false): void {
    const { bg, ground } = this;
    const isNight = ground === 'night';
    bg.skin = `contest/row${isNight ? '' : '-paper'}${isMarked ? '-own' : ''}`;
    bg.visible = ground !== 'striped' || isMarked || place % 2 === 0;
    const ink = isNight && !isMarked ? night.text : color.ink;
    this.fill(row, { place, ink });
  }
}
register('contest.RankLine', RankLine);

/** Creates a list of `RankLine`s. Its `data` are the rows. */
export function rankList<Row>(
  look: Look<Row>,
  isMarked: (row: Row) => boolean,
  placeOf: (index: number) => number = (index) => index,
): List {
  const list = new List();
  list.set({ render: { type: 'contest.RankLine', props: { look } }, width: look.width });
  list.renderItem = (cell, i) => {
    const row = list.data[i] as Row;
    (cell as RankLine<Row>).show(row, placeOf(i), isMarked(row));
  };
  return list;
}

/** Creates the headings above a list's columns. */
export function headings<Row>({ columns }: Look<Row>, size: number, height: number): Box {
  const head = new Box();
  let x = 0;
  for (const { width, heading } of columns) {
    if (heading) {
      const text = new Text();
      text.set({ words: heading, font: 'title', size, color: color.inkSoft, align: 'center', valign: 'middle' });
      head.add(text.set({ x, width: width - GAP, height }));
    }
    x += width;
  }
  return head;
}

// ---- columns

export const space = (width: number): Column<unknown> => ({ width, build: () => () => {} });

interface Written<Row> extends Partial<Pick<Text, 'name' | 'size' | 'align' | 'flows' | 'color'>> {
  /** Shrinks a long text instead of breaking it into lines. */
  isLine?: boolean;
  width: number;
  heading?: Words;
  words: (row: Row, line: Line) => Words;
}

export const written = <Row>({ width, heading, words, color: own, isLine, ...look }: Written<Row>): Column<Row> => ({
  width,
  heading,
  build(cell) {
    const text = new Text();
    text.set({ font: 'title', size: 36, valign: 'middle', width: width - GAP, height: cell.height, ...look });
    if (isLine) text.set({ y: (cell.height - text.size * 1.4) / 2, height: text.size * 1.4 });
    cell.add(text);
    return (row, line) => void text.set({ words: words(row, line), color: own ?? line.ink });
  },
});

/** Creates a column with an icon and a text or number behind it. */
export const signed = <Row>({
  skin,
  sign = 34,
  ...words
}: Written<Row> & { skin: (row: Row) => Picture; sign?: number }): Column<Row> => ({
  ...words,
  build(cell) {
    const image = new Image();
    cell.add(image.set({ y: (cell.height - sign) / 2, width: sign, height: sign }));
    const side = written({ ...words, width: words.width - sign - 4 });
    const show = lay(cell, [side], { x: sign + 4, height: cell.height });
    return (row, line) => {
      image.skin = skin(row);
      show(row, line);
    };
  },
});

type Answers = Pick<StudentRankRow, 'right' | 'wrong'>;

/** Hides a column in games that don't count mistakes, because even a "0" would be misleading. */
const whereCounted = <Row>(column: Column<Row>): Column<Row> => ({
  ...column,
  build(cell) {
    const show = column.build(cell);
    return (row, line) => {
      cell.visible = !asksPairs(firstGroup());
      show(row, line);
    };
  },
});

/** Creates columns with the numbers of right and wrong answers, each behind its mark. */
export const counts = (width: number, size = 36, sign?: number): Column<Answers>[] => [
  signed({ skin: () => 'common/mark-right', name: 'rightLabel', width, size, sign, words: ({ right }) => right }),
  whereCounted(
    signed({ skin: () => 'common/mark-wrong', name: 'wrongLabel', width, size, sign, words: ({ wrong }) => wrong }),
  ),
];

/** Returns whether somebody belongs on the podium. Players need points for it, teams a place. */
export const isPlaced = (row: { score: number; place?: number }): boolean =>
  'place' in row ? row.place !== undefined : row.score > 0;

/** Column with the place: a medal for the first three if they have a place and points, otherwise a number. */
export const placed: Column<{ score: number }> = {
  width: MEDAL + 24,
  build(cell) {
    const rankImg = new Image();
    const rank = new Text();
    rankImg.set({ x: 14, y: (cell.height - MEDAL) / 2, width: MEDAL, height: MEDAL });
    rank.set({ name: 'rank', font: 'title', size: 50, x: 14, width: MEDAL, height: cell.height });
    cell.add(rankImg, rank.set({ align: 'center', valign: 'middle' }));
    return (row, { place, ink }) => {
      const hasMedal = place < 3 && row.score > 0 && isPlaced(row);
      rankImg.visible = hasMedal;
      if (hasMedal) rankImg.skin = nth('common/rank', place + 1);
      rank.set({ words: place + 1, color: ink, visible: !hasMedal });
    };
  },
};

type Headed = Pick<StudentRankRow, 'id' | 'avatar' | 'robot' | 'ready'>;

/** Creates a column with a player's head. `isLive`: covered while the phone is offline. */
export const head = (size: number, isLive = false): Column<Headed> => ({
  width: size + GAP,
  build(cell) {
    const avatar = new Avatar(size);
    cell.add(avatar.set({ y: (cell.height - size) / 2 }));
    return (row) => avatar.show(row, isLive && !row.ready && !row.robot);
  },
});

/** Creates a column with several lines, each with columns of its own. */
export const lines = <Row>(width: number, ...all: readonly (readonly Column<Row>[])[]): Column<Row> => ({
  width,
  build(cell) {
    const height = (cell.height - 2 * EDGE) / all.length;
    const shows = all.map((columns, i) => lay(cell, columns, { y: EDGE + i * height, height }));
    return (row, line) => {
      for (const show of shows) show(row, line);
    };
  },
});

/** Returns a time as "1分05秒". */
export function minutes(ms: number): Words {
  const seconds = wholeSeconds(ms);
  return { text: '【-x1-】分【-x2-】秒', values: [Math.floor(seconds / 60), String(seconds % 60).padStart(2, '0')] };
}

/** Creates a column with the total time of a player's answers. */
export const timed = (width: number): Column<Pick<StudentRankRow, 'usetime'>> =>
  written({
    width,
    name: 'timeLabel',
    size: 34,
    align: 'right',
    color: color.inkSoft,
    isLine: true,
    words: ({ usetime }) => minutes(usetime),
  });

export const scored = (width: number): Column<Pick<StudentRankRow, 'score'>> =>
  written({ width, name: 'score', size: 44, align: 'right', words: ({ score }) => score });

/** A stripe in the team's colour, at the edge of the line. */
export const teamStripe: Column<Pick<StudentRankRow, 'group'>> = {
  width: 12,
  build(cell) {
    const team = new Image();
    cell.add(team.set({ x: 4, y: (cell.height - STRIPE) / 2 }));
    return ({ group }) => {
      team.visible = group > 0;
      if (group) team.skin = `contest/mark-${teamOf(group)}`;
    };
  },
};
