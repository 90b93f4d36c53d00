import { gamesOf } from '../../pages';
import { startLauncher } from '../../play/launcher/launcher';

void startLauncher({
  games: gamesOf('tkGame'),
  storage: 'beadgameIndex',
  title: '读珠游戏',
});
