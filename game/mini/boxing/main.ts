import { startQuiz } from '../../play/quiz/start';
import { BoxingScene } from './scene';

void startQuiz({ scene: () => new BoxingScene(), ground: 'bg/boxing', music: 'tunes/sea' });
