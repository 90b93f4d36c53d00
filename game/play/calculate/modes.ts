import { LightMode } from './light';
import { ListenMode } from './listen';
import { MentalMode } from './mental';
import type { GameMainView } from './player';
import { MatrixMode, TableMode } from './table';
import type { Mode } from './types';
import { WatchMode } from './watch';

export interface ModeKind {
  Mode: new (player: GameMainView) => Mode;
  /** Outside a race there is no countdown: nothing is missed by looking away. */
  startsAtOnce?: boolean;
}

const modes: Record<string, ModeKind> = {
  light: { Mode: LightMode },
  watch: { Mode: WatchMode, startsAtOnce: true },
  listen: { Mode: ListenMode },
  mental: { Mode: MentalMode },
  table: { Mode: TableMode, startsAtOnce: true },
  matrix: { Mode: MatrixMode },
};

/** The ways to present a question; there are no others. */
export const findMode = (name: string): ModeKind | undefined => (Object.hasOwn(modes, name) ? modes[name] : undefined);
