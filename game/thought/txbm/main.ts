import { Image } from '../../../engine';
import { startThinking } from '../../play/thinking/program';
import { TitleScene } from '../../ui';
import { DragonBoat } from './boat';
import { levels, timeOf } from './levels';
import { BoatRound } from './round';

function titleScene() {
  const box = new TitleScene();
  const boat = new DragonBoat('ruby', ['rabbit-face', 'tiger-face', 'panda']);
  boat.set({ x: 4, y: -62, scale: 0.72, mouseEnabled: false }).row(true, 900);
  return box.add(boat, new Image().set({ skin: 'txbm/wake', x: 10, y: 222, mouseEnabled: false }));
}

const grounds = { day: 'bg/landing', evening: 'bg/landing-evening' } as const;

void startThinking({
  how: '记住龙舟上每个座位坐着谁。穿过桥洞后座位都空了，从第一个座位开始，把大家一个一个叫回来吧！',
  aim: '在于提高小朋友的视觉记忆力、顺序记忆力和专注力，学会看得仔细、记得有条理。',
  land: 'pond',
  ground: 'bg/river',
  roundGround: ({ level }) => grounds[timeOf(level)],
  late: ({ level }) => [grounds[timeOf(level)]],
  isQuiet: true,
  friends: ['txbm/rabbit-face', 'txbm/tiger-face', 'txbm/panda', 'txbm/monkey-face', 'txbm/pig-face'],
  scene: titleScene,
  levels: levels.length,
  round: (start) => new BoatRound(start),
});
