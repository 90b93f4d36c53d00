import { GApi } from '../../kit/GApi';
import { ownPage, type OwnPage } from '../../kit/page';
import { $_GET, $_qparams } from '../../kit/records';

type Launcher = NonNullable<OwnPage['launchers']>[number];

/**
 * Back to where the pupil came from: the shelf, or the fair that is meant, where the game hangs in it. The calculations
 * that the pupil came with may go on to another game.
 */
export function toLauncher(meant?: Launcher): void {
  if (GApi.alone || $_GET.sourceColumn === 'basic') return GApi.leave();
  const { id: from, launchers = [] } = ownPage;
  const to = launchers.find((launcher) => launcher === meant) ?? launchers[0] ?? meant ?? 'tkGame';
  const hasRequest = Object.keys($_qparams).length > 0;
  void GApi.post('changeGame', hasRequest ? { from, to, param: $_qparams } : to);
}
