import { animate, Box, Image, to, tween, wait } from '../../../engine';
import { isCalm } from '../../ui';
import type { Animal } from './questions';

const SIZE = 128;
const PITCH = 146;
/** Height of the part that the board hides, in pixels. */
const HIDDEN = 12;

/** The animals that were found. They sit on the board, so the class grows with each right answer. */
export class Pupils extends Box {
  private readonly seats = new Map<Animal, Image>();

  constructor() {
    super();
    this.mouseEnabled = false;
  }

  /** Adds the first of these animals that isn't there yet. */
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

  /** Places the animals from the right edge towards the question, closer together if there is little space. */
  lay(room = this.width): void {
    this.width = room;
    const pitch = Math.min(PITCH, (room - SIZE) / 5);
    [...this.seats.values()].forEach((pupil, i) => (pupil.x = room - SIZE / 2 - i * pitch));
  }

  /** Makes all animals jump, one after another. */
  cheer(): void {
    if (isCalm()) return;
    [...this.seats.values()].forEach((pupil, i) => {
      const up = [to(pupil, { y: HIDDEN - 50 }, 160, 'quadOut'), to(pupil, { y: HIDDEN }, 180, 'cubicIn')] as const;
      animate(pupil, wait(400 + i * 90), ...up, ...up);
    });
  }
}
