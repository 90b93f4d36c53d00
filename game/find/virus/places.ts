import type { Picture } from '../../../engine';
import { CavePlace } from './scenes/cave';
import { HandPlace } from './scenes/hand';
import { LungPlace } from './scenes/lung';
import type { Place } from './scenes/place';
import { TunnelPlace } from './scenes/tunnel';
import type { Level } from './telling';

/** A level of the story. */
export interface Chapter {
  scene: () => Place;
  ground: Picture;
  /** Pictures that are loaded as separate files. */
  large: readonly Picture[];
  /** Number of signs to choose from. */
  options: number;
}

export const chapters: Readonly<Record<Level, Chapter>> = {
  1: { scene: () => new TunnelPlace(), ground: 'bg/virus-earth-1', large: ['bg/virus-earth-2'], options: 4 },
  2: { scene: () => new CavePlace(), ground: 'bg/virus-cave', large: [], options: 4 },
  3: { scene: () => new HandPlace(), ground: 'bg/virus-washroom', large: ['virus/hand'], options: 5 },
  4: { scene: () => new LungPlace(), ground: 'bg/virus-sky', large: ['virus/lung'], options: 7 },
};

/** Returns the pictures that must be loaded before the first question, and the background of the card. */
export function picturesFor(level: Level): Picture[] {
  const { ground, large } = chapters[level];
  return [ground, ...large, 'bg/rays'];
}
