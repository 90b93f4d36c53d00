/*
 * Holds two dinosaur effects as plain note data, one computed from a list of start times and one
 * written out note by note.
 */
import type { Played } from '../music/notes';

/**
 * Each cry of `caw` begins lower and softer (620, 580, 540), but all three glide to the same 560
 * at the end.
 */
export default {
  /** The flying dinosaurs laugh. */
  caw: {
    notes: [0, 170, 330].map((at, i) => ({
      at,
      on: 'voice',
      pitch: 620 - i * 40,
      glide: [860 - i * 60, 560],
      ms: 130,
      mouth: 'a e',
      head: 0.62,
      rough: 0.35,
      breath: 0.1,
      level: 1 - i * 0.15,
    })),
    loudness: -7,
  },
  /** A shell cracks, and a baby dinosaur says hello. */
  hatch: {
    notes: [
      { at: 0, on: 'wood', pitch: 1300, level: 0.8 },
      { at: 70, on: 'brush', pitch: 2600, level: 0.8 },
      { at: 110, on: 'wood', pitch: 1600, level: 0.6 },
      { at: 330, on: 'voice', pitch: 520, glide: [760, 700], ms: 260, mouth: 'i a', head: 0.6, breath: 0.05 },
    ],
  },
} satisfies Record<string, Played>;
