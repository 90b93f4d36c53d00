/*
 * Describes sounds for fishing through ice: a splash, tugs on the line, a find, a shock and a
 * thud.
 */
import { line, type Played } from '../music/notes';

/**
 * The plop is silent for its first 240 ms. The zap's level falls from 1 to 0.34 over twelve notes,
 * and its low note at 0 is appended last, so the list isn't in time order.
 */
export default {
  plop: {
    notes: [
      { at: 240, on: 'whistle', pitch: 320, glide: [700], ms: 80, swell: [1, 0.4] },
      { at: 250, on: 'paper', pitch: 1500, ms: 160, rise: 0.6, level: 0.4 },
    ],
  },
  tug: { notes: [0, 110, 220].map((at, i) => ({ at, on: 'knock' as const, pitch: 190 + i * 40, level: 0.8 })) },
  found: { notes: line('bell', 90, 'E6 G6 B6 E7', 0.8) },
  /** An electric shock from an eel. */
  zap: {
    notes: Array.from({ length: 12 }, (_, i) => ({
      at: i * 34,
      on: 'brush' as const,
      pitch: i % 2 ? 5200 : 2400,
      level: 1 - i * 0.06,
    })).concat([{ at: 0, on: 'brush' as const, pitch: 900, level: 0.8 }]),
  },
  thud: {
    notes: [
      { at: 0, on: 'knock', pitch: 240, level: 0.8 },
      { at: 10, on: 'brush', pitch: 3000, level: 0.3 },
    ],
    loudness: -6,
  },
} satisfies Record<string, Played>;
