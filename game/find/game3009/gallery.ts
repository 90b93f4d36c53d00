import type { Game } from '../../../tests/browser/pupil';
import type { Scene } from '../../../tests/gallery/scene';
import type { Line } from './rules';

const until = (game: Game, what: string) => game.until(() => game.call('find', what), what, 100);

async function shop(game: Game, forgets = false) {
  await until(game, 'btnRember');
  await game.tap('btnRember');
  const list = (await game.call('value', 'round', 'list')) as Line[];
  for (const { good, count } of list.slice(Number(forgets))) for (let i = 0; i < count; i++) await game.tap(good.id);
  return list;
}

async function pay(game: Game, list: readonly Line[], more = 0) {
  await until(game, 'answerBox');
  const sum = list.reduce((all, { good, count }) => all + good.price * count, more);
  for (const digit of String(sum)) await game.tap(`keyboardBtn${digit}Node`);
  await game.tap('keyboardBtnOkNode');
}

const scene = (name: string, lists: number, show: (game: Game) => Promise<unknown>): Scene => ({
  name: `game3009-${name}`,
  page: 'find/game3009',
  handClock: true,
  async show(pupil) {
    const game = await pupil.play('find/game3009');
    await game.run(900);
    if (name === 'title') return;
    await game.tap('start');
    for (let i = 0; i < lists; i++) {
      const list = await shop(game);
      await game.tap('btnPay');
      await pay(game, list);
      await game.run(1200);
    }
    await show(game);
  },
});

export const scenes: Scene[] = [
  scene('title', 0, async () => {}),
  scene('list', 0, (game) => game.run(700)),
  scene('long-list', 5, (game) => game.run(700)),
  scene('shop', 1, async (game) => {
    await shop(game);
    await game.run(500);
  }),
  scene('shops', 5, async (game) => {
    await shop(game);
    await game.run(500);
  }),
  scene('forgotten', 2, async (game) => {
    await shop(game, true);
    await game.tap('btnPay');
    await game.run(1900);
  }),
  scene('till', 5, async (game) => {
    await shop(game);
    await game.tap('btnPay');
    await until(game, 'answerBox');
    await game.run(700);
  }),
  scene('receipt', 3, async (game) => {
    const list = await shop(game);
    await game.tap('btnPay');
    await pay(game, list, 1);
    await game.run(2200);
  }),
  scene('feast', 6, (game) => game.run(1500)),
];
