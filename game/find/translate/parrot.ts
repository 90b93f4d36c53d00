import { animate, Box, Image, timers, to, tween } from '../../../engine';
import { SoundManager } from '../../kit/SoundManager';
import { Bubble, isCalm, narrowScale, shake, type Words } from '../../ui';

/** Where the branch is, from the stage's top, and where the feet stand on it. */
const Y = 800;
const PERCH = 206;
const FEET = 0.945;
const REST = -8;
const BEAK = 140;
/** Where its bubble is, above the branch. */
const BUBBLE = { y: -420, end: 290 };
/** Room that it takes at the left of a stage of 1920. */
const WIDTH = 420;

/** Sits on a branch at the left. Its beak moves with the voice. */
export class Parrot extends Box {
  private readonly bird = new Image();
  private bubble?: Bubble;
  private isHanging = false;

  constructor() {
    super();
    const branch = new Image();
    branch.set({ skin: 'translate/branch', x: -40, y: -78 });
    this.bird.set({ name: 'bird', skin: 'translate/quiet', anchorX: 0.5, anchorY: FEET, x: PERCH, y: REST });
    this.add(branch, this.bird);
    this.set({ name: 'parrot', mouseEnabled: false });
    this.lay();
  }

  /** What stays free beside it begins here. */
  get end(): number {
    return WIDTH * this.scale;
  }

  /** What it says stands above this. */
  get bubbleEnd(): number {
    return Y - BUBBLE.end * this.scale;
  }

  /** The height from which it speaks, on the stage. */
  get beak(): number {
    return Y - 270 * this.scale;
  }

  lay(): void {
    this.set({ x: 0, y: Y, scale: narrowScale() });
  }

  talk(isOn: boolean): void {
    timers.clear(this, this.flap);
    this.bird.skin = 'translate/quiet';
    if (isOn) timers.loop(BEAK, this, this.flap);
  }

  private flap(): void {
    this.bird.skin = this.bird.skin === 'translate/talk' ? 'translate/quiet' : 'translate/talk';
  }

  tell(words: Words | undefined): void {
    this.bubble?.destroy();
    this.bubble = undefined;
    if (words === undefined) return;
    this.bubble = new Bubble(words, 'left', 900);
    this.add(this.bubble.set({ x: PERCH + 216, y: BUBBLE.y }));
  }

  /** A hop for a right answer, from where it sits or hangs; a shake of the head for a wrong one. */
  answer(isRight: boolean): void {
    const { bird } = this;
    if (!isRight) return shake(bird);
    if (isCalm()) return;
    const far = this.isHanging ? 30 : -60;
    animate(bird, to(bird, { y: REST + far }, 130, 'cubicOut'), to(bird, { y: REST }, 150, 'cubicIn'));
  }

  /** Head down for joy, or upright again. */
  hang(isOn: boolean): void {
    if (isOn === this.isHanging) return;
    this.isHanging = isOn;
    const rotation = isOn ? 180 : 0;
    if (isOn) SoundManager.playSound('comic/whoosh');
    if (isCalm()) this.bird.rotation = rotation;
    else tween(this.bird, { rotation }, 500, 'backOut');
  }
}
