import { Box, Drawing, Image, nth, stage, timers, tween, type Picture, type Touch } from '../../../engine';
import { patchName, PICTURE, type Difference } from '../../../art/games/dfinder';
import { FONT_TYPE } from '../../kit/records';
import { SoundManager } from '../../kit/SoundManager';
import { RoundView, type Room } from '../../play/thinking/round';
import { playMark, popIn } from '../../ui';
import { deal, FINGER, limitOf, Search } from './rules';

const GAP = 30;
/** Milliseconds for which taps are ignored after a wrong one, so that random tapping doesn't help. */
const PAUSE = 800;
const MISSED = 2000;
const HEAL = 260;

/** Two pictures that are almost the same. The pupil looks for the differences. */
export class FindDifferences extends RoundView {
  private readonly set_ = this.start.choice.set ?? 1;
  private readonly search = new Search(deal(this.set_, this.level));
  private readonly pictures = [new Box(), new Box()] as const;
  private readonly patches = new Map<Difference, Image>();
  private isLocked = false;
  private wrongSound?: ReturnType<typeof SoundManager.playSound>;

  protected rules() {
    return { limit: limitOf(this.level) };
  }

  protected counts() {
    const { hidden, found, qwrong } = this.search;
    return { qtotal: hidden.length, qright: found.size, qwrong };
  }

  protected override params() {
    return { type: String(this.set_), dfinderSeq: this.set_, differentCount: this.search.hidden.length };
  }

  protected override missing() {
    return { text: '还差【-x1-】处', values: [this.search.hidden.length - this.search.found.size] };
  }

  /** After a loss the pupil can look at the differences that were missed. */
  override ending(isWon: boolean) {
    return { ...super.ending(isWon), canLook: !isWon };
  }

  override lastLook(isWon: boolean): number {
    return isWon ? 700 + HEAL * this.search.hidden.length : MISSED;
  }

  protected override hint() {
    return [this.patches.get(this.search.hidden[0]!)!];
  }

  protected begin(): void {
    for (const [i, picture] of this.pictures.entries()) {
      const frame = new Image();
      frame.set({ skin: 'common/card', x: -14, y: -14, width: PICTURE.width + 28, height: PICTURE.height + 38 });
      picture.set({ ...PICTURE, name: i ? 'right' : 'left' });
      picture.add(frame, new Image().set({ skin: nth('bg/dfinder', this.set_) }));
      for (const part of picture.children) part.mouseEnabled = false;
      picture.on('press', this, this.tap, picture);
      this.add(picture);
    }
    for (const one of this.search.hidden) {
      const patch = new Image();
      patch.set({
        name: `patch${one.patch}`,
        skin: `dfinder${this.set_}/${patchName(one.patch, one.shows)}` as Picture,
      });
      patch.set({ x: one.x, y: one.y, width: one.width, height: one.height, mouseEnabled: false });
      this.patches.set(one, patch);
      this.pictures[1].add(patch);
    }
    this.round.on('over', this, this.reveal);
  }

  protected layout(room: Room): void {
    const width = stage.width - 3 * GAP;
    const scale = Math.min(1, width / 2 / PICTURE.width, (stage.height - room.y - 36) / PICTURE.height);
    const wide = PICTURE.width * scale;
    const gap = Math.min(60, (stage.width - 2 * wide) / 3);
    const y = room.y + (stage.height - room.y - 24 - PICTURE.height * scale) / 2;
    this.pictures.forEach((picture, i) =>
      picture.set({ scale, x: stage.width / 2 + (i ? gap / 2 : -gap / 2 - wide), y }),
    );
  }

  private tap(picture: Box, touch: Touch): void {
    if (this.isLocked || this.round.isOver) return;
    const { x, y } = picture.fromStage(touch.x, touch.y);
    const found = this.search.tap(x, y, FINGER / picture.scale);
    if (found === 'known') return;
    if (!found) return this.miss(picture, x, y);
    playMark(true);
    this.ring(found);
    if (this.search.isDone) this.round.end(true);
  }

  private miss(picture: Box, x: number, y: number): void {
    // Plays the sound only for every third wrong tap, because more would disturb the search.
    if (this.search.qwrong % 3 === 1 && !this.wrongSound?.playing)
      this.wrongSound = SoundManager.playSound(FONT_TYPE === 'CN' ? 'common/wrong-1' : 'common/wrong-2');
    this.isLocked = true;
    const cross = new Image();
    picture.add(cross.set({ skin: 'dfinder/cross', anchorX: 0.5, anchorY: 0.5, x, y, mouseEnabled: false }));
    popIn(cross);
    timers.once(PAUSE, this, this.goOn, cross);
  }

  private goOn(cross: Image): void {
    cross.destroy();
    this.isLocked = false;
  }

  /** Marks a difference in both pictures, so that they can be compared. */
  private ring(one: Difference): void {
    const [width, height] = [Math.max(one.width, 60) + 40, Math.max(one.height, 60) + 40];
    // Makes the ring as round as possible. Long differences get a long ring.
    const radius = Math.min(width, height) / 2;
    for (const picture of this.pictures) {
      const ring = new Drawing();
      ring.set({ x: one.x + one.width / 2, y: one.y + one.height / 2, alpha: 0, mouseEnabled: false });
      ring.rect(-width / 2, -height / 2, width, height, { radius, line: '#FFFFFF', lineWidth: 20 });
      ring.rect(-width / 2, -height / 2, width, height, { radius, line: '#FFC533', lineWidth: 10 });
      picture.add(ring);
      tween(ring, { alpha: 1 }, 160);
    }
  }

  /** Shows the missed differences after a loss. After a win, the differences disappear one by one. */
  private reveal(isWon: boolean): void {
    if (!isWon) {
      for (const one of this.search.hidden) if (!this.search.found.has(one)) this.ring(one);
      return;
    }
    [...this.patches.values()].forEach((patch, i) => timers.once(400 + i * HEAL, patch, this.heal.bind(this, patch)));
  }

  private heal(patch: Image): void {
    SoundManager.playSound('common/bead');
    tween(patch, { alpha: 0 }, HEAL);
  }
}
