import { line, type Note, type Played } from '../music/notes';

export default {
  /** Coins on a counter. */
  coins: {
    notes: [
      ...line('bell', 70, 'E6 G6 . B6', 0.7),
      ...[0, 80, 190].map((at): Note => ({ at, on: 'wood', pitch: 1500, level: 0.4 })),
    ],
  },
  /** The till prints the receipt line by line. */
  print: { notes: [0, 40, 80].map((at): Note => ({ at, on: 'brush', pitch: 3400, level: 0.7 })), loudness: -8 },
} satisfies Record<string, Played>;
