import { Box, Image, type Picture } from '../../../engine';
import { ownPage } from '../../kit/page';
import { startPage } from '../../kit/start';
import { toLauncher } from '../../play/launcher/leave';
import { showScreen } from '../../ui/screens';
import { TitleScreen } from '../../ui/title';
import { MarketRound } from './round';

/** Three of the neighbours, and what they will have. */
function scene(): Box {
  const box = new Box();
  const put = (skin: Picture, x: number, scale: number) =>
    box.add(new Image().set({ skin, x, y: 330, scale, anchorX: 0.5, anchorY: 1, mouseEnabled: false }));
  put('game3009/role-2', 170, 0.86);
  put('game3009/role-1', 500, 0.7);
  put('game3009/role-4', 820, 0.78);
  put('goods/watermelon', 660, 0.6);
  put('goods/birthday-cake', 340, 0.6);
  return box.set({ width: 1010, height: 330 });
}

void startPage({
  preload: ['bg/game3009'],
  first() {
    const start = (): void => {
      const round = new MarketRound(
        () => {
          round.destroy();
          start();
        },
        () => {
          round.destroy();
          showScreen(title);
        },
      );
      showScreen(round);
      round.play();
    };
    const title = new TitleScreen({
      title: ownPage.title,
      how: '邻居请你帮忙买东西。记住清单，到集市上买齐，再算出一共多少钱。',
      ground: 'bg/game3009',
      scene: scene(),
      start,
      back: () => toLauncher(),
    });
    return title;
  },
});
