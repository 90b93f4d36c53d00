import type { BeadColor } from '../../abacus/abacus';
import type { TypedCells } from '../../../protocol/messages';
import type { Question, QuestionTemplate, Reply } from '../../../protocol/records';
import type { Guide } from '../../ui';
import type { TemplateProfile } from './profile';
import type { QuestionAudioSet } from './audio';
import type { TemplateView } from './template';

/** A question as a page plays it: `qa` holds its terms. */
export type PaperQuestion = Question & { qa: string[] };

/** The parts of a page that question templates use. */
export interface TemplateController {
  readonly profile: TemplateProfile;
  readonly questions: readonly PaperQuestion[];
  /** Settings for each question. They are the page's own copies. */
  readonly templateSettings: readonly QuestionTemplate[];
  /** The paper's question parameters, such as `type` "pow2". */
  readonly qparams: Readonly<Record<string, unknown>>;
  /** Number of slots for each question, and 0 for slots that an earlier question has taken. */
  readonly spans: readonly number[];
  /** Index of the slot on the screen. A template sets it when it starts. */
  current: number;
  readonly beadColor: BeadColor;
  /** True if somebody only watches, so nothing can be answered. */
  readonly watches?: boolean;
  /**
   * The mascot on the page's progress, which asks the questions. Without it, each question kind shows its own mascot.
   */
  readonly guide?: Guide;
  /** Whether the words "下一题" may replace the old question, because another one follows immediately. */
  readonly announcesNext: boolean;
  /** Milliseconds before the first item of a question that disappears, if pupils need longer than usual to look up. */
  readonly lead?: number;
  /** Whether questions can be shown again on this page. */
  readonly canDoAgain: boolean;
  /** Least pixels that the question leaves free at the screen's edges. */
  readonly margins?: {
    left: number;
    top: number;
    bottom?: number;
    /** Free pixels above the keypad, if that is less than `top`. */
    keys?: number;
    /** Free pixels below the keypad, if the screen is wide enough for smaller keys. */
    foot?: number;
  };

  /** Stores what is typed into a table, so that it survives a reload. Not all pages do this. */
  keepCells?(cells: TypedCells): void;
  keptCells?(): TypedCells | undefined;
  /**
   * Marks an answer and stores it as the reply to the question's slots. `isTimeUp` is true if it is handed in because the
   * time of the whole part is up.
   */
  confirm(val: string, template: TemplateView, isTimeUp?: boolean): Reply;
  /**
   * Called when the template has shown the mark. The page only listens to the template of the current slot, and only
   * once.
   */
  confirmDone(template: TemplateView): void;
  /** Called when the pupil wants to see or hear the question again. */
  doAgain(): void;
  /** Stops the time while the question can't be heard yet. Called with false when it can. */
  holdTime?(isHeld: boolean): void;
  /**
   * Starts the slot's time for reading, or without one its time for writing, in milliseconds. -1 means no limit. The
   * question calls it again when it is over and the pupil writes the answer.
   */
  onstartTimer(readTimes: number, writeTimes: number): void;
  onendTimer(): void;
  /** Shows a line at the lower edge, for problems that the pupil needn't do anything about. */
  showTips(text: string): void;
  hideTips(): void;
  /** Returns the spoken clips of a slot. */
  findAudios(index: number): QuestionAudioSet;
  /** Loads these clips. Resolves even if some of them fail. */
  prepareAudios(index: number): Promise<void>;
  /** Loads the clips of this slot and all later ones from the next speech server. */
  replaceAudioUrl(first: number): void;
}
