import { startQuiz } from '../../play/quiz/start';
import { PicnicScene } from './scene';

void startQuiz({
  scene: () => new PicnicScene(),
  ground: 'bg/stomach',
  preload: ['stomach/table'],
  music: 'tunes/market',
});
