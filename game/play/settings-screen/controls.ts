import type { Picture } from '../../../engine';
import type { Words } from '../../ui';

/** A value that the pupil changes in steps. What it shows is read from the settings after each press. */
export interface Stepper {
  /** Name of the box that holds caption `tip`, value `val` and buttons `minus` and `plus`. */
  name: string;
  tip: Words | (() => Words);
  value(): Words;
  /** -1 and 1 for the beads, or a jump. Words that it gives back are shown below for a while. */
  step(by: number): Words | void;
  /** The value can be typed, too. */
  type?(text: string): void;
  /** Buttons for larger steps: 10 makes `minus10` and `plus10`. */
  jumps?: readonly number[];
  /** Its values are words. */
  isWide?: boolean;
  /** A hidden box leaves no gap. */
  shown?(): boolean;
  /** Takes no presses now. */
  off?(): boolean;
  /** The bead that leads nowhere is faded. */
  ends?(): { min: boolean; max: boolean };
  /** Explains the value, below it. */
  note?(): Words | undefined;
}

/** Buttons of which one is on, or any number of them. */
export interface Choices {
  name: string;
  items: readonly { name: string; label: Words; icon?: Picture }[];
  /** Each has a box to tick. */
  ticks?: boolean;
  isOn(name: string): boolean;
  press(name: string): void;
}

/** Something to practise, with an example. */
export interface Card {
  name: string;
  label: Words;
  example?: string;
}

/** Cards of which any number can be chosen. */
export interface Cards {
  name: string;
  /** Each group stands on a ground of its own. They may change at any time. */
  groups(): readonly { tint: 'leafTint' | 'grapeTint'; items: readonly Card[] }[];
  /** They only show what there is. */
  isFixed?: boolean;
  isOn(name: string): boolean;
  press(name: string): void;
  /** Stands there as long as there are no cards; `again` is for what can be tried again. */
  instead?(): { words: Words; again?: () => void };
}

/** Beads on a rod over the whole width, of which one is on. */
export interface Rod extends Choices {
  /** How much is chosen behind a bead, or that it is done. */
  mark?(name: string): number | 'done';
}

/** What belongs together, on a ground of its own. */
export interface Group {
  name: string;
  title?: Words | (() => Words);
  steppers?: readonly Stepper[];
  /** Small square buttons in three columns. */
  digits?: Choices;
  shown?(): boolean;
}

/** A part of the panel, as wide as the panel. */
export type Block =
  /** Two columns, filled row by row. */
  | { steppers: readonly Stepper[] }
  /** One box with jumps. */
  | { long: Stepper }
  /** A row of buttons. */
  | { choices: Choices; shown?(): boolean }
  /** Side by side; `swap` stands between them. */
  | { groups: readonly Group[]; swap?: { name: string; shown(): boolean; press(): void } }
  /** Cards in two rows. */
  | { cards: Cards; shown?(): boolean }
  /** Buttons, and below them what the chosen one can be set to; `words` where there is nothing to set. */
  | { tabs: Choices; steppers: readonly Stepper[]; words(): Words; shown?(): boolean }
  /** What a number will look like. */
  | { sample(): string; shown?(): boolean }
  /** An example. */
  | { picture(): Picture; shown?(): boolean };

/** A settings screen. What it does to the settings stands in its controls; it keeps no copy of them. */
export interface SettingsPlan {
  title: string;
  /** The column at the left. */
  tabs?: Choices;
  /** Beside the title: another book of the same kind. */
  books?: Choices;
  /** Above everything else. */
  rod?: Rod;
  blocks: readonly Block[];
  /** A question as it will be asked ("12-3+4"), beside the panel. */
  sample?(): string;
  /** Stays on the message line until a message takes its place. */
  hint?: Words;
  /** What is still missing for a start. A hand points there until it is chosen. */
  check?(): Refusal | undefined;
}

/** Why a start is refused, and the box that has to be changed. */
export interface Refusal {
  text: Words;
  at?: string;
  /** The box has to show less, not more. */
  isLess?: boolean;
}

export const isShown = (one: { shown?(): boolean }): boolean => one.shown?.() ?? true;

const steppersOf = (block: Block): readonly Stepper[] => {
  if ('steppers' in block) return block.steppers;
  if ('long' in block) return [block.long];
  return 'groups' in block ? block.groups.filter(isShown).flatMap(({ steppers = [] }) => steppers) : [];
};

/** All boxes that can be seen now. */
export const shownSteppers = ({ blocks }: SettingsPlan): Stepper[] => blocks.flatMap(steppersOf).filter(isShown);
