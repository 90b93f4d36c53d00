import { mazeScenes } from '../../../art/games/hyjj';
import { startThinking } from '../../play/thinking/program';
import { LEVELS, ON_MAP } from './levels';
import { MazeRound } from './round';
import { titleScene } from './scene';

void startThinking({
  how: '按住小精灵的鱼钩、小鸟或小猪，手指沿着路带它走。只有一条路通到终点；走错了，就带它退回来。',
  aim: '训练孩子的观察力、专注力和空间想象力，学会先想后动、耐心地走完每一条路。',
  land: 'meadow',
  ground: 'bg/maze-pig',
  friends: ['hyjj/hero-kite', 'hyjj/target-kite-5'],
  scene: titleScene,
  levels: ON_MAP,
  further: LEVELS - ON_MAP,
  modes: [
    { id: 'fish', label: '钓鱼', picture: 'hyjj/target-fish-1' },
    { id: 'pig', label: '小猪', picture: 'hyjj/hero-pig' },
    { id: 'kite', label: '风筝', picture: 'hyjj/mode-kite' },
  ],
  late: ({ mode, level }) => [`bg/maze-${mode}`, `hyjj/${mode}-${mazeScenes[mode][level - 1]!.maze}`],
  round: (start) => new MazeRound(start),
});
