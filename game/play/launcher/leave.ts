import { GApi } from '../../kit/GApi';
import { ownPage, type OwnPage } from '../../kit/page';
import { $_GET, $_qparams } from '../../kit/records';

type Launcher = NonNullable<OwnPage['launchers']>[number];

/**
 * Returns to the page that the pupil came from: the shelf, or a launcher. `meant` is preferred if it shows this game.
 * The pupil's calculations are handed on, so that another game can play them.
 */
export function toLauncher(meant?: Launcher): void {
  if (GApi.alone || $_GET.sourceColumn === 'basic') return GApi.leave();
  const { id: from, launchers = [] } = ownPage;
  const to = launchers.find((launcher) => launcher === meant) ?? launchers[0] ?? meant ?? 'tkGame';
  const hasRequest = Object.keys($_qparams).length > 0;
  void GApi.post('changeGame', hasRequest ? { from, to, param: $_qparams } : to);
}
