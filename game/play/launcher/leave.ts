import { GApi } from '../../kit/GApi';
import { ownPage } from '../../kit/page';
import { $_qparams } from '../../kit/records';

/** Back to the fair; the calculations that the pupil came with may go on to another game. */
export function toLauncher(to: 'vurerEdov' | 'ketangGame' | 'tkGame'): void {
  const hasRequest = Object.keys($_qparams).length > 0;
  void GApi.post('changeGame', hasRequest ? { from: ownPage.id, to, param: $_qparams } : to);
}
