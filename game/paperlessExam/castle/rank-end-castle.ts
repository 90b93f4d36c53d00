import { Box, Drawing, Image, timers, type List } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { waves as allWaves } from '../../../protocol/contest/castle';
import { popIn, Text, Tile, type Words } from '../../ui';
import { gladly, withJoys, type GladRow } from '../../play/contest/own-line';
import { head, headings, lines, minutes, placed, rankList, written, type Column } from '../../play/contest/rank-line';
import { ROW } from '../../play/contest/ranking-view';
import { $_USER } from '../../play/contest/records';
import { figure } from '../../play/contest/player';
import { ResultView } from '../../play/contest/result-view';
import type { FinishedRow } from '../../play/contest/session';

const { color } = tokens;
const CARD = { width: 1240, height: 788 };
const GAP = 9;
const PITCH = ROW.height + GAP;
const HEAD = 168;
const KEEP = { width: 620, height: 470 };
const TRACK = { width: 151, height: 38 };
const HEADING = { y: 112, height: 46 };

const percent = (share = 0) => `${Math.round(share * 1000) / 10}%`;

/** Shows a share as a number, and as a bar relative to the largest share. */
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

const shared = (field: 'damage' | 'control', fill: string): Column<Defender> => ({
  width: TRACK.width + 20,
  build(cell) {
    const box = new ShareBox(fill);
    cell.add(box.set({ name: `${field}Box` }));
    return ({ most, [field]: share }) => box.show(share, most[field]);
  },
});

/** `most`: the largest shares of all players. */
type Defender = GladRow & { most: { damage: number; control: number } };

const number = (heading: Words, name: string, width: number, words: (row: Defender) => Words): Column<Defender> =>
  written({ heading, name, width, words, size: 42, align: 'center' });
const right = number('对题数', 'rightLabel', 136, (row) => row.right);
const wrong = number('错题数', 'wrongLabel', 136, (row) => row.wrong);
const points = number('总分', 'score', 150, (row) => row.score);
const name = (width: number, ...below: Column<Defender>[][]) => ({
  ...lines<Defender>(width, [written({ name: 'nameLabel', size: 34, width, words: (row) => row.name })], ...below),
  heading: '姓名',
});

const looks = {
  /** Columns for what the players' strikes have achieved. */
  contribution: [
    ...[placed, head(70), name(250, [gladly(250, 28, 34)])],
    ...[
      { ...shared('damage', '#F33D19'), heading: '输出' },
      { ...shared('control', '#3279DE'), heading: '控制' },
    ],
    ...[right, wrong, points],
  ],
  /** Columns for the players' answers. */
  answer: [
    ...[placed, head(70), name(210), gladly(246), right, wrong],
    ...[number('用时', 'timeLabel', 136, (row) => minutes(row.usetime)), points],
  ],
} satisfies Record<string, Column<Defender>[]>;

export interface Defence {
  isWon: boolean;
  /** True if a teacher ended the battle while the wall still stood. */
  isCut?: boolean;
  /** Number of waves that were beaten completely. */
  waves: number;
}

export function outcomeOf({ isWon, isCut, waves }: Defence): Words {
  if (isWon) return '守住了！';
  if (isCut) return waves ? { text: '挡住了【-x1-】波！', values: [waves] } : '比赛结束！';
  if (!waves) return '城墙倒了，下次再来！';
  const text = waves >= allWaves.length - 1 ? '差一点点！挡住了【-x1-】波' : '挡住了【-x1-】波！';
  return { text, values: [waves] };
}

/**
 * The result of the castle game: the castle with its best defenders, what their strikes achieved, and their answers.
 */
export class RankEndCastle extends ResultView {
  private readonly title = new Text();
  private readonly note = new Text();
  private readonly keep = new Box();
  private readonly card = new Box();
  /** The list and its headings, for the chosen tab. */
  private readonly table = new Box();
  private pList?: List;
  private readonly tabs: readonly Tile[];
  /** Index of the child's own row, or -1. */
  private own = -1;

  constructor(
    private readonly rows: readonly FinishedRow[],
    private readonly defence: Defence,
  ) {
    super();
    const { isWon, isCut } = defence;
    const note: Words = isWon ? '胜利属于我们！' : isCut ? '' : '下次一定行！加油！';
    this.title.set({ name: 'place', words: outcomeOf(defence), font: 'title', size: 92, x: 188, y: 26, height: 120 });
    this.note.set({ name: 'note', words: note, font: 'title', size: 44, x: 190, y: 146, color: color.rightText });
    this.title.valign = 'middle';
    const tab = { size: 40, width: 230, height: 92 } as const;
    this.tabs = [
      new Tile({ ...tab, name: 'btn_contribution', words: '贡献榜', x: 300, y: 14 }),
      new Tile({ ...tab, name: 'btn_answer', words: '答题榜', x: 546, y: 14 }),
    ];
    this.tabs.forEach((one, i) => one.on('click', this, this.showList, i ? 'answer' : 'contribution'));
    const caption = new Text();
    caption.set({ words: '排行榜', font: 'title', size: 56, x: 36, y: 16, width: 240, height: 84, valign: 'middle' });
    const ground = new Image();
    ground.set({ skin: 'common/card', ...CARD });
    this.card.add(ground, caption, ...this.tabs, this.table).set({ name: 'rankEnd', ...CARD });
    this.build();
    this.add(this.keep, this.card, this.title, this.note);
    this.own = rows.findIndex(({ id }) => id === $_USER.id);
    this.showList('contribution');
    this.on('resize', this, this.lay);
    if (isWon) timers.once(900, this, this.cheer);
  }

  /**
   * Shows one of the two lists. Both are ordered by points, because every right answer is a strike, whatever the role
   * can do.
   */
  private showList(kind: keyof typeof looks): void {
    const { rows, tabs, table } = this;
    tabs.forEach((one, i) => (one.look = (kind === 'answer') === (i === 1) ? 'chosen' : 'paper'));
    const most = {
      damage: Math.max(...rows.map(({ damage = 0 }) => damage)),
      control: Math.max(...rows.map(({ control = 0 }) => control)),
    };
    const look = { columns: looks[kind], width: CARD.width - 40, height: ROW.height, ground: 'striped' } as const;
    const pList = rankList<Defender>(look, ({ id }) => id === $_USER.id);
    pList.set({ name: 'pList', gap: GAP, x: 20, y: HEAD });
    pList.data = withJoys(rows).map((row) => ({ ...row, most }));
    table.destroyChildren();
    table.add(headings(look, 32, HEADING.height).set({ x: 20, y: HEADING.y }), pList);
    this.pList = pList;
    this.lay();
  }

  /** Scrolls down if the child's own row wouldn't be visible. */
  private findOwn(): void {
    const { pList, own } = this;
    const seen = Math.round(pList!.height / PITCH);
    pList!.offset = own >= seen ? Math.min(pList!.reach, (own - seen + 2) * PITCH) : 0;
  }

  /** Builds the castle with its best defenders on the wall. */
  private build(): void {
    const { isWon, isCut } = this.defence;
    const castle = new Image();
    castle.set({ skin: isWon || isCut ? 'castle/keep' : 'castle/keep-lost', ...KEEP });
    this.keep.add(castle).set({ name: 'keep', ...KEEP });
    this.rows.slice(0, 3).forEach((row, i) => {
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
    if (!width) return;
    const isWide = width >= 1800;
    const scale = isWide ? 1 : Math.min(1, (width - 60) / CARD.width);
    const x = width - (isWide ? 40 : 30) - CARD.width * scale;
    const y = isWide ? 32 : 150;
    const height = (852 - y - 20) / scale;
    card.set({ x, y, scale, height });
    card.children[0]!.set({ height });
    // Shows only whole lines.
    this.pList!.height = Math.floor((height - HEAD - 28 + GAP) / PITCH) * PITCH - GAP;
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
