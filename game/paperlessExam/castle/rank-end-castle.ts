import { Box, Drawing, Image, List, register, timers } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { waves as allWaves } from '../../../protocol/contest/castle';
import { popIn, Text, Tile, type Words } from '../../ui';
import { Avatar } from '../../play/contest/player';
import { joysOf } from '../../play/contest/own-line';
import { Place, ROW } from '../../play/contest/ranking-view';
import { $_USER } from '../../play/contest/records';
import { figure, ResultView } from '../../play/contest/result-view';
import type { FinishedRow } from '../../play/contest/session';

const { color } = tokens;
const CARD = { width: 1240, height: 788 };
const GAP = 9;
const PITCH = ROW.height + GAP;
const HEAD = 168;
const KEEP = { width: 620, height: 470 };
const TRACK = { width: 151, height: 38 };
/** The columns' middles. */
const columns = { name: 250, damage: 468, control: 638, right: 776, wrong: 922, score: 1098 } as const;
const shares = [
  ['damage', '#F33D19'],
  ['control', '#3279DE'],
] as const;

const percent = (share = 0) => `${Math.round(share * 1000) / 10}%`;

/** A share as a bar against the largest one, and in figures. */
class ShareBox extends Box {
  private readonly progress = new Drawing();
  private readonly value = new Text();

  constructor(private readonly fill: string) {
    super();
    const track = new Drawing();
    track.rect(0, 0, TRACK.width, TRACK.height, { fill: '#03193A', radius: 12 });
    this.value.set({ name: 'value', font: 'title', size: 30, color: color.white, width: TRACK.width - 12, height: 38 });
    this.value.set({ align: 'right', valign: 'middle' });
    this.add(track, this.progress, this.value);
    this.set({ y: (ROW.height - TRACK.height) / 2, ...TRACK });
  }

  show(share = 0, most = 1): void {
    const width = Math.round((TRACK.width - 8) * Math.min(1, share / (most || 1)));
    this.progress.clear();
    if (width > 0)
      this.progress.rect(4, 4, width, TRACK.height - 8, { fill: this.fill, radius: Math.min(9, width / 2) });
    this.value.words = percent(share);
  }
}

interface Shown {
  row: FinishedRow;
  place: number;
  /** The largest shares; without them the columns are hidden. */
  most?: { damage: number; control: number };
  joy: Words;
}

/** A defender's line: place, name, damage and control, right and wrong answers, points. */
class RankEndCastleItem extends Box {
  private readonly bg = new Image();
  private readonly place = new Place();
  private readonly avatar = new Avatar(70);
  private readonly nameLabel = new Text();
  private readonly damageBox = new ShareBox(shares[0][1]);
  private readonly controlBox = new ShareBox(shares[1][1]);
  private readonly rightLabel = new Text();
  private readonly wrongLabel = new Text();
  private readonly score = new Text();
  /** A good word, for oneself. */
  private readonly joy = new Text();

  constructor() {
    super();
    const line = { font: 'title', height: ROW.height, valign: 'middle', color: color.ink } as const;
    const { place, avatar, nameLabel, damageBox, controlBox, rightLabel, wrongLabel, score } = this;
    place.x = 14;
    avatar.set({ x: 96, y: 8 });
    nameLabel.set({ ...line, name: 'nameLabel', size: 36, x: 178, width: 200 });
    this.joy.set({ ...line, name: 'ownJoy', size: 28, x: 178, y: 44, width: 200, height: 36, color: '#35600F' });
    damageBox.set({ name: 'damageBox', x: columns.damage - TRACK.width / 2 });
    controlBox.set({ name: 'controlBox', x: columns.control - TRACK.width / 2 });
    rightLabel.set({ ...line, name: 'rightLabel', size: 38, x: columns.right - 40, width: 80, align: 'center' });
    wrongLabel.set({ ...line, name: 'wrongLabel', size: 38, x: columns.wrong - 40, width: 80, align: 'center' });
    score.set({ ...line, name: 'score', size: 48, x: columns.score - 70, width: 140, align: 'center' });
    this.add(this.bg, place, avatar, nameLabel, damageBox, controlBox, rightLabel, wrongLabel, score, this.joy);
    this.set({ width: CARD.width - 40, height: ROW.height });
  }

  show({ row, place, most, joy }: Shown): void {
    const isOwn = row.id === $_USER.id;
    this.bg.set({ skin: isOwn ? 'contest/row-paper-own' : 'contest/row-paper' });
    this.bg.set({ width: CARD.width - 40, height: ROW.height, visible: isOwn || place % 2 === 0 });
    this.place.show(place);
    this.avatar.show(row);
    this.nameLabel.set({ words: row.name, width: most ? 200 : 520, height: isOwn ? 52 : ROW.height });
    this.joy.set({ words: joy, width: most ? 200 : 520, visible: isOwn });
    this.damageBox.visible = this.controlBox.visible = !!most;
    this.damageBox.show(row.damage, most?.damage);
    this.controlBox.show(row.control, most?.control);
    this.rightLabel.words = row.right;
    this.wrongLabel.words = row.wrong;
    this.score.words = row.score;
  }
}
register('contest.RankEndCastleItem', RankEndCastleItem);

export interface Defence {
  isWon: boolean;
  /** Waves of which nothing is left. */
  waves: number;
}

export function outcomeOf({ isWon, waves }: Defence): Words {
  if (isWon) return '守住了！';
  if (!waves) return '城墙倒了，下次再来！';
  const text = waves >= allWaves.length - 1 ? '差一点点！挡住了【-x1-】波' : '挡住了【-x1-】波！';
  return { text, values: [waves] };
}

/** How the defence ended: the castle with its best defenders, who struck hardest and who answered best. */
export class RankEndCastle extends ResultView {
  private readonly title = new Text();
  private readonly note = new Text();
  private readonly keep = new Box();
  private readonly card = new Box();
  private readonly pList = new List();
  private readonly contributionLabel = new Box();
  private readonly tabs: readonly Tile[];
  private readonly headings: Text[];
  /** The own row of the list. */
  private own = -1;

  constructor(
    private readonly rows: readonly FinishedRow[],
    private readonly defence: Defence,
  ) {
    super();
    const { isWon } = defence;
    const note: Words = isWon ? '胜利属于我们！' : '下次一定行！加油！';
    this.title.set({ name: 'place', words: outcomeOf(defence), font: 'title', size: 92, x: 188, y: 26, height: 120 });
    this.note.set({ name: 'note', words: note, font: 'title', size: 44, x: 190, y: 146, color: color.rightText });
    this.title.valign = 'middle';
    const tab = { size: 40, width: 230, height: 92 } as const;
    this.tabs = [
      new Tile({ ...tab, name: 'btn_contribution', words: '贡献榜', x: 300, y: 14 }),
      new Tile({ ...tab, name: 'btn_answer', words: '答题榜', x: 546, y: 14 }),
    ];
    this.tabs.forEach((one, i) => one.on('click', this, this.showList, i === 0));
    const caption = new Text();
    caption.set({ words: '排行榜', font: 'title', size: 56, x: 36, y: 16, width: 240, height: 84, valign: 'middle' });
    this.headings = (
      [
        ['姓名', columns.name],
        ['输出', columns.damage],
        ['控制', columns.control],
        ['对题数', columns.right],
        ['错题数', columns.wrong],
        ['总分', columns.score],
      ] as const
    ).map(([words, middle]) => {
      const heading = new Text();
      heading.set({ words, font: 'title', size: 32, color: color.inkSoft, align: 'center', valign: 'middle' });
      const width = middle === columns.score ? 176 : 124;
      return heading.set({ x: 20 + middle - width / 2, y: 112, width, height: 46 });
    });
    this.contributionLabel.add(...this.headings);
    const ground = new Image();
    ground.set({ skin: 'common/card', ...CARD });
    this.pList.set({ name: 'pList', render: { type: 'contest.RankEndCastleItem' }, gap: GAP, x: 20, y: HEAD });
    this.pList.width = CARD.width - 40;
    this.card.add(ground, caption, ...this.tabs, this.contributionLabel, this.pList).set({ name: 'rankEnd', ...CARD });
    this.build();
    this.add(this.keep, this.card, this.title, this.note);
    this.showList(true);
    this.on('resize', this, this.lay);
    if (isWon) timers.once(900, this, this.cheer);
  }

  /** The best defenders by both shares, or the best answers. */
  private showList(byShares: boolean): void {
    const { rows, tabs, headings } = this;
    tabs.forEach((one, i) => (one.look = byShares === (i === 0) ? 'chosen' : 'paper'));
    headings[1]!.visible = headings[2]!.visible = byShares;
    const most = {
      damage: Math.max(...rows.map(({ damage = 0 }) => damage)),
      control: Math.max(...rows.map(({ control = 0 }) => control)),
    };
    const shown = byShares ? this.defenders : rows;
    const joys = joysOf(shown);
    this.pList.renderItem = (cell, i) =>
      (cell as RankEndCastleItem).show({
        row: shown[i]!,
        place: i,
        most: byShares ? most : undefined,
        joy: joys[i]!.words,
      });
    this.pList.data = shown;
    this.own = shown.findIndex(({ id }) => id === $_USER.id);
    this.findOwn();
  }

  /** Who is far down finds oneself at once. */
  private findOwn(): void {
    const seen = Math.round(this.pList.height / PITCH);
    this.pList.offset = this.own >= seen ? Math.min(this.pList.reach, (this.own - seen + 2) * PITCH) : 0;
  }

  private get defenders(): FinishedRow[] {
    const sum = ({ damage = 0, control = 0 }: FinishedRow) => damage + control;
    return [...this.rows].sort((a, b) => sum(b) - sum(a));
  }

  /** The castle: its best defenders on the wall, and before it who gave up or got in. */
  private build(): void {
    const { isWon } = this.defence;
    const castle = new Image();
    castle.set({ skin: isWon ? 'castle/keep' : 'castle/keep-lost', ...KEEP });
    this.keep.add(castle).set({ name: 'keep', ...KEEP });
    this.defenders.slice(0, 3).forEach((row, i) => {
      const player = figure(row, i);
      player.set({ x: KEEP.width / 2 + [0, -126, 126][i]!, y: 246, scale: i ? 0.74 : 0.9 });
      this.keep.insert(player, 0);
      popIn(player, 500 - 120 * i);
    });
  }

  private cheer(): void {
    this.celebrate(this.keep.x + (KEEP.width * this.keep.scale) / 2, 420);
  }

  private lay(): void {
    const { width, title, note, card, keep } = this;
    const isWide = width >= 1800;
    const scale = isWide ? 1 : Math.min(1, (width - 60) / CARD.width);
    const x = width - (isWide ? 40 : 30) - CARD.width * scale;
    const y = isWide ? 32 : 150;
    const height = (852 - y - 20) / scale;
    card.set({ x, y, scale, height });
    card.children[0]!.set({ height });
    // No line is cut.
    this.pList.height = Math.floor((height - HEAD - 28 + GAP) / PITCH) * PITCH - GAP;
    this.findOwn();
    keep.visible = isWide;
    note.visible = isWide;
    const room = isWide ? x - 190 - 20 : width - 190 - 60;
    title.set({ width: room, size: isWide ? 84 : 72 });
    note.set({ width: room, height: 60 });
    const free = Math.min(1.2, (x - 30) / KEEP.width);
    keep.set({ scale: free, x: (x - KEEP.width * free) / 2, y: 858 - KEEP.height * free });
  }
}
