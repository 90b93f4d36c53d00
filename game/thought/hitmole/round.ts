/*
 * Runs a round in which figures rise from holes and the pupil hits them with a hammer. The Orchard
 * decides who is up and what a hit means, and this view turns its answers into pictures, sounds
 * and score. Each frame, watch lowers figures whose time is over and raises new ones by the
 * round's clock. A press goes through strike to setScore, which takes a heart for a sprite or
 * sends an apple to the basket for a mole.
 */
import { animate, call, Image, pick, stage, timers, to, together, wait, type Node } from '../../../engine';
import { SoundManager } from '../../kit/SoundManager';
import { Hole, lookOut } from '../../play/mole/hole';
import type { Room } from '../../play/thinking/round';
import { ScoreRound } from '../../play/thinking/score';
import { Pill, pointAlong, popIn } from '../../ui';
import { HEARTS, Orchard, POINTS, STEP, STEPS, type Kind } from './rules';

const PITCH = { x: 420, y: 288 };
/** Width of the space for the basket on the right. */
const BASKET = 250;
/**
 * Milliseconds that a hit figure keeps its face before it sinks. The stars and the final look out
 * of the holes are timed by it too.
 */
const GRIN = 450;
const TEASE = 220;
/** A worm looks out of every tenth apple. */
const WORM = 10;

export class GameView extends ScoreRound {
  readonly orchard = new Orchard();
  /**
   * One hole for each mole, in the same order, so an index is valid in both lists.
   */
  private readonly holes = this.orchard.moles.map(() => new Hole());
  private readonly currentScoreLabel = new Pill(0, 'hitmole/apple');
  private readonly basket = new Image();
  private readonly hammer = new Image();
  /**
   * Number of clock steps already handled.
   */
  private steps = 0;
  private guide?: Node;
  /**
   * The pointer for new pupils, and below it the index of the hole it points at, with -1 for none.
   */
  private guided = -1;

  protected rules() {
    // The round lasts STEPS steps of the clock, and a pupil who still has hearts when it ends has
    // won.
    return { hearts: HEARTS, limit: STEP * STEPS, survives: true };
  }

  protected counts() {
    const { qright, qwrong } = this.orchard;
    // Only hits count. A mole that gets away is in neither number.
    return { qtotal: qright + qwrong, qright, qwrong };
  }

  protected begin(): void {
    const { holes, basket, hammer, currentScoreLabel } = this;
    basket.set({ name: 'basket', skin: 'hitmole/basket', anchorX: 0.5, anchorY: 1, mouseEnabled: false });
    hammer.set({ skin: 'mole/hammer', anchorX: 0.3, anchorY: 0.95, visible: false, mouseEnabled: false });
    currentScoreLabel.set({ name: 'currentScoreLabel', y: 36 });
    holes.forEach((hole, i) => {
      hole.set({ name: `item${i}`, anchorX: 0.5, anchorY: 0.5 });
      hole.on('press', this, this.strike, i);
    });
    this.add(...holes, basket, hammer, currentScoreLabel);
    timers.frame(this, this.watch);
    // Waits until the figure hit last has shown its face before new ones look out.
    this.round.once('over', this, (isWon) => timers.once(GRIN, this, this.lookOut, isWon));
  }

  override lastLook(): number {
    return 1400;
  }

  private lookOut(isWon: boolean): void {
    lookOut(this.holes, isWon ? ['mole/mole-glad', 'mole/mole-pan'] : ['mole/mole-apple', 'mole/mole-green']);
  }

  protected layout({ y }: Room): void {
    const { width } = stage;
    const pitch = Math.min(PITCH.x, (width - BASKET - 20) / 3);
    // Centres the three columns unless they would reach the basket. At a width of 1600 the pitch
    // is 420 and the middle min(800, 720) = 720, so the right column ends at 1350, where the
    // basket's space begins.
    const middle = Math.min(width / 2, width - BASKET - 1.5 * pitch);
    this.holes.forEach((hole, i) =>
      hole.set({
        x: middle + ((i % 3) - 1) * pitch,
        y: y - 6 + (Math.floor(i / 3) + 0.5) * PITCH.y,
        scale: 0.96,
      }),
    );
    this.basket.set({ x: width - BASKET / 2 - 10, y: stage.height - 30 });
    this.showScore();
  }

  /** Uses the round's clock for everything, so that a pause stops all moles. */
  private watch(): void {
    if (this.round.isOver) return;
    const now = this.round.clock.used;
    // Lowering comes before raising, so the orchard has dealt with expired figures before it picks
    // new ones.
    for (const mole of this.orchard.lower(now)) this.tease(this.holeOf(mole), mole.kind);
    // A slow frame can span several steps. The loop then handles each of them, so none is lost.
    while (this.steps < Math.floor(now / STEP)) this.onLoop(now);
    this.lead();
  }

  /** Points at a mole for new pupils, until their first tap. */
  private lead(): void {
    if (!this.start.records.isNew || this.isUnderWay) return;
    const up = this.orchard.moles.findIndex((mole) => mole.isUp);
    // The pointer is only rebuilt when another hole becomes the first with a figure up, not in
    // each frame.
    if (up === this.guided) return;
    this.guide?.destroy();
    this.guide = up < 0 ? undefined : pointAlong(this.holes[up]!);
    this.guided = up;
  }

  private onLoop(now: number): void {
    this.steps++;
    for (const mole of this.orchard.raise(now)) {
      const hole = this.holeOf(mole);
      hole.rise(mole.kind ? 'mole/sprite-hole' : pick(['mole/mole-apple', 'mole/mole-green'] as const), 160);
      SoundManager.playSound('mole/dig');
    }
  }

  private holeOf(mole: Orchard['moles'][number]): Hole {
    // Finds the mole by identity, so it must be one of the orchard's own objects, not a copy.
    return this.holes[this.orchard.moles.indexOf(mole)]!;
  }

  /** Nobody hit the mole, so it sticks out its tongue. */
  private tease(hole: Hole, kind: Kind): void {
    if (!kind) hole.figure.skin = 'mole/mole-tongue';
    // A mole shows its tongue for TEASE milliseconds first, while a sprite sinks at once.
    animate(
      hole,
      wait(kind ? 0 : TEASE),
      call(() => hole.sink(150)),
    );
  }

  private strike(i: number): void {
    if (this.round.isOver) return;
    const hole = this.holes[i]!;
    this.swing(hole);
    const kind = this.orchard.hit(this.orchard.moles[i]!, this.round.clock.used);
    // The hammer swings at an empty hole too, but without a kind there is no sound, score or lost
    // heart.
    if (kind === undefined) return;
    SoundManager.playSound(kind ? 'mole/ouch' : 'mole/bonk');
    hole.figure.skin = kind ? 'mole/sprite-oops' : 'mole/mole-bonked';
    if (!kind) this.dizzy(hole);
    animate(
      hole,
      wait(GRIN),
      call(() => hole.sink(150)),
    );
    this.setScore(kind, hole);
  }

  private setScore(kind: Kind, hole: Hole): void {
    const { round } = this;
    const points = kind ? -POINTS : POINTS;
    // A sprite costs nothing when the score is already 0, and at 100 it takes it to 0.
    round.score = Math.max(0, round.score + points);
    this.showScore();
    const sign = new Pill(points > 0 ? `+${points}` : points);
    this.add(sign.set({ x: hole.x + 40, y: hole.y - 180 }));
    animate(
      sign,
      wait(250),
      together(to(sign, { y: sign.y - 60 }, 350, 'sineOut'), to(sign, { alpha: 0 }, 350, 'cubicIn')),
      call(() => sign.destroy()),
    );
    // The score is up to date before this call, because losing the last heart ends the round.
    if (kind) round.loseHeart();
    else this.collect(hole);
  }

  private showScore(): void {
    const { currentScoreLabel: label } = this;
    label.words = this.round.score;
    // Centres the label, but on stages up to 1700 wide it starts no further left than 760. A label
    // of 200 on a stage of 1600 would start at 700 and is moved to 760.
    label.x = Math.max(stage.width / 2 - label.width / 2, stage.width > 1700 ? 0 : 760);
  }

  private swing(hole: Hole): void {
    const { hammer } = this;
    this.add(hammer);
    hammer.set({ x: hole.x + 130, y: hole.y + 40, rotation: 20, visible: true, alpha: 1, scale: 0.8 });
    animate(
      hammer,
      to(hammer, { rotation: -48 }, 70, 'cubicIn'),
      to(hammer, { rotation: -30 }, 90, 'sineOut'),
      to(hammer, { alpha: 0 }, 120),
    );
  }

  private dizzy(hole: Hole): void {
    const stars = new Image();
    stars.set({ skin: 'mole/stars', anchorX: 0.5, anchorY: 0.5, x: 150, y: 12, mouseEnabled: false });
    hole.add(stars);
    // Three turns of a third of GRIN each, so the stars vanish just as the figure starts to sink.
    const turn = (rotation: number) => to(stars, { rotation }, GRIN / 3, 'sineInOut');
    animate(
      stars,
      turn(12),
      turn(-12),
      turn(0),
      call(() => stars.destroy()),
    );
  }

  /** Rolls the apple into the basket. */
  private collect(hole: Hole): void {
    const apple = new Image();
    const { basket } = this;
    apple.set({ skin: 'hitmole/apple', anchorX: 0.5, anchorY: 0.5, x: hole.x, y: hole.y + 60, mouseEnabled: false });
    // Below the basket in drawing order, so the apple disappears behind its front as it falls.
    this.insert(apple, this.children.indexOf(basket));
    const ms = 500;
    animate(
      apple,
      together(
        to(apple, { x: basket.x, rotation: 360 }, ms, 'sineOut'),
        to(apple, { y: basket.y - 130 }, ms, 'backOut'),
      ),
      to(apple, { y: basket.y - 70, alpha: 0 }, 120),
      call(() => apple.destroy()),
    );
    // The orchard has already counted this hit, so the worm comes with apples 10, 20 and so on.
    if (this.orchard.qright % WORM === 0) this.greet();
  }

  private greet(): void {
    const worm = new Image();
    const { x, y } = this.basket;
    worm.set({ name: 'worm', skin: 'hitmole/worm', anchorX: 0.5, anchorY: 1, x, y: y - 140, mouseEnabled: false });
    // Also behind the basket, so the worm seems to look out of it. It is removed after 900 ms of
    // waiting and five movements of 180 ms.
    this.insert(worm, this.children.indexOf(this.basket));
    SoundManager.playSound('comic/giggle');
    popIn(worm, 500);
    const wave = (rotation: number) => to(worm, { rotation }, 180, 'sineInOut');
    animate(
      worm,
      wait(900),
      wave(20),
      wave(-20),
      wave(20),
      wave(-20),
      wave(0),
      call(() => worm.destroy()),
    );
  }
}
