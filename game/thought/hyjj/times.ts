// Generated from the simulated children in `levels.test.ts`. To update it, run `npx vitest run --project unit hyjj -u`.
import type { MazeTheme } from '../../../art/games/hyjj';

/** For each level: the time limit, and the longest time for three stars. Both in seconds. */
// prettier-ignore
export const times: Readonly<Record<MazeTheme, readonly (readonly [limit: number, three: number])[]>> = {
  fish: [[25, 12], [25, 11], [35, 16], [35, 19], [35, 17], [35, 15], [35, 15], [35, 17], [42, 22], [42, 22], [42, 20], [42, 23], [42, 23], [42, 23], [42, 24], [42, 26], [42, 30], [42, 30], [42, 31], [43, 34], [45, 37], [45, 34], [45, 34], [45, 35]],
  pig: [[25, 13], [25, 13], [32, 15], [32, 14], [32, 17], [32, 17], [32, 19], [33, 19], [33, 23], [33, 20], [33, 23], [33, 22], [34, 24], [34, 23], [34, 27], [38, 28], [38, 26], [25, 13], [25, 13], [43, 33], [43, 36], [46, 36], [46, 37], [51, 41]],
  kite: [[25, 16], [25, 11], [25, 16], [25, 15], [31, 17], [31, 19], [31, 18], [31, 18], [33, 20], [38, 23], [38, 24], [38, 21], [38, 25], [38, 22], [38, 26], [41, 30], [41, 28], [41, 27], [41, 27], [41, 31], [44, 35], [44, 37], [25, 16], [54, 41]],
};
