import type { Node } from '../../../engine';
import { startThinking } from '../../play/thinking/program';
import { TitleScene } from '../../ui';
import { FishRound } from './round';

/** The title picture: the sprite has caught a red fish. */
function titleScene(): Node {
  const scene = new TitleScene();
  scene.hang('fish/bucket', 110, 250, 0.95);
  scene.hang('fish/angler', 390, 180, 1);
  scene.hang('fish/red', 620, 160, 0.9, -62);
  scene.hang('fish/star-white', 622, 172, 0.8, -62);
  scene.hang('fish/yellow', 850, 240, 0.9);
  scene.hang('fish/heart-ink', 838, 242, 0.9);
  return scene;
}

void startThinking({
  how: '小朋友，请根据提示的声音，帮小精灵钓到对应的小鱼吧！',
  aim: '锻炼孩子对颜色与形状的辨别与筛选，培养孩子记忆力、专注力、观察力，养成认真专注的好习惯，思考和做事都会更有条理，对学习、对生活都有莫大的好处！',
  land: 'pond',
  ground: 'bg/fish',
  friends: ['fish/blue', 'fish/frog', 'fish/orange', 'fish/green'],
  scene: titleScene,
  round: (start) => new FishRound(start),
});
