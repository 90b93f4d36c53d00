/**
 * Questions after the animals have called. They are written and spoken. The numbers are positions in the row of
 * animals.
 */
export const listenQuestions = {
  who: '是谁在叫？',
  1: '第一个是谁？',
  2: '第二个是谁？',
  3: '第三个是谁？',
  4: '第四个是谁？',
  5: '第五个是谁？',
  6: '第六个是谁？',
  7: '第七个是谁？',
  last: '最后一个是谁？',
  silent: '谁没有叫？',
  twice: '谁叫了两次？',
} as const;

export type ListenQuestion = keyof typeof listenQuestions;

/** Spoken before the first round. */
export const listenStart = '小朋友，接下来我们来玩一个有趣的游戏吧。听声音，回答问题。准备好了，让我们开始游戏吧';
