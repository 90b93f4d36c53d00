// Sounds of wood, paper and a small marimba: short, dry and warm.
import { line, type Note, type Played } from '../music/notes';

const rising = (notes: string, step = 110) => ({ notes: line('marimba', step, notes) });
/** Returns a marimba note with a triangle, like a touched glass. */
const star = (pitch: string, high: string): Played => ({
  notes: [
    { at: 0, on: 'marimba', pitch, level: 0.8 },
    { at: 10, on: 'bell', pitch: high, level: 0.5 },
  ],
});
const tick = (at: number, level = 1): Note[] => [
  { at, on: 'wood', pitch: 880, level: 0.5 * level },
  { at, on: 'marimba', pitch: 'C5', level },
];

export default {
  click: { notes: [{ at: 0, on: 'wood', pitch: 900 }], loudness: -5 },
  'click-2': { notes: [{ at: 0, on: 'wood', pitch: 1150 }], loudness: -5 },
  bead: { notes: [{ at: 0, on: 'wood', pitch: 520 }], loudness: -5 },
  key: { notes: [{ at: 0, on: 'wood', pitch: 1500, level: 0.6 }], loudness: -9 },
  /** Played with each flashed number. It must be pleasant even after a hundred times. */
  switch: { notes: [{ at: 0, on: 'marimba', pitch: 'D5', level: 0.8 }, ...line('wood', 1, '700', 0.3)], loudness: -6 },
  notice: { notes: line('marimba', 140, 'G5 D5') },

  'right-1': rising('G5 C6'),
  'right-2': rising('E5 A5'),
  'right-3': rising('A5 D6'),
  'right-4': rising('C5 E5 G5', 85),
  'wrong-1': { notes: [{ at: 0, on: 'knock', pitch: 165 }] },
  'wrong-2': {
    notes: [
      { at: 0, on: 'knock', pitch: 180 },
      { at: 130, on: 'knock', pitch: 150, level: 0.8 },
    ],
  },

  /** The countdown 3, 2, 1 with one second between the beats, and then the start. */
  countdown: { notes: [...tick(0), ...tick(1000), ...tick(2000), ...line('marimba', 1, 'C6', 1, 3000)] },
  tick: { notes: tick(0), loudness: -3 },
  'tick-last': { notes: [{ at: 0, on: 'wood', pitch: 1100, level: 0.5 }, ...line('marimba', 1, 'G5')] },

  win: {
    notes: [
      ...line('marimba', 120, 'C5 E5 G5 A5 C6'),
      ...line('bell', 1, 'G6', 0.3, 490),
      ...line('bass', 1, 'C3', 0.5, 480),
    ],
  },
  /** Falls like a sigh and ends on a friendly chord. */
  lose: { notes: [...line('marimba', 260, 'G4 E4 F4'), ...line('marimba', 1, 'C4+A4', 0.7, 830)], loudness: -2 },
  'star-1': star('C5', 'C6'),
  'star-2': star('E5', 'E6'),
  'star-3': star('G5', 'G6'),

  panel: { notes: [{ at: 0, on: 'paper', pitch: 500, ms: 320, rise: 3 }], loudness: -7 },
  'panel-out': { notes: [{ at: 0, on: 'paper', pitch: 1300, ms: 220, rise: 0.4 }], loudness: -9 },
  flip: {
    notes: [
      { at: 0, on: 'paper', pitch: 1400, ms: 130, rise: 1.6, level: 0.6 },
      { at: 130, on: 'wood', pitch: 420, level: 0.35 },
    ],
    loudness: -6,
  },
} satisfies Record<string, Played>;
