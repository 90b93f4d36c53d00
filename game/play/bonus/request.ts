import { GApi } from '../../kit/GApi';
import { ownPage } from '../../kit/page';
import { $_configs, $_qparams } from '../../kit/records';
import { GameParams, setParams } from '../calculate';

/** Numbers have to be gone before their result is picked. */
const modes: Record<string, string> = { light: 'light', listen: 'listen', mental: 'mental', watch: 'mental' };

/** The calculations that the pupil came with, or those of the page's address. */
export function takeRequest(): void {
  setParams(GameParams, $_configs.params, ['from', 'type']);
  setParams(GameParams, $_qparams);
  GameParams.mode = (Object.hasOwn(modes, GameParams.mode) && modes[GameParams.mode]) || 'light';
}

/** Back to the fair; the same calculations may go on to another game. */
export function toLauncher(to = 'vurerEdov'): void {
  const hasRequest = Object.keys($_qparams).length > 0;
  void GApi.post('changeGame', hasRequest ? { from: ownPage.id, to, param: $_qparams } : to);
}
