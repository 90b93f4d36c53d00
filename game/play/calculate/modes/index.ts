// The ways to present a question. Each needs only a board to show it on and a host that takes the answer.
import type { Mode, ModeHost } from '../types';
import { LightMode } from './light';
import { ListenMode } from './listen';
import { MatrixMode } from './matrix';
import { MentalMode } from './mental';
import { TableMode } from './table';
import { WatchMode } from './watch';

export interface ModeKind {
  Mode: new (host: ModeHost) => Mode;
  /** Outside a race there is no countdown: nothing is missed by looking away. */
  startsAtOnce?: boolean;
  /** Whether the question's number is shown before it: by default only outside a race. */
  showsNumber?: boolean;
}

const modes: Record<string, ModeKind> = {
  light: { Mode: LightMode, showsNumber: true },
  watch: { Mode: WatchMode, startsAtOnce: true },
  listen: { Mode: ListenMode, showsNumber: false },
  mental: { Mode: MentalMode },
  table: { Mode: TableMode, startsAtOnce: true },
  matrix: { Mode: MatrixMode },
};

/** There are no other modes than these. */
export const findMode = (name: string): ModeKind | undefined => (Object.hasOwn(modes, name) ? modes[name] : undefined);
