/*
 * Describes the sounds of sneaking past a sleeping witch: a lock, a rattle, soft steps and a
 * snore.
 */
import type { Note, Played } from '../music/notes';

/**
 * Nine notes alternate E4 and G4 while the level sinks from 0.5 to 0.18. With more than thirteen
 * steps it would fall below zero.
 */
const steps = Array.from({ length: 9 }, (_, i): Note => ({
  at: i * 260,
  on: 'marimba',
  pitch: i % 2 ? 'G4' : 'E4',
  level: 0.5 - i * 0.04,
}));

/**
 * The snore ends at 520 ms, and the mumble follows after a pause of 120 ms.
 */
export default {
  /** A lock opens quietly, because the witch is asleep. */
  unlock: {
    notes: [
      { at: 0, on: 'wood', pitch: 1500, level: 0.7 },
      { at: 90, on: 'wood', pitch: 2100, level: 0.9 },
      { at: 150, on: 'bell', pitch: 'C6', level: 0.5 },
      { at: 260, on: 'bell', pitch: 'G6', level: 0.5 },
    ],
  },
  rattle: {
    notes: [0, 70, 150, 220, 310].map((at, i) => ({ at, on: 'wood', pitch: i % 2 ? 980 : 1240, level: 0.9 - i * 0.1 })),
  },
  tiptoe: { notes: steps, loudness: -8 },
  /** The sleeping witch turns over and mumbles. */
  snore: {
    notes: [
      { at: 0, on: 'voice', pitch: 150, glide: [120, 165], ms: 520, mouth: 'o', rough: 0.8, breath: 0.3, head: 0.95 },
      {
        at: 640,
        on: 'voice',
        pitch: 250,
        glide: [210, 180],
        ms: 420,
        mouth: 'm u m',
        breath: 0.2,
        head: 0.9,
        level: 0.7,
      },
    ],
    loudness: -5,
  },
} satisfies Record<string, Played>;
