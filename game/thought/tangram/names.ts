/** Names of the figures, by their numbers. */
export const figureNames = [
  ...Array.from({ length: 10 }, (_, digit) => digit),
  ...['小鱼', '小猫', '企鹅', '乌鸦', '兔子', '骆驼', '天鹅', '鲸鱼', '老鹰', '公鸡', '小熊', '顶球的海狮', '大象'],
  ...['袋鼠', '小狗', '大虾', '海豚', '小马', '鹦鹉', '跳跃的青蛙', '长颈鹿', '恐龙', '乌龟', '狐狸', '蜗牛'],
] as const;
