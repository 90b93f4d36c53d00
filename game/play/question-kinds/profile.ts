/** What the pages that carry question templates do differently. */
export interface TemplateProfile {
  /** Sound, mark and mascot after an answer. Without them the paper goes on at once: the page gives its own. */
  feedback: boolean;
  /** When the OK key counts. */
  okOn: 'press' | 'click';
  /** How a pupil is told that there is no answer yet. */
  emptyAnswer: 'alert' | 'message';
  /** Who may see a question again, beside the slot's own rule. */
  mayRepeat: () => boolean;
  /** A filled table waits for a tap: until then each of its cells can be corrected. */
  asksNextTable?: boolean;
  /** Of a number shown as beads, the first one of the units is red. */
  redUnit?: boolean;
}

export const examProfile: TemplateProfile = {
  feedback: true,
  okOn: 'press',
  emptyAnswer: 'alert',
  mayRepeat: () => true,
};
