/*
 * Starts the mole game's page with its story, its scoring text and a ranking tile in the corner.
 * Each round is a new GameView, and the title picture reuses the holes of the game itself.
 */
import type { Node } from '../../../engine';
import { rankingTile } from '../../play/thinking/ranking';
import { startThinking } from '../../play/thinking/program';
import { Hole } from '../../play/mole/hole';
import { TitleScene } from '../../ui';
import { GameView } from './round';
import { mostPoints } from './rules';

/** The title picture: two moles with apples, and the hammer above them. */
function titleScene(): Node {
  const scene = new TitleScene();
  (['mole/mole-apple', 'mole/sprite-hole', 'mole/mole-green'] as const).forEach((skin, i) => {
    // Holes stand 320 apart and ignore the mouse, since they are only part of the picture here.
    const hole = new Hole().set({ x: 40 + i * 320, y: 20, mouseEnabled: false });
    hole.rise(skin, 1);
    scene.add(hole);
  });
  scene.hang('mole/hammer', 330, 30, 0.75, -50);
  return scene;
}

void startThinking({
  how: '地鼠偷走了果园里的苹果！敲一敲地鼠，把苹果拿回来。小精灵也在捡苹果，别敲到它哦！',
  aim: '地鼠 +100，小精灵 -100，还会丢掉一颗心。',
  headings: ['游戏故事：', '得分说明：'],
  land: 'meadow',
  ground: 'bg/hitmole',
  friends: ['hitmole/apple', 'hitmole/worm', 'hitmole/apple'],
  scene: titleScene,
  corner: rankingTile,
  levels: 0,
  points: mostPoints,
  round: (start) => new GameView(start),
});
