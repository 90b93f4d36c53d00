import type { Flag } from './records';
import { recordIn } from './storage';

/** In which order a pupil types the digits of an answer. They are stored so. */
export const orders = ['Enter from the high position', 'Enter from the low position'] as const; // not translated
export type Order = (typeof orders)[number];

/** Numbers and words that one request can have spoken. */
export const MOST_SPOKEN = 3000;

export interface Colour {
  name: string;
  cname: string;
  color: string;
}

/** How a pupil hears questions and writes answers, in the whole app. */
export interface Listening {
  /** Say the plus sign, too. */
  readPlus: Flag;
  /** Say "one ten" for ten in Chinese. */
  read10: Flag;
  /** Digit by digit. */
  notUnit: Flag;
  inputOrder: Record<'plusMinusName' | 'multiplyName' | 'divideName', Order>;
  /** Colours of the tables in papers; the app's own without them. Live contests have a light ground, too, if this is one. */
  bgColor?: Colour;
  fontColor?: Colour;
}

/** What is only on or off. */
export type Switches = { [Key in keyof Listening as Listening[Key] extends Flag ? Key : never]: Flag };

/** The shared value that holds them. */
export const listeningKey = 'user-listen-config';
/** Here the shell leaves them on the phone, so that pages have them from their start. */
export const listeningCopy = (pupil: string | number) => `listening:${pupil}`;

const [high] = orders;
export const defaultListening: Listening = {
  readPlus: 'F',
  read10: 'F',
  notUnit: 'F',
  inputOrder: { plusMinusName: high, multiplyName: high, divideName: high },
};

/** Out of the stored text, whole: what it lacks has its default. What others keep beside the settings stays. */
export function readListening(text: string | null | undefined): Listening {
  const stored: Partial<Listening> = recordIn(text);
  const inputOrder = { ...defaultListening.inputOrder, ...stored.inputOrder };
  return { ...defaultListening, ...stored, inputOrder };
}
