import {
  animate,
  Box,
  call,
  clock,
  Drawing,
  Image,
  inTurn,
  nth,
  pick,
  ProgressBar,
  randomInt,
  timers,
  to,
  together,
  type Point,
} from '../../../engine';
import { tokens } from '../../../art/tokens';
import { SoundManager } from '../../kit/SoundManager';
import { RoundView, type Room } from '../../play/thinking/round';
import { fitMiddle, Option, playMark, popIn, showFirstMove, Text } from '../../ui';
import { Cookie } from './cookie';
import { CHOICE, GOAL, levels, type SnakeMode } from './levels';
import { deal, written, type Tray } from './rules';

const { color } = tokens;
const FIELD = { width: 1580, height: 860 };
const TRAY = { width: 1120, height: 800 };
/** Position of the baking paper in the tray. */
const PAPER = { x: 42, y: 40, width: 1036, height: 710 };
const SIDE = { x: 1160, width: 420 };
const HOP = 260;
/**
 * Milliseconds before the first cookie. They are longer at the beginning of a round, because there is a tip to read.
 */
const READY = { first: 2200, later: 900 };
const HINT = 3000;
const CHEER = 1500;
/** Milliseconds for which taps are ignored after an answer, so that a double tap doesn't skip the explanation. */
const LOOK = 700;
const loadTips = ['边走边算，别等到最后。', '咬过的饼干就没有数字啦。'];
/** A tip for levels with addition and subtraction. */
const SIGNS = '先看清：是加还是减？';

type Belly = 0 | 1 | 2 | 3 | 4;

export class CookieRound extends RoundView<SnakeMode> {
  /** The current question. */
  tray?: Tray;
  private readonly settings = levels[this.start.choice.mode][this.level - 1]!;
  private readonly field = new Box();
  private readonly board = new Box();
  private readonly sprite = new Image();
  private readonly flag = new Image();
  private readonly flags = new Box();
  private readonly note = new Box();
  private readonly tipLabel = new Text();
  private readonly progressBar = new ProgressBar();
  private cookies: Cookie[] = [];
  private options: Option[] = [];
  private phase: 'walk' | 'ask' | 'explain' | 'cheer' = 'walk';
  private judgedAt = 0;

  protected rules() {
    return { hearts: 3 };
  }

  protected counts() {
    return this.round.result;
  }

  protected override missing() {
    return { text: '还差【-x1-】题', values: [GOAL - this.round.right] };
  }

  protected override topBar() {
    return { ...super.topBar(), middle: this.flags };
  }

  /** Leaving needs no confirmation before the first right answer. */
  override get isUnderWay(): boolean {
    return this.round.right > 0 && !this.round.isOver;
  }

  /** The explanation is shown completely, even after the last mistake. */
  override lastLook(isWon: boolean): number {
    return isWon ? CHEER + 300 : this.lesson;
  }

  private get lesson(): number {
    return 2000 + 300 * this.settings.cookies;
  }

  private get belly(): Belly {
    return Math.min(4, this.round.right) as Belly;
  }

  protected begin(): void {
    const { field, board, sprite, flag, flags, note, tipLabel, progressBar } = this;
    flags.set({ name: 'flags', height: 100, mouseEnabled: false });
    flags.add(...Array.from({ length: GOAL }, () => new Image().set({ skin: 'snake/flag-off', scale: 0.56, y: 2 })));
    flags.on('resize', this, this.layFlags);
    const tray = new Image().set({ skin: 'snake/tray' });
    const plate = new Image().set({ skin: 'common/plate-paper-normal', width: TRAY.width - 120, height: 104 });
    tipLabel.set({ name: 'tipLabel', font: 'title', size: 52, align: 'center', valign: 'middle' });
    tipLabel.set({ x: 30, width: plate.width - 60, height: 92 });
    note
      .set({ x: 60, y: FIELD.height - 104, width: plate.width, height: 104, mouseEnabled: false })
      .add(plate, tipLabel);
    board.set({ ...PAPER, mouseEnabled: false });
    sprite.set({ name: 'sprite', anchorX: 0.5, anchorY: 0.55, zOrder: 5 });
    flag.set({ name: 'flag', skin: 'snake/flag', anchorX: 0.2, anchorY: 0.92, zOrder: 4 });
    progressBar.set({ name: 'progressBar', x: SIDE.x, y: 14, width: SIDE.width, height: 32, color: color.gold });
    this.options = [0, 1, 2, 3].map((i) => {
      const option = new Option({ name: `option${i}`, size: 100, width: SIDE.width, height: 168 });
      return option.set({ x: SIDE.x, y: 66 + i * 188 }).on('click', this, this.choose, i);
    });
    field.set(FIELD).add(tray, board, note, progressBar, ...this.options);
    this.add(field);
    this.on('press', this, this.skip);
    this.next();
    this.say(pick(this.settings.hasMinus ? [...loadTips, SIGNS] : loadTips));
  }

  protected layout(room: Room): void {
    fitMiddle(this.field, { width: room.width + 2 * room.x, height: room.y + room.height }, { top: room.y, side: 60 });
  }

  private layFlags(): void {
    const { flags } = this;
    const pitch = Math.min(96, flags.width / GOAL);
    flags.children.forEach((flag, i) => (flag.x = flags.width / 2 + (i - GOAL / 2) * pitch + 14));
  }

  /** Shows a text on the plate below the tray, until it is replaced. */
  private say(words: string): void {
    this.note.visible = words !== '';
    const isText = /\p{L}/u.test(words);
    this.tipLabel.set({ words, font: isText ? 'title' : 'tvhand', size: isText ? 52 : 70 });
  }

  // ---- Way

  private next(): void {
    const { settings, board, sprite, flag, options, progressBar } = this;
    const isFirst = !this.tray;
    const tray = deal(settings, this.tray?.sum);
    this.tray = tray;
    this.phase = 'walk';
    this.say('');
    progressBar.visible = false;
    for (const option of options) option.set({ words: '', state: 'open', disabled: true });
    sprite.remove();
    flag.remove();
    board.destroyChildren();
    const scale = this.zoom;
    this.cookies = tray.numbers.map((number, place) => {
      const cookie = new Cookie(number);
      board.add(cookie.set({ ...this.middle(place), scale }));
      popIn(cookie, (place % tray.columns) * 50);
      return cookie;
    });
    const goal = this.middle(tray.route.at(-1)!);
    flag.set({ x: goal.x - 62 * scale, y: goal.y - 24 * scale, scale: 0.72 * scale, visible: true, alpha: 1 });
    const start = this.seat(tray.route[0]!);
    sprite.set({ skin: `snake/stand-${this.belly}`, scale: 0.74 * scale, x: -36, y: start.y, rotation: 0 });
    board.add(flag, sprite);
    timers.once(isFirst ? READY.first : READY.later, this, this.walk, 0);
  }

  /** Scale at which the cookies fill the tray. */
  private get zoom(): number {
    const { columns, rows } = this.settings;
    return Math.min(1.36, PAPER.width / (columns * 172), PAPER.height / (rows * 173));
  }

  private middle(place: number): Point {
    const { columns, rows } = this.settings;
    const pitch = { x: 172 * this.zoom, y: 173 * this.zoom };
    return {
      x: PAPER.width / 2 + ((place % columns) - (columns - 1) / 2) * pitch.x,
      y: PAPER.height / 2 + (Math.floor(place / columns) - (rows - 1) / 2) * pitch.y,
    };
  }

  /** Returns the sprite's position on a cookie, at its upper right edge. */
  private seat(place: number): Point {
    const { x, y } = this.middle(place);
    return { x: x + 74 * this.zoom, y: y - 80 * this.zoom };
  }

  /** Bites the previous cookie and moves the sprite to the next one. After the last one, the question is asked. */
  private walk(step: number): void {
    const { settings, cookies, tray } = this;
    const { route, numbers } = tray!;
    if (step) this.bite(route[step - 1]!, step);
    const place = route[step];
    if (place === undefined) return this.ask();
    if (!step) this.say('');
    this.hop(this.seat(place));
    const cookie = cookies[place]!;
    cookie.zOrder = 2;
    cookie.grow(1.2 * this.zoom);
    // Shows the calculation so far to pupils who play for the first time.
    if (this.isLesson) this.say(written(route.slice(0, step + 1).map((one) => numbers[one]!)));
    timers.once(settings.pace, this, this.walk, step + 1);
  }

  private get isLesson(): boolean {
    return this.start.records.isNew && !this.round.marks.length && this.level === 1;
  }

  /** After four right answers the sprite is so round that it rolls. */
  private hop({ x, y }: Point): void {
    const { sprite, belly } = this;
    const node = sprite;
    const top = Math.min(sprite.y, y) - (belly === 4 ? 20 : 70);
    const turn = belly === 4 ? { rotation: x < sprite.x ? -360 : 360 } : {};
    sprite.set({ skin: `snake/hop-${belly}`, rotation: 0 });
    animate(
      sprite,
      together(
        to(node, { x, ...turn }, HOP),
        inTurn(to(node, { y: top }, HOP / 2, 'sineOut'), to(node, { y }, HOP / 2, 'cubicIn')),
      ),
      call(() => sprite.set({ skin: `snake/stand-${belly}`, rotation: 0 })),
    );
  }

  private bite(place: number, step: number): void {
    const cookie = this.cookies[place]!;
    SoundManager.playSound(nth('snake/bite', Math.min(8, step)));
    cookie.isBitten = true;
    cookie.zOrder = 0;
    cookie.grow(this.zoom);
    const { x, y } = this.middle(place);
    for (let i = 0; i < 4; i++) {
      const crumb = new Image().set({
        skin: 'snake/crumb',
        anchorX: 0.5,
        anchorY: 0.5,
        x: x + 40,
        y: y - 40,
        zOrder: 3,
      });
      this.board.add(crumb);
      const far = { x: crumb.x + randomInt(-90, 110), y: crumb.y + randomInt(40, 130) };
      animate(
        crumb,
        to(crumb, { ...far, rotation: randomInt(-200, 200) }, 340, 'cubicOut'),
        to(crumb, { alpha: 0 }, 160),
        call(() => crumb.destroy()),
      );
    }
  }

  // ---- Answer

  private ask(): void {
    const { options, tray, progressBar } = this;
    this.phase = 'ask';
    options.forEach((option, i) => option.set({ words: tray!.options[i]!, disabled: false }));
    SoundManager.playSound('common/switch');
    progressBar.visible = true;
    this.runDown(progressBar, CHOICE, () => this.judge());
    if (this.start.records.isNew) timers.once(HINT, this, this.showAnswer);
  }

  private showAnswer(): void {
    if (this.phase === 'ask') showFirstMove(this.options[this.tray!.options.indexOf(this.tray!.sum)]!);
  }

  private choose(index: number): void {
    if (this.phase === 'ask' && !this.round.isOver) this.judge(index);
  }

  /** Judges the chosen answer. Without an `index`, the time was up. */
  private judge(index?: number): void {
    const { options, tray, progressBar, round } = this;
    const { sum } = tray!;
    const isRight = index !== undefined && tray!.options[index] === sum;
    this.stopStep();
    timers.clear(this, this.showAnswer);
    progressBar.visible = false;
    options.forEach((option, i) => {
      option.state = tray!.options[i] === sum ? 'right' : i === index ? 'wrong' : 'faded';
    });
    playMark(isRight);
    this.phase = isRight ? 'cheer' : 'explain';
    this.judgedAt = clock.now();
    if (isRight) this.eatFlag();
    else this.explain();
    round.answer(isRight);
    if (round.right === GOAL) round.end(true);
    if (!round.isOver) timers.once(isRight ? CHEER : this.lesson, this, this.next);
  }

  private eatFlag(): void {
    const { sprite, flag, flags, round } = this;
    const { right } = round;
    const [x, y] = [flag.x + 44 * this.zoom, flag.y - 40 * this.zoom];
    this.hop({ x, y });
    animate(
      flag,
      to(flag, { scale: flag.scale }, HOP),
      to(flag, { scale: 0.1, alpha: 0 }, 200, 'cubicIn'),
      call(() => {
        SoundManager.playSound('snake/gulp');
        const won = flags.children[right] as Image | undefined;
        if (won) won.skin = 'snake/flag';
        sprite.set({ skin: `snake/hop-${this.belly}`, scale: 0.74 * this.zoom });
        const { scale } = sprite;
        animate(sprite, to(sprite, { scale: scale * 1.3 }, 140, 'cubicOut'), to(sprite, { scale }, 240, 'backOut'));
      }),
    );
  }

  /** Shows the whole cookies again, connected in order, with their sum below. */
  private explain(): void {
    const { cookies, board, sprite, tray } = this;
    const { route, numbers, sum } = tray!;
    const line = new Drawing().set({ zOrder: 3, mouseEnabled: false });
    route.forEach((place, i) => {
      cookies[place]!.isBitten = false;
      if (!i) return;
      const [from, end] = [this.middle(route[i - 1]!), this.middle(place)];
      const at = (share: number) => [from.x + (end.x - from.x) * share, from.y + (end.y - from.y) * share] as const;
      for (const [fill, width] of [
        ['#FFFFFF', 34],
        ['#F4523F', 18],
      ] as const)
        line.line(...at(0.37), ...at(0.63), fill, width * this.zoom);
    });
    for (const [place, cookie] of cookies.entries()) cookie.alpha = route.includes(place) ? 1 : 0.35;
    board.add(line);
    sprite.set({ skin: 'snake/puzzled', rotation: 0 });
    this.say(`${written(route.map((place) => numbers[place]!))}=${sum}`);
  }

  /** Skips the rest of the explanation after a tap. */
  private skip(): void {
    if (this.phase !== 'explain' || this.round.isOver || clock.now() < this.judgedAt + LOOK) return;
    timers.clear(this, this.next);
    timers.once(1, this, this.next);
  }
}
