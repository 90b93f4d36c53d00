import { SApi } from '../kit/SApi';
import type { Fingering } from './fingering';

/** Colours of the beads: first the marked bead on every third rod, then all others. */
export const beadPairs = ['red_green', 'red_yellow', 'red_black', 'black_red', 'red_white'] as const;
export const paces = ['extremely_slow', 'slow', 'middle', 'fast'] as const;
const fingerings = ['1', '2', '3', '4'] as const satisfies readonly Fingering[];
const starts = ['high', 'low'] as const;

/** How the virtual abacus looks and works. */
export interface VabacusSettings {
  fingering: Fingering;
  speed: (typeof paces)[number];
  style: (typeof beadPairs)[number];
  /** Whether a multiplication begins with the highest digit or with the last one. */
  multiply: 'high' | 'low';
}

const choices: { [Field in keyof VabacusSettings]: readonly VabacusSettings[Field][] } = {
  fingering: fingerings,
  speed: paces,
  style: beadPairs,
  multiply: starts,
};

/** The pupil's settings, shared by all pages with this abacus. */
export const vabacus: VabacusSettings = { fingering: '1', speed: 'middle', style: 'red_green', multiply: 'high' };

const KEY = 'user-vabacus';

/** Loads the pupil's settings, which may come from another phone. Invalid values are ignored. */
export async function loadVabacus(): Promise<void> {
  try {
    const { val } = await SApi.get_shared_val({ key: KEY });
    const stored = (val && JSON.parse(val)) as Record<string, unknown> | '' | null;
    if (!stored || typeof stored !== 'object') return;
    const take = <Field extends keyof VabacusSettings>(field: Field) => {
      const known = choices[field].find((one) => one === stored[field]);
      if (known) vabacus[field] = known;
    };
    for (const field of Object.keys(choices) as (keyof VabacusSettings)[]) take(field);
  } catch (error) {
    console.warn('[loadVabacus]', error);
  }
}

export function storeVabacus(): void {
  SApi.set_shared_val({ key: KEY, val: JSON.stringify(vabacus) }).catch((error: unknown) =>
    console.warn('[storeVabacus]', error),
  );
}
