import type { BeadColor } from '../../abacus/abacus';
import type { TypedCells } from '../../../protocol/messages';
import type { Question, QuestionTemplate, Reply } from '../../../protocol/records';
import type { Guide } from '../../ui';
import type { TemplateProfile } from './profile';
import type { QuestionAudioSet } from './audio';
import type { TemplateView } from './template';

/** A question as a page plays it: `qa` holds its terms. */
export type PaperQuestion = Question & { qa: string[] };

/** What templates ask of the page that plays them. */
export interface TemplateController {
  readonly profile: TemplateProfile;
  readonly questions: readonly PaperQuestion[];
  /** One for each question. They are the page's own copies. */
  readonly templateSettings: readonly QuestionTemplate[];
  /** The paper's question parameters, such as `type` "pow2". */
  readonly qparams: Readonly<Record<string, unknown>>;
  /** How many slots each question takes, and 0 for slots that an earlier one took. */
  readonly spans: readonly number[];
  /** Index of the slot on the screen; a template sets it when it starts. */
  current: number;
  readonly beadColor: BeadColor;
  /** Somebody looks on: nothing can be answered. */
  readonly watches?: boolean;
  /** The mascot on the page's progress asks the questions. Elsewhere each question kind shows a mascot of its own. */
  readonly guide?: Guide;
  /** Questions may be seen again on this page. */
  readonly canDoAgain: boolean;
  /** What stands at the screen's edges takes at least this much. */
  readonly margins?: {
    left: number;
    top: number;
    bottom?: number;
    /** Above the keypad, where that is less. */
    keys?: number;
    /** Below the keypad, where the screen is wide enough for smaller keys. */
    foot?: number;
  };

  /** What is typed into a table goes on after a reload, where the page keeps it. */
  keepCells?(cells: TypedCells): void;
  keptCells?(): TypedCells | undefined;
  /** Marks an answer and keeps it as the reply of the question's slots. */
  confirm(val: string, template: TemplateView): Reply;
  /** The template's feedback is over. Only the template of the slot on the screen is heard, and only once. */
  confirmDone(template: TemplateView): void;
  /** The pupil wants to see or hear the question again. */
  doAgain(): void;
  /** The question can't be heard yet, which costs no time; false when it can. */
  holdTime?(isHeld: boolean): void;
  /** The slot's limits for reading and for writing in milliseconds; -1 = none. */
  onstartTimer(readTimes: number, writeTimes: number): void;
  onendTimer(): void;
  /** A line at the lower edge, for troubles that need nothing to be done. */
  showTips(text: string): void;
  hideTips(): void;
  /** The spoken clips of a slot. */
  findAudios(index: number): QuestionAudioSet;
  /** Fetches them; resolves also when some didn't come. */
  prepareAudios(index: number): Promise<void>;
  /** From this slot on the clips come from the next host. */
  replaceAudioUrl(first: number): void;
}
