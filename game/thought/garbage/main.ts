import type { Node } from '../../../engine';
import { startThinking } from '../../play/thinking/program';
import { TitleScene } from '../../ui';
import { Bin } from './bin';
import { GameIntrView } from './intro';
import { Park, Pond, Table, Yard } from './places';
import { placeOf } from './rules';
import { kinds } from './things';

const grounds = {
  park: 'bg/garbage-park',
  yard: 'bg/garbage-yard',
  table: 'bg/garbage-table',
  pond: 'bg/garbage-pond',
} as const;
const rounds = { park: Park, yard: Yard, table: Table, pond: Pond };

/** The title picture: the sprite throws something towards the bins. */
function titleScene(): Node {
  const scene = new TitleScene();
  kinds.forEach((kind, i) => {
    const bin = new Bin(kind, false);
    scene.add(bin.set({ x: 330 + i * 190, y: 330, scale: 0.62 }));
    if (i === 1) bin.open();
  });
  scene.hang('garbage/sprite-throw', 110, 210, 1);
  scene.hang('garbage/2_2', 500, 30, 0.8);
  return scene;
}

void startThinking({
  how: '小朋友，快来帮助小精灵处理好垃圾分类，把不同种类的垃圾分类到相对应的垃圾桶内吧。',
  aim: '考验小朋友平时对垃圾分类的常识，有助培养小朋友的环保意识。',
  land: 'meadow',
  ground: 'bg/garbage-park',
  roundGround: ({ level }) => grounds[placeOf(level)],
  late: ({ level }) => [grounds[placeOf(level)]],
  friends: ['garbage/1_1', 'garbage/2_2', 'garbage/3_2', 'garbage/4_1'],
  scene: titleScene,
  intro: (start, go, leave) => new GameIntrView(start, go, leave),
  round: (start) => new rounds[placeOf(start.choice.level)](start),
});
