import type { Node } from '../../../engine';
import { startThinking } from '../../play/thinking/program';
import { TitleScene } from '../../ui';
import { ListenRound } from './round';

/** The title picture: animals are hiding in the bushes. */
function titleScene(): Node {
  const scene = new TitleScene();
  scene.stand('animals/2', 540, 200, 0.9);
  scene.stand('animals/10', 800, 230, 0.8);
  scene.stand('listen/bush', 520, 330, 0.95);
  scene.stand('listen/bush', 820, 330, 0.8);
  scene.stand('listen/rabbit', 170, 330, 1.1);
  return scene;
}

void startThinking({
  how: '夜里的森林真热闹！仔细听动物们的叫声，记住谁先谁后，再回答问题。',
  aim: '锻炼孩子的听觉记忆和专注力，学会安静地听、有顺序地记。',
  land: 'space',
  ground: 'bg/listen',
  isNight: true,
  isQuiet: true,
  friends: ['animals/6', 'animals/9', 'animals/3', 'animals/7'],
  scene: titleScene,
  round: (start) => new ListenRound(start),
});
