// A tune of four bars for six players. There is a file of each bar for one player, for two, and so on, so that the
// players are always in time.
import { hertz, line, type Note, type Played } from '../music/notes';

const STEP = 112;
const melody = [
  'C5 . E5 . G5 E5 C5 .',
  'F5 . A5 . C6 A5 F5 .',
  'G5 . B5 . D6 B5 G5 .',
  'C6 . G5 . E5 G5 C5 .',
] as const;
const chords = ['C4 E4', 'F4 A4', 'G4 B4', 'C4 E4'] as const;

type Way = Omit<Note, 'at' | 'pitch'>;

/**
 * Returns the notes of a line, each with a duration. Strings, pipes and voices need one, because they don't ring by
 * themselves.
 */
const held = (text: string, times: number, way: Way): Note[] =>
  line(way.on, STEP, text).map((note) => {
    const pitch = hertz(note.pitch) * times;
    return { ...note, ...way, pitch, glide: [pitch, pitch] };
  });

const players: ((bar: number) => Note[])[] = [
  () => [
    ...[0, 4].map((step): Note => ({ at: step * STEP, on: 'knock', pitch: 95, level: 1 })),
    ...[2, 6, 7].map((step): Note => ({ at: step * STEP, on: 'wood', pitch: 300, level: 0.5 })),
  ],
  (bar) =>
    held(melody[bar]!, 1, { on: 'whistle', ms: 190, shake: [7, 0.03], swell: [0.5, 1, 0.7], breath: 0.03, level: 0.6 }),
  (bar) => held(melody[bar]!, 2, { on: 'whistle', ms: 120, swell: [0.3, 1, 0.3], breath: 0.2, level: 0.35 }),
  (bar) =>
    chords[bar]!.split(' ').flatMap((pitch) =>
      held(`. . ${pitch} . . . ${pitch} .`, 1, { on: 'voice', ms: 150, mouth: 'e', head: 0.8, level: 0.4 }),
    ),
  (bar) =>
    held(`${melody[bar]!.split(' ')[0]} . . . . . . .`, 0.5, {
      on: 'voice',
      ms: 330,
      mouth: 'a o',
      head: 0.9,
      rough: 0.15,
      swell: [0.6, 1, 0.7, 0.2],
      level: 0.6,
    }),
  () =>
    [0, 1, 2, 3, 4, 5, 6, 7].map((step) => ({
      at: step * STEP,
      on: 'brush',
      pitch: 4200,
      level: step % 2 ? 0.3 : 0.6,
    })),
];

const bars = melody.flatMap((_, bar) =>
  players.map((_one, last): [string, Played] => [
    `bar-${bar + 1}-${last + 1}`,
    { notes: players.slice(0, last + 1).flatMap((play) => play(bar)), loudness: -2 },
  ]),
);

/** Notes for the moment when all players have swapped instruments. */
const swapped = 'C5 E5 G5 F5 F5 A5 B5 A5 G5 C6 D6 A5 C6 G5 D5 C5'.split(' ');

export default {
  ...Object.fromEntries(bars),
  honk: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 190,
        glide: [205, 170, 150],
        ms: 420,
        mouth: 'a e a',
        head: 0.9,
        rough: 0.5,
        swell: [1, 1, 0.7, 0.2],
      },
    ],
  },
  finale: {
    notes: [
      ...swapped.flatMap((pitch, i): Note[] => [
        { at: i * 88, on: i % 3 ? 'marimba' : 'bell', pitch },
        ...held(pitch, i % 5 === 3 ? 1.04 : 1, { on: 'whistle', ms: 90, swell: [0.5, 1, 0.4], level: 0.5 }).map(
          (one) => ({
            ...one,
            at: i * 88 + 12,
          }),
        ),
        { at: i * 88, on: i % 4 ? 'brush' : 'knock', pitch: i % 4 ? 4000 : 100, level: 0.5 },
      ]),
      { at: 1480, on: 'voice', pitch: 150, glide: [170, 120], ms: 300, mouth: 'a o', head: 0.9, rough: 0.4 },
    ],
  },
} satisfies Record<string, Played>;
