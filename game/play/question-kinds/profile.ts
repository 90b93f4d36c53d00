/** Differences between the pages that use question templates. */
export interface TemplateProfile {
  /**
   * Whether the template plays a sound and shows mark and mascot after an answer. Otherwise the page does this, and the
   * paper continues immediately.
   */
  feedback: boolean;
  /** The event on which the OK key counts. */
  okOn: 'press' | 'click';
  /** How the pupil is told that there is no answer yet. */
  emptyAnswer: 'alert' | 'message';
  /** Whether questions can be repeated at all. The slot has its own limit, too. */
  mayRepeat: () => boolean;
  /** Whether "写答案" is spoken when the keypad opens after a question that was read aloud. */
  saysWriteAnswer?: boolean;
  /** Whether a filled table waits for a tap, so that the pupil can still correct its cells. */
  asksNextTable?: boolean;
  /** Whether the first bead of the units is red, in numbers that are shown as beads. */
  redUnit?: boolean;
}

export const examProfile: TemplateProfile = {
  feedback: true,
  okOn: 'press',
  emptyAnswer: 'alert',
  mayRepeat: () => true,
  saysWriteAnswer: true,
};
