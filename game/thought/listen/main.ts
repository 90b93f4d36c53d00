import { Box, Image, type Node, type Picture } from '../../../engine';
import { startThinking } from '../../play/thinking/program';
import { ListenRound } from './round';

/** Somebody is in the bushes. */
function titleScene(): Node {
  const box = new Box();
  box.set({ width: 1010, height: 330 });
  const put = (skin: Picture, x: number, y: number, scale = 1) =>
    box.add(new Image().set({ skin, anchorX: 0.5, anchorY: 1, x, y, scale }));
  put('animals/2', 540, 200, 0.9);
  put('animals/10', 800, 230, 0.8);
  put('listen/bush', 520, 330, 0.95);
  put('listen/bush', 820, 330, 0.8);
  put('listen/rabbit', 170, 330, 1.1);
  return box;
}

void startThinking({
  how: '夜里的森林真热闹！仔细听动物们的叫声，记住谁先谁后，再回答问题。',
  aim: '锻炼孩子的听觉记忆和专注力，学会安静地听、有顺序地记。',
  ground: 'bg/listen',
  isNight: true,
  isQuiet: true,
  friends: ['animals/6', 'animals/9', 'animals/3', 'animals/7'],
  scene: titleScene,
  round: (start) => new ListenRound(start),
});
