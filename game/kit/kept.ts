import { recordIn, remember } from '../../protocol/storage';
import { $_configs } from './records';

const key = () => `settings_${$_configs.userId ?? ''}_${$_configs.name}`;

/** Stores a game's settings on the phone for this pupil's next visit. */
export function keepSettings(settings: object): void {
  remember(key(), JSON.stringify(settings));
}

/** Returns the stored settings. They may come from an older version, so callers must check them. */
export const keptSettings = (): Record<string, unknown> => recordIn(localStorage.getItem(key()));
