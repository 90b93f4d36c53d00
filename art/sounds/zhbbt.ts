/*
 * Defines a flapping, a cracking and a spoken sound, the last with its translations from a
 * language table.
 */
import { lollipop } from '../../lang/zhbbt';
import type { Note, Played, Spoken } from '../music/notes';

const question = '在哪个盒子里？';
const [EN, KOR, RUS, JA] = lollipop[question]!;

/**
 * `map` also passes an index, which this function ignores, so it can be handed over directly.
 */
const flap = (at: number): Note => ({ at, on: 'paper', pitch: 520, ms: 110, rise: 2.2, level: 0.7 });

export default {
  /** The crow flies from the hat to a box. */
  flap: { notes: [0, 150, 300, 450].map(flap), loudness: -6 },
  /** A lollipop breaks. */
  crack: {
    notes: [
      { at: 0, on: 'wood', pitch: 1900 },
      { at: 26, on: 'wood', pitch: 1300, level: 0.7 },
      { at: 30, on: 'brush', pitch: 3200, level: 0.8 },
    ],
  },
  ask: { say: { CN: question, EN, KOR, RUS, JA } },
} satisfies Record<string, Played | Spoken>;
