import type { TemplateView } from './template';

/** Question kinds by the group that a paper's slots name. */
export type Templates = Readonly<Record<string, new () => TemplateView>>;
