import { beadTemplates } from './beads';
import { FormulaOpt } from './formula-opt';
import { Light } from './light';
import { Listen, ListenLight } from './listen';
import { Match } from './match';
import { Memory } from './memory';
import type { Templates } from './registry';
import { Watch } from './watch';

/** Every question kind by the group that slots name. */
export const templates: Templates = {
  ...beadTemplates,
  formulaOpt: FormulaOpt,
  light: Light,
  listen: Listen,
  listenBead: Listen,
  listenBeadToDigit: Listen,
  listenLight: ListenLight,
  match: Match,
  memory: Memory,
  watch: Watch,
  watchBead: Watch,
};
