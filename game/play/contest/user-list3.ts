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

/** Returns how many large seats fit into a band of this width, with or without strips. */
const seatsIn = (width: number, hasStrips: boolean): number =>
  Math.floor((width - (hasStrips ? 60 + STRIP.width : 40)) / CARD);

/** A team's band: its name and large seats. In large teams there are strips for the others. */
class GroupItem extends Box {
  private readonly cards: PlayerCard[];
  private readonly strips: PlayerStrip[];
  private readonly item2: RestStrip;
  private readonly plate: TeamPlate;
  private readonly ready = new Text();

  constructor(
    private readonly group: number,
    width: number,
    hasStrips: boolean,
  ) {
    super();
    const { tint, face, text } = teams[teamOf(group)];
    const bg = new Drawing();
    bg.rect(3, 3, width - 6, HEIGHT - 6, { fill: tint, line: face, lineWidth: 6, radius: 40 });
    const seats = seatsIn(width, hasStrips);
    const gap = hasStrips ? (width - seats * CARD - STRIP.width) / 3 : (width - seats * CARD) / (seats + 1);
    const pitch = hasStrips ? CARD : CARD + gap;
    // A seat is a little narrower than its place.
    const start = gap + (hasStrips ? 0 : (CARD - 206) / 2);
    this.cards = Array.from({ length: seats }, (_, i) => new PlayerCard().set({ x: start + i * pitch, y: 88 }));
    const x = width - 30 - STRIP.width;
    const place = { x: width - gap - STRIP.width, y: 110 };
    this.strips = Array.from({ length: hasStrips ? STRIPS : 0 }, (_, i) =>
      new PlayerStrip(group).set({ ...place, y: place.y + i * 66 }),
    );
    this.item2 = new RestStrip(group);
    this.item2.set({ ...place, y: place.y + (STRIPS - 1) * 66 });
    this.plate = new TeamPlate(group, 380);
    this.plate.set({ x: 30, y: 12, scale: 0.76 });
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

/** Shows more than two teams, with a band for each, two in a row. The player's own team comes first. */
export class UserList3 extends Box implements PlayerList {
  private readonly vPanel = new Panel();
  private readonly items = new Map<number, GroupItem>();
  private rows: readonly StudentRankRow[] = [];
  /** Width of the bands, and whether they have strips. */
  private look = '';

  constructor() {
    super();
    this.vPanel.set({ name: 'vPanel', left: 0, right: 0, top: 0, bottom: 0 });
    this.add(this.vPanel);
    this.on('resize', this, this.lay);
  }

  show(rows: readonly StudentRankRow[]): void {
    this.rows = rows;
    const wide = Math.min(1100, (this.width - 80 - GAP) / 2);
    if (wide <= 0) return;
    const players = seated(rows);
    const last = Math.max(room.teams, ...players.map(({ group }) => group));
    const teams = Array.from({ length: last }, (_, i) => players.filter(({ group }) => group === i + 1));
    const hasStrips = Math.max(0, ...teams.map(({ length }) => length)) > seatsIn(wide, false);
    const look = `${wide} ${hasStrips}`;
    if (look !== this.look) {
      this.look = look;
      for (const item of this.items.values()) item.destroy();
      this.items.clear();
    }
    const groups = teams.map((_, i) => i + 1);
    groups.sort((a, b) => Number(b === $_USER.group) - Number(a === $_USER.group));
    const left = (this.width - 2 * wide - GAP) / 2;
    groups.forEach((group, i) => {
      let item = this.items.get(group);
      if (!item) {
        item = new GroupItem(group, wide, hasStrips);
        this.items.set(group, item);
        this.vPanel.add(item);
      }
      item.set({ x: left + (i % 2) * (wide + GAP), y: 8 + Math.floor(i / 2) * (HEIGHT + GAP - 6) });
      item.show(teams[group - 1]!);
    });
  }

  private lay(): void {
    this.show(this.rows);
  }
}
