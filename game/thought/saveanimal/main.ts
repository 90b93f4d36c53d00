/*
 * Starts the game with its texts, pictures and three target sums. The id of a mode is also
 * converted to the target number and looked up in the table of levels, so it must be a Mode.
 */
import { startThinking } from '../../play/thinking/program';
import { RescueRound } from './round';
import { titleScene } from './scene';

void startThinking({
  how: '小动物们被女巫抓起来了，快和小精灵把他们救出来吧!只有用相对应的数字钥匙才能打开关押小动物的笼子，打开笼子的过程中要注意观察每个动物相对应的钥匙颜色喔。',
  aim: '钥匙和锁头上各有数字，拖动钥匙，将相加等于10/24/100的数字配对到一起。',
  headings: ['救救小动物', '怎么玩'],
  land: 'space',
  ground: 'bg/castle',
  isNight: true,
  friends: ['saveanimal/rabbit', 'saveanimal/penguin', 'saveanimal/pig', 'saveanimal/ewe'],
  scene: titleScene,
  modes: [
    { id: '10', label: '凑成10' },
    { id: '24', label: '凑成24' },
    { id: '100', label: '凑成100' },
  ],
  round: (start) => new RescueRound(start),
});
