/*
 * Describes a lorry's sounds: a parcel landing, a horn and driving music.
 */
import { tuneOf } from '../music/songs';
import type { Played } from '../music/notes';

/**
 * The spring's voice enters 30 ms after the knock and stays much quieter. The horn plays 330 and
 * 415 together, twice: blasts of 180 ms starting at 0 and 260 leave 80 ms of silence between them.
 */
export default {
  /** A parcel lands on a spring. */
  load: {
    notes: [
      { at: 0, on: 'knock', pitch: 130, level: 0.9 },
      { at: 30, on: 'voice', pitch: 170, glide: [210, 165, 185], ms: 260, mouth: 'o e o', head: 0.9, level: 0.35 },
    ],
    loudness: -5,
  },
  horn: {
    notes: [0, 260].flatMap((at) => [
      { at, on: 'whistle' as const, pitch: 330, ms: 180, swell: [0.7, 1, 0.6], level: 0.6 },
      { at, on: 'whistle' as const, pitch: 415, ms: 180, swell: [0.7, 1, 0.6], level: 0.6 },
    ]),
    loudness: -3,
  },
  /** Driving music for the loaded lorry. */
  tune: tuneOf({ song: 'walk', key: -3, step: 240, lead: 'string', chords: 'string', beat: 'k.s.k.ss' }),
} satisfies Record<string, Played>;
