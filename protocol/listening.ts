import type { Flag } from './records';
import { recordIn } from './storage';

/** Order in which a pupil types the digits of an answer. These texts are stored. */
export const orders = ['Enter from the high position', 'Enter from the low position'] as const; // not translated
export type Order = (typeof orders)[number];

/** Most numbers and words that one speech request can contain. */
export const MOST_SPOKEN = 3000;

export interface Colour {
  name: string;
  cname: string;
  color: string;
}

/** The pupil's settings for listening to questions and typing answers. They apply to the whole app. */
export interface Listening {
  /** Whether the plus sign is spoken. */
  readPlus: Flag;
  /** Whether ten is spoken as "one ten" in Chinese. */
  read10: Flag;
  /** Whether numbers are read digit by digit. */
  notUnit: Flag;
  inputOrder: Record<'plusMinusName' | 'multiplyName' | 'divideName', Order>;
  /**
   * Colours of the tables in papers. Without them, the app's own colours are used. If the background is light, live
   * contests also get a light one.
   */
  bgColor?: Colour;
  fontColor?: Colour;
}

/** The settings that can only be on or off. */
export type Switches = { [Key in keyof Listening as Listening[Key] extends Flag ? Key : never]: Flag };

/** Key of the shared value that stores these settings. */
export const listeningKey = 'user-listen-config';
/** Returns the local storage key of the shell's copy, which pages can read immediately when they start. */
export const listeningCopy = (pupil: string | number) => `listening:${pupil}`;

const [high] = orders;
export const defaultListening: Listening = {
  readPlus: 'F',
  read10: 'F',
  notUnit: 'F',
  inputOrder: { plusMinusName: high, multiplyName: high, divideName: high },
};

/** Parses the stored settings. Missing ones get their defaults. Other data in the same value is kept. */
export function readListening(text: string | null | undefined): Listening {
  const stored: Partial<Listening> = recordIn(text);
  const inputOrder = { ...defaultListening.inputOrder, ...stored.inputOrder };
  return { ...defaultListening, ...stored, inputOrder };
}
