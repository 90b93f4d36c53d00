/*
 * Describes a munch, a knock on a closed beak and a short song as lists of timed notes.
 */
import { line, type Played } from '../music/notes';

/**
 * The munch repeats three layers four times, with the brush rising from 1900 to 2500 in steps of
 * 200. In the song, whistles double the bells: the bells step by 150 and rest at 450, so the
 * whistles leave out 450 too. Their starts, pitches and glides are parallel lists of six; a change
 * to the tune must keep them in step.
 */
export default {
  munch: {
    notes: [0, 190, 380, 570].flatMap((at, i) => [
      { at, on: 'brush' as const, pitch: 1900 + i * 200, level: 0.8 },
      { at: at + 10, on: 'knock' as const, pitch: 230, level: 0.35 },
      { at: at + 70, on: 'paper' as const, pitch: 900, ms: 70, rise: 1.6, level: 0.4 },
    ]),
  },
  /** A fruit hits a closed beak. */
  tock: {
    notes: [
      { at: 0, on: 'wood', pitch: 700 },
      { at: 190, on: 'wood', pitch: 520, level: 0.5 },
      { at: 330, on: 'wood', pitch: 460, level: 0.3 },
    ],
  },
  song: {
    notes: [
      ...line('bell', 150, 'G6 E6 C7 . G6 C7 E7', 0.4),
      ...[0, 150, 300, 600, 750, 900].map((at, i) => ({
        at,
        on: 'whistle' as const,
        pitch: [1568, 1318, 2093, 1568, 2093, 2637][i]!,
        glide: [[1720, 1420, 2300, 1700, 2260, 2500][i]!],
        ms: 120,
        swell: [0.6, 1, 0.2],
        level: 0.5,
      })),
    ],
  },
} satisfies Record<string, Played>;
