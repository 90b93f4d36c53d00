/*
 * Describes a hammer blow, the cry that answers it and a quiet scratch of digging.
 */
import type { Played } from '../music/notes';

/**
 * The blow is wood and knock at once, with a faint whistle rising from 700 to 1250 after 40 ms.
 * The cry's voice waits 60 ms after its own knock.
 */
export default {
  /** A wooden hammer hits a head. */
  bonk: {
    notes: [
      { at: 0, on: 'wood', pitch: 430 },
      { at: 0, on: 'knock', pitch: 210, level: 0.7 },
      { at: 40, on: 'whistle', pitch: 700, glide: [1250], ms: 90, swell: [0.5, 0.2], breath: 0.02, level: 0.3 },
    ],
  },
  ouch: {
    notes: [
      { at: 0, on: 'knock', pitch: 130 },
      {
        at: 60,
        on: 'voice',
        pitch: 520,
        glide: [620, 470],
        ms: 240,
        mouth: 'a u',
        head: 0.65,
        breath: 0.1,
        level: 0.6,
      },
    ],
  },
  dig: {
    notes: [
      { at: 0, on: 'brush', pitch: 700, level: 0.5 },
      { at: 60, on: 'brush', pitch: 900, level: 0.4 },
    ],
    loudness: -10,
  },
} satisfies Record<string, Played>;
