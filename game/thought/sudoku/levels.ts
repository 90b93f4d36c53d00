import type { Signs, Square } from '../../play/thinking/sudoku';

export const modes = ['easy4', 'medium6', 'hard9'] as const;
/** The last character is the number of cells in a row. */
export type Mode = (typeof modes)[number];

interface ModeSettings {
  square: Square;
  /** Seconds for each empty cell. */
  seconds: (level: number) => number;
  /** A board for each level, row by row. Each has exactly one solution, and is harder than the one before. */
  boards: readonly string[];
}

const settings: Record<Mode, ModeSettings> = {
  easy4: {
    square: { wide: 2, high: 2 },
    seconds: () => 15,
    boards: [
      '34.2.23443212.43',
      '21433421.3...234',
      '...33142..244231',
      '3.41.13.241.13..',
      '.2.114..412...14',
      '413.3..42...1.2.',
      '...33.24...1.43.',
      '..13..42.2.4....',
      '1.4.2.....13....',
      '..1....3...24...',
    ],
  },
  medium6: {
    square: { wide: 3, high: 2 },
    seconds: () => 21,
    boards: [
      '.6253.53412.41365.2564136.534134126.',
      '.4613515.24.3.5624.2435143.5625.241.',
      '5..132..16.42..46.46.2131345266523.1',
      '61.3...4.1261.543...4615..15633.62.1',
      '264....1.6421..2..43...1.214.3.4512.',
      '..46..5.6..1.2.1.6.41.....3.644.2315',
      '....1.24156...264..5.32.6.34...2....',
      '1.......62...14.3......64..6232...15',
      '52..3.....154.3...2.6..1....6.3.....',
      '13...5..4......3..........2..65..1.2',
    ],
  },
  hard9: {
    square: { wide: 3, high: 3 },
    seconds: (level) => 21 + 3 * level,
    boards: [
      '.31592748..8..69255....813...46.3.9....421.531.3..5..4.4586...2.891..5673...5748.',
      '.3.2..76...896.2..56.4.38...5..9....1863.257.32...5.4621..3..878945..63..7...941.',
      '....2..6..68.35794.9168.....2..53.1....87134..4..96..758.31.....14..2.7.67....1.3',
      '.5.1...4786...2......5.4.8.91..2...8..5.1.7..7.26.83...3.8..452..7...81.5.82.1...',
      '.82..943..935.472..6.2.8..571....3.....67..4.....5.2..8...2......68..1...51.9....',
      '3.9...87.28193..........3...........8.4.21......6..21542...976393........5.....2.',
      '.1..5.7..8.3..7..49..468..5.659.13.2..1.7............75...9.2..2976..5...........',
      '...............1621..8....47.63....9..9.7..2.8.4..6..1.9..57..8.4.1..2......23..5',
      '61..8...75......6343...2.1...4...8.939....12...59.........36.....1....9.8...4....',
      '...5...8.....289.5...1...6..21..3......6..3..3...5.4..2......5..5..461...87......',
    ],
  },
};

export const squareOf = (mode: Mode): Square => settings[mode].square;

export const boardOf = (mode: Mode, level: number): Signs =>
  [...settings[mode].boards[level - 1]!].map((sign) => Number(sign) || 0);

/** Returns the milliseconds by which the stars are calculated. */
export const limitOf = (mode: Mode, level: number): number =>
  boardOf(mode, level).filter((sign) => !sign).length * settings[mode].seconds(level) * 1000;
