import { startThinking } from '../../play/thinking/program';
import { LEVELS } from './levels';
import { PicnicRound } from './round';
import { titleScene } from './scene';

void startThinking({
  how: '先记住水果的位置。大象拿走水果以后，把它们放回原来的地方吧！',
  aim: '锻炼小朋友的观察力和位置记忆力。',
  land: 'meadow',
  ground: 'bg/picnic',
  friends: ['lostfruit/3', 'lostfruit/8', 'lostfruit/11', 'lostfruit/5'],
  scene: titleScene,
  levels: LEVELS,
  modes: [
    { id: 'simple', label: '简单' },
    { id: 'medium', label: '普通' },
    { id: 'difficult', label: '困难' },
  ],
  round: (start) => new PicnicRound(start),
});
