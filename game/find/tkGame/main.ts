import { gameInfo } from '../../pages';
import { startLauncher } from '../../play/launcher/launcher';

void startLauncher({
  games: gameInfo('tkGame'),
  storage: 'beadgameIndex',
  title: '读珠游戏',
});
