// Gentle tunes to loop under a game: quiet, without loud beats, and never in a hurry.
import { line, type Instrument, type Played } from '../score';

interface Bars {
  /** Milliseconds of one step; a bar has as many steps as its first melody line. */
  step: number;
  /** Each bar: bass note, two or three notes of the chord, and the melody in steps. */
  bars: [bass: string, chord: string, melody: string][];
  melody?: Instrument;
}

function tune({ step, bars, melody = 'marimba' }: Bars): Played {
  const steps = bars[0]![2].split(' ').length;
  const bar = steps * step;
  const notes = bars.flatMap(([bass, chord, sung], i) => {
    const start = i * bar;
    const offbeat = steps === 8 ? `. . ${chord} . . . ${chord} .` : `. . ${chord} . ${chord} .`;
    const grains = steps === 8 ? '. . 6500 . . . 6500 6500' : '. . 6500 . 6500 .';
    return [
      ...line(melody, step, sung, 0.75, start),
      ...line('bass', step, bass, 0.6, start),
      ...line('marimba', step, offbeat, 0.22, start),
      ...line('brush', step, grains, 0.12, start),
    ];
  });
  return { notes, loop: bars.length * bar, loudness: -4 };
}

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
  /** For memory and thinking games: steps that seem to look round each corner. */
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
};
