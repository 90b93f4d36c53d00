import { $_configs, $_qparams } from '../../kit/records';
import { GameParams, setParams } from '../calculation-round';

/** Numbers have to be gone before their result is picked. */
const modes: Record<string, string> = { light: 'light', listen: 'listen', mental: 'mental', watch: 'mental' };

/** The calculations that the pupil came with, or those of the page's address. */
export function takeRequest(): void {
  setParams(GameParams, $_configs.params, ['from', 'type']);
  setParams(GameParams, $_qparams);
  GameParams.mode = (Object.hasOwn(modes, GameParams.mode) && modes[GameParams.mode]) || 'light';
}
