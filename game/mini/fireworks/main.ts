import { startQuiz } from '../../play/quiz/start';
import { FireworksScene } from './scene';

void startQuiz({
  scene: () => new FireworksScene(),
  ground: 'bg/fireworks',
  front: 'bg/fireworks-front',
  music: 'tunes/night',
  hearts: 3,
});
