// Sounds of the class contest: thrown props, the mixed-up keypad, and the games.
import type { Note } from '../music/notes';
import stomach from './stomach';

/**
 * The munch is the one from the stomach sounds, so a change there is heard here too. The keys
 * sound mixed up but the same each time: the remainder of 400 gives the pitches 500, 670, 840,
 * 610, 780 and 550. The rolling king's bumps come closer together, with gaps from 330 down to 140,
 * and fade from 1 to 0.4; the level would drop below 0 at a tenth bump. In the drain, seven
 * whistles sink by 50 each, and the last ends at 1310, before the closing gulp at 1380.
 */
export default {
  rose: {
    notes: [
      { at: 0, on: 'whistle', pitch: 880, glide: [1320], ms: 120, level: 0.5 },
      { at: 140, on: 'bell', pitch: 'E6', level: 0.6 },
    ],
  },
  splat: {
    notes: [
      { at: 0, on: 'paper', pitch: 700, ms: 160, level: 1 },
      { at: 60, on: 'whistle', pitch: 300, glide: [130], ms: 160, level: 0.6 },
    ],
  },
  keys: {
    notes: [0, 1, 2, 3, 4, 5].map((i): Note => ({
      at: i * 60,
      on: 'wood',
      pitch: 500 + ((i * 170) % 400),
      level: 0.7,
    })),
  },
  /** A floor of the tower lands. */
  floor: {
    notes: [
      { at: 180, on: 'knock', pitch: 'C3', level: 1 },
      { at: 330, on: 'knock', pitch: 'E3', level: 0.6 },
      { at: 450, on: 'wood', pitch: 'G4', level: 0.5 },
    ],
  },
  roof: {
    notes: [
      { at: 200, on: 'knock', pitch: 'C3', level: 1 },
      ...['C5', 'E5', 'G5', 'C6'].map((pitch, i): Note => ({ at: 420 + i * 110, on: 'marimba', pitch, level: 0.9 })),
    ],
  },

  // The king's banquet.
  munch: stomach.munch,
  cloche: {
    notes: [
      { at: 0, on: 'bell', pitch: 'A6', level: 0.5 },
      { at: 0, on: 'paper', pitch: 1400, ms: 180, rise: 2, level: 0.5 },
    ],
  },
  /** Teeth bite on metal. */
  clank: {
    notes: [
      { at: 0, on: 'bell', pitch: 'F5', level: 0.9 },
      { at: 0, on: 'wood', pitch: 900, level: 0.8 },
      { at: 70, on: 'bell', pitch: 'E5', level: 0.5 },
      { at: 150, on: 'wood', pitch: 760, level: 0.4 },
    ],
  },
  /** The round king rolls and bumps. */
  roll: {
    notes: [0, 330, 600, 820, 1000, 1140].flatMap((at, i): Note[] => [
      { at, on: 'knock', pitch: 130 + i * 12, level: 1 - i * 0.12 },
      { at, on: 'voice', pitch: 300 + i * 30, glide: [240 + i * 30], ms: 110, mouth: 'o', head: 1, level: 0.5 },
    ]),
  },
  /** The water drains and takes the germs along. */
  drain: {
    notes: [
      ...[0, 1, 2, 3, 4, 5, 6].map((i): Note => ({
        at: i * 190,
        on: 'whistle',
        pitch: 620 - i * 50,
        glide: [620 - i * 50, 330 - i * 25],
        ms: 170,
        level: 0.5,
      })),
      { at: 1380, on: 'whistle', pitch: 180, glide: [180, 420], ms: 260, swell: [0.4, 1, 0.1], level: 0.8 },
    ],
  },

  /** Three animals clap. */
  clap: {
    notes: [0, 220, 440].flatMap((at): Note[] => [
      { at, on: 'brush', pitch: 1900, level: 1 },
      { at, on: 'paper', pitch: 1200, ms: 50, level: 0.8 },
    ]),
  },
  snow: {
    notes: [
      { at: 0, on: 'knock', pitch: 110, level: 0.7 },
      { at: 0, on: 'paper', pitch: 700, ms: 420, rise: 0.5, level: 1 },
    ],
  },

  // Two balloons over a meadow.
  burner: {
    notes: [
      { at: 0, on: 'paper', pitch: 260, ms: 520, rise: 2.4, level: 0.9 },
      { at: 60, on: 'paper', pitch: 600, ms: 420, rise: 1.6, level: 0.6 },
    ],
    loudness: -6,
  },
  cough: {
    notes: [0, 130].map((at): Note => ({ at, on: 'paper', pitch: 300, ms: 90, rise: 0.4, level: 0.8 })),
    loudness: -8,
  },
  flowers: {
    notes: ['G5', 'E6', 'C6', 'G6', 'D6', 'A6', 'E6', 'C7'].map((pitch, i): Note => ({
      at: i * 150,
      on: 'bell',
      pitch,
      level: 0.5,
    })),
  },
};
