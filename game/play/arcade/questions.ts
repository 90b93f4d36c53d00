import { $_configs, $_qparams } from '../../kit/records';
import { SApi } from '../../kit/SApi';
import type { Asked, Request } from '../sums-record';

/** Short and easy sums, for a page that was opened without a request. */
const plain: Request = {
  answerSpeed: 2,
  distance: 0,
  disturb: 0,
  from: 'custom',
  interval: 0.2,
  isScroll: 1,
  isShowAnswer: 'T',
  mode: 'deepsea',
  place1: 2,
  placeFirst: 0,
  qcount: 5,
  reqFrom: 'ketang-custom',
  scroll: 4,
  speed: 2,
  stay: 3,
  type: 'plus',
};

/** Whether another page has handed over a request for calculations. */
export const handedOver = (): boolean => Object.keys($_qparams).length > 0;

export const ownRequest = (): Request => ({
  ...(handedOver() ? $_qparams : plain),
  reqFrom: $_configs.name,
  isBalancedNumbers: 1,
});

/** Loads the questions of a round. Throws an error whose message is shown to the pupil. */
export async function loadQuestions(request: Request): Promise<Asked[]> {
  const questions = await SApi.questions(request);
  if (!questions.length) throw new Error('没有题目，请换一种设置');
  return questions.map((question) => ({ ...question }));
}
