// Shows all building blocks of game screens in all their states. The query's `show` chooses the screen.
import { startPage } from '../../kit/start';
import { $_GET } from '../../kit/records';
import { screens } from './screens';

void startPage({
  background: '#fdf8f2',
  first: () => (screens[$_GET.show ?? ''] ?? screens.marks!)(),
});
