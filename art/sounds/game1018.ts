/*
 * Collects the sounds of pulling, falling and uncorking for one game and its tune; the template
 * for the pull uses the pitch and the index from `rising`.
 */
import { tuneOf } from '../music/songs';
import { rising, type Played } from '../music/notes';

/**
 * The two calls climb with the index while the marimba follows the given pitch. At index 3 the
 * first call rises from 234 to 254 and the second falls from 342 to 276. In `tumble` the added 120
 * ms delay the whole fall, so its knocks run from 120 to 420 while the pitch drops from 190 to
 * 120.
 */
export default {
  /** "Heave-ho!" */
  ...rising('heave', (pitch, i) => ({
    notes: [
      {
        at: 60,
        on: 'voice',
        pitch: 210 + i * 8,
        glide: [230 + i * 8],
        ms: 220,
        mouth: 'e i',
        head: 0.95,
        breath: 0.1,
        level: 0.7,
      },
      {
        at: 380,
        on: 'voice',
        pitch: 300 + i * 14,
        glide: [240 + i * 12],
        ms: 330,
        mouth: 'o',
        head: 0.95,
        breath: 0.08,
        swell: [1, 0.8, 0.2],
      },
      { at: 400, on: 'marimba', pitch, level: 0.6 },
    ],
  })),
  tumble: {
    notes: [0, 60, 120, 180, 240, 300].map((at, i) => ({
      at: at + 120,
      on: 'knock',
      pitch: 190 - i * 14,
      level: 1 - i * 0.1,
    })),
  },
  cork: {
    notes: [
      { at: 0, on: 'paper', pitch: 400, ms: 130, rise: 2 },
      { at: 120, on: 'whistle', pitch: 240, glide: [620, 1500], ms: 80, swell: [1, 0.9, 0.3] },
      { at: 130, on: 'knock', pitch: 200 },
    ],
  },
  /** Heavy boots in a field. */
  tune: tuneOf({ song: 'walk', key: -1, step: 290, lead: 'reed', second: 'marimba', beat: 'k...k.s.' }),
} satisfies Record<string, Played>;
