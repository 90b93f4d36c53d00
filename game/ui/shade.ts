import { Drawing, tween } from '../../engine';
import { tokens } from '../../art/tokens';

/** Darkens everything below it and takes its touches. */
export class Shade extends Drawing {
  constructor(alpha = 0.72) {
    super();
    this.set({ name: 'shade', left: 0, right: 0, top: 0, bottom: 0, alpha: 0, mouseEnabled: true });
    this.on('resize', this, this.darken);
    tween<Drawing>(this, { alpha }, 200);
  }

  private darken(): void {
    this.clear().ground(this.width, this.height, tokens.night.ground);
  }
}
