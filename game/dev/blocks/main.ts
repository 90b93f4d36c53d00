// Every block of game screens in its states, to look at and to try out. The query's `show` picks the screen.
import { startPage } from '../../kit/start';
import { $_GET } from '../../kit/records';
import { screens } from './screens';

void startPage({
  background: '#fdf8f2',
  first: () => (screens[$_GET.show ?? ''] ?? screens.marks!)(),
});
