import { gameInfo } from '../../pages';
import { startLauncher } from '../../play/launcher/launcher';

void startLauncher({
  games: gameInfo('vurerEdov'),
  storage: 'plusgameIndex',
});
