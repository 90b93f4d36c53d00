import type { Templates } from '../registry';
import { BeadAddDigit } from './bead-add-digit';
import { BeadToDigit } from './bead-to-digit';
import { DigitChoiceBead } from './digit-choice-bead';
import { DigitDrawBead } from './digit-draw-bead';
import { FormsDrawBead } from './forms-draw-bead';
import { ListenDrawBead, ListenPluckBead } from './listen-beads';

/** The kinds that show or set beads, by group. */
export const beadTemplates: Templates = {
  beadAddDigit: BeadAddDigit,
  beadToDigit: BeadToDigit,
  digitChoiceBead: DigitChoiceBead,
  digitDrawBead: DigitDrawBead,
  formsDrawBead: FormsDrawBead,
  listenDrawBead: ListenDrawBead,
  listenPluckBead: ListenPluckBead,
};
