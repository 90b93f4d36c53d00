import { FONT_TYPE, grabageIds } from '../../kit/records';

/** Kinds of waste: recyclable, kitchen, harmful and other. */
export const kinds = [1, 2, 3, 4] as const;
export type Kind = (typeof kinds)[number];

/** Names of the kinds, on the bins and in sentences. */
export const kindNames: Record<Kind, string> = { 1: '可回收垃圾', 2: '厨余垃圾', 3: '有害垃圾', 4: '其他垃圾' };

/** The things that are played with. Their ids have the kind and a number: "1_3". */
export const things: readonly string[] = grabageIds;

export const thingNames: Readonly<Record<string, string>> = {
  '1_1': '易拉罐',
  '1_2': '旧包',
  '1_3': '旧书',
  '1_4': '旧衣服',
  '1_5': '玻璃瓶',
  '1_6': '金属零件',
  '1_7': '报纸',
  '1_8': '纸箱',
  '1_9': '塑料桶',
  '1_10': '旧鞋',
  '2_1': '骨头',
  '2_2': '果皮',
  '2_3': '剩饭',
  '2_4': '菜叶',
  '2_5': '蛋壳',
  '2_6': '鱼骨',
  '3_1': '过期药',
  '3_2': '废电池',
  '3_3': '灯泡',
  '3_4': '温度计',
  '3_5': '指甲油',
  '3_6': '油漆桶',
  '3_7': '灯管',
  '4_1': '花盆',
  '4_2': '砖瓦',
  '4_3': '尘土',
  '4_4': '烟头',
};

/** Bones and eggshells. In Korea they aren't kitchen waste, because animals can't eat them. */
const otherInKorea = ['2_1', '2_5', '2_6'];

export const kindOf = (thing: string): Kind =>
  FONT_TYPE === 'KOR' && otherInKorea.includes(thing) ? 4 : (Number(thing.split('_')[0]) as Kind);
