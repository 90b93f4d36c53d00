import { Box, Image, measureText, nth, type Picture } from '../../../engine';
import { faceOf, teamOf, teamOrder, teams } from '../../../art/games/contest';
import { tokens } from '../../../art/tokens';
import type { StudentRankRow } from '../../../protocol/contest/events';
import { Text } from '../../ui';
import { getCurrentLevel } from './levels';
import { $_USER } from './records';

const { color, type } = tokens;
const SIZE = 100;
const DISCS = 5;

type Shown = Pick<StudentRankRow, 'id' | 'avatar' | 'robot'>;

/**
 * Returns a player's name for a line of this width. If the whole name would be too small to read, the other words are
 * shortened to their first letters, or left out. Numbers stay whole, because they tell namesakes apart.
 */
export function nameIn(width: number, name = ''): string {
  const [first = '', ...others] = name.split(/\s+/);
  const initials = others.map((word) => (/^\d/.test(word) ? word : `${word[0]}.`));
  // Some long Chinese names have a dot between their words.
  const shortest = first.split('·')[0]!;
  const forms = [name, [first, ...initials].join(' '), shortest];
  const fits = (text: string) => measureText(text, { font: 'title', fontSize: type.minimum }).width <= width;
  return forms.find(fits) ?? shortest;
}

/** A player's portrait in a white ring. */
export class Avatar extends Box {
  private readonly disc = new Image();
  private readonly head = new Image();
  private readonly sign = new Image();
  private readonly cover = new Image();

  constructor(size = SIZE) {
    super();
    const whole = { width: SIZE, height: SIZE };
    this.head.set({ name: 'headImg', x: 12, y: 13, width: 76, height: 76 });
    this.sign.set({ skin: 'contest/robot', x: 62, y: 60, width: 44, height: 44 });
    this.cover.set({ ...whole, name: 'loadingBox', skin: 'contest/away' });
    this.add(this.disc.set(whole), this.head, this.sign, this.cover);
    this.set({ ...whole, scale: size / SIZE, mouseEnabled: false });
  }

  show({ id, avatar, robot }: Shown, isAway = false): void {
    this.disc.skin = nth('contest/disc', Math.abs(id) % DISCS);
    this.head.skin = robot ? 'contest/robot' : (avatar as Picture) || nth('contest/face', faceOf(id));
    // A small robot marks robots that have a portrait of their own.
    this.sign.visible = Boolean(robot && avatar);
    this.cover.visible = isAway;
  }
}

/** Returns the colour of a player's team. Players without a team have a colour each. */
const colorOf = ({ id, group }: Pick<StudentRankRow, 'id' | 'group'>) =>
  group ? teamOf(group) : teamOrder[Math.abs(id) % teamOrder.length]!;

const isOwn = (row?: StudentRankRow): boolean => !!row && row.id === $_USER.id;
const seal = { skin: 'common/mark-right', width: 46, height: 46 } as const;

/** Shows a player. Base of the seats of both sizes. */
abstract class Place extends Box {
  protected readonly avatar: Avatar;
  protected readonly nameLabel = new Text();
  protected readonly scoreLabel = new Text();
  protected readonly readyLabel = new Image();

  constructor(size: number) {
    super();
    this.avatar = new Avatar(size);
    this.nameLabel.set({ name: 'nameLabel', font: 'title', align: 'center', valign: 'middle', width: 186 });
    this.scoreLabel.set({ name: 'scoreLabel', font: 'title', align: 'center', valign: 'middle' });
    this.readyLabel.set({ name: 'readyLabel', ...seal });
  }

  /** Shows a player, or an empty seat. */
  show(row?: StudentRankRow): void {
    const { avatar, nameLabel, scoreLabel, readyLabel } = this;
    for (const node of [avatar, nameLabel, scoreLabel, readyLabel]) node.visible = !!row;
    if (!row) return;
    avatar.show(row, !row.ready);
    // Players' names are never translated.
    nameLabel.words = nameIn(nameLabel.width, row.name);
    readyLabel.visible = row.ready && row.linkAndReady;
  }
}

const PLATE = 122;
/** Upper edge of the strip with the player's title. It is on the plate's edge, and leaves room for two lines below. */
const TITLE = 92;
/** Width of the title, and what is left of it beside the ready mark. */
const TITLE_WIDTH = { whole: 182, besideMark: 146 };
/** Place of the body's picture, with its feet hidden by the plate. */
const BODY = { x: -3, y: 45, scale: 1.12 };

/** A large seat: the player behind a plate with name and points. The arms go up when the player is ready. */
export class PlayerCard extends Place {
  private readonly body = new Image();
  private readonly ground = new Image();
  private readonly tag = new Image();
  private readonly tagLabel = new Text();

  constructor() {
    super(SIZE);
    const { avatar, body, ground, tag, tagLabel, nameLabel, scoreLabel, readyLabel } = this;
    tag.set({ name: 'tagBox', y: TITLE });
    tagLabel.set({ name: 'tagLabel', font: 'title', size: 30, color: color.white, x: 12, y: TITLE, height: 42 });
    tagLabel.set({ align: 'center', valign: 'middle' });
    avatar.set({ x: (206 - SIZE) / 2 });
    nameLabel.set({ size: 36, x: 10, y: 136, height: 38 });
    scoreLabel.set({ size: 31, x: 10, y: 172, width: 186, height: 34 });
    readyLabel.set({ x: 160, y: 92, width: 54, height: 54 });
    this.add(body.set(BODY), avatar, ground, tag, tagLabel, nameLabel, scoreLabel, readyLabel);
    this.set({ width: 206, height: 224 });
  }

  /** `group`: the seat's team, or 0 if everybody plays alone. */
  override show(row?: StudentRankRow, group = row?.group ?? 0): void {
    super.show(row);
    const { body, ground, tag, tagLabel, nameLabel, scoreLabel, readyLabel } = this;
    const team = group ? `-${teamOf(group)}` : '';
    body.visible = !!row;
    tag.visible = tagLabel.visible = !!row;
    ground.skin = (row ? (isOwn(row) ? 'contest/seat-own' : `contest/seat${team}`) : `contest/free${team}`) as Picture;
    ground.y = row ? PLATE : 0;
    if (!row) return;
    body.skin = `contest/${readyLabel.visible ? 'cheer' : 'stand'}-${colorOf(row)}`;
    nameLabel.color = isOwn(row) ? teams.red.text : color.ink;
    scoreLabel.color = isOwn(row) ? teams.red.text : color.inkSoft;
    scoreLabel.words = { text: '积分:【-x1-】', values: [row.score || 0] };
    const level = getCurrentLevel(row.total);
    tag.skin = level?.picture ?? '';
    tagLabel.width = TITLE_WIDTH[readyLabel.visible ? 'besideMark' : 'whole'];
    tagLabel.words = level?.tag ?? '';
  }
}

export const STRIP = { width: 356, height: 59 };

/** A player's narrow seat. `isMirrored`: with the head at the right end. */
export class PlayerStrip extends Place {
  private readonly ground = new Image();

  constructor(group: number, isMirrored = false) {
    super(50);
    const { avatar, ground, nameLabel, scoreLabel, readyLabel } = this;
    ground.set({ skin: `contest/strip-${teamOf(group)}`, ...STRIP });
    avatar.set({ x: isMirrored ? STRIP.width - 52 : 2, y: 2 });
    readyLabel.set({ x: isMirrored ? STRIP.width - 62 : 32, y: 28, width: 30, height: 30 });
    nameLabel.set({ size: 32, color: color.white, y: 2, x: isMirrored ? 160 : 66, width: 130, height: 50 });
    nameLabel.align = isMirrored ? 'right' : 'left';
    scoreLabel.set({ size: 30, color: color.white, y: 2, x: isMirrored ? 18 : 200, width: 138, height: 50 });
    scoreLabel.align = isMirrored ? 'left' : 'right';
    this.add(ground, avatar, nameLabel, scoreLabel, readyLabel);
    this.set(STRIP);
  }

  override show(row?: StudentRankRow): void {
    super.show(row);
    this.alpha = row ? 1 : 0.35;
    if (!row) return;
    this.scoreLabel.words = { text: '积分:【-x1-】', values: [row.score || 0] };
    this.nameLabel.color = this.scoreLabel.color = isOwn(row) ? '#FFE28F' : color.white;
  }
}

/**
 * Replaces the last strip when a team has more players than seats. Shows the next three heads, and how many players are
 * ready.
 */
export class RestStrip extends Box {
  private readonly heads = Array.from({ length: 3 }, () => new Avatar(50));
  private readonly count = new Text();

  constructor(group: number, isMirrored = false) {
    super();
    const ground = new Image();
    ground.set({ skin: `contest/strip-${teamOf(group)}`, ...STRIP });
    this.heads.forEach((head, i) => head.set({ x: isMirrored ? STRIP.width - 52 - i * 36 : 2 + i * 36, y: 2 }));
    this.count.set({ name: 'readyLabel', font: 'title', size: 32, color: color.white, y: 2, width: 200, height: 50 });
    this.count.set({ x: isMirrored ? 20 : 136, align: isMirrored ? 'left' : 'right', valign: 'middle' });
    this.add(ground, ...[...this.heads].reverse(), this.count);
    this.set({ name: 'item2', ...STRIP });
  }

  show(rest: readonly StudentRankRow[]): void {
    this.heads.forEach((head, i) => {
      head.visible = i < rest.length;
      if (rest[i]) head.show(rest[i], !rest[i].ready);
    });
    this.count.words = readyCount(rest);
  }
}

export const readyCount = (rows: readonly StudentRankRow[]) => ({
  text: '就绪:【-x1-】/【-x2-】',
  values: [rows.filter(({ ready, linkAndReady }) => ready && linkAndReady).length, rows.length],
});

/** Creates a small figure of a player in the team's colour, with their own head. */
export function figure(row: Shown & Pick<StudentRankRow, 'group'>, place: number): Box {
  const body = new Image();
  body.set({ skin: `contest/${place % 3 === 2 ? 'wave' : 'cheer'}-${colorOf(row)}`, y: 70 });
  const head = new Avatar(112);
  head.show(row);
  head.set({ x: 39, y: 0 });
  const player = new Box();
  player.add(body, head);
  return player.set({ width: 190, height: 218, anchorX: 0.5, anchorY: 1, mouseEnabled: false });
}
