import type { Node, Picture } from '../../../engine';
import { startThinking } from '../../play/thinking/program';
import { TitleScene } from '../../ui';
import { LEVELS, type Mode } from './levels';
import { LollipopRound } from './round';

/** The title picture: the crow sits on one of the boxes. */
function titleScene(): Node {
  const scene = new TitleScene();
  scene.stand('zhbbt/scarecrow', 190, 330, 0.62);
  scene.stand('boxes/lollipop', 520, 190, 0.9, -8);
  scene.stand('boxes/base', 520, 320, 1.1);
  scene.stand('boxes/gift', 730, 320, 1.1);
  scene.stand('boxes/gift', 920, 320, 1.1);
  scene.stand('zhbbt/crow', 740, 150, 0.8);
  return scene;
}

/** Backgrounds. Each difficulty has its own time of day. */
const grounds: Record<Mode, Picture> = {
  diff1: 'bg/cornfield',
  diff2: 'bg/cornfield-evening',
  diff3: 'bg/cornfield-night',
};

void startThinking({
  title: 'vizuv',
  how: '稻草人的棒棒糖被装在礼物盒中，聪明的小朋友帮它找出来吧！',
  aim: '在于提高小朋友的视觉敏锐性、视觉注意力、视觉记忆力和视觉区辨能力，这个能力是小朋友顺利完成学习任务的重要保障。',
  land: 'meadow',
  ground: 'bg/cornfield',
  roundGround: ({ mode }) => grounds[mode],
  late: ({ mode }) => [grounds[mode]],
  friends: ['zhbbt/crow', 'boxes/gift', 'zhbbt/corn', 'zhbbt/crow', 'boxes/gift'],
  scene: titleScene,
  levels: LEVELS,
  modes: [
    { id: 'diff1', label: '简单' },
    { id: 'diff2', label: '中等' },
    { id: 'diff3', label: '困难' },
  ],
  round: (start) => new LollipopRound(start),
});
