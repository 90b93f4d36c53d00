// Made by the simulated children of the test beside it; `npx vitest run --project unit hyjj -u` brings it up to date.
import type { MazeTheme } from '../../../art/games/hyjj';

/** By level: seconds until the time is up, and until three stars are out of reach. */
// prettier-ignore
export const times: Readonly<Record<MazeTheme, readonly (readonly [limit: number, three: number])[]>> = {
  fish: [[25, 10], [25, 10], [27, 12], [27, 14], [27, 13], [27, 13], [27, 13], [27, 14], [33, 17], [33, 17], [33, 17], [33, 19], [33, 19], [33, 19], [33, 20], [33, 21], [33, 23], [33, 24], [33, 25], [33, 27], [34, 29], [34, 28], [34, 29], [34, 30]],
  pig: [[25, 11], [25, 11], [27, 12], [27, 12], [27, 14], [27, 13], [27, 15], [27, 15], [27, 17], [27, 17], [27, 18], [27, 18], [27, 20], [27, 20], [27, 21], [29, 22], [29, 22], [25, 11], [25, 11], [31, 27], [31, 29], [34, 29], [34, 30], [38, 33]],
  kite: [[25, 11], [25, 10], [25, 12], [25, 12], [25, 13], [25, 15], [25, 15], [25, 15], [29, 16], [31, 18], [31, 19], [31, 18], [31, 20], [31, 19], [31, 21], [32, 23], [32, 23], [32, 23], [32, 24], [32, 25], [33, 28], [34, 30], [25, 11], [41, 32]],
};
