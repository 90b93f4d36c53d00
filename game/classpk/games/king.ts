import { animate, Box, call, Image, nth, repeat, to, together, wait } from '../../../engine';
import type { RoundPlan } from '../../../protocol/contest/events';
import { SoundManager } from '../../kit/SoundManager';
import { isCalm } from '../../ui';
import { move, READ, standing, Typed } from '../typed';

/** Number of dishes after which a king is full. Then the next one comes. */
const FOODS = 14;
const SIZE = 0.9;
const KING = { x: 700, y: 706 };
const DISH = { x: 290, y: 738 };
const PLATES = { x: 1030, y: 722, step: 15 };
const DOOR = { x: 150, y: 640 };
/** Px from the middle of the head's picture down to the chin, and to the mouth. */
const CHIN = 135 * SIZE;
const MOUTH = 100 * SIZE;

type Look = 'shut' | 'open' | 'full' | 'laugh' | 'bite';

/** The king of the banquet gets a dish for each right answer, and grows. */
export class BigStomachKing extends Typed {
  private readonly king = new Box();
  private readonly belly = standing('classpk/king-belly');
  private readonly fat = new Image();
  private readonly rightFood = new Image();
  private readonly cloche = new Box();
  private readonly plates = new Box();
  /** Number of kings who are full. */
  private full = 0;

  constructor(plan: RoundPlan) {
    super(plan, 'bg/banquet');
    this.fat.set({ name: 'fat', anchorX: 0.5, anchorY: 0.5, scale: SIZE });
    this.king.set({ ...KING, name: 'king' }).add(this.belly, this.fat);
    this.rightFood.set({ name: 'rightFood', anchorX: 0.5, anchorY: 0.5 });
    this.cloche.set({ name: 'cloche' }).add(standing('classpk/cloche', 0, 24), this.solution);
    this.scene.add(
      standing('classpk/door', DOOR.x, DOOR.y),
      standing('classpk/throne', KING.x, KING.y + 20),
      this.king,
      new Image().set({ skin: 'classpk/feast', x: -410, y: 664 }),
      standing('classpk/dish', DISH.x, DISH.y + 30),
      this.plates,
      this.rightFood,
      this.cloche,
    );
    this.serve();
  }

  override open(first: number, end: number): void {
    super.open(first, end);
    this.full = Math.floor(this.qright / FOODS);
    this.serve();
  }

  /** Number of dishes that the present king has eaten. */
  private get eaten(): number {
    return this.qright - FOODS * this.full;
  }

  private look(look: Look): void {
    this.fat.skin = `classpk/king-${look}`;
  }

  /** Makes the king's belly 4 % wider for every dish. */
  private grow(ms = 0): void {
    const scaleX = SIZE * 1.04 ** this.eaten;
    const scaleY = SIZE * 1.02 ** this.eaten;
    animate(
      this.belly,
      together(
        to(this.belly, { scaleX, scaleY }, move(ms), 'backOut'),
        to(this.fat, { y: 50 - 300 * scaleY - CHIN }, move(ms), 'backOut'),
      ),
    );
    const { plates } = this;
    while (plates.children.length < Math.min(FOODS, this.eaten))
      plates.add(standing('classpk/eaten', PLATES.x, PLATES.y - plates.children.length * PLATES.step));
  }

  /** Serves the next dish, under its cover. */
  private serve(): void {
    const skin = nth('classpk/food', (this.qright % FOODS) + 1);
    this.rightFood.set({ skin, x: DISH.x, y: DISH.y - 66, scale: 1, visible: false });
    this.cloche.set({ ...DISH, rotation: 0, alpha: 1 });
    this.solution.clear();
    this.look('shut');
    this.grow();
  }

  protected override rest(): void {
    if (this.eaten >= FOODS) return this.leave(() => this.follow());
    this.serve();
    super.rest();
  }

  /** Lets the next king come in, who is still thin. */
  private follow(): void {
    const { king, belly, fat, plates, cloche } = this;
    this.full = Math.floor(this.qright / FOODS);
    plates.destroyChildren();
    belly.y = 0;
    fat.x = 0;
    cloche.visible = true;
    king.set({ ...KING, rotation: 0, scale: 1 });
    this.serve();
    king.set({ x: DOOR.x, y: DOOR.y, scale: 0.3 });
    animate(
      king,
      together(
        to(king, { x: KING.x, scale: 1 }, move(600), 'sineInOut'),
        to(king, { y: KING.y }, move(600), 'backOut'),
      ),
      call(() => super.rest()),
    );
  }

  private get mouth() {
    return { x: KING.x, y: KING.y + this.fat.y + MOUTH };
  }

  protected override succeed(): void {
    const { cloche, rightFood, mouth } = this;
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

  /** The cover stays on the dish, so the king bites on metal. */
  protected override fail(): void {
    const { cloche, mouth } = this;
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

  /** Lets the king roll out of the door, because he is too round to walk. */
  protected override leave(done: () => void): void {
    const { king, belly, fat } = this;
    const middle = 150 * belly.scaleY;
    this.look('laugh');
    this.cloche.visible = false;
    SoundManager.playSound('classpk/roll');
    // Moves the king's centre, so that he turns about his belly.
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
      call(done),
    );
  }
}
