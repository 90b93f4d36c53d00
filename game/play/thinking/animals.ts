import type { Picture } from '../../../engine';
import { FONT_TYPE } from '../../kit/records';

/** By their numbers, from 1 on. Those of the first fifteen can be heard. */
export const animalNames = [
  '',
  '猪',
  '狗',
  '牛',
  '狼',
  '马',
  '猫',
  '公鸡',
  '知了',
  '鸭子',
  '青蛙',
  '羊',
  '蜜蜂',
  '大象',
  '老虎',
  '乌鸦',
  '熊猫',
  '兔子',
  '猴子',
  '熊',
  '考拉',
  '企鹅',
  '长颈鹿',
  '乌龟',
  '狐狸',
] as const;

export const animalPicture = (id: number): Picture => `animals/${id}` as Picture;

/** Its call, which a voice says in the pupil's language. */
export const animalCall = (id: number): string => `animals/call-${id}-${FONT_TYPE}`;
