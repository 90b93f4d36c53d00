/*
 * Turns progress into hatching eggs. Each of the five eggs needs three steps, and one running
 * count of steps decides the state of them all. goOn raises that count and lets the hen tap, and
 * won completes whatever is left.
 */
import type { Image, Picture } from '../../../engine';
import { Story, wide } from '../../play/numbered/story';
import { doneOf } from '../../ui';

const states = ['egg', 'egg-cracked', 'hatching', 'chick'] as const;
/**
 * The first state is the untouched egg, so four states take three steps.
 */
const STEPS = states.length - 1;
const EGGS = 5;
const eggX = (i: number) => -240 + i * 150;

/** A hen taps on her eggs until chicks hatch. At the end a duck hatches from one more egg. */
export class ChickStory extends Story {
  override readonly needs = wide;
  private eggs: Image[] = [];
  private done = 0;

  protected start(): void {
    // The count must match the fresh eggs placed below, which are all at state 0.
    this.done = 0;
    this.place('game1001/nest-back', 60, 150);
    const hen = this.place('game1001/hen', eggX(0) - 160, 30, { scaleX: -1 });
    this.hero = hen;
    this.cast = [hen];
    this.eggs = Array.from({ length: EGGS }, (_, i) => this.place('game1001/egg', eggX(i), 112 + (i % 2) * 12));
    this.place('game1001/nest-front', 60, 196);
  }

  /**
   * The second and fifth chick wear a hat. The picture depends only on egg and state, so hatch can
   * compare it with the current one.
   */
  private skin(i: number, state: number): Picture {
    return `game1001/${state === STEPS && i % 3 === 1 ? 'chick-hat' : states[state]!}`;
  }

  /** The hen taps on the next egg, and the chicks that are due hatch. */
  goOn(p: number): void {
    const due = doneOf(EGGS * STEPS, p);
    // Uses the count before this answer: after 4 steps the hen taps on egg 1. The limit keeps her
    // on the last egg when all 15 are done.
    const next = Math.min(EGGS - 1, Math.floor(this.done / STEPS));
    const hen = this.hero!;
    this.rise('game1001/knock', p);
    this.slide(hen, { x: eggX(next) - 150, rotation: 0 }, 180, () =>
      this.slide(hen, { rotation: 26 }, 90, () => this.slide(hen, { rotation: 0 }, 160)),
    );
    // Waits until the hen's beak is down, after 180 + 90 ms.
    this.later(280, () => {
      this.shake(this.eggs[next]!, 9);
      this.hatch(due);
    });
    this.done = due;
  }

  private hatch(due: number): void {
    this.eggs.forEach((egg, i) => {
      // With 7 steps due, the eggs get the states 3, 3, 1, 0 and 0.
      const state = Math.max(0, Math.min(STEPS, due - i * STEPS));
      // Without this, finished chicks would hop and peep again after every answer.
      if (egg.skin === this.skin(i, state)) return;
      egg.skin = this.skin(i, state);
      this.hop(egg, state === STEPS ? 90 : 34, state === STEPS ? 2 : 1, 280);
      if (state === STEPS) this.sound('game1001/peep');
    });
  }

  /** An egg rolls over the edge of the nest and back. */
  mishap(): void {
    // Prefers an egg without cracks, and takes the last one if there is none.
    const egg = this.eggs.findLast(({ skin }) => skin === 'game1001/egg') ?? this.eggs[EGGS - 1]!;
    const { x, y } = egg;
    const hen = this.hero!;
    this.sound('game1001/roll');
    this.slide(egg, { x: x + 210, y: y - 40, rotation: 320 }, 400, () =>
      this.slide(egg, { x, y, rotation: 0 }, 420, () => this.sound('calls/chicken')),
    );
    this.grow(hen, 1.14, 380);
    this.later(800, () => this.grow(hen, 1, 90));
  }

  won(): void {
    const hen = this.hero!;
    // Brings all eggs to the final state, even if steps are still open.
    this.hatch(EGGS * STEPS);
    const last = this.place('game1001/egg', -430, 150);
    this.fly(hen, -490, 40, 120, 300);
    this.later(300, () => this.shake(last, 12));
    this.later(560, () => {
      last.destroy();
      const duck = this.place('game1001/duck', -330, 70, { scale: 0.3 });
      this.grow(duck, 1, 300);
      this.sound('calls/duck');
    });
    // The hen looks twice.
    [760, 940, 1120].forEach((at, i) => this.later(at, () => (hen.scaleX = i % 2 ? 1 : -1)));
    this.later(1200, () => this.slide(hen, { x: -450, rotation: 10 }, 180));
  }
}
