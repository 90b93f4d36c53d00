import { Box, Image, type Node, type Picture } from '../../../engine';
import { startThinking } from '../../play/thinking/program';
import { FishRound } from './round';

/** The sprite has something red on its line. */
function titleScene(): Node {
  const box = new Box();
  box.set({ width: 1010, height: 330 });
  const put = (skin: Picture, x: number, y: number, scale = 1, rotation = 0) =>
    box.add(new Image().set({ skin, anchorX: 0.5, anchorY: 0.5, x, y, scale, rotation }));
  put('fish/bucket', 110, 250, 0.95);
  put('fish/angler', 390, 180, 1);
  put('fish/red', 620, 160, 0.9, -62);
  put('fish/star-white', 622, 172, 0.8, -62);
  put('fish/yellow', 850, 240, 0.9);
  put('fish/heart-ink', 838, 242, 0.9);
  return box;
}

void startThinking({
  how: '小朋友，请根据提示的声音，帮小精灵钓到对应的小鱼吧！',
  aim: '锻炼孩子对颜色与形状的辨别与筛选，培养孩子记忆力、专注力、观察力，养成认真专注的好习惯，思考和做事都会更有条理，对学习、对生活都有莫大的好处！',
  ground: 'bg/fish',
  friends: ['fish/blue', 'fish/frog', 'fish/orange', 'fish/green'],
  scene: titleScene,
  round: (start) => new FishRound(start),
});
