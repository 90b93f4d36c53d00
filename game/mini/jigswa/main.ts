import { seeded, shuffle } from '../../../protocol/random';
import { paperSeed } from '../../play/quiz/paper';
import { startQuiz } from '../../play/quiz/start';
import { JigsawScene } from './scene';

// Two pictures, because most papers don't need more.
const pictures = shuffle(seeded(paperSeed()), [
  'jigswa/picture-1',
  'jigswa/picture-2',
  'jigswa/picture-3',
  'jigswa/picture-4',
] as const).slice(0, 2);

void startQuiz({
  scene: () => new JigsawScene(pictures),
  ground: 'bg/jigswa',
  preload: pictures,
  music: 'tunes/puzzle',
  isFromClass: true,
});
