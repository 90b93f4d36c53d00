import type { BridgeSettings } from './GApi';
import type { EnvironmentRule } from './environment';
import type { Params } from './records';
import type { PracticeForm } from './SApi';

/** Settings that differ between page families. A page may override each of them. */
export interface FamilySettings extends Partial<BridgeSettings> {
  background: string;
  /** Screen size that the layouts are designed for (`adapterScreen`). */
  design: { width: number; height?: number };
  /** Whether the page is for a phone held upright. */
  portrait?: boolean;
  environment: EnvironmentRule;
  /** Name of the app. The page's address may name the other one if results can go to the practice service. */
  app: 'pelora-app' | 'mkstudent-app';
  /** Format of results for the student app's practice service. */
  practice: PracticeForm;
  /** Whether a "logged out" reply makes the shell ask for the login. Otherwise the page shows the error. */
  loginOnLogout: boolean;
  /**
   * When the server is told about the visit. `first` does so before the first screen, which then knows the pupil's
   * levels.
   */
  visit: 'never' | 'after' | 'first';
  /** Whether the shell's back button is black. */
  blackBack?: boolean;
  /** Initial parameters of a round. */
  params: Params;
}

const base: FamilySettings = {
  background: '#0a1f34',
  design: { width: 1920 },
  environment: 'game',
  app: 'pelora-app',
  practice: 'none',
  loginOnLogout: false,
  visit: 'never',
  params: {},
};

/** `speed` counts from 1, like everywhere outside the page. */
const beadGame: Params = { type: 1, max: 5, min: 1, speed: 2, order: 0, readMode: 1 };
const arcade: FamilySettings = {
  ...base,
  app: 'mkstudent-app',
  practice: 'plain',
  params: { mode: 'normal', levelId: 1, finishLimit: 210_000, finishTime: 0, min: 1, max: 6, type: 1 },
};
const flash: FamilySettings = {
  ...base,
  background: '#2B3F28',
  design: { width: 2336, height: 1098 },
  environment: 'flash',
  practice: 'colour',
  loginOnLogout: true,
  visit: 'after',
  blackBack: true,
};

export const families = {
  /** Question player and contests. */
  exam: { ...base, background: '#fdf8f2', design: { width: 2000 }, environment: 'exam' },
  /** Settings and player of the calculation practice. */
  calculate: { ...base, practice: 'colour', loginOnLogout: true },
  /** Drills and all pages without special needs. */
  drill: base,
  /** Quiz games that use the questions of a paper. */
  mini: { ...base, design: { width: 2000 } },
  colour: flash,
  lollipop: { ...flash, practice: 'lollipop', params: { mode: 'diff1', levelId: 1 } },
  launcher: { ...base, background: '#0079bf', params: beadGame },
  numbered: { ...base, params: beadGame },
  arcade,
  friends: { ...arcade, portrait: true },
  thinking: {
    ...base,
    visit: 'first',
    params: { mode: 'normal', levelId: 1, finishLimit: -1, finishTime: 0 },
  },
} satisfies Record<string, FamilySettings>;

export type Family = keyof typeof families;
