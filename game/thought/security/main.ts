import { nth, type Node } from '../../../engine';
import { signs } from '../../../art/games/security';
import { startThinking } from '../../play/thinking/program';
import { TitleScene } from '../../ui';
import { placeOf } from './place';
import { Road } from './road';
import { SignRound } from './round';
import { LEVELS } from './rules';

/** The title picture: the dog looks at three signs. */
function titleScene(): Node {
  const scene = new TitleScene();
  scene.hang('security/dog', 170, 200, 1.1);
  [2, 22, 9].forEach((sign, i) => scene.hang(nth('security/sign', sign), 430 + i * 240, 170 + (i % 2) * 20, 0.6));
  return scene;
}

void startThinking({
  how: '和小狗一起走路上学，看看每块标志牌告诉我们什么，点一点正确的答案吧。',
  aim: '认识生活中的安全标志，学会保护自己。',
  land: 'meadow',
  ground: 'bg/security',
  scene: titleScene,
  levels: LEVELS,
  late: ({ level }) => [placeOf(signs[level - 1]!)],
  menu: (...parts) => new Road(...parts),
  round: (start) => new SignRound(start),
});
