import { onShelf, type PageInfo } from './types.ts';

type Launchers = NonNullable<PageInfo['launchers']>;

/** Launchers of games that support both calculations and beads, as most do. */
const both: Launchers = ['ketangGame', 'tkGame'];

/**
 * Describes a game that uses `game/play/numbered`. Launchers open these games. Each one's pictures are in the group
 * with its id.
 */
const game = (
  number: number,
  english: string,
  title: string,
  icon: string,
  launchers: Launchers,
  more: Partial<PageInfo> = {},
): PageInfo => ({
  path: `find/game${number}`,
  english,
  family: 'numbered',
  version: '0.0.0.1',
  title,
  icon,
  launchers,
  art: [`game${number}`],
  ...more,
});

export const numbered: readonly PageInfo[] = [
  game(1004, 'frog', '小青蛙跳荷叶', 'frog', ['tkGame'], { name: 'ddh' }),
  game(1001, 'hatching chicks', '小鸡出壳', 'hatching-chick', both),
  game(1002, 'ninja', '忍者试炼', 'ninja', both),
  game(1003, 'elephant bath', '大象洗澡', 'elephant', both),
  game(1005, 'climbing monkey', '小猴爬树', 'monkey', both),
  game(1006, 'sunflower', '向日葵', 'sunflower', both),
  game(1007, 'seal', '海豹顶球', 'seal', both),
  game(1008, 'thirsty crow', '乌鸦喝水', 'blackbird', both),
  game(1009, 'stars', '星星连线', 'telescope', both),
  game(1010, 'town lights', '小镇点灯', 'cat', both),
  game(1011, 'dinosaur', '沙里的恐龙', 'sauropod', both),
  game(1012, 'boat', '小船出海', 'sailboat', both),
  game(1013, 'forest band', '森林乐队', 'violin', both),
  game(1014, 'snowball', '滚雪球', 'penguin', both),
  game(1015, 'scarf', '一条长围巾', 'yarn', both),
  game(1016, 'parrot post', '鹦鹉送信', 'parrot', both),
  game(1017, 'big wheel', '摩天轮', 'ferris-wheel', both),
  game(1018, 'carrot', '拔萝卜', 'carrot', both),
  game(1019, 'robot', '修机器人', 'robot', both),
  game(1020, 'balloon hedgehog', '刺猬坐气球', 'hedgehog', both),
  game(1021, 'train', '四季小火车', 'locomotive', both),
  game(2001, 'high tower', '盖高楼', 'building-construction', both),
  game(2002, 'dominoes', '多米诺', 'hamster', both),
  game(3002, 'honey bear', '小熊爱蜂蜜', 'honey-pot', both),
  game(3003, 'truck', '装车出发', 'delivery-truck', both),
  game(3008, 'code door', '密码大门', 'locked', ['vurerEdov'], onShelf('密码大门', 'locked')),
  game(3009, 'market', '赶集去', 'basket', ['vurerEdov'], {
    ...onShelf('赶集去', 'basket'),
    art: ['goods', 'goods/fair', 'game3009'],
  }),
];
