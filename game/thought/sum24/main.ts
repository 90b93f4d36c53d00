/*
 * Starts the game and opens `IndexView` as its first view.
 */
import { startGame } from '../../ui';
import { IndexView } from './index-view';

void startGame({
  design: { width: 1080 },
  preload: ['bg/sum24', 'bg/sum24-roofs'],
  first() {
    return new IndexView();
  },
});
