import type { Picture } from '../../../engine';
import type { Words } from '../../ui';

/** A value that the pupil changes in steps. After each press, the visible value is read from the settings again. */
export interface Stepper {
  /** Name of the box that holds caption `tip`, value `val` and buttons `minus` and `plus`. */
  name: string;
  tip: Words | (() => Words);
  value(): Words;
  /** Changes the value by -1 or 1, or by a jump. If it returns words, they are shown below the value for a while. */
  step(by: number): Words | void;
  /** Takes a typed value. Without this method the value can't be typed. */
  type?(text: string): void;
  /** Size of one step. */
  by?: number;
  /** Buttons for other steps: 10 makes `minus10` and `plus10`. */
  jumps?: readonly number[];
  /** Whether the values are words, which need more width. */
  isWide?: boolean;
  /** Whether the box is visible. A hidden one leaves no gap. */
  shown?(): boolean;
  /** Whether the value can't be changed at the moment. */
  off?(): boolean;
  /** Whether the value has reached an end, where its button is disabled. */
  ends?(): { min: boolean; max: boolean };
  /** Returns an explanation of the value, which is shown below it. */
  note?(): Words | undefined;
}

/** Buttons of which one or several are selected. */
export interface Choices {
  name: string;
  items: readonly { name: string; label: Words; icon?: Picture }[];
  /** Whether each button has a check box. */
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
  /** Returns the groups, each on a background of its own. They may change at any time. */
  groups(): readonly { tint: 'leafTint' | 'grapeTint'; items: readonly Card[] }[];
  /** Whether the cards are only shown and can't be chosen. */
  isFixed?: boolean;
  isOn(name: string): boolean;
  press(name: string): void;
  /** Returns a text to show while there are no cards. `again` is set if the pupil can try to load them again. */
  instead?(): { words: Words; again?: () => void };
}

/** Beads on a rod over the whole width, of which one is selected. */
export interface Rod extends Choices {
  /** Returns how many things are chosen behind a bead, or 'done'. */
  mark?(name: string): number | 'done';
}

/** Controls that belong together, on a background of their own. */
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
  /** Steppers in two columns, filled row by row. */
  | { steppers: readonly Stepper[] }
  /** One stepper with buttons for larger steps. */
  | { long: Stepper }
  /** A row of buttons. */
  | { choices: Choices; shown?(): boolean }
  /** Groups side by side, and a button that swaps their parts. */
  | { groups: readonly Group[]; swap?: { name: string; shown(): boolean; press(): void } }
  /** Cards in two rows. */
  | { cards: Cards; shown?(): boolean }
  /** Buttons, and below them the settings of the selected one. `words` are shown if it has no settings. */
  | { tabs: Choices; steppers: readonly Stepper[]; words(): Words; shown?(): boolean }
  /** A preview of a number. */
  | { sample(): string; shown?(): boolean }
  /** A picture with an example. */
  | { picture(): Picture; shown?(): boolean };

/** An example with its result. It may begin with a root, whose `index` is 2 or 3. */
export interface Worked {
  root?: { number: string; index: number };
  text: string;
}

/** Describes a settings screen. Its controls change the settings directly, and the screen keeps no copy of them. */
export interface SettingsPlan {
  title: string;
  /** Buttons in the column at the left. */
  tabs?: Choices;
  /** Buttons beside the title that open another screen of the same kind. */
  books?: Choices;
  /** Rod above everything else. */
  rod?: Rod;
  blocks: readonly Block[];
  /** Returns a question as it will be asked ("12-3+4"), for an example on the screen. */
  sample?(): string;
  /** Returns an example with its result, for calculations that have to be explained. It is shown instead of `sample`. */
  worked?(): Worked | undefined;
  /** Message that stays until another one takes its place. */
  hint?: Words;
  /** Returns what is still missing for a start. A hand points at it until it is chosen. */
  check?(): Refusal | undefined;
}

/** Why a start is refused, and the box that has to be changed. */
export interface Refusal {
  text: Words;
  at?: string;
  /** Whether the value of the box is too large. Otherwise it is too small. */
  isLess?: boolean;
}

export const isShown = (one: { shown?(): boolean }): boolean => one.shown?.() ?? true;

const steppersOf = (block: Block): readonly Stepper[] => {
  if ('steppers' in block) return block.steppers;
  if ('long' in block) return [block.long];
  return 'groups' in block ? block.groups.filter(isShown).flatMap(({ steppers = [] }) => steppers) : [];
};

/** Returns all steppers that are visible now. */
export const shownSteppers = ({ blocks }: SettingsPlan): Stepper[] => blocks.flatMap(steppersOf).filter(isShown);
