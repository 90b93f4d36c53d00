import { Drawing, type Node } from '../../../engine';
import { startThinking } from '../../play/thinking/program';
import { TitleScene } from '../../ui';
import { SkyRound } from './round';

const places = [
  [150, 250],
  [330, 250],
  [330, 80],
  [510, 80],
  [690, 80],
  [690, 250],
  [870, 250],
] as const;
const LIT = 5;

/** The title picture: the sprite has passed half of the stars. */
function titleScene(): Node {
  const scene = new TitleScene();
  const line = new Drawing();
  const points = places.slice(0, LIT).flat();
  line.poly(points, { line: '#FFFFFF', lineWidth: 30, open: true });
  line.poly(points, { line: '#ffa127', lineWidth: 20, open: true });
  scene.add(line);
  places.forEach(([x, y], i) => scene.hang(i < LIT ? 'astroke/star-5' : 'astroke/star-off', x, y));
  const [x, y] = places[LIT - 1]!;
  scene.hang('astroke/hero', x, y, 0.9);
  return scene;
}

void startThinking({
  how: '按住小精灵来进行移动，每个格子只可以画一次，而且不能回头，一步画到底，格子全部画完就成功了，看谁更聪明了。',
  aim: '在于提高小朋友的视觉敏锐性、视觉注意力，锻炼判断力以及逻辑思维。',
  land: 'space',
  ground: 'bg/astroke',
  isNight: true,
  friends: ['astroke/planet', 'astroke/star-5', 'astroke/rocket'],
  scene: titleScene,
  round: (start) => new SkyRound(start),
});
