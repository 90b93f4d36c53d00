import { loadSound, sounds, type Sound } from '../../engine/sounds';

/** A single sound as a promise: for questions that wait for the end of what is read to them. */
export class PhoneAudio {
  private settle?: () => void;
  private isPaused = false;

  private constructor(private readonly sound: Sound) {}

  /** Rejects when the sound can't be loaded. */
  static async create(url: string): Promise<PhoneAudio> {
    await loadSound(url);
    return new PhoneAudio(sounds.create(url));
  }

  /** Resolves at the end, also when it was stopped before. */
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

  /** Keeps its place until `resume`. */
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
