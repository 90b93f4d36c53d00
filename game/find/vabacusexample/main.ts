import { loadVabacus } from '../../abacus/vabacus';
import { $_GET } from '../../kit/records';
import { startGame } from '../../ui';
import { GameMainView, loadDialogs } from './game';

void startGame({
  preload: ['bg/paper', 'common/board-9', 'common/board-11'],
  async first() {
    await loadVabacus();
    const view = new GameMainView();
    if ($_GET.type === 'free') view.initFromVabacus();
    return view;
  },
  // Without a network this fails, and the next tap tries again.
}).then(() => loadDialogs().catch(() => {}));
