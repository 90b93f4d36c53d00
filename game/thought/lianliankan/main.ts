import { startThinking } from '../../play/thinking/program';
import { LinkPairs } from './round';
import { titleScene } from './scene';

void startThinking({
  how: '在有限的时间内，把两个一对地找出来，每找出一对，它们就会 自动消失，只要把所有的图案全部消完即可获得胜利。 从一个图案到另一个图案之间的连线不能超过两个弯，其中连线 不能从尚未消去的图案上经过。',
  aim: '在于训练小朋友的眼明手快及增强逻辑判断能力。',
  land: 'evening',
  ground: 'bg/lavender',
  friends: ['lianliankan/2', 'lianliankan/6', 'lianliankan/8', 'lianliankan/14'],
  scene: titleScene,
  round: (start) => new LinkPairs(start),
});
