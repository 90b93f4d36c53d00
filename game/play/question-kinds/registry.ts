import { isQuestionKind, type QuestionKind } from '../../../protocol/kinds';
import type { PaperQuestion } from './controller';
import type { TemplateView } from './template';

export interface TemplateKind {
  new (): TemplateView;
  /** Whether a question has everything that this kind needs to ask and to mark it. */
  canAsk(question: PaperQuestion): boolean;
}

/** The screen of each question kind. `match` is for slots that ask nothing. */
export type Templates = Readonly<Record<QuestionKind | 'match', TemplateKind>>;

export const templateIn = (templates: Templates, group: string): TemplateKind =>
  templates[isQuestionKind(group) ? group : 'match'];
