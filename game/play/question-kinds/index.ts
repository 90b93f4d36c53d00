import { beadTemplates } from './beads';
import { DoubleCal } from './double-cal';
import { FormulaOpt } from './formula-opt';
import { Light } from './light';
import { Listen, ListenLight } from './listen';
import { Match } from './match';
import { Matrix } from './matrix';
import { Memory } from './memory';
import type { Templates } from './registry';
import { Table, Tabulation } from './tables';
import { Watch } from './watch';

/** Every question kind by the group that slots name. */
export const templates: Templates = {
  ...beadTemplates,
  doubleCal: DoubleCal,
  formulaOpt: FormulaOpt,
  light: Light,
  listen: Listen,
  listenBead: Listen,
  listenBeadToDigit: Listen,
  listenLight: ListenLight,
  match: Match,
  matrix: Matrix,
  memory: Memory,
  table: Table,
  tabulation: Tabulation,
  watch: Watch,
  watchBead: Watch,
};
