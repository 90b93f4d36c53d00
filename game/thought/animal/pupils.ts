import { animate, Box, Image, to, tween, wait } from '../../../engine';
import { isCalm } from '../../ui';
import type { Animal } from './questions';

const SIZE = 128;
const PITCH = 146;
/** What the board hides of them. */
const HIDDEN = 12;

/** Who was found sits on the board: the class grows with each right answer. */
export class Pupils extends Box {
  private readonly seats = new Map<Animal, Image>();

  constructor() {
    super();
    this.mouseEnabled = false;
  }

  /** The first of these that isn't there yet comes in. */
  join(animals: Iterable<Animal>): void {
    const animal = [...animals].find((one) => !this.seats.has(one));
    if (!animal) return;
    const pupil = new Image().set({ skin: `animal/${animal}`, anchorX: 0.5, anchorY: 1 });
    pupil.scale = SIZE / Math.max(pupil.width, pupil.height);
    this.seats.set(animal, pupil);
    this.add(pupil.set({ y: isCalm() ? HIDDEN : SIZE + HIDDEN }));
    this.lay();
    if (!isCalm()) tween(pupil, { y: HIDDEN }, 420, 'backOut');
  }

  /** From the right edge towards the question, closer together where there is little room. */
  lay(room = this.width): void {
    this.width = room;
    const pitch = Math.min(PITCH, (room - SIZE) / 5);
    [...this.seats.values()].forEach((pupil, i) => (pupil.x = room - SIZE / 2 - i * pitch));
  }

  /** All are glad, one after the other. */
  cheer(): void {
    if (isCalm()) return;
    [...this.seats.values()].forEach((pupil, i) => {
      const up = [to(pupil, { y: HIDDEN - 50 }, 160, 'quadOut'), to(pupil, { y: HIDDEN }, 180, 'cubicIn')] as const;
      animate(pupil, wait(400 + i * 90), ...up, ...up);
    });
  }
}
