import { animate, Image, stage, timers, to } from '../../../engine';
import { $_configs } from '../../kit/records';
import { ArcadeScene } from '../../play/arcade/scene';
import { TermBar } from '../../play/arcade/term-bar';
import { lookOut } from '../../play/mole/hole';
import { freeHole, HOLES, MoleField } from './field';
import { flySign, MoleHolePrefab } from './hole';

const PITCH = { x: 420, y: 270 };
/** Height of the upper holes' centres. */
const TOP = 300;
/** Distance from the pointer to the end of the hammer's handle. */
const GRIP = { x: 80, y: 70 };
const START = 300;
/** Milliseconds between two animals, and milliseconds until another number is released. */
const SPAWN = 500;
const RELEASE = 2000;

/** Moles hold up the numbers. The pupil hits them to collect the numbers, and leaves the hedgehogs alone. */
export class MolesScene extends ArcadeScene {
  readonly progress = new TermBar();
  readonly holes = Array.from({ length: HOLES }, () => new MoleHolePrefab());
  private readonly hammer = new Image();
  private field = new MoleField();
  private released = 0;
  private isHunting = false;

  /** `stay`: milliseconds for which a mole is up. */
  constructor(private readonly stay: number) {
    super();
    this.set({ left: 0, right: 0, top: 0, bottom: 0, mouseThrough: true });
    this.holes.forEach((hole, i) => {
      hole.set({ name: `hole${i}`, anchorX: 0.5, anchorY: 0.5 });
      hole.on('press', this, this.strike, i);
    });
    this.hammer.set({ skin: 'mole/hammer', anchorX: 0.42, anchorY: 0.95, visible: false, mouseEnabled: false });
    this.add(...this.holes, this.progress, this.hammer);
    this.on('resize', this, this.lay);
  }

  ask(terms: readonly string[]): void {
    this.clear();
    this.field = new MoleField(terms);
    this.released = 0;
    this.progress.show(0, terms.length);
    timers.once(START, this, this.start);
  }

  override clear(): void {
    timers.clear(this);
    for (const hole of this.holes) hole.clear();
    this.end();
  }

  override finish(isWon: boolean): void {
    this.clear();
    lookOut(this.holes, isWon ? ['mole/mole-glad', 'mole/mole-pan'] : ['mole/mole-cap', 'mole/mole-straw']);
  }

  /** Removes the hammer and shows the mouse pointer again. */
  override hold(): void {
    this.hammer.visible = false;
    timers.clear(this, this.follow);
    stage.cursor = '';
    stage.off('press', this);
  }

  /** Shows the hammer in place of the mouse pointer. On touch screens it only appears where a finger hits. */
  override goOn(): void {
    if (!this.isHunting) return;
    stage.on('press', this, this.swing);
    if ($_configs.isMobile) return;
    stage.cursor = 'none';
    timers.frame(this, this.follow);
  }

  override destroy(): void {
    this.hold();
    super.destroy();
  }

  private start(): void {
    this.isHunting = true;
    this.release();
    timers.loop(RELEASE, this, this.release);
    timers.loop(SPAWN, this, this.spawn);
    this.goOn();
  }

  private end(): void {
    this.isHunting = false;
    this.hold();
  }

  /** Releases the next number, or ends the hunt when all are collected. */
  private release(): void {
    const { field } = this;
    if (field.isDone) {
      timers.clear(this);
      this.end();
      this.emit('asked');
      return;
    }
    const term = field.terms[this.released++];
    if (term !== undefined) field.release(term);
  }

  private spawn(): void {
    const { field, holes, stay } = this;
    const place = freeHole((hole) => holes[hole]!.state === 'empty');
    if (place === undefined) return;
    const term = field.draw();
    holes[place]!.show(term, stay, () => field.missed(term));
  }

  private strike(i: number): void {
    const { field, progress, isHunting } = this;
    const hole = this.holes[i]!;
    const { val: term } = hole;
    const wasHit =
      isHunting &&
      hole.strike(() => {
        if (!term) return void this.emit('mishap');
        field.collect(term);
        progress.show(field.collected, field.terms.length);
      });
    if (!wasHit || !term) return;
    const from = { x: hole.x, y: hole.y + 40 };
    flySign(this, from, progress.placeOf(field.collected, field.terms.length));
  }

  private follow(): void {
    const { x, y } = stage.pointerAt;
    this.hammer.set({ x: x + GRIP.x, y: y + GRIP.y, visible: true });
  }

  private swing({ x, y }: { x: number; y: number }): void {
    const { hammer } = this;
    this.add(hammer);
    hammer.set({ x: x + GRIP.x, y: y + GRIP.y, visible: true, alpha: 1, rotation: 20 });
    animate(
      hammer,
      to(hammer, { rotation: -48 }, 70, 'cubicIn'),
      to(hammer, { rotation: 0 }, 80, 'sineOut'),
      ...($_configs.isMobile ? [to(hammer, { alpha: 0 }, 120)] : []),
    );
  }

  private lay(): void {
    const pitch = Math.min(PITCH.x, (this.width - 20) / 3);
    this.holes.forEach((hole, i) =>
      hole.set({ x: this.width / 2 + ((i % 3) - 1) * pitch, y: TOP + Math.floor(i / 3) * PITCH.y, scale: 0.96 }),
    );
  }
}
