import { Box, List, register } from '../../../engine';
import type { StudentRankRow } from '../../../protocol/contest/events';
import { PlayerCard } from './player';
import { $_RANK, $_USER } from './records';

register('contest.PlayerCard', PlayerCard);

const [COLUMNS, GAP] = [5, 30];
const CARD = { width: 206, height: 224 };
const widthOf = (columns: number) => columns * (CARD.width + GAP) - GAP;
/** Rows in view. If there are more than two, part of the third is visible, to show that the list goes on. */
const ROWS = { all: 2, more: 2.4 };

/**
 * Returns the room's players with the child's own row first. For a teacher, those who are offline or not ready come
 * first. Robots are left out, because they only join rounds.
 */
export function seated(rows: readonly StudentRankRow[]): StudentRankRow[] {
  const isTeacher = $_RANK.viewPoint === 'teacher';
  const rank = ({ id, ready, linkAndReady }: StudentRankRow) =>
    isTeacher ? Number(ready) + Number(ready && linkAndReady) : Number(id !== $_USER.id);
  return [...rows].filter(({ robot }) => !robot).sort((a, b) => rank(a) - rank(b));
}

/** A list of a room's players. Each kind of room has its own. */
export interface PlayerList extends Box {
  show(rows: readonly StudentRankRow[]): void;
}

/** Shows players who play alone, five to a row, or more if that doesn't make them smaller. */
export class UserList extends Box implements PlayerList {
  private readonly uList = new List();
  private rows: readonly StudentRankRow[] = [];

  constructor() {
    super();
    this.uList.set({ name: 'uList', render: { type: 'contest.PlayerCard' }, columns: COLUMNS, gap: GAP });
    this.uList.scrollBar = false;
    this.uList.renderItem = (cell, i) => (cell as PlayerCard).show(this.rows[i], 0);
    this.add(this.uList);
    this.on('resize', this, this.lay);
  }

  show(rows: readonly StudentRankRow[]): void {
    this.rows = seated(rows);
    // There are always two rows of seats, because others may come.
    this.uList.data = Array.from({ length: Math.max(2 * COLUMNS, this.rows.length) });
    this.lay();
  }

  /** Returns the scale of the seats for this number of columns. */
  private scaleIn(columns: number): number {
    const rows = this.rows.length > ROWS.all * columns ? ROWS.more : ROWS.all;
    const high = (this.height - 20) / (rows * (CARD.height + GAP) - GAP);
    return Math.min(1.45, (this.width - 80) / widthOf(columns), high);
  }

  private lay(): void {
    const { width, height } = this;
    let columns = COLUMNS;
    while (this.rows.length > ROWS.all * columns && this.scaleIn(columns + 1) >= this.scaleIn(columns)) columns++;
    const scale = this.scaleIn(columns);
    const wide = widthOf(columns);
    this.uList.set({
      columns,
      scale,
      // Arms and seals reach beyond the cards.
      width: wide + GAP / 2,
      x: (width - wide * scale) / 2,
      y: 14,
      height: (height - 14) / scale,
    });
  }
}
