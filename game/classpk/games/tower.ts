import {
  Animation,
  animate,
  Box,
  call,
  Drawing,
  Image,
  inTurn,
  NumberLabel,
  stage,
  timers,
  to,
  together,
  tween,
  wait,
} from '../../../engine';
import { teams } from '../../../art/games/contest';
import { tokens } from '../../../art/tokens';
import type { ContestStep, RoundPlan } from '../../../protocol/contest/events';
import { thousandSeparator } from '../../kit/format';
import { SoundManager } from '../../kit/SoundManager';
import { Avatar } from '../../play/contest/player';
import { $_RANK, ownRow, StudentRankList } from '../../play/contest/records';
import { contest } from '../../play/contest/session';
import { TeamPlate } from '../../play/contest/user-list2';
import { writeCalculation, writeSolved } from '../../question';
import { drawFrame, isCalm, Option, playMark, Text } from '../../ui';
import { ClassGame } from '../game';
import { lastAnswer } from '../heads';
import type { Landing } from '../props';

const { night } = tokens;
/** y of the ground on which the towers stand, and place of the boards with the answers. */
const GROUND = 852;
const ROW = { y: 918, height: 162 };
/** Place of the blackboard. */
const STRIP = { y: 234, high: 151 };
const WIDTH = 250;
/** Width in px that both towers need at their full size. */
const LEAST = 1300;
/** Height in px of a floor for which the whole team was right. */
const FLOOR = 43;
const PLINTH = 18;
const BRICKS = 8;
/** Milliseconds for which the child's own answer is shown. */
const SEEN = { right: 900, wrong: 1500 };

/** One team's tower, with its builder and the bricks for the next floor. Its position is the middle of its foot. */
class Site extends Box {
  private readonly floors = new Box();
  private readonly builder = new Image();
  private readonly bricks = new Box();
  private readonly team;
  private readonly inwards;
  private readonly rest;
  /** y at which the next floor begins. */
  crown = -PLINTH;

  constructor(readonly group: 1 | 2) {
    super();
    this.team = group === 1 ? ('blue' as const) : ('red' as const);
    this.inwards = group === 1 ? 1 : -1;
    this.rest = { x: this.inwards * 215, y: 14 };
    const { inwards, team, builder } = this;
    builder.set({ skin: `classpk/tower-${group === 1 ? 'bear' : 'rabbit'}`, anchorX: 0.5, anchorY: 1, scale: 0.78 });
    const pallet = new Image();
    pallet.set({ skin: 'classpk/tower-pallet', anchorX: 0.5, x: inwards * 395, y: -20 });
    this.bricks.set({ name: `bricks${group}`, x: inwards * 395 - 92, y: -20 });
    for (let i = 0; i < BRICKS; i++) {
      const brick = new Image();
      brick.set({
        skin: `classpk/tower-brick-${team}`,
        x: (i % 4) * 46,
        y: -26 - Math.floor(i / 4) * 25,
        visible: false,
      });
      this.bricks.add(brick);
    }
    const plinth = new Drawing();
    plinth.rect(-WIDTH / 2 - 16, -PLINTH, WIDTH + 32, PLINTH + 4, { fill: '#A99BB8', radius: 6 });
    plinth.rect(-WIDTH / 2 - 16, -PLINTH, WIDTH + 32, 6, { fill: '#CFC4DA', radius: 3 });
    const plate = new TeamPlate(group);
    plate.set({ anchorX: 0.5, y: 6, scale: 0.62 });
    this.add(plinth, this.floors, pallet, this.bricks, builder.set(this.rest), plate);
    const own = ownRow();
    if (own?.group === group) {
      const avatar = new Avatar(66);
      avatar.show(own);
      this.add(avatar.set({ name: 'ownSide', x: -128, y: -1 }));
    }
    this.set({ name: `site${group}`, mouseEnabled: false });
  }

  /** Shows a brick for each player who was right. In a large team a brick stands for several players. */
  showBricks(right: number, size: number): void {
    const count = size > BRICKS ? Math.ceil((right / size) * BRICKS) : right;
    this.bricks.children.forEach((brick, i) => (brick.visible = i < count));
  }

  /** Adds a floor. Its thickness depends on `share`, the part of the team that was right. */
  addFloor(share: number, isNew: boolean): void {
    if (share <= 0) return;
    const high = share * FLOOR;
    const floor = new Drawing();
    const { face, shade, edge, light } = teams[this.team];
    const i = this.floors.children.length;
    floor.rect(0, 0, WIDTH, high, { fill: i % 2 ? shade : face });
    floor.rect(0, high - 4, WIDTH, 4, { fill: edge });
    for (let x = i % 2 ? 25 : 50; x < WIDTH; x += 50) floor.rect(x - 1.5, 0, 3, high, { fill: edge });
    floor.rect(0, 0, WIDTH, 3, { fill: light });
    // Thick floors have lit windows.
    if (high > 26) for (const x of [62, 160]) floor.rect(x, 8, 30, high - 18, { fill: '#FFE28F', radius: 5 });
    this.crown -= high;
    this.floors.add(floor.set({ x: -WIDTH / 2, y: this.crown }));
    if (!isNew || isCalm()) return;
    floor.y = this.crown - 240;
    floor.alpha = 0;
    animate(floor, together(to(floor, { alpha: 1 }, 80), to(floor, { y: this.crown }, 520, 'bounceOut')));
  }

  cheer(times = 2): void {
    const { builder, rest } = this;
    if (isCalm()) return;
    const hops = Array.from({ length: times }, () => [
      to(builder, { y: rest.y - 70 }, 160, 'sineOut' as const),
      to(builder, { y: rest.y }, 160, 'cubicIn' as const),
    ]).flat();
    animate(builder, inTurn(...hops));
  }

  /** Lets the builder scratch its head, because there isn't a single brick. */
  wonder(): void {
    if (isCalm()) return;
    const { builder } = this;
    const lean = (rotation: number, ms: number) => to(builder, { rotation }, ms, 'sineInOut');
    animate(builder, inTurn(lean(-9 * this.inwards, 260), wait(300), lean(7 * this.inwards, 300), lean(0, 260)));
  }

  addRoof(): void {
    const roof = new Image();
    const y = this.crown + 5;
    roof.set({ name: 'roof', skin: `classpk/tower-roof-${this.team}`, anchorX: 0.5, anchorY: 1, scale: 0.88, y });
    this.add(roof);
    if (isCalm()) return;
    roof.y = y - 300;
    tween(roof, { y }, 560, 'bounceOut');
  }
}

/** Two teams build towers. Each question adds a floor, as thick as the part of the team that was right. */
export class Tower extends ClassGame {
  /** Milliseconds in which the owl moves into its new home. */
  override readonly farewell = 1600;
  /** The props are in the sky, between the towers. */
  override readonly propsAt = 398;
  override readonly answersFrom = ROW.y - 10;
  private readonly sites = [new Site(1), new Site(2)] as const;
  private readonly tree = new Image();
  private readonly owl = new Image();
  private readonly partTips = new Box();
  private readonly partTitle = new Text();
  private readonly blackboardBox = new Box();
  private readonly blackboardItem = new Drawing();
  private readonly questionText = new NumberLabel();
  private readonly seal = new Animation();
  private readonly ansBox = new Box();
  private readonly tips = new Box();
  private readonly tipsText = new Text();
  /** Heights of the towers so far, or `undefined` before the room has sent them. */
  private heights?: readonly [number, number];
  private slot = -1;
  private submitLock = true;

  constructor(plan: RoundPlan) {
    super(plan);
    const ground = new Image();
    ground.set({ skin: 'bg/classpk-tower', centerX: 0, bottom: 0, mouseEnabled: false });
    this.tree.set({ skin: 'classpk/tower-tree', anchorX: 0.5, anchorY: 1, centerX: 0, y: GROUND + 4, scale: 0.88 });
    this.owl.set({ name: 'owl', skin: 'classpk/tower-owl', anchorX: 0.5, anchorY: 1 });
    const pill = new Image();
    pill.set({ skin: 'common/pill-paper', width: 220, height: 54 });
    this.partTitle.set({ name: 'partTips', font: 'title', size: 34, width: 180, x: 20, height: 48, align: 'center' });
    this.partTitle.valign = 'middle';
    this.partTips.add(pill, this.partTitle).set({ width: 220, height: 48, y: 166, centerX: 0, mouseEnabled: false });
    this.questionText.set({ name: 'question', fontSize: 112, color: night.text, align: 'center', left: 0, right: 0 });
    this.questionText.set({ y: 8, height: 130 });
    this.seal.set({ source: 'common/right', anchorX: 0.5, anchorY: 0.5, visible: false, scale: 0.7 });
    this.seal.mouseEnabled = false;
    this.blackboardBox.add(this.blackboardItem, this.questionText, this.seal);
    this.blackboardBox.set({ name: 'blackboardBox', left: 0, right: 0, y: STRIP.y, mouseEnabled: false });
    this.ansBox.set({ name: 'ansBox', left: 0, right: 0, ...ROW, mouseThrough: true });
    const paper = new Image();
    paper.set({ skin: 'common/pill-paper', width: 640, height: 92 });
    this.tipsText.set({ name: 'tipsText', font: 'title', size: 44, x: 30, width: 580, height: 84, align: 'center' });
    this.tipsText.valign = 'middle';
    this.tips.add(paper, this.tipsText).set({ width: 640, centerX: 0, y: 952, mouseEnabled: false });
    this.add(ground, this.tree, ...this.sites, this.owl, this.partTips, this.blackboardBox, this.ansBox, this.tips);
    this.hideQuestion();
    this.on('resize', this, this.lay);
    contest.on('rank', this, this.showBricks);
  }

  private lay(): void {
    const { covered } = this;
    const width = stage.width - covered;
    const middle = covered + width / 2;
    const scale = Math.min(1, width / LEAST);
    const far = Math.min(760, width / 2 - 150 * scale, Math.max(550, width * 0.36));
    const [left, right] = this.sites;
    left.set({ x: middle - far, y: GROUND, scale });
    right.set({ x: middle + far, y: GROUND, scale });
    this.tree.set({ centerX: covered / 2, scale: 0.88 * scale });
    if (!this.isFinished) this.owl.set({ x: middle + 78 * scale, y: GROUND - 186 * scale });
    this.resetBlackboard();
    this.layOptions();
  }

  override get landing(): Landing {
    const { width } = stage;
    return {
      board: { x: 0, y: STRIP.y, width, height: STRIP.high },
      vase: { x: width / 2 - 78, y: GROUND - 110 },
    };
  }

  /** Draws the blackboard as a strip across the whole screen. */
  private resetBlackboard(): void {
    const { width } = stage;
    const { high } = STRIP;
    this.blackboardBox.height = high;
    this.blackboardItem.clear();
    drawFrame(this.blackboardItem, {
      x: -60,
      width: width + 120,
      height: high - 8,
      frame: 12,
      radius: 20,
      fill: night.ground,
    });
  }

  // ---- a question

  get question() {
    return this.questions[this.slot];
  }

  private begin(slot: number): void {
    this.slot = slot;
    this.partTitle.words = `${slot + 1} / ${this.questions.length}`;
    this.partTips.visible = true;
  }

  override reopen(slot: number): void {
    this.begin(slot);
    this.questionText.text = writeSolved(this.question!);
    this.seal.visible = false;
    this.blackboardBox.visible = true;
    this.showBricks();
    this.waitForOthers();
  }

  open(first: number): void {
    this.begin(first);
    const { question } = this;
    // A teacher's page shows only the towers.
    if ($_RANK.viewPoint === 'teacher') return;
    this.submitLock = false;
    this.setTipsText('');
    this.seal.visible = false;
    this.questionText.text = question ? writeCalculation(question) : '';
    this.blackboardBox.visible = true;
    this.ansInit(String(question?.o ?? ''));
    this.asks();
  }

  private ansInit(options: string): void {
    this.ansBox.destroyChildren();
    this.ansBox.visible = true;
    for (const ua of options.split(',')) {
      const option = new Option({ words: thousandSeparator(ua), size: 72 });
      option.set({ name: `option-${ua}`, data: { ua }, hitScale: 1.2 });
      option.on('press', this, this.choose, ua);
      this.ansBox.add(option);
    }
    this.layOptions();
  }

  private layOptions(): void {
    const { width, height } = stage;
    const options = this.ansBox.children;
    const size = { width: width / 6.4, height: height / 10.8 };
    const gap = (width - options.length * size.width) / (options.length + 1);
    options.forEach((option, i) =>
      option.set({ ...size, x: i * size.width + (i + 1) * gap, y: (ROW.height - size.height) / 2 }),
    );
  }

  private choose(ua: string): void {
    if (!this.submitLock) this.loopOver(ua);
  }

  /** Called when the question is answered, or with "" when its time has run out. */
  private loopOver(userAns: string): void {
    this.submitLock = true;
    const { question } = this;
    const isRight = this.confirmResult(this.slot, userAns);
    for (const option of this.ansBox.children as Option[]) {
      const { ua } = option.data;
      option.state = ua === question?.a ? 'right' : ua === userAns ? 'wrong' : 'faded';
    }
    if (question) this.questionText.text = writeSolved(question);
    this.showResultIcon(isRight);
    this.showBricks();
    timers.once(isRight ? SEEN.right : SEEN.wrong, this, this.waitForOthers);
  }

  /**
   * Marks a right answer beside the sum. A wrong one is crossed out where it was chosen, because the right result is
   * beside the sum.
   */
  private showResultIcon(isRight: boolean): void {
    playMark(isRight);
    if (!isRight) return;
    const centerX = Math.min(stage.width / 2 - 100, this.questionText.textWidth / 2 + 104);
    this.seal.set({ visible: true, centerX, y: 72 });
    this.seal.play();
  }

  private waitForOthers(): void {
    this.ansBox.visible = false;
    this.setTipsText('等等其他同学…');
  }

  private setTipsText(words: string): void {
    this.tipsText.words = words;
    this.tips.visible = words !== '';
  }

  override timeUp(): void {
    if (!this.submitLock) this.loopOver('');
  }

  close(): void {
    timers.clear(this);
    this.submitLock = true;
    this.hideQuestion();
  }

  private hideQuestion(): void {
    this.blackboardBox.visible = this.partTips.visible = this.ansBox.visible = false;
    this.setTipsText('');
  }

  // ---- the towers

  /** Updates the bricks, but not while the child is still calculating. */
  private showBricks(): void {
    if (!this.submitLock || this.slot < 0) return;
    for (const site of this.sites) {
      const rows = StudentRankList.filter(({ group }) => group === site.group);
      const right = rows.filter(({ lastU }) => lastAnswer(lastU)?.qi === this.slot).length;
      site.showBricks(right, rows.length);
    }
  }

  override tell({ slot, heights }: ContestStep): void {
    if (!heights) return;
    const last = this.heights;
    this.heights = heights;
    if (last) this.checkGroupScore(heights.map((height, i) => height - last[i]!) as [number, number]);
    // Players who come later see the towers as they are.
    else
      this.sites.forEach((site, i) => {
        for (let floor = 0; floor < slot; floor++) site.addFloor(heights[i]! / slot, false);
      });
    if (slot >= this.questions.length) timers.once(last ? 700 : 0, this, this.finish);
  }

  /** Adds the new floors. The team with the larger share cheers, or both if the shares are equal. */
  private checkGroupScore(shares: readonly [number, number]): void {
    const most = Math.max(...shares);
    this.slot = -1;
    this.sites.forEach((site, i) => {
      site.showBricks(0, 1);
      site.addFloor(shares[i]!, true);
    });
    if (most <= 0) return this.sites.forEach((site) => site.wonder());
    SoundManager.playSound('classpk/floor');
    timers.once(420, this, () => this.sites.forEach((site, i) => shares[i]! > most - 0.001 && site.cheer()));
  }

  private isFinished = false;

  /** Puts a roof on the higher tower, and lets the owl move in. */
  private finish(): void {
    if (this.isFinished) return;
    this.isFinished = true;
    const [left, right] = this.heights!;
    const winners = this.sites.filter((_, i) => (i ? right >= left : left >= right));
    for (const site of winners) {
      site.addRoof();
      site.cheer(4);
    }
    SoundManager.playSound('classpk/roof');
    // In a draw the owl takes the nearer tower.
    const home = winners.at(-1)!;
    const [x, y] = [home.x, home.y + home.crown * home.scale - 18];
    const { owl } = this;
    if (isCalm()) return void owl.set({ x, y, scale: 0.66 });
    const over = Math.min(owl.y, y) - 130;
    animate(
      owl,
      wait(500),
      call(() => SoundManager.playSound('calls/owl')),
      together(
        to(owl, { x }, 900, 'sineInOut'),
        inTurn(to(owl, { y: over }, 450, 'sineOut'), to(owl, { y, scale: 0.66 }, 450, 'cubicIn')),
      ),
    );
  }
}
