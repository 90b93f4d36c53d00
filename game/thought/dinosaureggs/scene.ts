import { Box, Image, nth, NumberLabel, timers, tween, type Node } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { isCalm, TitleScene } from '../../ui';
import { FLYERS, QUESTIONS } from './rules';

const FLAP = 110;
const SIZE = { width: 250, height: 250 };

/** A cheeky flyer that carries an egg with a number. */
export class Flyer extends Box {
  private readonly body = new Image();
  readonly egg = new Image();
  private readonly number = new NumberLabel();
  private frame = 0;
  /** Whether it has lost its egg and flies away. */
  hasFled = false;
  /** How far above its row it flies, in pixels. */
  rise = 0;

  constructor(value: number) {
    super();
    this.set({ ...SIZE, anchorX: 0.5, anchorY: 0.5, hitScale: 1.05 });
    this.body.set({ skin: 'dinosaureggs/fly-1', x: -25, y: -60 });
    this.egg.set({ skin: 'dinosaureggs/egg', anchorX: 0.5, x: 122, y: 104 });
    this.number.set({ text: value, fontSize: value > 99 ? 56 : 68, color: tokens.color.ink, align: 'center' });
    this.number.set({ x: 12, y: 48, width: this.egg.width - 24, height: 100, valign: 'middle' });
    this.add(this.body, this.egg.add(this.number));
    for (const part of this.children) part.mouseEnabled = false;
    if (!isCalm()) timers.loop(FLAP, this, this.flap);
  }

  private flap(): void {
    this.frame = (this.frame + 1) % 4;
    this.body.skin = nth('dinosaureggs/fly', this.frame + 1);
  }

  /** Flies away without the egg, twice as fast. */
  flee(): void {
    this.hasFled = true;
    this.mouseEnabled = false;
    this.egg.visible = false;
    timers.loop(FLAP / 2, this, this.flap);
    tween<Flyer>(this, { rise: 700 }, 900, 'cubicIn', () => (this.visible = false));
  }

  /** Fades a wrong egg, which can't be tapped again. */
  fade(): void {
    this.mouseEnabled = false;
    this.egg.alpha = 0.45;
  }
}

/** A row with a place for each egg to win back. */
export class EggRow extends Box {
  private readonly eggs = Array.from({ length: QUESTIONS }, () => new Image());

  constructor() {
    super();
    this.set({ name: 'eggs', height: 76, mouseEnabled: false });
    this.add(...this.eggs);
    this.show(0);
    this.on('resize', this, () => {
      const pitch = Math.min(66, this.width / QUESTIONS);
      const start = (this.width - pitch * QUESTIONS) / 2;
      this.eggs.forEach((egg, i) => egg.set({ x: start + i * pitch, scale: pitch / 66 }));
    });
  }

  show(won: number): void {
    this.eggs.forEach((egg, i) => (egg.skin = i < won ? 'dinosaureggs/egg-won' : 'dinosaureggs/egg-open'));
  }
}

/** The title picture: the mother, her nest, and a flyer that has just taken an egg. */
export function titleScene(): Node {
  const scene = new TitleScene();
  scene.stand('dinosaureggs/mom', 190, 360, 0.86);
  for (const [x, y] of [
    [420, 240],
    [500, 228],
  ] as const)
    scene.stand('dinosaureggs/egg', x, y, 0.56);
  scene.stand('dinosaureggs/nest', 470, 340, 0.9);
  const thief = new Flyer(FLYERS * 2);
  scene.add(thief.set({ x: 820, y: 130, scale: 1.05, mouseEnabled: false }));
  return scene;
}
