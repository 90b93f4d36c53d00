import { Image, nth, type Node } from '../../../engine';
import { startThinking } from '../../play/thinking/program';
import { TitleScene } from '../../ui';
import { FindDifferences } from './round';

const sets = [1, 5, 2, 6, 3, 7, 4, 8];

/** The title picture: a magnifying glass over two pictures. */
function titleScene(): Node {
  const box = new TitleScene();
  for (const [i, x] of [270, 740].entries()) {
    const card = new Image();
    card.set({
      skin: 'common/card',
      width: 440,
      height: 310,
      anchorX: 0.5,
      anchorY: 0.5,
      x,
      y: 165,
      rotation: i ? 2 : -2,
    });
    box.add(card.add(new Image().set({ skin: i ? 'dfinder/title-right' : 'dfinder/title-left', x: 23, y: 20 })));
  }
  return box.add(new Image().set({ skin: 'dfinder/lens', x: 420, y: 60 }));
}

void startThinking({
  how: '小朋友们，请在有限的时间内找出两幅画面中不同的地方。发挥你们敏锐的眼睛，一起来找找看吧!',
  aim: '训练孩子的观察力、专注力和耐心：先看整幅画，再一处一处地比较颜色、数量、方向和位置。',
  land: 'meadow',
  ground: 'bg/meadow',
  scene: titleScene,
  levels: 5,
  plainLevels: true,
  sets: sets.map((id) => ({ id, picture: nth('dfinder/set', id) })),
  late: ({ set }) => [`dfinder${set}`, `bg/dfinder-${set}`],
  countsPauses: true,
  round: (start) => new FindDifferences(start),
});
