import { onShelf, type PageInfo } from './types';

/** Games on the program of `game/play/numbered`. Launchers open them; their pictures are in the group of their id. */
const game = (number: number, title: string, icon: string, more: Partial<PageInfo> = {}): PageInfo => ({
  path: `find/game${number}`,
  family: 'numbered',
  title,
  icon,
  art: [`game${number}`],
  ...more,
});

export const numbered: readonly PageInfo[] = [
  game(1001, '小鸡出壳', 'hatching-chick'),
  game(1002, '忍者试炼', 'ninja'),
  game(1003, '大象洗澡', 'elephant'),
  game(1004, '小青蛙跳荷叶', 'frog', { name: 'ddh' }),
  game(1005, '小猴爬树', 'monkey'),
  game(1006, '向日葵', 'sunflower'),
  game(1007, '海豹顶球', 'seal'),
  game(1008, '乌鸦喝水', 'blackbird'),
  game(1009, '星星连线', 'telescope'),
  game(1010, '小镇点灯', 'cat'),
  game(1011, '沙里的恐龙', 'sauropod'),
  game(1012, '小船出海', 'sailboat'),
  game(1013, '森林乐队', 'violin'),
  game(1014, '滚雪球', 'penguin'),
  game(1015, '一条长围巾', 'yarn'),
  game(1016, '鹦鹉送信', 'parrot'),
  game(1017, '摩天轮', 'ferris-wheel'),
  game(1018, '拔萝卜', 'carrot'),
  game(1019, '修机器人', 'robot'),
  game(1020, '刺猬坐气球', 'hedgehog'),
  game(1021, '四季小火车', 'locomotive'),
  game(2001, '盖高楼', 'building-construction'),
  game(2002, '多米诺', 'hamster'),
  game(3002, '小熊爱蜂蜜', 'honey-pot'),
  game(3003, '装车出发', 'delivery-truck'),
  game(3008, '密码大门', 'locked', onShelf('密码大门', 'locked')),
  game(3009, '赶集去', 'basket', {
    ...onShelf('赶集去', 'basket'),
    art: ['goods', 'goods/fair', 'game3009'],
  }),
];
