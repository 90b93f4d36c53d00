import type { PageInfo } from './types';

/** Describes a game that plays papers whose slots name it. */
const game = (id: string, english: string, title: string, icon: string, art = id): PageInfo => ({
  path: `mini/${id}`,
  english,
  family: 'mini',
  title,
  icon,
  art: [art],
});

export const mini: readonly PageInfo[] = [
  game('boxing', 'boxing', '拳击', 'boxing-glove'),
  game('fireworks', 'fireworks', '放烟花', 'fireworks'),
  game('hair', 'barber', '理发店', 'barber-pole'),
  game('baby', 'hungry chick', '喂宝宝', 'hatching-chick'),
  game('castle', 'castle', '保卫城堡', 'castle', 'bubbles'),
  game('deepsea', 'deep sea', '深海寻宝', 'anchor'),
  game('fish', 'ice fishing', '钓鱼', 'penguin', 'icefish'),
  game('jigswa', 'jigsaw', '拼图', 'puzzle-piece'),
  game('shootsun', 'sleepy suns', '射太阳', 'sun-with-face'),
  game('stomach', 'picnic', '大胃王', 'hippopotamus'),
];
