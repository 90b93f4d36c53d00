import { isQuestionKind, type QuestionKind } from '../../../protocol/kinds';
import type { TemplateView } from './template';

export type TemplateKind = new () => TemplateView;

/** The screen of each question kind. `match` is for slots that ask nothing. */
export type Templates = Readonly<Record<QuestionKind | 'match', TemplateKind>>;

export const templateIn = (templates: Templates, group: string): TemplateKind =>
  templates[isQuestionKind(group) ? group : 'match'];
