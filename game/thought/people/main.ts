import { startThinking } from '../../play/thinking/program';
import { isNight, levels } from './levels';
import { HouseRound } from './round';
import { titleScene } from './scene';

const groundOf = ({ level }: { level: number }) => (isNight(level) ? 'bg/clearing-night' : 'bg/clearing');

void startThinking({
  how: '小精灵们走进又走出房间，房间里最后还有多少只小精灵。',
  aim: '在于提高小朋友的视觉敏锐性、专注力、瞬时记忆力，同时增强小朋友快速计算的能力，促进脑力思维的活跃性。',
  land: 'evening',
  ground: 'bg/clearing',
  roundGround: groundOf,
  late: (choice) => [groundOf(choice)],
  friends: ['people/cheer', 'people/stand', 'people/puzzled'],
  scene: titleScene,
  levels: levels.length,
  wonMark: 'common/mark-right',
  countsPauses: true,
  round: (start) => new HouseRound(start),
});
