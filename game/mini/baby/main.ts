import { startQuiz } from '../../play/quiz/start';
import { BabyScene } from './scene';

void startQuiz({
  scene: () => new BabyScene(),
  ground: 'bg/baby',
  front: 'bg/baby-front',
  preload: ['baby/branch'],
  music: 'tunes/meadow',
});
