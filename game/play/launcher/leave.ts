import { GApi } from '../../kit/GApi';
import { ownPage } from '../../kit/page';
import { $_GET, $_qparams } from '../../kit/records';

/** Back to where the pupil came from: the shelf, or the fair. The calculations that the pupil came with may go on to another game. */
export function toLauncher(to: 'vurerEdov' | 'ketangGame' | 'tkGame'): void {
  if ($_GET.sourceColumn === 'basic') return void GApi.post('back');
  const hasRequest = Object.keys($_qparams).length > 0;
  void GApi.post('changeGame', hasRequest ? { from: ownPage.id, to, param: $_qparams } : to);
}
