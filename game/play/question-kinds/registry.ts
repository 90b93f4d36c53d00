import type { PaperQuestion } from './controller';
import type { TemplateView } from './template';

export interface TemplateKind {
  new (): TemplateView;
  /** Whether a question has all that this kind needs to ask and to mark it. */
  canAsk(question: PaperQuestion): boolean;
}

/** Question kinds by the group that a paper's slots name. */
export type Templates = Readonly<Record<string, TemplateKind>>;
