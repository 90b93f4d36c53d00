import { Box, Image, Panel, stopTweens, timers, tween, type Picture } from '../../../engine';
import { teamOf } from '../../../art/games/contest';
import { tokens } from '../../../art/tokens';
import type { StudentRankRow } from '../../../protocol/contest/events';
import { ranked } from '../../../protocol/contest/order';
import { isCalm, Text } from '../../ui';
import { Avatar } from './player';
import { $_RANK, $_USER, ownRow, StudentRankList } from './records';

const { color, night } = tokens;
const OWN = 72;
const ROW = 88;
const PITCH = 98;
const MOVE = 400;
/** A rocket shows for so long after somebody has climbed. */
const CLIMBED = 5000;

/** "✓ 5 ✗ 1" */
class Counts extends Box {
  private readonly rightLabel = new Text();
  private readonly wrongLabel = new Text();

  constructor(size = 26) {
    super();
    const seals = ['common/mark-right', 'common/mark-wrong'].map((skin, i) => {
      const seal = new Image();
      return seal.set({ skin: skin as Picture, x: i * size * 2.7, y: 2, width: size, height: size });
    });
    for (const [i, text] of [this.rightLabel, this.wrongLabel].entries())
      text.set({ font: 'title', size: size + 4, x: i * size * 2.7 + size + 6, height: size + 4, valign: 'middle' });
    this.rightLabel.name = 'rightLabel';
    this.wrongLabel.name = 'wrongLabel';
    this.add(...seals, this.rightLabel, this.wrongLabel);
    this.set({ width: size * 5.2, height: size + 4 });
  }

  show({ right, wrong }: Pick<StudentRankRow, 'right' | 'wrong'>, ink: string): void {
    this.rightLabel.set({ words: right, color: ink });
    this.wrongLabel.set({ words: wrong, color: ink });
  }
}

/** One player of the live ranking: gold is oneself, the stripe at the edge is the team. */
class RankItem extends Box {
  place = 0;
  /** By how many places, just now. */
  climbed = 0;
  private readonly bg = new Image();
  private readonly team = new Image();
  private readonly rank = new Text();
  private readonly avatar = new Avatar(66);
  private readonly nameLabel = new Text();
  private readonly counts = new Counts();
  private readonly joy = new Image();
  private readonly score = new Text();

  constructor(private readonly wide: number) {
    super();
    const { bg, team, rank, avatar, nameLabel, counts, joy, score } = this;
    bg.set({ width: wide, height: ROW });
    team.set({ x: 4, y: 24 });
    rank.set({
      name: 'rank',
      font: 'title',
      size: 38,
      x: 12,
      width: 46,
      height: ROW,
      align: 'center',
      valign: 'middle',
    });
    avatar.set({ x: 60, y: 11 });
    joy.set({ skin: 'contest/rocket', x: 100, y: 46, width: 36, height: 36, visible: false });
    nameLabel.set({ name: 'nameLabel', font: 'title', size: 32, x: 138, y: 8, width: wide - 148, height: 38 });
    nameLabel.valign = 'middle';
    counts.set({ x: 138, y: 48 });
    score.set({ name: 'score', font: 'title', size: 32, x: wide - 84, y: 46, width: 70, height: 34 });
    score.set({ align: 'right', valign: 'middle' });
    this.add(bg, team, rank, avatar, joy, nameLabel, counts, score);
    this.set({ width: wide, height: ROW, mouseEnabled: false });
  }

  show(row: StudentRankRow, place: number): void {
    const isOwn = row.id === $_USER.id;
    const isChosen = row.id === watched.selectedStudentId;
    const ink = isOwn || isChosen ? color.ink : night.text;
    this.bg.skin = isOwn || isChosen ? 'contest/row-own' : 'contest/row';
    this.team.visible = row.group > 0;
    if (row.group) this.team.skin = `contest/mark-${teamOf(row.group)}`;
    this.rank.set({ words: place + 1, color: ink });
    this.avatar.show(row, !row.ready && !row.robot);
    this.nameLabel.set({ words: row.name, color: ink });
    this.counts.show(row, ink);
    // In teams the sum counts, and there is room for the counts alone.
    this.score.visible = !row.group && this.wide >= 340;
    this.score.set({ words: row.score, color: ink });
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

/** Everybody in their order; who has played stays in it without a line. */
export const playersRanked = (): StudentRankRow[] =>
  ranked(StudentRankList.filter(({ ready, robot, right, wrong }) => ready || robot || right + wrong));

/** Whom a teacher follows; 0: nobody. */
export const watched = { selectedStudentId: 0 };

/**
 * The live ranking at the left edge: the own line, and the players in their order. With more players than lines the own
 * one is always among them; a teacher scrolls through all. `isStill`: nothing moves while a number is flashed.
 * Emits 'select' (user id) for a teacher.
 */
export class RankPanel extends Box {
  isStill: () => boolean = () => false;
  /** The own right and wrong answers: the page may know more than the room. */
  counted: () => Pick<StudentRankRow, 'right' | 'wrong'> | undefined = ownRow;
  private readonly myrankBox = new Box();
  private readonly myrankText = new Text();
  private readonly myrankLabel = new Text();
  private readonly cup = new Image();
  private readonly counts = new Counts(28);
  private readonly ground = new Image();
  private readonly list = new Panel();
  /** As long as all lines together; only those that can be seen exist. */
  private readonly length = new Box();
  private readonly items = new Map<number, RankItem>();
  private wide = 0;

  constructor() {
    super();
    const line = { font: 'title', height: OWN, valign: 'middle', color: color.ink } as const;
    this.myrankText.set({ ...line, words: '我的排名：', size: 28, x: 20, width: 146 });
    this.myrankLabel.set({ ...line, name: 'myrankLabel', size: 44, width: 48 });
    this.counts.set({ y: 20 });
    this.cup.set({ skin: 'common/trophy', x: 22, y: 8, width: 56, height: 56 });
    this.myrankBox.add(this.ground, this.cup, this.myrankText, this.myrankLabel, this.counts);
    this.myrankBox.set({ name: 'myrankBox', mouseEnabled: false });
    this.length.set({ width: 1, mouseEnabled: false });
    this.list.add(this.length).on('scroll', this, this.updateRank);
    this.add(this.myrankBox, this.list);
    this.set({ name: 'rank', mouseThrough: true });
    this.on('resize', this, this.lay);
  }

  private lay(): void {
    const { width } = this;
    if (width === this.wide) return this.updateRank();
    this.wide = width;
    const isWide = width >= 340;
    this.ground.set({ skin: 'common/pill-paper', width, height: OWN + 8 });
    // Where there is little room, the cup says the same.
    this.myrankText.visible = isWide;
    this.cup.visible = !isWide;
    this.myrankLabel.x = isWide ? 150 : 84;
    this.counts.set({ x: width - 148 });
    for (const item of this.items.values()) item.destroy();
    this.items.clear();
    this.updateRank();
  }

  /** Shows the ranking as it is now. */
  updateRank(): void {
    if (this.destroyed || !this.wide || this.isStill()) return;
    const order = playersRanked();
    const own = order.findIndex(({ id }) => id === $_USER.id);
    const isTeacher = $_RANK.viewPoint === 'teacher';
    this.myrankBox.visible = !isTeacher;
    const counted = this.counted();
    if (counted) this.counts.show(counted, color.ink);
    this.myrankLabel.words = own < 0 ? '' : own + 1;

    const top = isTeacher ? 0 : OWN + 18;
    const { list } = this;
    const lines = Math.max(1, Math.floor((this.height - top + PITCH - ROW) / PITCH));
    list.set({ scroll: isTeacher ? 'y' : '', y: top, width: this.wide, height: Math.max(0, this.height - top) });
    this.length.height = isTeacher ? order.length * PITCH - PITCH + ROW : 0;
    // Those before and after oneself are who one races.
    const nearOwn = own < lines - 1 ? 0 : Math.min(own - Math.floor(lines / 2), order.length - lines);
    const from = isTeacher ? Math.max(0, Math.floor(list.offset / PITCH)) : nearOwn;
    const shown = order.slice(from, from + lines + (isTeacher ? 2 : 0));
    for (const [id, item] of this.items) {
      if (shown.some((one) => one.id === id)) continue;
      item.destroy();
      this.items.delete(id);
    }
    shown.forEach((one, i) => {
      const y = (isTeacher ? from + i : i) * PITCH;
      let item = this.items.get(one.id);
      if (!item) {
        item = new RankItem(this.wide);
        item.place = from + i;
        item.set({ name: `rank-${one.id}`, y });
        if (isTeacher) {
          item.mouseEnabled = true;
          item.on('click', this, () => this.emit('select', one.id));
        }
        this.items.set(one.id, item);
        list.add(item);
      }
      item.show(one.id === $_USER.id ? { ...one, ...counted } : one, from + i);
      if (item.data.y === y) return;
      item.data.y = y;
      stopTweens(item);
      if (isCalm()) item.y = y;
      else tween(item, { y }, MOVE, 'cubicOut');
    });
    this.cheer();
  }

  /** One rocket at a time: for who has climbed most. */
  private cheer(): void {
    const items = [...this.items.values()];
    const best = items.reduce<RankItem | undefined>((a, b) => (b.climbed > (a?.climbed ?? 0) ? b : a), undefined);
    if (!best) return;
    for (const item of items) if (item !== best) item.calmDown();
    best.climb();
  }
}
