import { pages } from '../../pages';
import { gameNumbers, gamesBy } from '../../pages/launchers';
import { startLauncher } from '../../play/launcher/launcher';

void startLauncher({
  games: gamesBy(pages, gameNumbers.vurerEdov),
  storage: 'plusgameIndex',
});
