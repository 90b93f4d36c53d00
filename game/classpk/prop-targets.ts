import { Box, Image } from '../../engine';
import type { StudentRankRow } from '../../protocol/contest/events';
import { playersRanked } from '../play/contest/rank';
import { head, rankList, scored, written, type Column } from '../play/contest/rank-line';
import { $_RANK, $_USER } from '../play/contest/records';
import { dropIn, RoundButton, Text } from '../ui';

const WIDTH = 700;
const ROW = 92;

/** Columns: place, head, name and points. */
const columns: Column<StudentRankRow>[] = [
  written({ size: 44, width: 84, align: 'center', words: (_, { place }) => place + 1 }),
  head(70, true),
  written({ name: 'nameLabel', size: 42, width: 300, words: ({ name }) => name }),
  scored(166),
];
const look = { columns, width: WIDTH - 60, height: ROW - 8, ground: 'paper' } as const;

/**
 * Lists everybody by points, or only the other team. A tap chooses the player at whom the next prop is thrown. Players
 * can't choose themselves.
 */
export class PropTargets extends Box {
  target = -1;
  private readonly list = rankList<StudentRankRow>(look, ({ id, robot }) => !robot && id === this.target);
  private rows: StudentRankRow[] = [];

  constructor() {
    super();
    const ground = new Image();
    const title = new Text();
    const close = new RoundButton({ icon: 'close' });
    ground.set({ skin: 'common/card', left: 0, right: 0, top: 0, bottom: 0 });
    title.set({ words: '排行榜', font: 'title', size: 56, x: 36, y: 20, width: 480, height: 90, valign: 'middle' });
    close.set({ name: 'closeRank', right: 24, y: 18, scale: 0.85 });
    close.on('click', this, this.hide);
    this.list.set({ gap: 8, x: 30, y: 124 });
    this.list.on('change', this, (i: number) => this.rows[i] && this.choose(this.rows[i]));
    this.add(ground, title, this.list, close);
    // The list covers the keypad.
    this.on('typing', this, this.hide);
    this.set({ name: 'rankPanpel', width: WIDTH, visible: false, zOrder: 70, mouseEnabled: true });
  }

  /**
   * Opens the panel with the latest ranking. The order stays the same while it is open, so that nobody taps the wrong
   * player. `most`: greatest height in px.
   */
  updateData(most: number): void {
    const isTarget = ({ group }: StudentRankRow) => $_RANK.pkType !== 2 || !$_USER.group || group !== $_USER.group;
    // Copies the rows, because the room's news changes them, while the places stay.
    this.rows = playersRanked()
      .filter(isTarget)
      .map((row) => ({ ...row }));
    this.height = Math.min(most, 150 + this.rows.length * ROW);
    this.list.height = this.height - 150;
    this.list.data = this.rows;
    this.visible = true;
    dropIn(this);
  }

  /**
   * Returns a place for a tip over the panel's title, where it covers neither clock, heads nor question. `top`: y of
   * the open panel.
   */
  headPlace(top: number): { x: number; y: number; width: number } {
    const width = WIDTH - 140;
    return { x: this.toStage(14 + width / 2, 0).x, y: top + 8, width };
  }

  private choose({ id, robot }: StudentRankRow): void {
    if (id === $_USER.id || robot) return;
    this.target = this.target === id ? -1 : id;
    this.list.data = this.rows;
    this.emit('target', this.target);
  }

  clearSelected(): void {
    this.target = -1;
    this.list.data = this.rows;
  }

  hide(): void {
    this.visible = false;
    this.emit('hidden');
  }
}
