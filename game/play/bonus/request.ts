import { $_configs, $_qparams } from '../../kit/records';
import { GameParams, setParams } from '../calculation-round';

/** Modes by the requested ones. The numbers must disappear before the result is picked, so `watch` becomes `mental`. */
const modes: Record<string, string> = { light: 'light', listen: 'listen', mental: 'mental', watch: 'mental' };

/** Sets `GameParams` from the page's address and from the calculations that were handed over. */
export function takeRequest(): void {
  setParams(GameParams, $_configs.params, ['from', 'type']);
  setParams(GameParams, $_qparams);
  GameParams.mode = (Object.hasOwn(modes, GameParams.mode) && modes[GameParams.mode]) || 'light';
}
