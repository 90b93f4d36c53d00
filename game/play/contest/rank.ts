import { Box, clock, Image, Panel, stage, stopTweens, timers, tween } from '../../../engine';
import { teamOf } from '../../../art/games/contest';
import { tokens } from '../../../art/tokens';
import type { StudentRankRow } from '../../../protocol/contest/events';
import { ranked } from '../../../protocol/contest/order';
import { isCalm, type Words } from '../../ui';
import { Avatar, nameIn } from './player';
import { counts, lay, RankLine, written, type Column } from './rank-line';
import { $_RANK, $_USER, ownRow, StudentRankList } from './records';

const { color } = tokens;
/** Lines are built at this size and scaled to their column. */
const LINE = { width: 400, height: 112, pitch: 122 };
const OWN = { height: 126, gap: 24 };
/** Space above the first line for the leader's crown. */
const CROWN = 20;
/** Smallest width of a column in px. With enough room there are several columns of players. */
const COLUMN = 340;
const GAP = 12;
/** Room in px for a name in the narrowest column. */
const NAME = 187;
const MOVE = 400;
/** Milliseconds after a touch until a child's list returns to their own place. */
export const LOOK = 8000;
/** Milliseconds for which a rocket marks a player who has climbed. */
const CLIMBED = 5000;

/** A player's line: the head with the place at its corner, the name, and below the name answers and points. */
const player: Column<StudentRankRow> = {
  width: LINE.width,
  build(cell) {
    const avatar = new Avatar(96);
    const [crown, bead, team] = [new Image(), new Image(), new Image()];
    avatar.set({ x: 26, y: 8 });
    crown.set({ skin: 'contest/crown', x: 48, y: -CROWN });
    bead.set({ skin: 'contest/place', x: 2, y: 66 });
    team.set({ x: 10, y: 20 });
    cell.add(avatar, crown, bead, team);
    const text = (x: number, y: number, height: number, look: Parameters<typeof written<StudentRankRow>>[0]) =>
      lay(cell, [written(look)], { x, y, height });
    const place = text(2, 65, 40, {
      name: 'rank',
      size: 36,
      width: 70,
      align: 'center',
      color: color.ink,
      words: (_, line) => line.place + 1,
    });
    const name = text(138, 8, 50, { name: 'nameLabel', size: 42, width: 246, words: (row) => nameIn(NAME, row.name) });
    // In teams only the sum counts, so players have no points there.
    const score = text(258, 52, 52, {
      name: 'score',
      size: 50,
      width: 120,
      align: 'right',
      words: (row) => (row.group ? '' : row.score),
    });
    const points = new Box();
    const sums = new Box();
    cell.add(points, sums);
    const alone = lay(points, counts(74, 36, 28), { x: 138, y: 58, height: 44 });
    const inTeam = lay(sums, counts(104, 44, 36), { x: 138, y: 54, height: 50 });
    return (row, line) => {
      const { group } = row;
      avatar.show(row, !row.ready && !row.robot);
      crown.visible = line.place === 0 && row.score > 0;
      sums.visible = group > 0;
      // There are more pairs than colours.
      team.visible = group > 0 && $_RANK.pkType !== 1;
      points.visible = !group;
      if (group) team.skin = `contest/mark-${teamOf(group)}`;
      for (const show of [place, name, score, group ? inTeam : alone]) show(row, line);
    };
  },
};

/** A player's line in the live ranking. */
class RankItem extends RankLine<StudentRankRow> {
  place = 0;
  /** Number of places that the player has just climbed. */
  climbed = 0;
  private readonly joy = new Image();

  constructor() {
    super();
    this.look = { columns: [player], width: LINE.width, height: LINE.height, ground: 'night' };
    this.add(this.joy.set({ skin: 'contest/rocket', x: 90, y: 64, width: 44, height: 44, visible: false }));
    this.mouseEnabled = false;
  }

  override show(row: StudentRankRow, place: number): void {
    super.show(row, place, row.id === $_USER.id || row.id === watched.selectedStudentId);
    this.climbed = row.right ? this.place - place : 0;
    this.place = place;
  }

  climb(): void {
    this.joy.visible = true;
    timers.once(CLIMBED, this, this.calmDown);
  }

  calmDown(): void {
    this.joy.visible = false;
  }
}

type Answers = Pick<StudentRankRow, 'right' | 'wrong'>;

/** The child's own place on a bead, and their right and wrong answers. */
const own: Column<Answers> = {
  width: LINE.width,
  build(cell) {
    const bead = new Image();
    cell.add(bead.set({ skin: 'contest/place-own', x: 14, y: 15 }));
    const place = written<Answers>({
      name: 'myrankLabel',
      size: 72,
      width: 136,
      align: 'center',
      color: color.white,
      words: (_, line) => (line.place < 0 ? '' : line.place + 1),
    });
    const shows = [
      lay(cell, [place], { x: 14, y: 14, height: 90 }),
      lay(cell, [written({ size: 38, width: 226, words: () => '我的排名：' })], { x: 160, y: 10, height: 52 }),
      lay(cell, counts(110, 44, 38), { x: 160, y: 64, height: 50 }),
    ];
    return (row, line) => {
      for (const show of shows) show(row, line);
    };
  },
};

/** Returns how much of the screen's width the ranking takes. */
export const rankWidth = (): number => Math.max(312, Math.min(LINE.width, 0.208 * stage.width));

/** Returns everybody in their order. Players who have answered stay in it while they are offline. */
export const playersRanked = (): StudentRankRow[] =>
  ranked(StudentRankList.filter(({ ready, robot, right, wrong }) => ready || robot || right + wrong));

/** Id of the player whom a teacher follows, or 0. */
export const watched = { selectedStudentId: 0 };

/**
 * Writes which question a player is answering, for a teacher who follows them. `total`: the number of questions, where
 * everybody gets the same ones. Elsewhere the clock ends the round, and there are more than anybody can answer.
 */
export const progressOf = ({ name, right, wrong }: StudentRankRow, slot: number, total?: number): Words =>
  total
    ? { text: '【-x1-】 【-x2-】/【-x3-】', values: [name, slot + 1, total] }
    : { text: '【-x1-】：第【-x2-】题', values: [name, right + wrong + 1] };

/**
 * The live ranking at the left edge: the child's own line, and a list of all players to scroll through. A child's list
 * shows their own place and follows it. `isStill`: returns true while a number is flashed, because nothing should move
 * then. Emits 'select' (user id) for a teacher.
 */
export class RankPanel extends Box {
  isStill: () => boolean = () => false;
  /** Returns the child's right and wrong answers. The page may know about them before the room does. */
  counted: () => Pick<StudentRankRow, 'right' | 'wrong'> | undefined = ownRow;
  private readonly myrankBox = new Box();
  private showOwn: ReturnType<typeof lay<Answers>> = () => {};
  private readonly list = new Panel();
  /** As long as all lines together, so that the list can scroll. Only visible lines exist. */
  private readonly length = new Box();
  private readonly items = new Map<number, RankItem>();
  /** Width of a line. */
  private wide = 0;
  private columns = 1;
  /** Scroll offset that shows the child's own place, or -1 if a finger may have moved the list. */
  private home = 0;
  private touched = -LOOK;

  constructor() {
    super();
    this.myrankBox.set({ name: 'myrankBox', mouseEnabled: false });
    this.length.set({ width: 1, mouseEnabled: false });
    this.list.add(this.length).on('scroll', this, this.show).on('press', this, this.lookAround);
    this.add(this.myrankBox, this.list);
    this.set({ name: 'rank', mouseThrough: true });
    this.on('resize', this, this.lay);
  }

  private lay(): void {
    this.columns = Math.max(1, Math.floor((this.width + GAP) / (COLUMN + GAP)));
    const width = (this.width + GAP) / this.columns - GAP;
    if (width === this.wide) return this.show();
    this.wide = width;
    const { myrankBox } = this;
    myrankBox.destroyChildren();
    const ground = new Image();
    myrankBox.add(ground.set({ skin: 'common/card-on-night', width: LINE.width, height: OWN.height }));
    this.showOwn = lay(myrankBox, [own], { height: OWN.height });
    myrankBox.scale = this.scaleOfLines;
    for (const item of this.items.values()) item.destroy();
    this.items.clear();
    this.show();
  }

  private get scaleOfLines(): number {
    return this.wide / LINE.width;
  }

  private lookAround(): void {
    this.home = -1;
    this.touched = clock.now();
  }

  /** Updates the ranking, unless a number is being flashed. */
  updateRank(): void {
    if (!this.isStill()) this.show();
  }

  private show(): void {
    if (this.destroyed || !this.wide) return;
    const order = playersRanked();
    const own = order.findIndex(({ id }) => id === $_USER.id);
    const isTeacher = $_RANK.viewPoint === 'teacher';
    const followed = isTeacher ? order.findIndex(({ id }) => id === watched.selectedStudentId) : own;
    this.myrankBox.visible = !isTeacher;
    const counted = this.counted();
    if (counted) this.showOwn(counted, { place: own, ink: color.ink });

    const { list, columns, scaleOfLines: scale } = this;
    const [height, pitch, crown] = [LINE.height, LINE.pitch, CROWN].map((size) => size * scale) as [
      number,
      number,
      number,
    ];
    const top = isTeacher ? 0 : (OWN.height + OWN.gap) * scale - crown;
    const lines = columns * Math.max(1, Math.floor((this.height - top - crown + pitch - height) / pitch));
    list.set({ y: top, width: this.width, height: Math.max(0, this.height - top) });
    this.length.height = crown + Math.ceil(order.length / columns) * pitch - pitch + height;
    if (clock.now() - this.touched >= LOOK && (!isTeacher || followed >= 0))
      this.goHome(followed < lines - columns ? 0 : Math.floor(followed / columns) - Math.floor(lines / columns / 2));
    const from = Math.max(0, Math.floor(list.offset / pitch)) * columns;
    const shown = order.slice(from, from + lines + 2 * columns);
    for (const [id, item] of this.items) {
      if (shown.some((one) => one.id === id)) continue;
      item.destroy();
      this.items.delete(id);
    }
    shown.forEach((one, i) => {
      const at = from + i;
      const x = (at % columns) * (this.wide + GAP);
      const y = crown + Math.floor(at / columns) * pitch;
      let item = this.items.get(one.id);
      if (!item) {
        item = new RankItem();
        item.scale = scale;
        item.place = from + i;
        item.set({ name: `rank-${one.id}`, x, y });
        if (isTeacher) {
          item.mouseEnabled = true;
          item.on('click', this, () => {
            this.emit('select', one.id);
            // Marks the line immediately, also while a number is flashed.
            this.show();
          });
        }
        this.items.set(one.id, item);
        list.add(item);
      }
      item.show(one.id === $_USER.id ? { ...one, ...counted } : one, from + i);
      if (item.data.at === at) return;
      item.data.at = at;
      stopTweens(item);
      if (isCalm()) item.set({ x, y });
      else tween(item, { x, y }, MOVE, 'cubicOut');
    });
    this.cheer();
  }

  /**
   * Scrolls to the child's own place, or to the one that a teacher follows, because the players around it are the ones to
   * race. The list moves together with its lines, so the own line seems to stay in place.
   */
  private goHome(first: number): void {
    const home = Math.min(this.list.reach, first * LINE.pitch * this.scaleOfLines);
    if (home === this.home) return;
    this.home = home;
    this.list.scrollTo(home, isCalm() ? 0 : MOVE);
  }

  /** Shows one rocket at a time, for the player who has climbed most. */
  private cheer(): void {
    const items = [...this.items.values()];
    const best = items.reduce<RankItem | undefined>((a, b) => (b.climbed > (a?.climbed ?? 0) ? b : a), undefined);
    if (!best) return;
    for (const item of items) if (item !== best) item.calmDown();
    best.climb();
  }
}
