import type { Node } from '../../../engine';
import { startThinking } from '../../play/thinking/program';
import { rankingTile } from '../../play/thinking/ranking';
import { TitleScene } from '../../ui';
import { NumberFish } from './fish';
import { FriendsRound } from './round';
import { mostPoints } from './rules';

/** The title picture: the fish 3 and 7 have found each other. */
function titleScene(): Node {
  const box = new TitleScene();
  [3, 7, 40].forEach((number, i) => {
    const fish = new NumberFish(number);
    fish.face(i === 1);
    fish.isChosen = i < 2;
    box.add(fish.set({ x: [190, 430, 820][i]!, y: [170, 170, 210][i]!, scale: 1.05, mouseEnabled: false }));
  });
  return box;
}

void startThinking({
  how: '选出两条鱼身上的数字相加为10或100。',
  aim: '小鱼儿和它的朋友走散了。小朋友们快来帮帮它们找到朋友吧！',
  headings: ['怎么玩', '游戏故事：'],
  land: 'sea',
  ground: 'bg/play-deep',
  friends: ['friends/blowfish', 'friends/tropical-fish', 'friends/fish'],
  scene: titleScene,
  corner: rankingTile,
  levels: 0,
  points: mostPoints,
  round: (start) => new FriendsRound(start),
});
