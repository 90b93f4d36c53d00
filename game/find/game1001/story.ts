import type { Image, Picture } from '../../../engine';
import { Story } from '../../play/numbered/story';

const states = ['egg', 'egg-cracked', 'hatching', 'chick'] as const;
const STEPS = states.length - 1;
const EGGS = 5;
const skin = (state: number): Picture => `game1001/${states[state]!}`;

/** A hen taps her eggs: a crack, a beak, a chick. She sat on one more than she knew. */
export class ChickStory extends Story {
  private eggs: Image[] = [];
  private done = 0;

  protected start(): void {
    this.done = 0;
    this.place('game1001/nest-back', 60, 130);
    this.eggs = Array.from({ length: EGGS }, (_, i) => this.place(skin(0), -180 + i * 120, 84 + (i % 2) * 14));
    this.place('game1001/nest-front', 60, 176);
    this.hero = this.place('game1001/hen', -440, 70, { scaleX: -1 });
  }

  goOn(p: number): void {
    const due = Math.floor(EGGS * STEPS * p + 1e-6);
    const next = this.eggs[Math.min(EGGS - 1, Math.floor(this.done / STEPS))]!;
    this.slide(this.hero!, { rotation: 14 }, 160, () => this.slide(this.hero!, { rotation: 0 }, 200));
    this.sound('common/bead');
    this.shake(next, 8);
    this.later(380, () => {
      this.eggs.forEach((egg, i) => {
        const state = Math.max(0, Math.min(STEPS, due - i * STEPS));
        if (egg.skin === skin(state)) return;
        egg.skin = skin(state);
        this.hop(egg, state === STEPS ? 70 : 24);
        if (state === STEPS) this.sound('calls/bird');
      });
    });
    this.done = due;
  }

  /** An egg rolls away and back; she holds her breath. */
  mishap(): void {
    const egg = this.eggs.find((one) => one.skin === skin(0)) ?? this.eggs[EGGS - 1]!;
    const { x, y } = egg;
    this.slide(egg, { x: x + 130, y: y + 20, rotation: 200 }, 420, () => this.slide(egg, { x, y, rotation: 0 }, 420));
    this.hop(this.hero!, 60);
    this.sound('calls/chicken');
  }

  won(): void {
    this.eggs.forEach((egg) => {
      egg.skin = skin(STEPS);
      this.hop(egg, 50, 2);
    });
    const duck = this.place('game1001/duck', -420, 130, { scale: 0.2 });
    this.grow(duck, 1, 400);
    this.slide(duck, { x: -240, y: 40 }, 700, () => this.sound('calls/duck'));
    // She looks twice.
    this.later(700, () => this.shake(this.hero!, 16));
  }
}
