// The battle sounds like toys: only wood, paper and soft things.
import type { Note, Played } from '../music/notes';

/**
 * A dull knock whose start is fixed at 0, so it falls on the beginning of a sound wherever it
 * stands in the list. A later knock, like the one at 400 in the shot, has to be written out.
 */
const thud = (pitch: number, level = 1): Note => ({ at: 0, on: 'knock', pitch, level });
/**
 * A rush of paper. Unlike the thud it takes its start first, then pitch, rise, length and level:
 * swish(0, 420, 0.3, 340, 1) starts at once and lasts 340 at full level.
 */
const swish = (at: number, pitch: number, rise: number, ms = 130, level = 0.8): Note => ({
  at,
  on: 'paper',
  pitch,
  rise,
  ms,
  level,
});
/**
 * Bells 55 apart in the order given: glitter(20, 'B6', 'F#6', 'D6') rings at 20, 75 and 130. It
 * returns a list, so it must be spread into the notes, while the two helpers above give a single
 * note.
 */
const glitter = (at: number, ...pitches: string[]): Note[] =>
  pitches.map((pitch, i) => ({ at: at + i * 55, on: 'bell', pitch, level: 0.45 }));

/**
 * The notes needn't stand in order of time: the staff lists its thud last, though it starts at 0,
 * before the wood at 70. Level weighs the notes within a sound, and loudness sets the sound as a
 * whole, here from -8 for the spell to -2 for the giant. In the shot, four ticks lead up to a
 * knock and a swish that must share the start 400 to be heard as one bang.
 */
export default {
  /** Sound of many attacks. */
  hit: {
    notes: [thud(210), { at: 0, on: 'wood', pitch: 480, level: 0.7 }, swish(10, 900, 0.5, 90, 0.5)],
    loudness: -4,
  },
  hit2: { notes: [swish(0, 700, 4, 110), { at: 90, on: 'wood', pitch: 760, level: 0.7 }], loudness: -5 },

  sling: { notes: [{ at: 0, on: 'wood', pitch: 300, level: 0.8 }, swish(60, 500, 3.5, 220)], loudness: -5 },
  stone: {
    notes: [thud(130), { at: 20, on: 'wood', pitch: 260 }, { at: 90, on: 'wood', pitch: 340, level: 0.4 }],
    loudness: -4,
  },
  shot: {
    notes: [
      ...[0, 90, 180, 270].map((at): Note => ({ at, on: 'brush', pitch: 2400, level: 0.4 })),
      { at: 400, on: 'knock', pitch: 85 },
      swish(400, 300, 0.4, 260, 1),
    ],
    loudness: -4,
  },
  crash: {
    notes: [thud(95), swish(0, 420, 0.3, 340, 1), { at: 60, on: 'wood', pitch: 210, level: 0.5 }],
    loudness: -3,
  },
  spell: { notes: [...glitter(0, 'E6', 'G6', 'B6'), swish(60, 900, 2.5, 240, 0.5)], loudness: -8 },
  fire: { notes: [thud(170, 0.7), swish(0, 700, 2.6, 300, 1)], loudness: -4 },
  ice: { notes: [{ at: 0, on: 'wood', pitch: 1500, level: 0.8 }, ...glitter(20, 'B6', 'F#6', 'D6')], loudness: -5 },
  blade: { notes: [swish(0, 1100, 3, 90), ...glitter(60, 'A6')], loudness: -5 },
  whisk: { notes: [swish(0, 1600, 0.5, 170), { at: 80, on: 'marimba', pitch: 'D5', level: 0.6 }], loudness: -5 },
  thunder: {
    notes: [
      { at: 0, on: 'brush', pitch: 3200, level: 1 },
      { at: 30, on: 'knock', pitch: 110 },
      swish(30, 380, 0.35, 420, 0.9),
    ],
    loudness: -4,
  },
  staff: {
    notes: [{ at: 0, on: 'wood', pitch: 620 }, { at: 70, on: 'wood', pitch: 520, level: 0.7 }, thud(190, 0.6)],
    loudness: -4,
  },
  clone: {
    notes: [
      { at: 0, on: 'whistle', pitch: 500, glide: [900, 1300], ms: 130, swell: [1, 0.4] },
      ...glitter(110, 'C6', 'G6'),
    ],
    loudness: -6,
  },
  giant: {
    notes: [
      thud(70),
      { at: 0, on: 'bass', pitch: 'C3', level: 0.8 },
      swish(0, 300, 0.3, 420, 1),
      ...glitter(120, 'C6', 'E6', 'G6'),
    ],
    loudness: -2,
  },
} satisfies Record<string, Played>;
