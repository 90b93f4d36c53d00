import { loadSound, sounds, type Sound } from '../../engine/sounds';

/** Plays a single sound and returns a promise, for questions that wait until they have been read aloud. */
export class PhoneAudio {
  private settle?: () => void;
  private isPaused = false;

  private constructor(private readonly sound: Sound) {}

  /** Loads the sound. Rejects if that fails. */
  static async create(url: string): Promise<PhoneAudio> {
    await loadSound(url);
    return new PhoneAudio(sounds.create(url));
  }

  /** Resolves at the end of the sound, or when it is stopped. */
  play(onStart?: () => void, onError?: (error: unknown) => void): Promise<void> {
    this.settle?.();
    return new Promise((resolve) => {
      this.settle = resolve;
      this.sound.off('end').once('end', this, resolve);
      try {
        this.sound.play();
        onStart?.();
      } catch (error) {
        onError?.(error);
        resolve();
      }
    });
  }

  /** Pauses the sound until `resume`. */
  pause(): void {
    this.isPaused = this.sound.playing;
    this.sound.pause();
  }

  resume(): void {
    if (this.isPaused) this.sound.play();
    this.isPaused = false;
  }

  stop(): void {
    this.isPaused = false;
    this.sound.stop();
    this.settle?.();
  }

  async release(): Promise<void> {
    this.stop();
    this.sound.unload();
  }
}
