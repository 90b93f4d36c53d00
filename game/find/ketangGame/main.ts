import { gameInfo } from '../../pages';
import { startLauncher } from '../../play/launcher/launcher';

void startLauncher({
  games: gameInfo('ketangGame'),
  storage: 'tkgameIndex',
  title: '闯关游戏',
  hasLayouts: true,
});
