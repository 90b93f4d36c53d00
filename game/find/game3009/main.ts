import { ownPage } from '../../kit/page';
import { $_qtype } from '../../kit/records';
import { toLauncher } from '../../play/launcher/leave';
import { startSums } from '../../play/numbered/start';
import { showScreen, startGame, TitleScene, TitleScreen } from '../../ui';
import { MarketRound } from './round';
import { MarketStory } from './story';

/** The title picture: three neighbours and two goods. */
const scene = () =>
  new TitleScene()
    .stand('game3009/role-2', 170, 330, 0.86)
    .stand('game3009/role-1', 500, 330, 0.7)
    .stand('game3009/role-4', 820, 330, 0.78)
    .stand('goods/watermelon', 660, 330, 0.6)
    .stand('goods/birthday-cake', 340, 330, 0.6);

void startGame({
  preload: ['bg/bare-meadow'],
  later: ['bg/game3009'],
  first() {
    if ($_qtype) {
      const music = { tune: 'tunes/market', volume: 0.2 } as const;
      return startSums({ story: () => new MarketStory(), ground: 'bg/game3009', music, hero: scene });
    }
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
      ground: 'bg/bare-meadow',
      scene: scene(),
      start,
      back: () => toLauncher(),
    });
    return title;
  },
});
