/*
 * Starts the numbered game with a RobotStory, gives it its own delays for right and wrong answers,
 * and shows the robot on its legs with a happy head as hero picture.
 */
import { startNumbered, tableau } from '../../play/numbered/start';
import { RobotStory } from './story';

void startNumbered({
  story: () => new RobotStory(),
  ground: 'bg/game1019',
  music: { tune: 'game1019/tune' },
  delays: { right: [10, 1300, 1000], wrong: [10, 1300, 1000] },
  hero: () =>
    tableau(
      0.84,
      ['game1019/legs', 0, 130],
      ['game1019/arm', -160, -60, { rotation: 130 }],
      ['game1019/arm', 160, -60, { scaleX: -1, rotation: -130 }],
      ['game1019/head-happy', 0, -150],
      ['game1019/body', 0, 0],
      ['game1019/door', 0, -4],
    ),
});
