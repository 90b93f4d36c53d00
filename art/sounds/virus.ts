/*
 * Builds a table of sounds by name: two spoken phrases for each of the four levels, and effects
 * written as lists of notes. The phrases are put together while the module loads, from the game's
 * level data and two translation tables merged into one. That table must hold each caption, title,
 * text and name the levels use, because a lookup that finds no row throws. Effects made with
 * `rising` take a pitch as parameter for one of their notes.
 */
import { quizAnimals } from '../../lang/animal';
import { virusStory } from '../../lang/virus-story';
import { rising, type Note, type Played, type Spoken } from '../music/notes';
import { virusCaptions, virusCards } from '../games/virus';

/**
 * For a text in both tables, the row of `virusStory` wins.
 */
const rows = { ...quizAnimals, ...virusStory };

/** Joins several texts of the story into one phrase. */
function spoken(...texts: readonly string[]): Spoken {
  // Takes column `at` of each text's row, in the order of the arguments. For two texts, `say(1)`
  // gives the first one's Korean, a full stop and a space, then the second one's. Chinese needs no
  // column, because the texts themselves are the keys.
  const say = (at: number) => texts.map((text) => rows[text]![at]).join('. ');
  return { say: { CN: texts.join('。'), EN: say(0), KOR: say(1), RUS: say(2), JA: say(3) } };
}
const levels = [1, 2, 3, 4] as const;
/**
 * Yields the keys `story-1` and `end-1` up to `story-4` and `end-4`.
 */
const story = Object.fromEntries(
  levels.flatMap((level) => {
    // A card may have no names, and the default keeps the spread below from failing on undefined.
    const { title, texts, names = [] } = virusCards[level];
    return [
      [`story-${level}`, spoken(virusCaptions[level])],
      [`end-${level}`, spoken(title, ...texts, ...names)],
    ];
  }),
);

/**
 * Times aren't in order within a list: in `free` the note at 700 stands before the one at 520, and
 * the wing beats follow from 760 to 1200 in steps of 110. `spray` and `miss` share bursts at 400,
 * 550 and 700, but differ in `rise` and in the note added to them.
 */
export default {
  ...story,
  /** The pangolin digs. The note gets higher the further it has come. */
  ...rising('dig', (pitch) => ({
    notes: [
      ...[0, 130, 270, 400].map((at, i): Note => ({
        at,
        on: 'paper',
        pitch: 420 + (i % 2) * 160,
        ms: 110,
        rise: 0.6,
        level: 0.5,
      })),
      { at: 120, on: 'marimba', pitch, level: 0.9 },
    ],
  })),
  /** A net falls, and slides off the pangolin. */
  net: {
    notes: [
      { at: 0, on: 'whistle', pitch: 900, glide: [900, 420], ms: 380, swell: [0.2, 0.5, 0.1], level: 0.5 },
      { at: 400, on: 'knock', pitch: 'G3' },
      { at: 520, on: 'paper', pitch: 500, ms: 300, rise: 0.4, level: 0.6 },
    ],
  },
  /** A key turns, a lock drops, and a bat flies away. */
  ...rising('free', (pitch) => ({
    notes: [
      { at: 380, on: 'wood', pitch: 'C6', level: 0.7 },
      { at: 450, on: 'wood', pitch: 'G5', level: 0.8 },
      { at: 700, on: 'knock', pitch: 'C4', level: 0.5 },
      { at: 520, on: 'marimba', pitch, level: 0.9 },
      ...[0, 1, 2, 3, 4].map((i): Note => ({
        at: 760 + i * 110,
        on: 'paper',
        pitch: 700,
        ms: 80,
        rise: 1.6,
        level: 0.5,
      })),
    ],
  })),
  stuck: {
    notes: [
      ...[400, 470, 540].map((at): Note => ({ at, on: 'wood', pitch: 'D5', level: 0.8 })),
      { at: 900, on: 'bell', pitch: 'A5', level: 0.4 },
    ],
  },
  /** Three sprays of disinfectant. */
  ...rising('spray', (pitch) => ({
    notes: [
      ...[0, 150, 300].map((at): Note => ({ at: 400 + at, on: 'paper', pitch: 3200, ms: 130, rise: 1.3, level: 0.7 })),
      { at: 560, on: 'marimba', pitch, level: 0.9 },
    ],
  })),
  miss: {
    notes: [
      ...[0, 150, 300].map((at): Note => ({ at: 400 + at, on: 'paper', pitch: 3200, ms: 130, rise: 0.7, level: 0.7 })),
      { at: 760, on: 'bass', pitch: 'E3', level: 0.7 },
    ],
  },
  giggle: {
    notes: [0, 90, 180, 280].map((at, i): Note => ({
      at,
      on: 'voice',
      pitch: 760 - i * 30,
      glide: [800 - i * 30, 640 - i * 30],
      ms: 80,
      mouth: 'i',
      head: 0.6,
      swell: [0.4, 1, 0.2],
      level: 0.7,
    })),
    loudness: -4,
  },
  ...rising('dust', (pitch) => ({
    notes: [
      ...[0, 90, 180, 270, 360].map((at): Note => ({ at: 400 + at, on: 'brush', pitch: 2400, ms: 60, level: 0.5 })),
      { at: 480, on: 'marimba', pitch, level: 0.9 },
    ],
  })),
  sneeze: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 420,
        glide: [420, 560],
        ms: 170,
        mouth: 'a',
        head: 0.7,
        swell: [0.2, 0.6],
        breath: 0.4,
      },
      {
        at: 210,
        on: 'voice',
        pitch: 640,
        glide: [640, 360],
        ms: 220,
        mouth: 'i u',
        head: 0.7,
        swell: [1, 0.2],
        breath: 0.6,
      },
      { at: 210, on: 'paper', pitch: 2600, ms: 220, rise: 0.5, level: 0.8 },
    ],
  },
} satisfies Record<string, Played | Spoken>;
