// Calls of the animals: short, friendly and exaggerated, as in a picture book.
import type { Note, Played } from '../music/notes';

/** Returns the same call several times. Each one can be higher or softer than the one before. */
const again = (note: Omit<Note, 'at'>, starts: readonly number[], higher = 1, louder = 1): Note[] =>
  starts.map((at, i) => ({
    ...note,
    at,
    pitch: Number(note.pitch) * higher ** i,
    glide: note.glide?.map((pitch) => pitch * higher ** i),
    level: louder ** i,
  }));

/**
 * Calls that repeat come from the helper above, which needs numeric pitches and sets the level
 * itself. The dog barks at 300 and then at 288, 0.96 times as high; the duck's levels are 1, 0.85
 * and about 0.72. The pig, bee and rooster list only what differs between their parts and add the
 * common voice in a map. The rooster's starts are a separate list of four, and its last part is
 * chosen by index 3 for the longer mouth, so a new part means changing both. The horse's snort at
 * 1150 begins just when its neigh ends.
 */
export default {
  dog: {
    notes: again(
      {
        on: 'voice',
        pitch: 300,
        glide: [560, 470, 260],
        ms: 190,
        mouth: 'u a a o',
        head: 0.9,
        rough: 0.6,
        breath: 0.25,
        swell: [0.7, 1, 0.6, 0.1],
      },
      [0, 330],
      0.96,
    ),
  },
  cat: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 420,
        glide: [640, 700, 620, 470],
        ms: 780,
        mouth: 'm i a a u',
        head: 0.72,
        breath: 0.03,
        swell: [0.25, 0.8, 1, 0.8, 0.3],
        shake: [6, 0.02],
      },
    ],
  },
  cow: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 135,
        glide: [170, 205, 200, 185, 130],
        ms: 1400,
        mouth: 'm u o a o u',
        head: 1.05,
        rough: 0.18,
        breath: 0.05,
        swell: [0.3, 0.7, 1, 1, 0.8, 0.2],
      },
    ],
  },
  sheep: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 270,
        glide: [300, 290, 250],
        ms: 850,
        mouth: 'm q q q e',
        head: 0.95,
        rough: 0.15,
        swell: [0.5, 1, 0.9, 0.4],
        shake: [9, 0.3],
      },
    ],
  },
  duck: {
    notes: again(
      {
        on: 'voice',
        pitch: 250,
        glide: [290, 220],
        ms: 170,
        mouth: 'e q q',
        head: 0.72,
        rough: 0.55,
        breath: 0.08,
        swell: [0.7, 1, 0.3],
      },
      [0, 240, 480],
      0.95,
      0.85,
    ),
  },
  chicken: {
    notes: [
      ...again(
        { on: 'voice', pitch: 380, glide: [430, 330], ms: 80, mouth: 'o a', head: 0.6, rough: 0.2, breath: 0.05 },
        [0, 170, 340],
        1.04,
      ),
      {
        at: 520,
        on: 'voice',
        pitch: 420,
        glide: [760, 700, 430],
        ms: 380,
        mouth: 'o q q a',
        head: 0.6,
        rough: 0.25,
        swell: [0.7, 1, 0.9, 0.3],
      },
    ],
  },
  frog: {
    notes: [0, 560].flatMap((at) => [
      {
        at,
        on: 'voice',
        pitch: 62,
        glide: [78],
        ms: 130,
        mouth: 'o a',
        head: 0.85,
        rough: 0.1,
        swell: [0.5, 1],
      },
      {
        at: at + 170,
        on: 'voice',
        pitch: 74,
        glide: [98],
        ms: 190,
        mouth: 'o e i',
        head: 0.85,
        rough: 0.1,
        swell: [0.6, 1, 0.7],
      },
    ]),
  },
  /** Two short grunts and a long one that rises. */
  pig: {
    notes: [
      { at: 0, ms: 230, pitch: 52, glide: [74, 62], mouth: 'm o o' },
      { at: 310, ms: 230, pitch: 54, glide: [78, 64], mouth: 'm o o' },
      { at: 640, ms: 520, pitch: 60, glide: [88, 100, 84], mouth: 'm o e i e' },
    ].map((grunt) => ({
      ...grunt,
      on: 'voice',
      head: 0.95,
      rough: 0.75,
      breath: 0.6,
      swell: [0.6, 1, 0.9, 0.4],
    })),
  },
  /** A roar like a big yawn, so that it doesn't frighten anybody. */
  tiger: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 90,
        glide: [150, 190, 150, 75],
        ms: 1600,
        mouth: 'o q a o u',
        head: 1.1,
        rough: 0.9,
        breath: 0.6,
        swell: [0.3, 1, 1, 0.6, 0.15],
        shake: [31, 0.45],
      },
    ],
  },
  wolf: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 270,
        glide: [340, 560, 600, 595, 585, 560, 500, 350],
        ms: 2000,
        mouth: 'u o o o u',
        head: 0.9,
        breath: 0.05,
        swell: [0.3, 0.8, 1, 1, 0.9, 0.7, 0.2],
        shake: [4.5, 0.02],
      },
    ],
  },
  rooster: {
    notes: [
      { pitch: 480, glide: [720, 640], ms: 150, swell: [0.6, 1, 0.4] },
      { pitch: 640, glide: [860, 760], ms: 130, swell: [0.6, 1, 0.5] },
      { pitch: 700, glide: [980, 900, 800], ms: 240, swell: [0.6, 1, 0.9, 0.5] },
      { pitch: 760, glide: [1040, 1010, 960, 860, 620, 430], ms: 850, swell: [0.5, 1, 1, 0.9, 0.7, 0.4, 0.15] },
    ].map((part, i) => ({
      ...part,
      at: [0, 210, 380, 660][i]!,
      on: 'voice',
      mouth: i === 3 ? 'o q q q o' : 'o q',
      head: 0.62,
      rough: 0.3,
      breath: 0.06,
    })),
  },
  crow: {
    notes: again(
      {
        on: 'voice',
        pitch: 480,
        glide: [560, 540, 430],
        ms: 340,
        mouth: 'q a a a',
        head: 0.8,
        rough: 0.95,
        breath: 0.35,
        swell: [0.8, 1, 0.9, 0.3],
        shake: [67, 0.4],
      },
      [0, 500, 1000],
      0.97,
    ),
  },
  /** "Zhi-liao, zhi-liao", as on a hot afternoon. */
  cicada: {
    notes: again(
      { on: 'drum', pitch: 4300, glide: [4700, 4900, 4400], ms: 430, clicks: 130, swell: [0.35, 0.9, 1, 0.25] },
      [0, 440, 880, 1320],
    ),
    loudness: -3,
  },
  elephant: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 340,
        glide: [520, 560, 570, 600, 480],
        ms: 1250,
        mouth: 'o e e e q',
        head: 0.72,
        rough: 0.25,
        breath: 0.08,
        swell: [0.4, 0.9, 1, 1, 1, 0.3],
        shake: [21, 0.06],
      },
    ],
  },
  horse: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 620,
        glide: [980, 900, 760, 560, 360],
        ms: 1150,
        mouth: 'i i e q q a',
        head: 0.95,
        rough: 0.2,
        breath: 0.08,
        swell: [0.5, 1, 1, 0.9, 0.7, 0.3],
        shake: [11, 0.22],
      },
      { at: 1150, on: 'paper', pitch: 700, ms: 230, rise: 0.5, level: 0.3 },
    ],
  },
  bird: {
    notes: [
      { at: 0, on: 'whistle', pitch: 2900, glide: [3900, 3300], ms: 130 },
      { at: 190, on: 'whistle', pitch: 3000, glide: [4100, 3400], ms: 130 },
      ...again({ on: 'whistle', pitch: 3900, glide: [3200], ms: 70 }, [400, 490, 580, 670], 0.98, 0.95),
    ],
    loudness: -4,
  },
  /** A bee flies past twice. */
  bee: {
    notes: [
      { at: 0, ms: 700, pitch: 215, glide: [240, 262, 225] },
      { at: 760, ms: 800, pitch: 235, glide: [270, 240, 195] },
    ].map((flight) => ({
      ...flight,
      on: 'voice',
      mouth: 'i',
      head: 0.85,
      rough: 0.1,
      breath: 0.03,
      swell: [0.15, 0.8, 1, 0.6, 0.1],
      shake: [27, 0.12],
    })),
  },
  mouse: {
    notes: again({ on: 'whistle', pitch: 1900, glide: [2700, 2200], ms: 85, breath: 0.05 }, [0, 130, 330], 1.03),
    loudness: -4,
  },
  owl: {
    notes: [
      { at: 0, on: 'whistle', pitch: 390, glide: [420, 400], ms: 330, breath: 0.06, swell: [0.5, 1, 0.3] },
      { at: 480, on: 'whistle', pitch: 400, glide: [410], ms: 130, breath: 0.06 },
      {
        at: 660,
        on: 'whistle',
        pitch: 400,
        glide: [430, 415, 380],
        ms: 560,
        breath: 0.06,
        swell: [0.6, 1, 0.8, 0.2],
        shake: [7, 0.06],
      },
    ],
    loudness: 2,
  },
  monkey: {
    notes: [
      ...again(
        { on: 'voice', pitch: 330, glide: [420, 350], ms: 130, mouth: 'u', head: 0.75, breath: 0.1 },
        [0, 200],
        1.08,
      ),
      ...again(
        {
          on: 'voice',
          pitch: 560,
          glide: [820, 620],
          ms: 120,
          mouth: 'a q a',
          head: 0.75,
          rough: 0.15,
          breath: 0.08,
        },
        [430, 600, 770],
        1.06,
      ),
    ],
  },
} satisfies Record<string, Played>;
