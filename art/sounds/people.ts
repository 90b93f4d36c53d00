/*
 * Describes the sounds of sprites entering and leaving a house, a rising count and the spoken
 * question.
 */
import { people } from '../../lang/people';
import { rising, type Played, type Spoken } from '../music/notes';

/**
 * Must match its key in the language table exactly, because it is both looked up and spoken.
 */
const question = '房子里有几只小精灵？';
/**
 * A missing row would throw on import.
 */
const [EN, KOR, RUS, JA] = people[question]!;

export default {
  /** High notes for entering the house, low ones for leaving it. */
  in: {
    notes: [
      { at: 0, on: 'marimba', pitch: 'E5', level: 0.7 },
      { at: 70, on: 'marimba', pitch: 'B5', level: 1 },
    ],
  },
  out: {
    notes: [
      { at: 0, on: 'marimba', pitch: 'G4', level: 1 },
      { at: 70, on: 'marimba', pitch: 'C4', level: 0.8 },
    ],
  },
  ...rising('count', (pitch) => ({ notes: [{ at: 0, on: 'marimba', pitch }] })),
  ask: { say: { CN: question, EN, KOR, RUS, JA } },
} satisfies Record<string, Played | Spoken>;
