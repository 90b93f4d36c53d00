import type { Voice } from '../../play/numbered/voice';
import type { Words } from '../../ui';

export type ModeType = 1 | 2 | 3 | 4;

/** How numbers are asked, and what the signs show. */
export interface Mode {
  name: Words;
  isHeard: boolean;
  /** The form of the question and of the signs. */
  asks: 'beads' | 'digits';
  signs: 'beads' | 'digits';
  germ: 1 | 3 | 4 | 7;
  /** Largest number of digits that the signs and the sounds of this mode support. */
  most: number;
}

export const modes: Readonly<Record<ModeType, Mode>> = {
  1: { name: '听数译珠', isHeard: true, asks: 'digits', signs: 'beads', germ: 1, most: 6 },
  2: { name: '听珠译数', isHeard: true, asks: 'beads', signs: 'digits', germ: 3, most: 11 },
  3: { name: '看数译珠', isHeard: false, asks: 'digits', signs: 'beads', germ: 4, most: 6 },
  4: { name: '看珠译数', isHeard: false, asks: 'beads', signs: 'digits', germ: 7, most: 11 },
};
export const modeTypes = [1, 2, 3, 4] as const;

/** The pupil's settings, which are kept while the page is open. Speeds count from 0. */
export interface Settings extends Voice {
  type: ModeType;
  /** Smallest and largest number of digits. */
  min: number;
  max: number;
}

export const first: Settings = { type: 1, min: 1, max: 2, speed: 0, readMode: 1, order: 0 };
