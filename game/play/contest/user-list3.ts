import { Box, Drawing, Panel } from '../../../engine';
import { teamOf, teams } from '../../../art/games/contest';
import type { StudentRankRow } from '../../../protocol/contest/events';
import { Text } from '../../ui';
import { PlayerCard, PlayerStrip, readyCount, RestStrip, STRIP } from './player';
import { $_USER } from './records';
import { room } from './session';
import { seated, type PlayerList } from './user-list';
import { fillTeam, TeamPlate } from './user-list2';

const HEIGHT = 322;
const GAP = 18;
const STRIPS = 3;
const CARD = 222;

/** A team's band: its name, large seats, and strips for the others. */
class GroupItem extends Box {
  private readonly cards: PlayerCard[];
  private readonly strips: PlayerStrip[];
  private readonly item2: RestStrip;
  private readonly plate: TeamPlate;
  private readonly ready = new Text();

  constructor(
    private readonly group: number,
    width: number,
  ) {
    super();
    const { tint, face, text } = teams[teamOf(group)];
    const bg = new Drawing();
    bg.rect(3, 3, width - 6, HEIGHT - 6, { fill: tint, line: face, lineWidth: 6, radius: 40 });
    const seats = Math.floor((width - 60 - STRIP.width) / CARD);
    const gap = (width - seats * CARD - STRIP.width) / 3;
    this.cards = Array.from({ length: seats }, (_, i) => new PlayerCard().set({ x: gap + i * CARD, y: 88 }));
    const x = width - gap - STRIP.width;
    this.strips = Array.from({ length: STRIPS }, (_, i) => new PlayerStrip(group).set({ x, y: 110 + i * 66 }));
    this.item2 = new RestStrip(group);
    this.item2.set({ x, y: 110 + (STRIPS - 1) * 66 });
    this.plate = new TeamPlate(group, 330);
    this.plate.set({ x: gap, y: 12, scale: 0.76 });
    this.ready.set({ font: 'title', size: 36, color: text, x, y: 16, width: STRIP.width, height: 66, align: 'right' });
    this.ready.valign = 'middle';
    this.add(bg, ...this.cards, ...this.strips, this.item2, this.plate, this.ready);
    this.set({ name: `group${group}`, width, height: HEIGHT });
  }

  show(rows: readonly StudentRankRow[]): void {
    fillTeam(this.cards, this.strips, this.item2, rows, this.group);
    this.ready.words = readyCount(rows);
    if (rows[0]?.groupName) this.plate.words = rows[0].groupName;
  }
}

/** Shows more than two teams, with a band for each. The player's own team comes first. */
export class UserList3 extends Box implements PlayerList {
  private readonly vPanel = new Panel();
  private readonly items = new Map<number, GroupItem>();
  private rows: readonly StudentRankRow[] = [];
  private wide = 0;

  constructor() {
    super();
    this.vPanel.set({ name: 'vPanel', left: 0, right: 0, top: 0, bottom: 0 });
    this.add(this.vPanel);
    this.on('resize', this, this.lay);
  }

  show(rows: readonly StudentRankRow[]): void {
    this.rows = rows;
    if (!this.wide) return;
    const players = seated(rows);
    const last = Math.max(room.teams, ...players.map(({ group }) => group));
    const groups = Array.from({ length: last }, (_, i) => i + 1);
    groups.sort((a, b) => Number(b === $_USER.group) - Number(a === $_USER.group));
    const columns = this.width >= 1800 ? 2 : 1;
    const left = (this.width - columns * this.wide - (columns - 1) * GAP) / 2;
    groups.forEach((group, i) => {
      let item = this.items.get(group);
      if (!item) {
        item = new GroupItem(group, this.wide);
        this.items.set(group, item);
        this.vPanel.add(item);
      }
      const [column, row] = [i % columns, Math.floor(i / columns)];
      item.set({ x: left + column * (this.wide + GAP), y: 8 + row * (HEIGHT + GAP - 6) });
      item.show(players.filter((player) => player.group === group));
    });
  }

  private lay(): void {
    const columns = this.width >= 1800 ? 2 : 1;
    const wide = Math.min(1100, (this.width - 80 - (columns - 1) * GAP) / columns);
    if (wide !== this.wide) {
      this.wide = wide;
      for (const item of this.items.values()) item.destroy();
      this.items.clear();
    }
    this.show(this.rows);
  }
}
