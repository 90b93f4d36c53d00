import type { Templates } from '../registry';

/** The kinds that show or set beads, by group. */
export const beadTemplates: Templates = {};
