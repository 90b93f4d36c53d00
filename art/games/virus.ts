/** Texts of the virus story, written and spoken: before each scene, and on the card after it. */
export const virusCaptions = {
  1: '有人正在进行非法野生动物交易，请阻止他们！帮助穿山甲逃离吧',
  2: '有人想食用蝙蝠，快救出他们吧',
  3: '哇！手上好脏啊，快用酒精清洗吧',
  4: '医生正在帮助患者与病毒做斗争，赶快来支援他们吧',
} as const;

export interface StoryCard {
  title: string;
  texts: readonly string[];
  /** Short names that are shown side by side. */
  names?: readonly string[];
}

export const virusCards: Readonly<Record<1 | 2 | 3 | 4, StoryCard>> = {
  1: {
    title: '穿山甲',
    texts: ['肉及甲片并无滋补药用价值', '携带多种体内寄生虫，可损伤肠胃并引发心肌炎、肺炎、肝炎等并发症'],
  },
  2: {
    title: '蝙蝠',
    texts: ['蝙蝠身上携带超过100种病毒，是高致病性病毒的“蓄水池”，为了身体健康，请勿食用野味'],
    names: ['SARS病毒', '亨德拉病毒', '尼帕病毒', '马尔堡病毒', 'MERS冠状病毒'],
  },
  3: {
    title: '勤洗手',
    texts: ['小朋友，每天都要多多洗手哦，手上的细菌诞生速度是最快的，勤洗手能有效预防病毒和细菌哦'],
  },
  4: {
    title: '提高免疫力',
    texts: ['人体最强大的康复力量是能帮你战胜病毒的免疫系统，小朋友们，平时一定要积极锻炼身体，才能提高免疫力！'],
  },
};
