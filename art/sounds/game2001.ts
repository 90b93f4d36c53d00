/*
 * Describes the sounds of a growing tower: a series of landing storeys, a creak and background
 * music.
 */
import { tuneOf } from '../music/songs';
import { rising, type Played } from '../music/notes';

/**
 * Five winch clicks end at 280 ms, then the thud at 380 comes just before the pitched note at 400.
 * The "as const" keeps 'wood' from widening to string inside the spread map.
 */
export default {
  /** A winch lowers a storey onto the tower. */
  ...rising('floor', (pitch) => ({
    notes: [
      ...[0, 70, 140, 210, 280].map((at) => ({ at, on: 'wood' as const, pitch: 1500, level: 0.3 })),
      { at: 380, on: 'knock', pitch: 110 },
      { at: 400, on: 'marimba', pitch, level: 0.9 },
    ],
  })),
  creak: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 330,
        glide: [420, 300, 390, 280],
        ms: 700,
        mouth: 'e i e i',
        head: 0.5,
        breath: 0.1,
        rough: 0.8,
        level: 0.7,
      },
      { at: 720, on: 'knock', pitch: 120 },
    ],
  },
  /** Music with hammers, as on a building site. */
  tune: tuneOf({ song: 'walk', key: 4, step: 260, lead: 'marimba', second: 'string', beat: 'k.W.k.WW' }),
} satisfies Record<string, Played>;
