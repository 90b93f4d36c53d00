import { gamesOf } from '../../pages';
import { startLauncher } from '../../play/launcher/launcher';

void startLauncher({
  games: gamesOf('vurerEdov'),
  storage: 'plusgameIndex',
});
