import type { Picture } from '../../../engine';

/** Names of the animals by their numbers, which begin at 1. */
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

/** Animals whose calls can be heard. They are the first ones of the list above. */
const calls = [
  'pig',
  'dog',
  'cow',
  'wolf',
  'horse',
  'cat',
  'rooster',
  'cicada',
  'duck',
  'frog',
  'sheep',
  'bee',
  'elephant',
  'tiger',
  'crow',
] as const;

export const CALLING = calls.length;

export const animalCall = (id: number): string => `calls/${calls[id - 1]}`;
