import { startQuiz } from '../../play/quiz/start';
import { SunScene } from './scene';

void startQuiz({
  scene: () => new SunScene(),
  ground: 'bg/shootsun',
  front: 'bg/shootsun-front',
  music: 'tunes/clouds',
});
