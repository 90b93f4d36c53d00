import { startQuiz } from '../../play/quiz/start';
import { IceFishScene } from './scene';

void startQuiz({ scene: () => new IceFishScene(), ground: 'bg/icefish', music: 'tunes/snow' });
