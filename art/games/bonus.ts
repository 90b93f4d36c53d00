/** Choices before a round, by their picture. A tap reads the choice aloud. */
export const bonusChoices = {
  remember: '记住颜色',
  recognise: '认出颜色',
  practice: '练习',
  race: '竞速',
  slow: '慢速',
  normal: '中速',
  fast: '快速',
  'table-1': '简单',
  'table-2': '普通',
  'table-3': '困难',
} as const;

export type BonusChoice = keyof typeof bonusChoices;
