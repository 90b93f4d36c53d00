import {
  animate,
  Box,
  call,
  Drawing,
  Image,
  nth,
  ProgressBar,
  stage,
  timers,
  to,
  wait,
  type Picture,
  type Point,
} from '../../../engine';
import { tokens } from '../../../art/tokens';
import type { ContestStep, RoundPlan } from '../../../protocol/contest/events';
import { SoundManager } from '../../kit/SoundManager';
import { serverClock } from '../../play/contest/clock';
import { Podium } from '../../play/contest/podium';
import { playersRanked } from '../../play/contest/rank';
import { StudentRankList } from '../../play/contest/records';
import { RoundCache } from '../../play/contest/round-cache';
import { contest } from '../../play/contest/session';
import { LESSON, LinkBoard } from '../../play/link/board';
import type { LinkCard } from '../../play/link/card';
import { boardOf } from '../../play/link/rules';
import { drawFrame, fitMiddle, isCalm, narrowScale, Pill, playMark, popIn, showFirstMove } from '../../ui';
import { BLIND, ClassGame, TOP } from '../game';
import { isWall, rankRoom } from '../place';

const TICK = 300;
/** Number of steps in a level's time bar. */
const TICKS = 60;
const LEVELS = 10;
const LOOK = {
  plain: 'classpk/tag',
  chosen: 'classpk/tag-chosen',
  right: 'classpk/tag-right',
  wrong: 'classpk/tag-wrong',
  redUnit: true,
} as const;
const STRING = '#F4523F';
/** Milliseconds for which the string links two tags before they become a bead. */
const TIED = 300;
const FLIGHT = 420;
const NECKLACE = 500;
const FRAME = 34;
const SIDE = { width: 360, height: 880 };
const MASCOT = { x: 0, y: 560 };
/** The string that waits for beads, between its pins. */
const LINE = { x: 40, y: 214, width: 280, deep: 130 };
/** Number of beads on a full string, for one child and for a whole class. */
const BEADS = 6;
const WALL = 10;
const columnsOf = (level: number): number => (level < 7 ? 4 : 5);
const rowsOf = (level: number): number => (level < 4 ? 3 : 4);
/** Returns the number of pairs on a board. */
const sizeOf = (level: number): number => (columnsOf(level) * rowsOf(level)) / 2;
const beadColors = ['red', 'gold', 'green'] as const;

/** Returns a point of the hanging string. `share`: from 0 to 1. */
const onString = (share: number): Point => ({
  x: LINE.x + LINE.width * share,
  y: LINE.y + 4 * LINE.deep * share * (1 - share),
});

/** Stores the board with its first slot, so that a reload brings it back. */
const cache = new RoundCache<{ QuesNum: readonly number[]; Current: number; Level: number }>('linkCache', [
  'QuesNum',
  'Current',
  'Level',
]);

/**
 * Numbers and their beads are on tags, and players link them by a string. Each pair becomes a bead on a long string,
 * which stays from board to board. A full string becomes a necklace for the mascot.
 */
export class Link extends ClassGame {
  level = 0;
  countWrong = 0;
  /** The slot of the board's first question. */
  current = 0;
  activeQuestionNumList: readonly number[] = [];
  readonly progressBar = new ProgressBar();
  private end = 0;
  /** Server time at which the first level began. */
  private from = 0;
  private board?: LinkBoard;
  /** Slots of the board's questions. */
  private slots: readonly number[] = [];
  private readonly tray = new Box();
  private readonly frame = new Drawing();
  private readonly side = new Box();
  private readonly levelLabel = new Pill();
  private readonly beads = new Box();
  private readonly mascot = new Image();
  private readonly necklaces = new Box();
  private made = 0;
  private readonly podium = new Podium();
  private readonly hint = new Pill('先数一数珠子，再连线');

  constructor(plan: RoundPlan) {
    super(plan);
    const { side, progressBar, levelLabel, beads, mascot, necklaces } = this;
    const land = new Image().set({ skin: 'bg/craft', centerX: 0, bottom: 0, mouseEnabled: false });
    progressBar.set({ name: 'progressBar', y: 112, width: SIDE.width, height: 30, color: tokens.color.gold });
    progressBar.visible = false;
    levelLabel.set({ name: 'level', anchorX: 0.5, x: SIDE.width / 2 });
    const string = new Drawing();
    const points = Array.from({ length: 21 }, (_, i) => onString(i / 20)).flatMap(({ x, y }) => [x, y]);
    string.poly(points, { open: true, line: STRING, lineWidth: 7 });
    const pins = [0, 1].map((share) => {
      const { x, y } = onString(share);
      return new Image().set({ skin: 'classpk/pin', x: x - 22, y: y - 22 });
    });
    mascot.set({ name: 'mascot', skin: 'common/mascot-happy', ...MASCOT });
    side.set({ ...SIDE, mouseEnabled: false });
    side.add(progressBar, levelLabel, string, ...pins, mascot, necklaces, beads);
    this.tray.add(this.frame);
    this.hint.set({ name: 'hint', centerX: 0, bottom: 8, scale: 0.8, visible: false });
    this.add(land, this.podium, this.tray, side, this.hint);
    if (isWall()) contest.on('rank', this, this.watch);
    stage.on('resize', this, this.lay);
    this.lay();
  }

  override get leavesRoom(): boolean {
    return true;
  }

  private lay(): void {
    const { tray, side } = this;
    const { width, height } = stage;
    const scale = Math.min(narrowScale(), (height - TOP - 20) / SIDE.height);
    const edge = width > 2100 ? 90 : 40;
    side.set({ scale, x: width - edge - SIDE.width * scale, y: TOP + 10 });
    if (isWall()) {
      const room = { x: rankRoom(), width: side.x - rankRoom() - 30 };
      const size = Math.min(1, room.width / this.podium.width, (height - TOP - 60) / this.podium.height);
      const x = room.x + (room.width - this.podium.width * size) / 2;
      this.podium.set({ scale: size, x, y: height - 24 - this.podium.height * size });
    }
    if (tray.width) fitMiddle(tray, { width: side.x - 20, height }, { top: TOP + 4, bottom: 30, side: 30, most: 1.25 });
  }

  override tell({ from }: ContestStep): void {
    this.from = from;
  }

  open(first: number, end: number): void {
    this.end = end;
    if (isWall()) {
      this.progressBar.visible = true;
      this.showLevel(this.now.level);
      this.watch();
      return timers.loop(TICK, this, this.onTimerLoop);
    }
    const { level } = this.now;
    // Players who come late begin where the slowest are, who have had one board in each level.
    let last = first;
    for (let past = 1; past < level; past++) last += sizeOf(past);
    for (const slot of this.marks.keys()) last = Math.max(last, slot + 1);
    const kept = cache.kept();
    // A stored board only counts if its level isn't over.
    const cached = kept?.Level === level ? kept : undefined;
    this.current = cached?.Current ?? last;
    this.showBeads();
    this.progressBar.visible = true;
    this.showLevel(level);
    this.layOut(cached?.QuesNum);
    timers.loop(TICK, this, this.onTimerLoop);
  }

  close(): void {
    const { board } = this;
    timers.clear(this);
    if (!board) return;
    // After a mistake, a timer would open the board again.
    timers.clear(board);
    board.letGo();
    board.isLocked = true;
  }

  // ---- levels

  /**
   * The current level, and the share of its time that is left. Both follow the server's clock, which is the same for
   * everybody.
   */
  private get now(): { level: number; left: number } {
    const ticks = Math.max(0, Math.floor((serverClock.getDateTimeCurrent() - this.from) / TICK));
    const level = Math.floor(ticks / TICKS) + 1;
    return level > LEVELS ? { level: LEVELS, left: 0 } : { level, left: 1 - (ticks % TICKS) / TICKS };
  }

  private onTimerLoop(): void {
    const { level, left } = this.now;
    this.progressBar.value = left;
    if (level > this.level) this.promoteLevelNext(level);
    else if (!left) this.close();
  }

  private showLevel(level: number): void {
    this.level = level;
    this.levelLabel.words = `${level} / ${LEVELS}`;
    this.progressBar.value = this.now.left;
  }

  private promoteLevelNext(level: number): void {
    this.showLevel(level);
    SoundManager.playSound('common/switch');
    if (!isWall()) this.nextBoard();
  }

  /** On a teacher's page, the whole class fills one string beside the podium. */
  private watch(): void {
    this.podium.show(playersRanked());
    const made = Math.floor(this.linked / this.full);
    if (made > this.made) {
      this.made = made - 1;
      this.wear();
    }
    this.thread();
  }

  /** Number of beads that make a necklace. */
  private get full(): number {
    return isWall() ? WALL : BEADS;
  }

  /** Number of pairs linked so far, by the child or on a teacher's page by the class. */
  private get linked(): number {
    return isWall() ? StudentRankList.reduce((sum, row) => sum + row.right, 0) : this.marks.size;
  }

  private thread(): void {
    const { beads } = this;
    while (beads.children.length < this.linked % this.full) this.addBead(beads.children.length + 1);
  }

  /** Restores string and necklaces after a reload. */
  private showBeads(): void {
    this.made = Math.floor(this.linked / this.full);
    for (let i = Math.max(0, this.made - 3); i < this.made; i++) this.putOn(i % 3);
    this.thread();
  }

  override wordsOf(slot: number): string {
    return this.questions[slot]!.q;
  }

  // ---- boards

  get xNum(): number {
    return columnsOf(this.level);
  }
  get yNum(): number {
    return rowsOf(this.level);
  }

  /** Returns the slots for a board of this level. There may be fewer when the questions run out. */
  private take(): number[] {
    const count = Math.max(0, Math.min(sizeOf(this.level), this.end - this.current));
    return Array.from({ length: count }, (_, i) => this.current + i);
  }

  private numberAt = (slot: number): number => Number(this.questions[slot]!.q);

  /** Returns the numbers on the board. Each is there twice, as digits and as beads. */
  getQuestion(cached: readonly number[] = []): readonly number[] {
    const numbers = cached.length ? cached : boardOf(this.slots.map(this.numberAt));
    this.activeQuestionNumList = numbers;
    cache.keep({ QuesNum: numbers, Current: this.current, Level: this.level });
    return numbers;
  }

  private nextBoard(): void {
    this.current += this.slots.length;
    this.layOut();
  }

  private layOut(cached?: readonly number[]): void {
    const { tray, frame } = this;
    timers.clear(this, this.nextBoard);
    this.board?.destroy();
    this.board = undefined;
    const slots = this.take();
    this.slots = slots;
    if (!slots.length) return void this.emit('done');
    // The page was reloaded while the last pair was on its way to the string.
    if (slots.every((slot) => this.marks.has(slot))) return this.nextBoard();
    const board = new LinkBoard(this.getQuestion(cached), this.xNum, LOOK, STRING);
    board.on('pair', this, this.link).on('wrong', this, this.miss);
    this.board = board;
    // A child may still be linking the cards of the last level.
    board.renew();
    const [width, height] = [board.width + 2 * FRAME + 24, board.height + 2 * FRAME + 24];
    frame.clear();
    drawFrame(frame, { width, height, frame: FRAME, radius: 56, fill: '#8C5A35' });
    tray.set({ width, height: height + 16 });
    tray.add(board.set({ x: FRAME + 12, y: FRAME + 12 }));
    this.lay();
    // After a reload, removes the pairs that have been linked already.
    for (const slot of slots.filter((one) => this.marks.has(one)))
      for (const sign of [1, -1]) board.find(sign * this.numberAt(slot))?.destroy();
    board.cards.forEach((card, i) => popIn(card, i * 25));
    this.asks();
    const [first] = board.cards;
    if (first) showFirstMove([first, board.find(-first.number)!]);
  }

  // ---- answers

  private link(from: LinkCard, target: LinkCard): void {
    const number = Math.abs(from.number);
    const slot = this.slots.find((one) => !this.marks.has(one) && this.numberAt(one) === number);
    if (slot === undefined) return;
    this.confirmResult(slot, String(-number));
    this.isBlind(true);
    this.asks();
    playMark(true);
    this.board!.tie(from, target, TIED);
    const count = ((this.linked - 1) % this.full) + 1;
    const { x, y } = this.placeOf(count);
    for (const card of [from, target]) this.carry(card, this.side.toStage(x, y));
    const isLast = this.slots.every((one) => this.marks.has(one));
    // The bead arrives even if the next board has come meanwhile.
    timers.once(TIED + FLIGHT, this.beads, () => {
      this.addBead(count);
      if (count === this.full) this.wear();
    });
    if (isLast) timers.once(TIED + FLIGHT + NECKLACE, this, this.nextBoard);
  }

  /** Returns the place of the nth bead on the string. */
  private placeOf(n: number): Point {
    return onString(n / (this.full + 1));
  }

  private carry(card: LinkCard, place: Point): void {
    const board = this.board!;
    card.state = 'right';
    card.mouseEnabled = false;
    board.add(card);
    animate(
      card,
      wait(TIED),
      to(card, { ...board.fromStage(place.x, place.y), scale: 0.16 }, FLIGHT, 'sineInOut'),
      call(() => card.destroy()),
    );
  }

  private addBead(n: number): void {
    const skin: Picture = `common/bead-small-${beadColors[this.made % 3]!}`;
    const bead = new Image().set({ skin, anchorX: 0.5, anchorY: 0.5, ...this.placeOf(n) });
    this.beads.add(bead);
    popIn(bead);
  }

  private miss(): void {
    const board = this.board!;
    this.countWrong++;
    playMark(false);
    board.isLocked = true;
    this.mascot.skin = 'common/mascot-think';
    const isBlind = this.isBlind(false);
    if (isBlind) timers.once(LESSON, board, () => this.rest(board));
    timers.once(isBlind ? BLIND : LESSON, board, () => {
      board.isLocked = false;
      board.alpha = 1;
      this.hint.visible = false;
      this.mascot.skin = 'common/mascot-happy';
    });
  }

  /** Dims the board and shows a hint, so that the child has time to read what belongs together. */
  private rest(board: LinkBoard): void {
    board.alpha = 0.6;
    this.hint.visible = true;
  }

  /** Puts a necklace on the mascot, which wears one of each colour. */
  private putOn(index: number): Image {
    const { necklaces } = this;
    const name = `necklace${index}`;
    necklaces.child(name)?.destroy();
    const necklace = new Image();
    necklace.set({ name, skin: nth('classpk/necklace', index), x: MASCOT.x + 28, y: MASCOT.y + 128 });
    necklaces.add(necklace);
    return necklace;
  }

  /** Turns the full string into a necklace, and the mascot puts it on. */
  private wear(): void {
    const { mascot, beads } = this;
    mascot.skin = 'common/mascot-cheer';
    SoundManager.playSound('common/star-2');
    beads.destroyChildren();
    const necklace = this.putOn(this.made++ % 3);
    const { x, y } = necklace;
    necklace.set({ x: 30, y: LINE.y - 20 });
    animate(necklace, to(necklace, { x, y }, isCalm() ? 0 : 420, 'cubicIn'));
    timers.once(NECKLACE + 500, mascot, () => (mascot.skin = 'common/mascot-happy'));
  }
}
