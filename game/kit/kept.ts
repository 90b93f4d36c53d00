import { recordIn, remember } from '../../protocol/storage';
import { $_configs } from './records';

const key = () => `settings_${$_configs.userId ?? ''}_${$_configs.name}`;

/** Keeps a game's settings on the phone, for this pupil's next visit. */
export function keepSettings(settings: object): void {
  remember(key(), JSON.stringify(settings));
}

/** What was kept. It may come from an older version: whoever reads it checks it. */
export const keptSettings = (): Record<string, unknown> => recordIn(localStorage.getItem(key()));
