import type { BridgeSettings } from './GApi';
import type { EnvironmentRule } from './environment';
import type { Params } from './records';
import type { PracticeForm } from './SApi';

/** What page families differ in. A page may override any of it. */
export interface FamilySettings extends Partial<BridgeSettings> {
  background: string;
  /** The size for which the screens are laid out (`adapterScreen`). */
  design: { width: number; height?: number };
  /** Stage of a phone held upright. */
  portrait?: boolean;
  environment: EnvironmentRule;
  /** Name of the app. The address may give another one where results can go to the practice service. */
  app: 'pelora-app' | 'mkstudent-app';
  /** How results go to the student app's practice service. */
  practice: PracticeForm;
  /** A reply "logged out" makes the shell ask for the login; else the page shows it. */
  loginOnLogout: boolean;
  /** The visit is told to the server; `first` does it before the first screen, which then has the pupil's levels. */
  visit: 'never' | 'after' | 'first';
  /** The shell's back button is drawn black. */
  blackBack?: boolean;
  /** Where a round begins. */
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

/** `speed` counts from 1, as in all that is handed over. */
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
  /** Drills, and every page that needs nothing special. */
  drill: base,
  /** Quiz games that play a paper's questions. */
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
