/*
 * Collects one game's effects and its tune; `rising` calls a template with a pitch and its results
 * are spread next to the fixed sounds.
 */
import { tuneOf } from '../music/songs';
import { rising, type Played } from '../music/notes';

/**
 * In `vanish` the smoke ends at 300, and the 100 ms of silence after it separate the vanishing
 * from the return. The gaps of `clatter` shrink from 130 to 50 ms while the level falls to 0.44,
 * like something that bounces and comes to rest.
 */
export default {
  /** The ninja vanishes in smoke and appears again. */
  ...rising('vanish', (pitch) => ({
    notes: [
      { at: 0, on: 'wood', pitch: 760 },
      { at: 20, on: 'paper', pitch: 700, ms: 280, rise: 2.4, level: 0.8 },
      { at: 400, on: 'wood', pitch: 980, level: 0.8 },
      { at: 420, on: 'marimba', pitch, level: 0.9 },
    ],
  })),
  clatter: {
    notes: [0, 130, 230, 300, 350].map((at, i) => ({
      at,
      on: 'wood',
      pitch: 620 + (i % 2) * 240,
      level: 1 - i * 0.14,
    })),
  },
  gong: {
    notes: [
      { at: 0, on: 'bass', pitch: 'C3' },
      { at: 0, on: 'bell', pitch: 'C5', level: 0.7 },
      { at: 140, on: 'bell', pitch: 'G5', level: 0.5 },
    ],
  },
  /** Sneaking over the roofs. */
  tune: tuneOf({
    song: 'tiptoe',
    key: 2,
    step: 300,
    lead: 'string',
    way: 'flowing',
    beat: 'k.....W.',
    around: { on: 'whistle', pitch: 4200, ms: 700, swell: [0.6, 1, 0.6], shake: [26, 0.9], breath: 0, level: 0.02 },
  }),
} satisfies Record<string, Played>;
