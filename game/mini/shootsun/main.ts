import { startQuiz } from '../../play/quiz/start';
import { SunScene } from './scene';
import { SunTale, talePictures } from './tale';

void startQuiz({
  scene: () => new SunScene(),
  ground: 'bg/shootsun',
  front: 'bg/shootsun-front',
  preload: talePictures,
  music: 'tunes/clouds',
  isFromClass: true,
  tale: () => new SunTale(),
});
