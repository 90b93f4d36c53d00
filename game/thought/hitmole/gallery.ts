/*
 * Sets up two views of the ranking for the gallery: one filled with results of four accounts, and
 * one where the server's answer is an error.
 */
import type { Scene } from '../../../tests/gallery/scene';

const scores = { siyuan: 1400, haoran: 2100, duoduo: 900, xiaoyu: 1700 };

export const scenes: Scene[] = [
  {
    name: 'hitmole-ranking',
    page: 'thought/hitmole',
    handClock: true,
    async show(pupil) {
      for (const [account, score] of Object.entries(scores)) {
        // Each result is posted within the session of its own account, so the list gets four
        // different pupils.
        await pupil.session(account);
        await pupil.page.request.post(`${pupil.url}/pelora/add_game_result`, {
          form: {
            gameName: 'hitmole',
            mode: 'normal',
            levelId: 1,
            isSuccess: 'T',
            usetime: 1,
            score,
            timestamp: score,
          },
        });
      }
      await pupil.open('thought/hitmole');
      const game = await pupil.game();
      await game.run(1200);
      await game.tap('rankingBtn');
      await game.until(async () => await game.sees('realname'), 'the list');
      await game.run(600);
    },
  },
  {
    name: 'hitmole-ranking-refused',
    page: 'thought/hitmole',
    handClock: true,
    async show(pupil) {
      const reply = { err: 2, msg: '网络出错了，请稍后重试' };
      // The route is set before the game opens, so the ranking request cannot reach the real
      // server.
      await pupil.page.route('**/game_rank_list*', (route) => route.fulfill({ json: reply }));
      const game = await pupil.play('thought/hitmole');
      await game.run(1200);
      await game.tap('rankingBtn');
      await game.run(1200);
    },
  },
];
