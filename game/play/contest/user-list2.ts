import { Box, Image } from '../../../engine';
import { teamOf } from '../../../art/games/contest';
import { tokens } from '../../../art/tokens';
import { teamNames, type StudentRankRow } from '../../../protocol/contest/events';
import { Text } from '../../ui';
import { PlayerCard, PlayerStrip, RestStrip, STRIP } from './player';
import { teamWords } from './team-results';
import { seated, type PlayerList } from './user-list';

const PITCH = 241;
const EDGE = 44;
const SEATS = 6;
const STRIPS = 4;

/** A team's name on its colour, with its flag. */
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
    this.groupName.set({ name: 'groupName', font: 'title', size: 55, color: tokens.color.white, x: 86, height: 84 });
    this.groupName.set({ width: width - 106, align: 'center', valign: 'middle', words: teamNames[group - 1] ?? '' });
    this.add(ground, disc, flag, this.groupName);
    this.set({ width, height: 93, mouseEnabled: false });
  }

  set words(words: string) {
    this.groupName.words = teamWords(words);
  }
}

/** Gives players to large seats and strips; whoever is left over shares the last strip's place. */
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

/** One side: large seats from its own edge, strips and the team's name at the other end. */
class Side extends Box {
  private readonly cards = Array.from({ length: SEATS }, () => new PlayerCard());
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

  show(rows: readonly StudentRankRow[]): void {
    const seats = this.cards.filter(({ visible }) => visible);
    fillTeam(seats, this.strips, this.item2, rows, this.group);
    const name = rows[0]?.groupName;
    if (name) this.plate.words = name;
  }

  /** The second team is the mirror image of the first. */
  lay(width: number): void {
    const free = width - 2 * EDGE - STRIP.width - 20;
    const count = Math.min(SEATS, Math.floor((free + PITCH - 206) / PITCH));
    const at = (x: number, wide: number) => (this.group === 1 ? x : width - x - wide);
    this.cards.forEach((card, i) => card.set({ x: at(EDGE + i * PITCH, 206), y: 8, visible: i < count }));
    const end = at(width - 40 - STRIP.width, STRIP.width);
    this.strips.forEach((strip, i) => strip.set({ x: end, y: 4 + i * 61 }));
    this.item2.set({ x: end, y: 4 + (STRIPS - 1) * 61 });
    this.plate.set({ x: end, y: this.group === 1 ? -142 : -138 });
  }
}

/** Two teams, one above the beam and one below it. */
export class UserList2 extends Box implements PlayerList {
  private readonly sides = [new Side(1), new Side(2)] as const;
  private readonly emblem = new Image();
  private rows: readonly StudentRankRow[] = [];

  constructor() {
    super();
    this.emblem.set({ skin: 'contest/versus', centerX: 0, y: 244 });
    this.add(...this.sides, this.emblem);
    this.mouseThrough = true;
    this.on('resize', this, this.lay);
  }

  show(rows: readonly StudentRankRow[]): void {
    this.rows = rows;
    const players = seated(rows);
    for (const [i, side] of this.sides.entries()) side.show(players.filter(({ group }) => group === i + 1));
  }

  private lay(): void {
    const [above, below] = this.sides;
    below.y = 416;
    above.lay(this.width);
    below.lay(this.width);
    this.show(this.rows);
  }
}
