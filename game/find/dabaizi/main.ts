import { loadVabacus } from '../../abacus/vabacus';
import { $_GET } from '../../kit/records';
import { startPage } from '../../kit/start';
import { screenOf } from './settings';

void startPage({
  preload: ['bg/paper', 'bg/meadow', 'common/board-9'],
  first() {
    void loadVabacus();
    return screenOf($_GET.type === 'dingshu' ? 'dingshu' : 'baizi');
  },
});
