import { $_configs } from './records';

const key = () => `settings_${$_configs.userId ?? ''}_${$_configs.name}`;

/** Keeps a game's settings on the phone, for this pupil's next visit. */
export function keepSettings(settings: object): void {
  try {
    localStorage.setItem(key(), JSON.stringify(settings));
  } catch (error) {
    console.warn('[keepSettings]', error);
  }
}

/** What was kept. It may come from an older version: whoever reads it checks it. */
export function keptSettings(): Record<string, unknown> {
  try {
    const kept: unknown = JSON.parse(localStorage.getItem(key()) ?? '{}');
    return kept && typeof kept === 'object' ? { ...kept } : {};
  } catch {
    return {};
  }
}
