import type { Pupil } from '../bench/pupil';

/** One screen of the gallery: brings the pupil to it. */
export interface Scene {
  name: string;
  /** The only page that it shows: without the shell it is built in a moment. */
  page?: string;
  show: (pupil: Pupil) => Promise<unknown>;
  /** The page's clock stands still until the scene moves it. */
  handClock?: boolean;
}
