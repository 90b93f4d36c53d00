import {
  animate,
  Box,
  call,
  Image,
  ProgressBar,
  inTurn,
  repeat,
  stage,
  stopTweens,
  timers,
  to,
  together,
  tween,
  wait,
} from '../../../engine';
import type { Picture } from '../../../engine';
import { tokens } from '../../../art/tokens';
import type { RoundPlan } from '../../../protocol/contest/events';
import { thousandSeparator } from '../../kit/format';
import { SoundManager } from '../../kit/SoundManager';
import { $_RANK, StudentRankList } from '../../play/contest/records';
import { contest } from '../../play/contest/session';
import { writeCalculation, writeSolved } from '../../question';
import { isCalm, Option, playMark, SignBoard } from '../../ui';
import { BLIND, ClassGame, TOP } from '../game';

const LIMIT = 10_000;
/**
 * Milliseconds from an answer to the next question. After two mistakes in a row all germs dive, and it takes longer.
 */
const PAUSE = { right: 900, wrong: 1700 };
const WIDTH = 330;
const HEIGHT = 480;
/** y of the water, inside a germ's box. */
const WATER = 424;
const DRAIN = 1004;
/** y of the fat germ, which stands behind the others, below the sign. */
const FAT = 724;
const WHIRL = 1700;
/** Px from one caught germ to the next, if there is room, and scale of a germ for each of these px. */
const PITCH = 136;
const SMALL = 0.0028;
const SHELF = 12;

/** A germ that stands in the water and holds up an answer. */
class Germ extends Box {
  ua = '';
  private readonly hands = new Box();
  private readonly sign = new Option({ width: 290, height: 128, size: 88 });
  private readonly body = new Image();

  constructor(readonly number: number) {
    super();
    const stick = new Image();
    stick.set({ skin: 'classpk/virus-stick', x: WIDTH / 2 - 13, y: 108 });
    this.sign.set({ x: (WIDTH - 290) / 2, mouseEnabled: false });
    this.hands.add(stick, this.sign);
    this.body.set({ anchorX: 0.5, anchorY: 0.86, x: WIDTH / 2, y: WATER });
    const suds = new Image();
    suds.set({ skin: 'classpk/virus-suds', anchorX: 0.5, x: WIDTH / 2, y: WATER - 66 });
    this.add(this.hands, this.body, suds);
    this.set({ width: WIDTH, height: HEIGHT, anchorX: 0.5, mouseEnabled: true });
    this.hands.visible = false;
    this.look();
  }

  get skin(): Picture {
    return this.body.skin as Picture;
  }

  private look(mood = ''): void {
    this.body.skin = `classpk/virus-${this.number}${mood}` as Picture;
  }

  /** Comes up with another answer. */
  show(ua: string, delay: number): void {
    const { hands, sign } = this;
    this.ua = ua;
    this.name = `option-${ua}`;
    this.renew();
    sign.set({ words: thousandSeparator(ua), state: 'open' });
    stopTweens(hands);
    hands.set({ visible: true, y: 0, alpha: 1 });
    const isUp = this.body.scaleY > 0.9;
    this.rise(delay);
    if (isUp || isCalm()) return;
    // The sign comes up together with the germ.
    hands.set({ y: 240, alpha: 0 });
    animate(hands, wait(delay), together(to(hands, { y: 0 }, 320, 'backOut'), to(hands, { alpha: 1 }, 160)));
  }

  rise(delay = 0): void {
    const { body } = this;
    this.look();
    stopTweens(body);
    const isUp = body.scaleY > 0.9;
    body.set({ scaleX: 1, scaleY: 1, rotation: 0 });
    if (isUp || isCalm()) return;
    body.scaleY = 0.02;
    animate(body, wait(delay), to(body, { scaleY: 1 }, 320, 'backOut'));
  }

  mark(state: 'right' | 'wrong' | 'faded'): void {
    this.sign.state = state;
  }

  /** Holds the sign higher, because it shows the right answer. */
  holdHigher(): void {
    const y = -34;
    if (isCalm()) this.hands.y = y;
    else animate(this.hands, to(this.hands, { y }, 260, 'backOut'));
  }

  sneeze(): void {
    this.look('-wrong');
    SoundManager.playSound('comic/sneeze');
    const drops = new Image();
    drops.set({ skin: 'classpk/virus-drops', anchorX: 0.5, x: WIDTH / 2, y: 262, scale: 0.4, alpha: 0 });
    this.add(drops);
    const { body } = this;
    if (!isCalm())
      animate(
        body,
        inTurn(
          to(body, { scaleY: 1.1, rotation: -7 }, 200, 'sineOut'),
          to(body, { scaleY: 0.88, rotation: 5 }, 90, 'cubicIn'),
          to(body, { scaleY: 1, rotation: 0 }, 220, 'backOut'),
        ),
      );
    animate(
      drops,
      wait(210),
      call(() => drops.set({ alpha: 1 })),
      together(to(drops, { scale: 1.1, y: 330 }, 360, 'sineOut'), inTurn(wait(200), to(drops, { alpha: 0 }, 160))),
      call(() => drops.destroy()),
    );
  }

  /** Removes the germ, because a bubble has caught it. Another one may come up in its place. */
  gone(): void {
    this.hands.visible = false;
    stopTweens(this.body);
    this.body.scaleY = 0;
  }

  dive(): void {
    const { body, hands } = this;
    if (isCalm()) return this.gone();
    animate(body, to(body, { scaleY: 0.02 }, 260, 'cubicIn'));
    animate(hands, together(to(hands, { y: 240 }, 260, 'cubicIn'), to(hands, { alpha: 0 }, 260, 'cubicIn')));
  }

  caughtSkin(): Picture {
    return `classpk/virus-${this.number}-right` as Picture;
  }
}

/** A germ in a soap bubble. It floats up, and at the end it goes down the drain. */
class Caught extends Box {
  constructor(
    skin: Picture,
    readonly place: number,
  ) {
    super();
    const germ = new Image();
    const bubble = new Image();
    germ.set({ skin, anchorX: 0.5, anchorY: 0.5, scale: 0.74 });
    bubble.set({ skin: 'classpk/virus-bubble', anchorX: 0.5, anchorY: 0.5 });
    this.add(germ, bubble).set({ name: 'caught', mouseEnabled: false });
  }

  /** Circles round the drain, nearer and nearer. */
  whirl(x: number, y: number, delay: number): void {
    const [far, from] = [Math.hypot(this.x - x, this.y - y), Math.atan2(this.y - y, this.x - x)];
    const small = this.scale;
    const way = {
      set share(share: number) {
        const angle = from + share * share * Math.PI * 4;
        const left = far * (1 - share);
        // Flattens the circles, because the water's surface is seen from the side.
        const flat = 1 - 0.7 * Math.min(1, share * 2);
        caught.set({ x: x + Math.cos(angle) * left, y: y + Math.sin(angle) * left * flat });
        caught.set({ scale: small * (1 - 0.8 * share), rotation: share * 700 });
      },
      get share() {
        return 0;
      },
    };
    const caught = this as Box;
    animate(
      this,
      wait(delay),
      to(way, { share: 1 }, WHIRL - 300, 'sineInOut'),
      call(() => (caught.visible = false)),
    );
  }
}

/** Four germs in a washbasin hold up answers. A bubble catches the one with the right answer. */
export class Virus extends ClassGame {
  /** The mascot waits in the water, below the fat germ. */
  override readonly waitsAt = { centerX: 0, y: 590 };
  private readonly sign = new SignBoard();
  private readonly fat = new Image();
  private readonly whirl = new Image();
  private readonly virusBox = new Box();
  private readonly bubbles = new Box();
  private readonly germs = [2, 3, 4, 5].map((number) => new Germ(number));
  private first = 0;
  private end = 0;
  private slot = -1;
  private submitLock = true;
  private count = 0;
  private classRight = 0;
  /** Shows how much time is left for the question. */
  private readonly timeBar = new ProgressBar();

  constructor(plan: RoundPlan) {
    super(plan);
    const ground = new Image();
    ground.set({ skin: 'bg/classpk-washbasin', centerX: 0, bottom: 0, mouseEnabled: false });
    this.fat.set({
      name: 'virus1',
      skin: 'classpk/virus-1',
      anchorX: 0.5,
      anchorY: 1,
      centerX: 0,
      mouseEnabled: false,
    });
    this.whirl.set({ skin: 'classpk/virus-whirl', anchorX: 0.5, anchorY: 0.5, mouseEnabled: false });
    const flat = new Box();
    flat.add(this.whirl).set({ name: 'whirl', y: DRAIN - 50, scaleY: 0.34, visible: false, mouseEnabled: false });
    this.virusBox.set({ name: 'virusBox', left: 0, right: 0, top: 0, bottom: 0, mouseThrough: true });
    this.bubbles.set({ left: 0, right: 0, top: 0, bottom: 0, mouseEnabled: false });
    for (const germ of this.germs) germ.on('press', this, this.choose, germ);
    this.virusBox.add(...this.germs);
    this.sign.set({ centerX: 0, y: TOP - 22, width: 780, height: 202, visible: false });
    this.timeBar.set({ name: 'timeBar', centerX: 0, y: TOP + 138, width: 560, height: 22, visible: false });
    this.timeBar.color = tokens.color.gold;
    this.add(ground, this.fat, flat, this.virusBox, this.bubbles, this.sign, this.timeBar);
    this.on('resize', this, this.lay);
    if ($_RANK.viewPoint === 'teacher') contest.on('rank', this, this.watch);
  }

  private lay(): void {
    const { covered } = this;
    const middle = (stage.width + covered) / 2;
    const pitch = Math.min(430, (stage.width - covered - 40) / 4);
    const scale = Math.min(1.14, pitch / (WIDTH + 10));
    this.germs.forEach((germ, i) =>
      // The two germs in the middle stand further back.
      germ.set({ scale, x: middle + (i - 1.5) * pitch, y: (i % 3 ? 970 : 1000) - HEIGHT * scale }),
    );
    this.fat.set({ y: FAT, centerX: covered / 2 });
    this.whirl.parent!.x = stage.width / 2;
    for (const bubble of this.bubbles.children) bubble.set(this.shelf((bubble as Caught).place));
  }

  /** Returns the place of a caught germ. They are on both sides of the sign. */
  private shelf(i: number): { x: number; y: number; scale: number } {
    const side = i % 2 ? 1 : -1;
    const place = i >> 1;
    const pitch = Math.min(PITCH, (stage.width - this.covered - this.sign.width - 40) / 6);
    const x = (stage.width + this.covered) / 2 + side * (this.sign.width / 2 + 10 + (0.5 + (place % 3)) * pitch);
    return { x, y: TOP + (0.5 + Math.floor(place / 3)) * pitch, scale: SMALL * pitch };
  }

  get question() {
    return this.questions[this.slot];
  }

  open(first: number, end: number): void {
    this.first = first;
    this.end = end;
    if ($_RANK.viewPoint === 'student') {
      this.showCaught();
      return this.goOn();
    }
    for (const germ of this.germs) germ.rise();
  }

  /** After a reload, shows the germs that were caught before. */
  private showCaught(): void {
    const right = [...this.marks.values()].filter((mark) => mark === 'right').length;
    while (this.count < right) {
      const caught = new Caught(this.germs[this.count % this.germs.length]!.caughtSkin(), this.count++ % SHELF);
      this.bubbles.add(caught.set(this.shelf(caught.place)));
    }
  }

  /** On a teacher's page, the class catches the germs together. */
  private watch(): void {
    const right = StudentRankList.reduce((sum, row) => sum + row.right, 0);
    if (right <= this.classRight) return;
    this.classRight = right;
    const germ = this.germs[right % this.germs.length]!;
    this.capture(germ);
    timers.once(500, germ, germ.rise);
  }

  private goOn(): void {
    this.slot = this.next(this.first, this.end);
    const { question } = this;
    if (!question) return this.finish();
    this.moveFat(0);
    this.sign.visible = true;
    this.sign.words = writeCalculation(question);
    const options = String(question.o).split(',');
    this.germs.forEach((germ, i) => germ.show(options[i]!, i * 50));
    this.submitLock = false;
    const limit = this.templates[this.slot]?.writeTimes ?? LIMIT;
    this.timeBar.set({ visible: true, value: 1 });
    tween(this.timeBar, { value: 0 }, limit);
    timers.once(limit, this, this.hideAll);
    this.asks();
  }

  private choose(germ: Germ): void {
    if (this.submitLock) return;
    const isRight = this.loopOver(germ.ua);
    playMark(isRight);
    for (const one of this.germs) one.mark(one.ua === this.question!.a ? 'right' : one === germ ? 'wrong' : 'faded');
    if (isRight) return this.capture(germ);
    timers.once(200, germ, germ.sneeze);
    this.germs.find(({ ua }) => ua === this.question!.a)?.holdHigher();
  }

  /** Stores the answer, and asks the next question after the child has had time to look. */
  private loopOver(userAns: string): boolean {
    this.submitLock = true;
    stopTweens(this.timeBar);
    timers.clear(this, this.hideAll);
    this.sign.words = writeSolved(this.question!);
    const isRight = this.confirmResult(this.slot, userAns);
    const isBlind = this.isBlind(isRight) && !!userAns;
    if (isBlind) timers.once(PAUSE.wrong, this, this.laugh);
    timers.once(isRight ? PAUSE.right : isBlind ? BLIND : PAUSE.wrong, this, this.goOn);
    return isRight;
  }

  private capture(germ: Germ): void {
    const caught = new Caught(germ.caughtSkin(), this.count++ % SHELF);
    const place = this.shelf(caught.place);
    const { children } = this.bubbles;
    if (children.length === SHELF) children[0]!.destroy();
    this.bubbles.add(caught);
    const { scale } = germ;
    caught.set({ x: germ.x, y: germ.y + 290 * scale, scale: 0.6 * scale });
    germ.gone();
    SoundManager.playSound('comic/pop');
    if (isCalm()) return void caught.set(place);
    animate(
      caught,
      to(caught, { scale: 1.05 * scale }, 220, 'backOut'),
      together(
        to(caught, { x: place.x }, 640, 'sineInOut'),
        to(caught, { y: place.y, scale: place.scale }, 640, 'cubicIn'),
      ),
    );
  }

  /** Called when the question's time has run out. */
  private hideAll(): void {
    this.loopOver('');
    this.laugh();
  }

  /** Raises the fat germ (1) or lowers it (0). There is only room for it while no germ holds up an answer. */
  private moveFat(scaleY: 0 | 1): void {
    const { fat } = this;
    stopTweens(fat);
    fat.set({ skin: 'classpk/virus-1', y: FAT });
    if (isCalm()) fat.scaleY = scaleY;
    else tween(fat, { scaleY }, 260, 'sineInOut');
  }

  /** Lets all germs dive while the fat one laughs. */
  private laugh(): void {
    SoundManager.playSound('comic/splash');
    for (const germ of this.germs) germ.dive();
    this.moveFat(1);
    this.fat.skin = 'classpk/virus-1-wrong';
    timers.once(300, this, () => SoundManager.playSound('comic/giggle'));
    if (isCalm()) return;
    const { fat } = this;
    animate(
      fat,
      wait(260),
      repeat(inTurn(to(fat, { y: FAT - 24 }, 90, 'sineOut'), to(fat, { y: FAT }, 90, 'cubicIn')), { times: 5 }),
    );
  }

  /** Sends the caught germs down the drain. */
  private finish(): void {
    this.sign.visible = this.timeBar.visible = false;
    for (const germ of this.germs) germ.dive();
    this.moveFat(1);
    this.drain();
    timers.once(WHIRL, this, () => this.emit('done'));
  }

  private drain(): void {
    const caught = this.bubbles.children as Caught[];
    if (!caught.length) return;
    SoundManager.playSound('classpk/drain');
    if (isCalm()) return this.bubbles.destroyChildren();
    const flat = this.whirl.parent!;
    flat.visible = true;
    this.whirl.set({ scale: 0.3, rotation: 0 });
    animate(
      this.whirl,
      together(
        to(this.whirl, { rotation: 900 }, WHIRL + 300),
        inTurn(
          to(this.whirl, { scale: 1.3 }, 400, 'sineOut'),
          wait(WHIRL - 500),
          to(this.whirl, { scale: 0 }, 400, 'cubicIn'),
        ),
      ),
      call(() => (flat.visible = false)),
    );
    caught.forEach((one, i) => one.whirl(stage.width / 2, DRAIN - 50, i * 24));
    timers.once(WHIRL + 100, this.bubbles, this.bubbles.destroyChildren);
  }

  override timeUp(): void {
    this.close();
    this.drain();
  }

  close(): void {
    timers.clear(this);
    this.submitLock = true;
    this.sign.visible = this.timeBar.visible = false;
    for (const germ of this.germs) germ.dive();
    this.moveFat(1);
  }
}
