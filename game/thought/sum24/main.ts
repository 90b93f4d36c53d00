import { addBackButton } from '../../ui';
import { startPage } from '../../kit/start';
import { IndexView } from './index-view';

void startPage({
  design: { width: 1080 },
  preload: ['bg/sum24', 'bg/sum24-roofs'],
  first() {
    addBackButton();
    return new IndexView();
  },
});
