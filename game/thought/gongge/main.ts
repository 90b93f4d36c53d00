/*
 * Starts the puzzle page with its texts, pictures and two grid sizes, and makes a new SandRound
 * for each round that the pupil starts.
 */
import { startThinking } from '../../play/thinking/program';
import { SandRound } from './round';
import { titleScene } from './scene';

const tip = '每行、每列、每块颜色里，每样东西只放一个';

void startThinking({
  how: '玩法是将空方格填上物品（物品数量为网格大小范围），使得每一行，每一列都没有重复的物品出现。',
  aim: '训练小朋友的观察力、专注力和逻辑推理能力。',
  land: 'sea',
  ground: 'bg/beach',
  roundGround: 'bg/sand',
  friends: ['gongge/1', 'gongge/2', 'gongge/3', 'gongge/4'],
  scene: titleScene,
  modes: [
    { id: 'grid4', label: '4×4', tip },
    { id: 'grid6', label: '6×6', tip },
  ],
  round: (start) => new SandRound(start),
});
