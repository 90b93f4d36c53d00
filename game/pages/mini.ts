import type { PageInfo } from './types';

/** Papers whose slots name one of these games are played in it. */
const game = (id: string, title: string, icon: string, art = id): PageInfo => ({
  path: `mini/${id}`,
  family: 'mini',
  title,
  icon,
  art: [art],
});

export const mini: readonly PageInfo[] = [
  game('boxing', '拳击', 'boxing-glove'),
  game('fireworks', '放烟花', 'fireworks'),
  game('hair', '理发店', 'barber-pole'),
  game('baby', '喂宝宝', 'hatching-chick'),
  game('castle', '保卫城堡', 'castle', 'bubbles'),
  game('deepsea', '深海寻宝', 'anchor'),
  game('fish', '钓鱼', 'penguin', 'icefish'),
  game('jigswa', '拼图', 'puzzle-piece'),
  game('shootsun', '射太阳', 'sun-with-face'),
  game('stomach', '大胃王', 'hippopotamus'),
];
