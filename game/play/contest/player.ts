import { Box, Image, nth, type Picture } from '../../../engine';
import { faceOf, teamOf, teamOrder, teams } from '../../../art/games/contest';
import { tokens } from '../../../art/tokens';
import type { StudentRankRow } from '../../../protocol/contest/events';
import { Text } from '../../ui';
import { getCurrentLevel } from './levels';
import { $_USER } from './records';

const { color } = tokens;
const SIZE = 100;
const DISCS = 5;

type Shown = Pick<StudentRankRow, 'id' | 'avatar' | 'robot'>;

/** A player's head picture in its white ring. */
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
    // A robot that has a face of its own is known by a small robot.
    this.sign.visible = Boolean(robot && avatar);
    this.cover.visible = isAway;
  }
}

const isOwn = (row?: StudentRankRow): boolean => !!row && row.id === $_USER.id;
const seal = { skin: 'common/mark-right', width: 46, height: 46 } as const;

/** What seats of both sizes show of their player. */
abstract class Place extends Box {
  protected readonly avatar: Avatar;
  protected readonly nameLabel = new Text();
  protected readonly scoreLabel = new Text();
  protected readonly readyLabel = new Image();

  constructor(size: number) {
    super();
    this.avatar = new Avatar(size);
    this.nameLabel.set({ name: 'nameLabel', font: 'title', align: 'center', valign: 'middle' });
    this.scoreLabel.set({ name: 'scoreLabel', font: 'title', align: 'center', valign: 'middle' });
    this.readyLabel.set({ name: 'readyLabel', ...seal });
  }

  /** One player, or an empty seat. */
  show(row?: StudentRankRow): void {
    const { avatar, nameLabel, scoreLabel, readyLabel } = this;
    for (const node of [avatar, nameLabel, scoreLabel, readyLabel]) node.visible = !!row;
    if (!row) return;
    avatar.show(row, !row.ready);
    // Names are nobody's to translate.
    nameLabel.words = row.name || '';
    readyLabel.visible = row.ready && row.linkAndReady;
  }
}

/** A player's card on its rod: title, head picture, name and points. */
export class PlayerCard extends Place {
  private readonly ground = new Image();
  private readonly tag = new Image();
  private readonly tagLabel = new Text();

  constructor() {
    super(96);
    const { avatar, ground, tag, tagLabel, nameLabel, scoreLabel, readyLabel } = this;
    tagLabel.set({ name: 'tagLabel', font: 'title', size: 28, color: color.white, x: 12, width: 182, height: 42 });
    tagLabel.set({ align: 'center', valign: 'middle' });
    avatar.set({ x: 55, y: 46 });
    readyLabel.set({ x: 118, y: 104 });
    nameLabel.set({ size: 34, x: 8, y: 143, width: 190, height: 38 });
    scoreLabel.set({ size: 28, x: 8, y: 180, width: 190, height: 32 });
    this.add(ground, tag, tagLabel, avatar, nameLabel, scoreLabel, readyLabel);
    this.set({ width: 206, height: 224 });
  }

  /** `group`: the seat's team; 0 where everybody plays alone. */
  override show(row?: StudentRankRow, group = row?.group ?? 0): void {
    super.show(row);
    const { ground, tag, tagLabel, nameLabel, scoreLabel } = this;
    const team = group ? `-${teamOf(group)}` : '';
    tag.visible = tagLabel.visible = !!row;
    ground.skin = (row ? (isOwn(row) ? 'contest/seat-own' : `contest/seat${team}`) : `contest/free${team}`) as Picture;
    if (!row) return;
    const level = getCurrentLevel(row.total);
    tag.skin = level?.picture ?? '';
    tagLabel.words = level?.tag ?? '';
    scoreLabel.words = { text: '积分:【-x1-】', values: [row.score || 0] };
    nameLabel.color = isOwn(row) ? teams.red.text : color.ink;
    scoreLabel.color = isOwn(row) ? teams.red.text : color.inkSoft;
  }
}

export const STRIP = { width: 356, height: 59 };

/** The slim seat of a player; in red teams and behind them the head stands at the right end. */
export class PlayerStrip extends Place {
  private readonly ground = new Image();

  constructor(group: number, isMirrored = false) {
    super(50);
    const { avatar, ground, nameLabel, scoreLabel, readyLabel } = this;
    ground.set({ skin: `contest/strip-${teamOf(group)}`, ...STRIP });
    avatar.set({ x: isMirrored ? STRIP.width - 52 : 2, y: 2 });
    readyLabel.set({ x: isMirrored ? 12 : STRIP.width - 46, y: 10, width: 34, height: 34 });
    nameLabel.set({ size: 32, color: color.white, y: 2, x: isMirrored ? 182 : 62, width: 112, height: 50 });
    nameLabel.align = isMirrored ? 'right' : 'left';
    scoreLabel.set({ size: 28, color: color.white, y: 2, x: isMirrored ? 50 : 178, width: 128, height: 50 });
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

/** In place of the fourth strip, when a team has more players than seats: the next three heads, and how many are ready. */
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

/** A little player in the team's colour, with their own head. */
export function figure(row: Shown & Pick<StudentRankRow, 'group'>, place: number): Box {
  const team = row.group ? teamOf(row.group) : teamOrder[Math.abs(row.id) % teamOrder.length]!;
  const body = new Image();
  body.set({ skin: `contest/${place % 3 === 2 ? 'wave' : 'cheer'}-${team}`, y: 70 });
  const head = new Avatar(112);
  head.show(row);
  head.set({ x: 39, y: 0 });
  const player = new Box();
  player.add(body, head);
  return player.set({ width: 190, height: 218, anchorX: 0.5, anchorY: 1, mouseEnabled: false });
}
