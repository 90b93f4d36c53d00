import type { Node, Picture } from '../../../engine';
import type { ArcadeScene } from './scene';

/** Settings that the pupil chooses before a round. They last until the page is closed. */
export interface Choice {
  /** How long each number is shown. */
  seconds: number;
  /** Makes the scene harder to follow, in a way that each game decides. */
  level: number;
  speed: number;
}

/** A row of pictures of which one is chosen. They need no text. */
export interface ChoiceRow {
  name: 'level' | 'speed';
  values: readonly number[];
  pictures: readonly Picture[];
}

export interface ArcadeGame {
  /** Name of the game in its records. Default: the page's title. */
  record?: string;
  ground: Picture;
  /** Picture below the title, drawn around its own centre. */
  hero: () => Node;
  /** Shows without words how the game is played. It stands before the choices. */
  how?: Picture;
  /** Choices at the start. */
  choice: Choice;
  /** Whether the pupil can set how long each number is shown. */
  hasSeconds?: boolean;
  rows: readonly ChoiceRow[];
  scene: (choice: Choice) => ArcadeScene;
}
