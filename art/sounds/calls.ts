// What animals call: short, friendly and drawn large, as in a picture book.
import type { Note, Played } from '../score';

/** The same call several times; each may be higher or softer than the one before. */
const again = (note: Omit<Note, 'at'>, starts: readonly number[], higher = 1, louder = 1): Note[] =>
  starts.map((at, i) => ({
    ...note,
    at,
    pitch: Number(note.pitch) * higher ** i,
    glide: note.glide?.map((pitch) => pitch * higher ** i),
    level: louder ** i,
  }));

export default {
  dog: {
    notes: again(
      {
        on: 'voice',
        pitch: 230,
        glide: [430, 300, 190],
        ms: 190,
        mouth: 'u a o u',
        head: 0.95,
        rough: 0.45,
        breath: 0.12,
        swell: [0.6, 1, 0.5, 0.1],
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
        pitch: 140,
        glide: [165, 185, 180, 135],
        ms: 1250,
        mouth: 'm u o o u',
        head: 1.1,
        rough: 0.12,
        breath: 0.03,
        swell: [0.3, 0.9, 1, 0.9, 0.3],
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
  pig: {
    notes: again(
      {
        on: 'voice',
        pitch: 150,
        glide: [260, 210],
        ms: 230,
        mouth: 'o o e i',
        head: 0.9,
        rough: 0.8,
        breath: 0.25,
        swell: [0.8, 1, 0.5],
      },
      [0, 330],
      1.05,
    ),
  },
  /** A big yawn of a roar: it must not frighten anybody. */
  lion: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 95,
        glide: [170, 190, 150, 85],
        ms: 1150,
        mouth: 'o a a o u',
        head: 1.2,
        rough: 0.75,
        breath: 0.12,
        swell: [0.3, 1, 1, 0.7, 0.15],
      },
    ],
  },
  elephant: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 330,
        glide: [520, 700, 690, 720, 560],
        ms: 900,
        mouth: 'u q a q q e',
        head: 0.85,
        rough: 0.22,
        breath: 0.05,
        swell: [0.4, 0.9, 1, 0.9, 1, 0.4],
        shake: [17, 0.08],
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
  bee: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 205,
        glide: [235, 225, 250, 190],
        ms: 1100,
        mouth: 'e q e q e',
        head: 0.8,
        breath: 0.02,
        swell: [0.2, 0.8, 0.6, 1, 0.1],
        shake: [23, 0.1],
      },
    ],
    loudness: -3,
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
