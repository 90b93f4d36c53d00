import { gamesOf } from '../../pages';
import { startLauncher } from '../../play/launcher/launcher';

void startLauncher({
  games: gamesOf('ketangGame'),
  storage: 'tkgameIndex',
  title: '闯关游戏',
  hasLayouts: true,
});
