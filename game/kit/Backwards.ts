import { Animation, stage } from '../../engine';
import { SoundManager } from './SoundManager';

const COUNTDOWN = 'common/countdown';

let shown: Animation | undefined;

/** The start countdown 3, 2, 1, shown over the whole stage. */
export const Backwards = {
  /** Whether the countdown is running. */
  get playing(): boolean {
    return !!shown;
  },

  /** Starts the countdown and calls `done` at its end. */
  play(done: () => void): void {
    Backwards.stop();
    const animation = new Animation();
    animation.set({ source: COUNTDOWN, centerX: 0, centerY: 0 });
    animation.once('complete', Backwards, () => {
      Backwards.stop();
      done();
    });
    shown = animation;
    stage.effects.add(animation);
    animation.play();
    SoundManager.playSound(COUNTDOWN);
  },

  /** Cancels the countdown without calling `done`. */
  stop(): void {
    if (!shown) return;
    shown.destroy();
    shown = undefined;
    SoundManager.stopSound(COUNTDOWN);
  },
};
