import { startQuiz } from '../../play/quiz/start';
import { DeepSeaScene } from './scene';

void startQuiz({
  scene: () => new DeepSeaScene(),
  ground: 'bg/deepsea',
  preload: ['deepsea/wave'],
  music: 'tunes/sea',
  isFromClass: true,
  hearts: 3,
});
