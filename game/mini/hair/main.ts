import { startQuiz } from '../../play/quiz/start';
import { HairScene } from './scene';

void startQuiz({ scene: () => new HairScene(), ground: 'bg/hair', music: 'tunes/stroll', isColumn: true });
