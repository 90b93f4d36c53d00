import type { Question } from '../../../protocol/records';
import { startQuiz } from '../../play/quiz/start';
import { CastleScene } from './scene';

/** Returns the time limit in milliseconds. Multiplication and division get more time. */
const limit = ({ q }: Question) => 20_000 + q.replace(/\D/g, '').length * (/[*/]/.test(q) ? 8000 : 2000);

void startQuiz({
  scene: () => new CastleScene(),
  ground: 'bg/bubbles',
  music: 'tunes/puzzle',
  isFromClass: true,
  limit,
});
