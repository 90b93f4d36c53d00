import type { Pupil } from '../bench/pupil';
import type { Scene } from './scene';

/** Opens the question player with a small paper of these kinds. */
export async function openExam(pupil: Pupil, query: string) {
  const form = { account: 'xiaoyu', password: 'abacus123' };
  const { token } = (await (await pupil.page.request.post(`${pupil.url}/morvik/student/login`, { form })).json()) as {
    token: string;
  };
  await pupil.page.context().addCookies([{ name: '_tv_token', value: token, url: pupil.url }]);
  await pupil.open(`exam?${query}`);
  return pupil.game();
}

const scene = (name: string, query: string, ms: number, ...taps: string[]): Scene => ({
  name: `exam-${name}`,
  handClock: true,
  async show(pupil) {
    const game = await openExam(pupil, query);
    await game.run(ms);
    for (const tap of taps) {
      await game.tap(tap);
      await game.run(50);
    }
    await game.run(600);
  },
});

export const scenes: Scene[] = [
  scene('memory', 'groups=memory&count=8', 500),
  scene('memory-answer', 'groups=memory&count=8', 4000),
  scene('watch-stays', 'groups=watch&count=8&time=-1', 500, '4', '7'),
  scene('watch-moves', 'groups=watch&count=8', 4000),
  scene('light', 'groups=light&count=30', 900),
  scene('listen', 'groups=listen&count=8', 900),
  scene('formula', 'groups=formulaOpt&count=8', 900, 'answer_1'),
  scene('wrong', 'groups=watch&count=8&time=-1', 500, '4', '7', 'keyboardBtnOkNode'),
];
