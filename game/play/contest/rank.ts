import { Box, clock, Image, Panel, stopTweens, timers, tween } from '../../../engine';
import { tokens } from '../../../art/tokens';
import type { StudentRankRow } from '../../../protocol/contest/events';
import { ranked } from '../../../protocol/contest/order';
import { isCalm } from '../../ui';
import { counts, head, lay, lines, RankLine, signed, space, teamStripe, written, type Column } from './rank-line';
import { $_RANK, $_USER, ownRow, StudentRankList } from './records';

const { color } = tokens;
const OWN = 72;
const ROW = 88;
const PITCH = 98;
/** Where so many pixels are free for each, players stand side by side. */
const COLUMN = 340;
const GAP = 12;
const MOVE = 400;
/** So long after a touch a child's list goes back to the own place. */
const LOOK = 8000;
/** A rocket shows for so long after somebody has climbed. */
const CLIMBED = 5000;

const isNarrow = (wide: number) => wide < 340;

/** Stripe, place, head, and the name over right and wrong answers and points. */
function columnsFor(wide: number): Column<StudentRankRow>[] {
  const [place, size, count, sign] = isNarrow(wide) ? [42, 48, 62, 22] : [46, 66, 72, 26];
  const rest = wide - teamStripe.width - place - size - 12;
  return [
    teamStripe,
    written({ name: 'rank', size: 34, width: place, align: 'center', words: (_, line) => line.place + 1 }),
    head(size, true),
    lines<StudentRankRow>(
      rest,
      [written({ name: 'nameLabel', size: 32, width: rest, words: ({ name }) => name })],
      [
        ...counts(count, 28, sign),
        // In teams the sum counts.
        written({
          ...{ name: 'score', size: 30, align: 'right', width: rest - 2 * count - 6 },
          words: ({ group, score }) => (group ? '' : score),
        }),
      ],
    ),
  ];
}

/** One player of the live ranking. */
class RankItem extends RankLine<StudentRankRow> {
  place = 0;
  /** By how many places, just now. */
  climbed = 0;
  private readonly joy = new Image();

  constructor(wide: number) {
    super();
    this.look = { columns: columnsFor(wide), width: wide, height: ROW, ground: 'night' };
    this.add(
      this.joy.set({
        skin: 'contest/rocket',
        x: isNarrow(wide) ? 72 : 98,
        y: 46,
        width: 36,
        height: 36,
        visible: false,
      }),
    );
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

/** The own place, and the own answers. */
function ownColumns(wide: number): Column<Answers>[] {
  const myrankLabel = { name: 'myrankLabel', size: 44, width: 48 } as const;
  const words = (_: Answers, { place }: { place: number }) => (place < 0 ? '' : place + 1);
  // Where there is little room, the cup says the same.
  const myrankText = isNarrow(wide)
    ? [space(22), signed({ ...myrankLabel, width: 118, sign: 56, skin: () => 'common/trophy', words })]
    : [space(14), written({ size: 28, width: 146, words: () => '我的排名：' }), written({ ...myrankLabel, words })];
  return [...myrankText, ...counts(70, 28, 24)];
}

/** Everybody in their order; who has played stays in it without a line. */
export const playersRanked = (): StudentRankRow[] =>
  ranked(StudentRankList.filter(({ ready, robot, right, wrong }) => ready || robot || right + wrong));

/** Whom a teacher follows; 0: nobody. */
export const watched = { selectedStudentId: 0 };

/**
 * The live ranking at the left edge: the own line, and the players in their order, who can all be scrolled to. A child's
 * begins at the own place, and stays with it. `isStill`: nothing moves by itself while a number is flashed.
 * Emits 'select' (user id) for a teacher.
 */
export class RankPanel extends Box {
  isStill: () => boolean = () => false;
  /** The own right and wrong answers: the page may know more than the room. */
  counted: () => Pick<StudentRankRow, 'right' | 'wrong'> | undefined = ownRow;
  private readonly myrankBox = new Box();
  private showOwn: ReturnType<typeof lay<Answers>> = () => {};
  private readonly list = new Panel();
  /** As long as all lines together; only those that can be seen exist. */
  private readonly length = new Box();
  private readonly items = new Map<number, RankItem>();
  /** Width of a line. */
  private wide = 0;
  private columns = 1;
  /** Where the list shows the own place; -1: a finger may have moved it. */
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
    myrankBox.add(ground.set({ skin: 'common/pill-paper', width, height: OWN + 8 }));
    this.showOwn = lay(myrankBox, ownColumns(width), { height: OWN });
    for (const item of this.items.values()) item.destroy();
    this.items.clear();
    this.show();
  }

  private lookAround(): void {
    this.home = -1;
    this.touched = clock.now();
  }

  /** Shows the ranking as it is now. */
  updateRank(): void {
    if (!this.isStill()) this.show();
  }

  private show(): void {
    if (this.destroyed || !this.wide) return;
    const order = playersRanked();
    const own = order.findIndex(({ id }) => id === $_USER.id);
    const isTeacher = $_RANK.viewPoint === 'teacher';
    this.myrankBox.visible = !isTeacher;
    const counted = this.counted();
    if (counted) this.showOwn(counted, { place: own, ink: color.ink });

    const top = isTeacher ? 0 : OWN + 18;
    const { list, columns } = this;
    const lines = columns * Math.max(1, Math.floor((this.height - top + PITCH - ROW) / PITCH));
    list.set({ y: top, width: this.width, height: Math.max(0, this.height - top) });
    this.length.height = Math.ceil(order.length / columns) * PITCH - PITCH + ROW;
    if (!isTeacher && clock.now() - this.touched >= LOOK)
      this.goHome(own < lines - 1 ? 0 : own - Math.floor(lines / 2));
    const from = Math.max(0, Math.floor(list.offset / PITCH)) * columns;
    const shown = order.slice(from, from + lines + 2 * columns);
    for (const [id, item] of this.items) {
      if (shown.some((one) => one.id === id)) continue;
      item.destroy();
      this.items.delete(id);
    }
    shown.forEach((one, i) => {
      const at = from + i;
      const x = (at % columns) * (this.wide + GAP);
      const y = Math.floor(at / columns) * PITCH;
      let item = this.items.get(one.id);
      if (!item) {
        item = new RankItem(this.wide);
        item.place = from + i;
        item.set({ name: `rank-${one.id}`, x, y });
        if (isTeacher) {
          item.mouseEnabled = true;
          item.on('click', this, () => this.emit('select', one.id));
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

  /** Those before and after oneself are who one races. The list moves as its lines do: the own one stays where it is. */
  private goHome(first: number): void {
    const home = Math.min(this.list.reach, first * PITCH);
    if (home === this.home) return;
    this.home = home;
    this.list.scrollTo(home, isCalm() ? 0 : MOVE);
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
