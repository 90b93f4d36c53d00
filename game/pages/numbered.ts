import type { PageInfo } from './types';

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
  game(1003, '大象洗澡', 'elephant'),
  game(1005, '小猴爬树', 'monkey'),
  game(1006, '向日葵', 'sunflower'),
  game(1007, '海豹顶球', 'seal'),
  game(1008, '乌鸦喝水', 'blackbird'),
  game(1012, '小船出海', 'sailboat'),
  game(1018, '拔萝卜', 'carrot'),
  game(1020, '刺猬坐气球', 'hedgehog'),
  game(1021, '四季小火车', 'locomotive'),
  game(2001, '盖高楼', 'building-construction'),
];
