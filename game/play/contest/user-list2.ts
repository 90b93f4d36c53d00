import { Box, Image } from '../../../engine';
import { teamBands, teamOf } from '../../../art/games/contest';
import { teamNames, type StudentRankRow } from '../../../protocol/contest/events';
import { Text } from '../../ui';
import { PlayerCard, PlayerStrip, RestStrip, STRIP } from './player';
import { onTeamColor, teamWords } from './team-results';
import { seated, type PlayerList } from './user-list';

const CARD = { width: 206, height: 224 };
const PITCH = 241;
const EDGE = 44;
const SEATS = { least: 4, most: 6 };
const LARGEST = 1.25;
/** Largest distance from one player to the next, in widths of a card. */
const FURTHEST = 1.6;
const STRIPS = 4;
const STRIP_SCALE = 1.2;
const STRIP_PITCH = 74;

/** Plate with a team's name on its colour, and its flag. */
export class TeamPlate extends Box {
  private readonly groupName = new Text();

  constructor(group: number, width = STRIP.width) {
    super();
    const team = teamOf(group);
    const ground = new Image();
    ground.set({ skin: `contest/name-${team}`, width, height: 93 });
    const disc = new Image();
    disc.set({ skin: 'contest/disc-white', x: 14, y: 10, width: 64, height: 64 });
    const flag = new Image();
    flag.set({ skin: `contest/flag-${team}`, x: 26, y: 19, width: 46, height: 46 });
    this.groupName.set({ ...onTeamColor(group, 55), name: 'groupName', x: 86, height: 84 });
    this.groupName.set({ width: width - 106, align: 'center', valign: 'middle', words: teamNames[group - 1] ?? '' });
    this.add(ground, disc, flag, this.groupName);
    this.set({ width, height: 93, mouseEnabled: false });
  }

  set words(words: string) {
    this.groupName.words = teamWords(words);
  }
}

/** Gives players the large seats, then the strips. If there are still more, they share the last strip's place. */
export function fillTeam(
  cards: readonly PlayerCard[],
  strips: readonly PlayerStrip[],
  item2: RestStrip,
  rows: readonly StudentRankRow[],
  group: number,
): void {
  cards.forEach((card, i) => card.show(rows[i], group));
  const rest = rows.slice(cards.length);
  const hasMore = rest.length > strips.length;
  strips.forEach((strip, i) => {
    strip.show(rest[i]);
    strip.visible = !(hasMore && i === strips.length - 1);
  });
  item2.visible = hasMore;
  if (hasMore) item2.show(rest.slice(strips.length - 1));
}

/** One team's side: its players along the beam, and in large teams strips for the rest. */
class Side extends Box {
  private readonly cards = Array.from({ length: SEATS.most }, () => new PlayerCard());
  private readonly strips: PlayerStrip[];
  private readonly item2: RestStrip;
  readonly plate: TeamPlate;

  constructor(private readonly group: 1 | 2) {
    super();
    const isRight = group === 2;
    this.strips = Array.from({ length: STRIPS }, () => new PlayerStrip(group, isRight));
    this.item2 = new RestStrip(group, isRight);
    this.plate = new TeamPlate(group);
    this.add(...this.cards, ...this.strips, this.item2, this.plate);
    this.name = `group${group}`;
  }

  /** `largest`: size of the larger team, because both sides have the same number of seats. */
  show(rows: readonly StudentRankRow[], width: number, largest: number): void {
    const { cards, strips, item2, group } = this;
    const hasStrips = largest > SEATS.most;
    const room = width - 2 * EDGE - (hasStrips ? STRIP.width * STRIP_SCALE + 30 : 0);
    const [scale, count] = hasStrips ? crowded(room) : spread(room, largest);
    const wide = CARD.width * scale;
    const pitch = count > 1 ? Math.min(wide * FURTHEST, (room - wide) / (count - 1)) : 0;
    const start = EDGE + (hasStrips ? 0 : (room - wide - pitch * (count - 1)) / 2);
    // The second team is the mirror image of the first.
    const at = (x: number, taken: number) => (group === 1 ? x : width - x - taken);
    const foot = group === 1 ? teamBands.beam + 10 : teamBands.foot + 6;
    cards.forEach((card, i) =>
      card.set({ scale, x: at(start + i * pitch, wide), y: foot - CARD.height * scale, visible: i < count }),
    );
    const end = at(width - EDGE - STRIP.width * STRIP_SCALE, STRIP.width * STRIP_SCALE);
    [...strips, item2].forEach((strip, i) => {
      const row = Math.min(i, STRIPS - 1);
      strip.set({ scale: STRIP_SCALE, x: end, y: foot - 298 + row * STRIP_PITCH });
    });
    if (!hasStrips) for (const strip of strips) strip.visible = false;
    fillTeam(cards.slice(0, count), hasStrips ? strips : [], item2, rows, group);
    this.plate.set({ x: at(width - 40 - STRIP.width, STRIP.width), y: group === 1 ? 24 : teamBands.low - 96 });
    const name = rows[0]?.groupName;
    if (name) this.plate.words = name;
  }
}

/** Returns the scale and the number of large seats if everybody has one. */
function spread(room: number, largest: number): [scale: number, count: number] {
  const count = Math.max(SEATS.least, largest);
  return [Math.min(LARGEST, room / (count * PITCH - PITCH + CARD.width)), count];
}

/** Returns the scale and the number of large seats if there are strips, too. */
function crowded(room: number): [scale: number, count: number] {
  const count = Math.min(SEATS.most, Math.floor((room + PITCH - CARD.width) / PITCH));
  return [Math.min(LARGEST, room / (count * PITCH - PITCH + CARD.width)), count];
}

/** Shows two teams on the whole screen, one above the beam and one below it. */
export class UserList2 extends Box implements PlayerList {
  private readonly sides = [new Side(1), new Side(2)] as const;
  private readonly emblem = new Image();
  private rows: readonly StudentRankRow[] = [];

  constructor() {
    super();
    const middle = (teamBands.beam + teamBands.low) / 2;
    this.emblem.set({ skin: 'contest/versus', centerX: 0, width: 200, height: 106, y: middle - 45 });
    this.add(...this.sides, this.emblem);
    this.mouseThrough = true;
    this.on('resize', this, this.lay);
  }

  show(rows: readonly StudentRankRow[]): void {
    this.rows = rows;
    if (!this.width) return;
    const players = seated(rows);
    const teams = this.sides.map((_, i) => players.filter(({ group }) => group === i + 1));
    const largest = Math.max(...teams.map(({ length }) => length));
    this.sides.forEach((side, i) => side.show(teams[i]!, this.width, largest));
  }

  private lay(): void {
    this.show(this.rows);
  }
}
