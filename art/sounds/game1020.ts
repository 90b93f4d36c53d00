/*
 * Describes the balloon's sounds: a numbered series of puffs, a long deflating noise, and
 * background music.
 */
import { tuneOf } from '../music/songs';
import { rising, type Played } from '../music/notes';

/**
 * In a blow, the squeak starts at 330 ms, just as the air ends, and the marimba overlaps its last
 * 30 ms. The squeak's start rises by 60 per index but its targets by 70, so later blows slide
 * further: index 0 goes 700, 980, 900 and index 3 goes 880, 1190, 1110.
 */
export default {
  /** Air is blown into a squeaking balloon. */
  ...rising('blow', (pitch, i) => ({
    notes: [
      { at: 0, on: 'paper', pitch: 1200, ms: 330, rise: 1.5, level: 0.7 },
      {
        at: 330,
        on: 'whistle',
        pitch: 700 + i * 60,
        glide: [980 + i * 70, 900 + i * 70],
        ms: 120,
        swell: [0.5, 0.9, 0.2],
        level: 0.5,
      },
      { at: 420, on: 'marimba', pitch },
    ],
  })),
  pfff: {
    notes: [
      { at: 0, on: 'paper', pitch: 3300, ms: 120, rise: 0.8 },
      {
        at: 140,
        on: 'voice',
        pitch: 520,
        glide: [700, 430, 600, 300, 200],
        ms: 560,
        mouth: 'u u i u u',
        head: 0.6,
        breath: 0.5,
        rough: 0.6,
      },
    ],
  },
  /** Windy music for the sky. */
  tune: tuneOf({
    song: 'sway',
    key: 2,
    step: 400,
    lead: 'whistle',
    chords: 'bell',
    way: 'held',
    around: { on: 'paper', pitch: 700, ms: 3800, rise: 0.6, level: 0.3 },
  }),
} satisfies Record<string, Played>;
