// Gentle looped music for games: quiet, slow and without loud beats.
import { line, type Instrument, type Note, type Played } from '../music/notes';

/**
 * The written form of a tune. In the texts a space separates steps, a dot is a step without a new
 * note, and a plus sign joins notes that sound together. The chord must not contain spaces, since
 * it is put into a single step. Later bars need as many steps as the first, or their melody would
 * leave a hole or run into the next bar.
 */
interface Bars {
  /** Length of a step in milliseconds. A bar has as many steps as its first line of melody. */
  step: number;
  /** For each bar: the bass note, two or three notes of the chord, and the melody in steps. */
  bars: [bass: string, chord: string, melody: string][];
  /**
   * Default: marimba. A whistle is also softened and lengthened.
   */
  melody?: Instrument;
  /** Quiet shaker sounds in the steps of a bar. Default: shaken rice. */
  beat?: Note[];
  /** A background sound in every second bar. */
  around?: Omit<Note, 'at'>;
}

/** Returns a softly whistled note, held until the next one. */
const whistled = (note: Note, step: number): Note => ({
  ...note,
  ms: step * 1.7,
  swell: [0.5, 1, 0.7, 0.2],
  shake: [5, 0.02],
  breath: 0.02,
});

/**
 * Lays the bars one after the other and gathers melody, bass, chords, shaker and background into
 * one flat list. Times inside a bar are shifted by the start of that bar. For stroll, 8 steps of
 * 300 ms make a bar of 2400 ms, so bar 2 starts at 4800 and the twelve bars loop after 28800 ms.
 * At least one bar is required.
 */
function tune({ step, bars, melody = 'marimba', beat, around }: Bars): Played {
  // Dots count as steps, and so would an accidental double space.
  const steps = bars[0]![2].split(' ').length;
  const bar = steps * step;
  const notes = bars.flatMap(([bass, chord, sung], i) => {
    const start = i * bar;
    // The chord falls on steps 3 and 7 of eight, or 3 and 5 of six. Any other length would get the
    // pattern for six.
    const offbeat = steps === 8 ? `. . ${chord} . . . ${chord} .` : `. . ${chord} . ${chord} .`;
    // An empty list is kept and means no shaker, as only a missing beat gets the default. These
    // times count from the start of the bar and are shifted below.
    const grains = beat ?? line('brush', step, steps === 8 ? '. . 6500 . . . 6500 6500' : '. . 6500 . 6500 .', 0.12);
    const song = line(melody, step, sung, 0.75, start);
    // The level of 0.45 comes last so that it replaces the 0.75 from line. The grains are copied,
    // not changed, because the same beat list serves every bar. The background sounds in bars 0,
    // 2, 4 and so on, so an even number of bars keeps its rhythm across the loop.
    return [
      ...(melody === 'whistle' ? song.map((note) => ({ ...whistled(note, step), level: 0.45 })) : song),
      ...line('bass', step, bass, 0.6, start),
      ...line('marimba', step, offbeat, 0.22, start),
      ...grains.map((note) => ({ ...note, at: start + note.at })),
      ...(around && i % 2 === 0 ? [{ ...around, at: start }] : []),
    ];
  });
  // Counted from whole bars, not from the last note, so silent steps at the end keep their time.
  return { notes, loop: bars.length * bar };
}

/**
 * A beat made with line has to repeat the step of its tune, as in snow (270) and market (210);
 * changing one alone would pull the shaker away from the melody. Background sounds should fit into
 * two bars: in sea, two bars last 2 * 6 * 340 = 4080 ms and a wave 3900, so waves don't overlap.
 */
export default {
  stroll: tune({
    step: 300,
    bars: [
      ['C3', 'E4+G4', 'E5 . G5 . C6 . G5 .'],
      ['A2', 'E4+A4', 'A5 . G5 E5 C5 . . .'],
      ['F2', 'F4+A4', 'F5 . A5 . C6 . A5 .'],
      ['G2', 'D4+G4', 'G5 . D5 . G5 . . .'],
      ['C3', 'E4+G4', 'E5 . G5 . C6 . E6 .'],
      ['A2', 'E4+A4', 'D6 C6 A5 . E5 . . .'],
      ['F2', 'F4+A4', 'F5 A5 G5 F5 E5 . D5 .'],
      ['C3', 'E4+G4', 'C5 . E5 . C5 . . .'],
      ['F2', 'F4+A4', 'A5 . C6 . A5 . F5 .'],
      ['C3', 'E4+G4', 'G5 . E5 . C5 . E5 .'],
      ['D3', 'F4+A4', 'F5 . A5 . D6 . C6 .'],
      ['G2', 'D4+F4', 'B5 . G5 . D5 . . .'],
    ],
  }),
  /** A slow waltz on bells. */
  clouds: tune({
    step: 370,
    melody: 'bell',
    bars: [
      ['G2', 'B3+D4', 'D5 . . B4 . .'],
      ['E3', 'B3+G4', 'G5 . E5 D5 . .'],
      ['C3', 'C4+E4', 'E5 . . G5 . E5'],
      ['D3', 'A3+D4', 'D5 . . A4 . .'],
      ['G2', 'B3+D4', 'B4 . D5 G5 . .'],
      ['E3', 'B3+G4', 'A5 . G5 E5 . .'],
      ['C3', 'C4+E4', 'G5 . E5 D5 . B4'],
      ['G2', 'B3+D4', 'G4 . . . . .'],
      ['C3', 'C4+E4', 'E5 . G5 C6 . .'],
      ['G2', 'B3+D4', 'B5 . G5 D5 . .'],
      ['A2', 'C4+E4', 'E5 . A5 G5 . E5'],
      ['D3', 'A3+C4', 'D5 . . F#5 . .'],
    ],
  }),
  /** Curious music for memory and thinking games. */
  puzzle: tune({
    step: 250,
    bars: [
      ['F2', 'A3+C4', 'F4 . A4 . C5 . A4 .'],
      ['F2', 'A3+C4', 'D5 . C5 . . . A4 .'],
      ['Bb2', 'Bb3+D4', 'Bb4 . D5 . F5 . D5 .'],
      ['C3', 'G3+E4', 'E5 . C5 . . . . .'],
      ['F2', 'A3+C4', 'F5 . C5 A4 . . C5 .'],
      ['D3', 'A3+D4', 'D5 . F5 . A5 . F5 .'],
      ['G2', 'Bb3+D4', 'G5 . F5 D5 . . Bb4 .'],
      ['C3', 'Bb3+E4', 'C5 . . . E5 . . .'],
      ['Bb2', 'Bb3+D4', 'F5 . D5 . Bb4 . D5 .'],
      ['F2', 'A3+C4', 'C5 . A4 . F4 . . .'],
      ['G2', 'Bb3+D4', 'G4 . Bb4 . D5 . F5 .'],
      ['C3', 'G3+E4', 'E5 . . D5 C5 . . .'],
    ],
  }),
  /** Whistled on a walk through a meadow. */
  meadow: tune({
    step: 260,
    melody: 'whistle',
    bars: [
      ['G2', 'B3+D4', 'D5 . G5 . B5 .'],
      ['C3', 'C4+E4', 'A5 . G5 . E5 .'],
      ['G2', 'B3+D4', 'D5 . G5 A5 B5 .'],
      ['D3', 'A3+F#4', 'A5 . . . . .'],
      ['E3', 'B3+G4', 'G5 . B5 . A5 G5'],
      ['C3', 'C4+E4', 'E5 . G5 . E5 .'],
      ['D3', 'C4+F#4', 'D5 . F#5 . A5 .'],
      ['G2', 'B3+D4', 'G5 . . . . .'],
      ['C3', 'C4+E4', 'C6 . B5 . A5 .'],
      ['G2', 'B3+D4', 'B5 . G5 . D5 .'],
      ['A2', 'C4+E4', 'E5 . A5 . G5 .'],
      ['D3', 'A3+F#4', 'F#5 . D5 . . .'],
    ],
  }),
  /** With waves in the background. */
  sea: tune({
    step: 340,
    beat: [],
    around: { on: 'paper', pitch: 420, ms: 3900, rise: 2.4, level: 0.45 },
    bars: [
      ['D3', 'F#4+A4', 'F#5 . A5 . . .'],
      ['B2', 'D4+F#4', 'D5 . F#5 . . .'],
      ['G2', 'B3+D4', 'B4 . D5 . G5 .'],
      ['A2', 'C#4+E4', 'E5 . . . C#5 .'],
      ['D3', 'F#4+A4', 'A5 . F#5 . D5 .'],
      ['B2', 'D4+F#4', 'F#5 . E5 . D5 .'],
      ['G2', 'B3+D4', 'G5 . F#5 . E5 .'],
      ['A2', 'C#4+G4', 'E5 . . . . .'],
    ],
  }),
  /** With small sleigh bells. */
  snow: tune({
    step: 270,
    melody: 'bell',
    beat: line('brush', 270, '8500 . 8500 . 8500 . 8500 8500', 0.14),
    bars: [
      ['A2', 'C4+E4', 'E5 . A5 . G5 . E5 .'],
      ['F2', 'A3+C4', 'C5 . . . F5 . C5 .'],
      ['C3', 'E4+G4', 'E5 . G5 . C6 . . .'],
      ['G2', 'B3+D4', 'D5 . . . B4 . D5 .'],
      ['A2', 'C4+E4', 'A5 . C6 . B5 . A5 .'],
      ['F2', 'A3+C4', 'A5 . G5 . F5 . C5 .'],
      ['G2', 'B3+D4', 'G5 . D5 . B4 . D5 .'],
      ['A2', 'C4+E4', 'E5 . . . . . . .'],
    ],
  }),
  /** Floating music with a distant hum. */
  space: tune({
    step: 410,
    melody: 'bell',
    beat: [],
    around: {
      on: 'whistle',
      pitch: 'F4',
      glide: [392, 349, 523, 349],
      ms: 5600,
      swell: [0, 1, 0.6, 1, 0],
      shake: [3, 0.05],
      level: 0.07,
    },
    bars: [
      ['F2', 'A3+C4', 'C5 . G5 . B5 . G5 .'],
      ['G2', 'B3+D4', 'D5 . A5 . B5 . A5 .'],
      ['F2', 'A3+E4', 'E5 . C5 . G5 . . .'],
      ['E3', 'G3+B3', 'B4 . E5 . G5 . . .'],
      ['A2', 'C4+E4', 'E5 . B5 . A5 . E5 .'],
      ['G2', 'B3+D4', 'D5 . G5 . . . . .'],
    ],
  }),
  /** Lively music for a market. */
  market: tune({
    step: 210,
    beat: line('wood', 210, '620 . 880 . 620 880 880 .', 0.22),
    bars: [
      ['C3', 'E4+G4', 'G5 . E5 G5 A5 . G5 .'],
      ['A2', 'C4+E4', 'E5 . D5 E5 C5 . . .'],
      ['F2', 'A3+C4', 'A5 . G5 A5 C6 . A5 .'],
      ['G2', 'B3+D4', 'G5 . D5 E5 G5 . . .'],
      ['C3', 'E4+G4', 'C6 . A5 C6 D6 . C6 .'],
      ['A2', 'C4+E4', 'A5 . G5 E5 G5 . A5 .'],
      ['D3', 'A3+D4', 'E5 . D5 . C5 . D5 .'],
      ['C3', 'E4+G4', 'C5 . . . . . . .'],
      ['F2', 'A3+C4', 'C6 . C6 A5 . . A5 .'],
      ['C3', 'E4+G4', 'G5 . G5 E5 . . E5 .'],
      ['D3', 'A3+D4', 'D5 . E5 . G5 . A5 .'],
      ['G2', 'B3+D4', 'G5 . . . D5 . G5 .'],
    ],
  }),
  /** A lullaby with a cricket. */
  night: tune({
    step: 400,
    beat: [],
    around: { on: 'whistle', pitch: 4200, ms: 700, swell: [0.6, 1, 0.6], shake: [26, 0.9], breath: 0, level: 0.03 },
    bars: [
      ['F2', 'A3+C4', 'A4 . C5 . F5 .'],
      ['C3', 'G3+Bb3', 'E5 . . . C5 .'],
      ['D3', 'A3+D4', 'D5 . F5 . A5 .'],
      ['Bb2', 'Bb3+D4', 'G5 . F5 . D5 .'],
      ['F2', 'A3+C4', 'C5 . A4 . C5 .'],
      ['G2', 'Bb3+D4', 'D5 . Bb4 . D5 .'],
      ['C3', 'G3+E4', 'C5 . E5 . G5 .'],
      ['F2', 'A3+C4', 'F5 . . . . .'],
    ],
  }),
};
