import { Box, Image, List, register, stage, type Node } from '../../engine';
import { tokens } from '../../art/tokens';
import type { StudentRankRow } from '../../protocol/contest/events';
import { Avatar } from '../play/contest/player';
import { playersRanked } from '../play/contest/rank';
import { $_USER } from '../play/contest/records';
import { dropIn, RoundButton, Text } from '../ui';

const { color } = tokens;
const WIDTH = 700;
const ROW = 92;

class PanelRow extends Box {
  private readonly ground = new Image();
  private readonly place = new Text();
  private readonly avatar = new Avatar(70);
  private readonly nameLabel = new Text();
  private readonly score = new Text();

  constructor() {
    super();
    const { ground, place, avatar, nameLabel, score } = this;
    const line = { font: 'title', height: ROW - 8, valign: 'middle', color: color.ink } as const;
    ground.set({ width: WIDTH - 60, height: ROW - 8 });
    place.set({ ...line, size: 44, x: 10, width: 64, align: 'center' });
    avatar.set({ x: 84, y: 7 });
    nameLabel.set({ ...line, name: 'nameLabel', size: 42, x: 176, width: 290 });
    score.set({ ...line, size: 46, x: 470, width: 150, align: 'right' });
    this.add(ground, place, avatar, nameLabel, score);
    this.set({ width: WIDTH - 60, height: ROW - 8 });
  }

  show(row: StudentRankRow, place: number, isTarget: boolean): void {
    this.ground.skin = isTarget ? 'contest/row-paper-own' : 'contest/row-paper';
    this.place.words = place + 1;
    this.avatar.show(row, !row.ready && !row.robot);
    this.nameLabel.words = row.name;
    this.score.words = row.score;
    this.alpha = row.id === $_USER.id ? 0.55 : 1;
  }
}
register('classpk.PanelRow', PanelRow);

/** Everybody by their points. A tap chooses at whom the next prop is thrown; oneself can't be one. */
export class RankPanpel extends Box {
  target = -1;
  private readonly list = new List();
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
    this.list.set({ render: { type: 'classpk.PanelRow' }, gap: 8, x: 30, y: 124, width: WIDTH - 60 });
    this.list.renderItem = (cell: Node, i: number) => {
      const row = this.rows[i]!;
      (cell as PanelRow).show(row, i, row.id === this.target);
    };
    this.list.on('change', this, (i: number) => this.rows[i] && this.choose(this.rows[i]));
    this.add(ground, title, this.list, close);
    this.set({ name: 'rankPanpel', width: WIDTH, visible: false, zOrder: 70, mouseEnabled: true });
  }

  /** Ranks only move when the panel opens: nobody taps at somebody else. `end`: how far down it may reach. */
  updateData(end = stage.height - 40): void {
    this.rows = playersRanked();
    this.height = Math.min(end - 160, 150 + this.rows.length * ROW);
    this.list.height = this.height - 150;
    this.list.data = this.rows;
    this.visible = true;
    dropIn(this);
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
  }
}
