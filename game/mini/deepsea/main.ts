import { startQuiz } from '../../play/quiz/start';
import { DeepSeaScene } from './scene';

void startQuiz({
  scene: () => new DeepSeaScene(),
  ground: 'bg/deepsea',
  music: 'tunes/sea',
  isFromClass: true,
  hearts: 3,
});
