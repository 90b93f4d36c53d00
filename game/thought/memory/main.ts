import type { Node } from '../../../engine';
import { startThinking } from '../../play/thinking/program';
import { TitleScene } from '../../ui';
import { KindScreen } from './kinds';
import { HideAndSeek } from './round';

/** The title picture: the bear counts, and one door is still open. */
function titleScene(): Node {
  const scene = new TitleScene();
  scene.hang('memory/bear', 170, 170, 1);
  for (const [i, x] of [420, 640, 860].entries()) {
    scene.hang(i === 1 ? 'animals/card-up' : 'memory/door', x, 170, 0.8, (i - 1) * 4);
    if (i === 1) scene.hang('animals/21', x, 168, 0.85);
  }
  return scene;
}

void startThinking({
  how: '小朋友，通过记忆卡片的位置、图像信息，进行配对，在规定时间内快速找到卡牌相对应的动物。',
  aim: '通过玩记忆游戏的游戏，培养孩子的记忆力、专注力与判断力，锻炼孩子对图像、位置的辨别和筛选，刺激和保持右脑学习的优势，同时认识常见事物。',
  headings: ['游戏介绍：', '游戏目的：'],
  land: 'snow',
  ground: 'bg/snow',
  friends: ['animals/21', 'animals/16', 'animals/24', 'animals/17'],
  scene: titleScene,
  modes: [
    { id: 'mfigure', label: '图片' },
    { id: 'msound', label: '声音' },
    { id: 'mword', label: '文字' },
    { id: 'mmix', label: '混合' },
  ],
  otherModes: ['challenge', 'practice'],
  begin: (flow) => flow.show(new KindScreen(flow)),
  countdown: true,
  round: (start) => new HideAndSeek(start),
});
