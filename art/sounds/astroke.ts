// Each new star plays a higher note, so that a long line sounds like a tune.
import type { Played } from '../music/notes';

const scale = ['C4', 'D4', 'E4', 'G4', 'A4', 'C5', 'D5', 'E5', 'G5', 'A5', 'C6', 'D6'];

export default Object.fromEntries(
  scale.map((pitch, i): [string, Played] => [
    `note-${i + 1}`,
    {
      notes: [
        { at: 0, on: 'marimba', pitch, level: 0.9 },
        { at: 5, on: 'bell', pitch, level: 0.25 },
      ],
      loudness: -4,
    },
  ]),
);
