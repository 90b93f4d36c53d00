import { BeadAddDigit } from './beads/bead-add-digit';
import { BeadToDigit } from './beads/bead-to-digit';
import { DigitChoiceBead } from './beads/digit-choice-bead';
import { DigitDrawBead } from './beads/digit-draw-bead';
import { FormsDrawBead } from './beads/forms-draw-bead';
import { ListenDrawBead, ListenPluckBead } from './beads/listen-beads';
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

export const templates: Templates = {
  beadAddDigit: BeadAddDigit,
  beadToDigit: BeadToDigit,
  digitChoiceBead: DigitChoiceBead,
  digitDrawBead: DigitDrawBead,
  doubleCal: DoubleCal,
  formsDrawBead: FormsDrawBead,
  formulaOpt: FormulaOpt,
  light: Light,
  listen: Listen,
  listenBead: Listen,
  listenBeadToDigit: Listen,
  listenDrawBead: ListenDrawBead,
  listenLight: ListenLight,
  listenPluckBead: ListenPluckBead,
  match: Match,
  matrix: Matrix,
  memory: Memory,
  table: Table,
  tabulation: Tabulation,
  watch: Watch,
  watchBead: Watch,
};
