import { animate, Box, call, Image, NumberLabel, repeat, to, together, wait, type Picture } from '../../../engine';
import { tokens } from '../../../art/tokens';
import type { RoundPlan } from '../../../protocol/contest/events';
import type { Question } from '../../../protocol/records';
import { SoundManager } from '../../kit/SoundManager';
import { ownRow } from '../../play/contest/records';
import { formateQ } from '../../question';
import { isCalm } from '../../ui';
import { Typed } from '../typed';

const FOODS = 14;
const SIZE = 0.9;
const KING = { x: 700, y: 706 };
const DISH = { x: 290, y: 738 };
const PLATES = { x: 1030, y: 722, step: 15 };
const DOOR = { x: 150, y: 640 };
/** Below the middle of the head's picture. */
const CHIN = 135 * SIZE;
const MOUTH = 100 * SIZE;
/** How long the right number stands on the cover. */
const READ = 1500;

type Look = 'shut' | 'open' | 'full' | 'laugh' | 'bite';
const move = (ms: number) => (isCalm() ? 0 : ms);
const standing = (skin: Picture, x: number, y: number) => new Image().set({ skin, anchorX: 0.5, anchorY: 1, x, y });

/** The king of the banquet gets a dish for each right answer, and grows. */
export class BigStomachKing extends Typed {
  qright = 0;
  private readonly king = new Box();
  private readonly belly = standing('classpk/king-belly', 0, 0);
  private readonly fat = new Image();
  private readonly rightFood = new Image();
  private readonly cloche = new Box();
  private readonly sum = new NumberLabel();
  private readonly result = new NumberLabel();
  private readonly plates = new Box();
  /** Was answered wrongly, and he hasn't bitten on it yet. */
  private missed?: Question;
  /** Everything is answered: he leaves. */
  private leave?: () => void;

  constructor(plan: RoundPlan) {
    super(plan, 'bg/banquet');
    this.fat.set({ name: 'fat', anchorX: 0.5, anchorY: 0.5, scale: SIZE });
    this.king.set({ ...KING, name: 'king' }).add(this.belly, this.fat);
    this.rightFood.set({ name: 'rightFood', anchorX: 0.5, anchorY: 0.5 });
    const line = { x: -160, width: 320, align: 'center', color: tokens.color.ink } as const;
    this.sum.set({ ...line, name: 'sum', y: -142, height: 50 });
    this.result.set({ ...line, name: 'result', y: -106, height: 90, fontSize: 88 });
    this.cloche.set({ name: 'cloche' }).add(standing('classpk/cloche', 0, 24), this.sum, this.result);
    this.scene.add(
      standing('classpk/door', DOOR.x, DOOR.y),
      standing('classpk/throne', KING.x, KING.y + 20),
      this.king,
      new Image().set({ skin: 'classpk/feast', x: -30, y: 664 }),
      standing('classpk/dish', DISH.x, DISH.y + 30),
      this.plates,
      this.rightFood,
      this.cloche,
    );
    this.grow();
    this.serve();
  }

  override open(first: number, end: number): void {
    // After a reload he has eaten already.
    this.qright = ownRow()?.right ?? 0;
    this.grow();
    this.serve();
    super.open(first, end);
  }

  protected override react(isRight: boolean, question: Question): void {
    if (isRight) this.qright++;
    else this.missed = question;
    if (!this.animationStatus) return;
    if (isRight) this.eat();
    else this.bite();
  }

  protected override finale(done: () => void): void {
    this.leave = done;
    if (this.animationStatus) this.rollOut();
  }

  private look(look: Look): void {
    this.fat.skin = `classpk/king-${look}`;
  }

  /** Every dish makes him 4 % rounder. */
  private grow(ms = 0): void {
    const scaleX = SIZE * 1.04 ** this.qright;
    const scaleY = SIZE * 1.02 ** this.qright;
    animate(
      this.belly,
      together(
        to(this.belly, { scaleX, scaleY }, move(ms), 'backOut'),
        to(this.fat, { y: 50 - 300 * scaleY - CHIN }, move(ms), 'backOut'),
      ),
    );
    const { plates } = this;
    while (plates.children.length < Math.min(FOODS, this.qright))
      plates.add(standing('classpk/eaten', PLATES.x, PLATES.y - plates.children.length * PLATES.step));
  }

  /** The next dish, under its cover. */
  private serve(): void {
    const skin = `classpk/food-${(this.qright % FOODS) + 1}` as Picture;
    this.rightFood.set({ skin, x: DISH.x, y: DISH.y - 66, scale: 1, visible: false });
    this.cloche.set({ ...DISH, rotation: 0, alpha: 1 });
    this.sum.text = this.result.text = '';
    this.look('shut');
  }

  private get mouth() {
    return { x: KING.x, y: KING.y + this.fat.y + MOUTH };
  }

  private eat(): void {
    const { cloche, rightFood, mouth } = this;
    this.animationStatus = false;
    rightFood.visible = true;
    this.look('open');
    SoundManager.playSound('classpk/cloche');
    animate(
      this.king,
      together(
        to(cloche, { x: DISH.x - 90, y: DISH.y - 190, rotation: -24, alpha: 0 }, move(240), 'quadOut'),
        to(rightFood, { x: mouth.x }, move(360)),
        to(rightFood, { y: mouth.y }, move(360), 'backOut'),
        to(rightFood, { scale: 0.55 }, move(360), 'cubicIn'),
      ),
      call(() => {
        rightFood.visible = false;
        this.look('full');
        SoundManager.playSound('classpk/munch');
        this.grow(320);
      }),
      wait(520),
      call(() => this.rest()),
    );
  }

  /** The cover comes along, and on it stands what would have been right. */
  private bite(): void {
    const { cloche, mouth, missed } = this;
    if (!missed) return;
    this.missed = undefined;
    this.animationStatus = false;
    const text = formateQ(missed.q);
    this.sum.set({ text, fontSize: Math.min(42, 290 / (0.58 * text.length)) });
    this.result.text = missed.a;
    this.look('open');
    animate(
      this.king,
      to(cloche, { x: mouth.x, y: mouth.y + 196 }, move(220), 'quadOut'),
      call(() => {
        this.look('bite');
        SoundManager.playSound('classpk/clank');
      }),
      repeat(to(cloche, { x: mouth.x + 9 }, move(50)), { times: isCalm() ? 1 : 6, back: true }),
      wait(READ),
      to(cloche, DISH, move(220), 'cubicIn'),
      call(() => this.rest()),
    );
  }

  private rest(): void {
    this.serve();
    this.animationStatus = true;
    if (this.missed) this.bite();
    else if (this.leave) this.rollOut();
  }

  /** Too round to walk. */
  private rollOut(): void {
    const { king, belly, fat } = this;
    const middle = 150 * belly.scaleY;
    this.animationStatus = false;
    this.look('laugh');
    this.cloche.visible = false;
    SoundManager.playSound('classpk/roll');
    // He turns about his belly.
    belly.y += middle;
    fat.y += middle;
    king.y -= middle;
    animate(
      king,
      together(
        to(king, { x: DOOR.x, rotation: -720 }, move(1050), 'cubicIn'),
        to(king, { y: DOOR.y - 90, scale: 0.34 }, move(1050), 'cubicIn'),
      ),
      to(king, { x: DOOR.x + 26, y: DOOR.y - 130, scale: 0 }, move(250)),
      call(() => this.leave?.()),
    );
  }
}
