import { animate, Box, Image, timers, to, tween } from '../../../engine';
import { SoundManager } from '../../kit/SoundManager';
import { Bubble, isCalm, narrowScale, shake, type Words } from '../../ui';

/** Height of the branch on the stage, and of the feet on it. */
const Y = 800;
const PERCH = 206;
const FEET = 0.945;
const REST = -8;
const BEAK = 140;
/** Position of the parrot's speech bubble, relative to the branch. */
const BUBBLE_Y = -420;
/** Width of the parrot on a stage of 1920 pixels. */
const WIDTH = 420;

/** A parrot on a branch at the left. Its beak moves with the voice. */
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

  /** Right edge of the parrot, where the free space begins. */
  get end(): number {
    return WIDTH * this.scale;
  }

  /** Height of the beak on the stage. */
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
    this.add(this.bubble.set({ x: PERCH + 216, y: BUBBLE_Y }));
  }

  /** The parrot jumps after a right answer, even if it hangs upside down. After a wrong one it shakes its head. */
  answer(isRight: boolean): void {
    const { bird } = this;
    if (!isRight) return shake(bird);
    if (isCalm()) return;
    const far = this.isHanging ? 30 : -60;
    animate(bird, to(bird, { y: REST + far }, 130, 'cubicOut'), to(bird, { y: REST }, 150, 'cubicIn'));
  }

  /** Lets the parrot hang upside down for joy, or sit upright again. */
  hang(isOn: boolean): void {
    if (isOn === this.isHanging) return;
    this.isHanging = isOn;
    const rotation = isOn ? 180 : 0;
    if (isOn) SoundManager.playSound('comic/whoosh');
    if (isCalm()) this.bird.rotation = rotation;
    else tween(this.bird, { rotation }, 500, 'backOut');
  }
}
