/*
 * Describes the sounds of a heavy lock, from the sliding bolt to the door opening, with cave
 * music.
 */
import { tuneOf } from '../music/songs';
import { line, type Note, type Played } from '../music/notes';

/**
 * The bolt's scrape lasts exactly until the wood hits at 170 ms. The rattle alternates 980 and
 * 1300 over seven clicks, 45 ms apart. In the opening, the bells start at 620 ms, while the
 * creaking voice still has 80 ms to go.
 */
export default {
  /** A bolt slides back. */
  bolt: {
    notes: [
      { at: 0, on: 'paper', pitch: 1500, ms: 170, rise: 0.5, level: 0.8 },
      { at: 170, on: 'wood', pitch: 300 },
      { at: 190, on: 'knock', pitch: 120, level: 0.7 },
    ],
  },
  /** The wheels of the lock turn. */
  rattle: {
    notes: Array.from({ length: 7 }, (_, i): Note => ({
      at: i * 45,
      on: 'wood',
      pitch: i % 2 ? 1300 : 980,
      level: 0.5,
    })),
  },
  open: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 120,
        glide: [150, 135, 190, 165, 230],
        ms: 700,
        mouth: 'e i e i e',
        head: 0.9,
        rough: 0.8,
        level: 0.4,
      },
      ...line('bell', 90, 'C5 E5 G5 C6 E6', 0.7, 620),
    ],
  },
  /** Music with dripping water in a cave. */
  tune: tuneOf({
    song: 'tiptoe',
    key: -5,
    step: 400,
    lead: 'bell',
    way: 'flowing',
    around: { on: 'whistle', pitch: 900, glide: [1500], ms: 60, swell: [1, 0.3], level: 0.12 },
  }),
} satisfies Record<string, Played>;
