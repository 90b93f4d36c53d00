import type { Node, Picture } from '../../../engine';
import type { ArcadeScene } from './scene';

/** What the pupil sets before a round. It stays as long as the page. */
export interface Choice {
  /** How long a number is seen. */
  seconds: number;
  /** What makes the scene harder to follow. */
  level: number;
  speed: number;
}

/** Pictures of which one is chosen: they need no words. */
export interface ChoiceRow {
  name: 'level' | 'speed';
  values: readonly number[];
  pictures: readonly Picture[];
}

export interface ArcadeGame {
  /** What its records call it, where that isn't the page's title. */
  record?: string;
  ground: Picture;
  /** Stands below the title, drawn about its middle. */
  hero: () => Node;
  /** What is chosen at first. */
  choice: Choice;
  /** The pupil sets how long a number is seen. */
  hasSeconds?: boolean;
  rows: readonly ChoiceRow[];
  scene: (choice: Choice) => ArcadeScene;
}
