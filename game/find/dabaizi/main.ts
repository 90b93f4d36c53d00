import { loadVabacus } from '../../abacus/vabacus';
import { $_GET } from '../../kit/records';
import { startGame } from '../../ui';
import { screenOf } from './settings';

void startGame({
  preload: ['bg/paper', 'bg/meadow', 'common/board-9'],
  first() {
    void loadVabacus();
    return screenOf($_GET.type === 'dingshu' ? 'dingshu' : 'baizi');
  },
});
