// All modes, the ways to present a question. A mode needs only a board to show it on and a host that takes the answer.
import type { ModeKind } from '../types';
import { LightMode } from './light';
import { ListenMode } from './listen';
import { MatrixMode } from './matrix';
import { MentalMode } from './mental';
import { TableMode } from './table';
import { WatchMode } from './watch';

const modes: Record<string, ModeKind> = {
  light: { Mode: LightMode, showsNumber: true },
  watch: { Mode: WatchMode, startsAtOnce: true },
  listen: { Mode: ListenMode, showsNumber: false },
  mental: { Mode: MentalMode },
  table: { Mode: TableMode, startsAtOnce: true },
  matrix: { Mode: MatrixMode },
};

/** Returns a mode by its name. `hasOwn` rejects inherited names such as "toString". */
export const findMode = (name: string): ModeKind | undefined => (Object.hasOwn(modes, name) ? modes[name] : undefined);
