/** Names of the legs, one for each. */
export const legNames = [
  '第一棒',
  '第二棒',
  '第三棒',
  '第四棒',
  '第五棒',
  '第六棒',
  '第七棒',
  '第八棒',
  '第九棒',
] as const;
