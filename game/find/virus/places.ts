import type { Picture } from '../../../engine';
import type { Place } from './scenes/place';
import { TunnelPlace } from './scenes/tunnel';

/** A question scene of the story. */
export interface Chapter {
  scene: () => Place;
  ground: Picture;
  /** How many signs there are to choose from. */
  options: number;
}

export const chapters: readonly Chapter[] = [
  { scene: () => new TunnelPlace(), ground: 'bg/virus-earth-1', options: 4 },
];
