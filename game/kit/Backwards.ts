import { Animation, stage } from '../../engine';
import { SoundManager } from './SoundManager';

const COUNTDOWN = 'common/countdown';

let shown: Animation | undefined;

/** The start countdown 3, 2, 1 over the whole stage. */
export const Backwards = {
  /** It can be seen. */
  get playing(): boolean {
    return !!shown;
  },

  /** Runs `done` once, when it is over. */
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

  /** Ends it without `done`. */
  stop(): void {
    if (!shown) return;
    shown.destroy();
    shown = undefined;
    SoundManager.stopSound(COUNTDOWN);
  },
};
