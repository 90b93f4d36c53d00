export const legNames = ['第一棒', '第二棒', '第三棒', '第四棒', '第五棒', '第六棒'] as const;
