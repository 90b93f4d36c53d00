import { Drawing, type Node } from '../../../engine';
import { startThinking } from '../../play/thinking/program';
import { TitleScene } from '../../ui';
import { Cookie } from './cookie';
import { CookieRound } from './round';

/** The title picture: the sprite has eaten two of four cookies. */
function titleScene(): Node {
  const scene = new TitleScene();
  const tray = new Drawing();
  tray.rect(0, 112, 1010, 226, { fill: '#5E6D7E', radius: 54 });
  tray.rect(0, 100, 1010, 226, { fill: '#A9B8C7', radius: 54 });
  scene.add(tray.rect(18, 118, 974, 190, { fill: '#FFF1D6', radius: 38 }));
  [5, 3, -2, 4].forEach((number, i) => {
    const cookie = new Cookie(number);
    cookie.isBitten = i < 2;
    scene.add(cookie.set({ x: 150 + i * 220, y: 214, scale: 1.12 }));
  });
  scene.hang('snake/hop-2', 470, 80, 1.05);
  scene.hang('snake/flag', 890, 90, 0.9);
  return scene;
}

void startThinking({
  how: '每块饼干上都有数字，根据小精灵走过的路线，将饼干上的数字相加减，到达终点后，选择正确的答案。',
  aim: '在于提高孩子的反应力、专注力，以及心算能力。游戏过程中会使孩子注意力集中，一边专注一边计算，大脑不断得到锻炼、提升，对孩子在生活上、学习上有着莫大的帮助。',
  land: 'meadow',
  ground: 'bg/snake',
  preload: ['snake/tray'],
  scene: titleScene,
  modes: [
    { id: 'basic', label: '基础' },
    { id: 'mixed', label: '综合' },
  ],
  startsByMode: true,
  round: (start) => new CookieRound(start),
});
