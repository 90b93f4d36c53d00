/*
 * Shows the app's screens around the games, all for one account. `scene` fixes the order: an
 * optional preparation, the login at an address, then further actions on the opened screen.
 * Preparations such as `busy` and `played` post results to the server, so that the history and the
 * analysis find them when they load. Other helpers work after the login and produce their results
 * by playing games or answering papers.
 */
import { operations } from '../../protocol/operations';
import { answerAtOnce } from '../browser/paper';
import type { Game, Pupil } from '../browser/pupil';
import { done } from './homework';
import type { Hiding } from '../../game/thought/memory/rules';
import type { Scene } from './scene';

const account = 'kexin';
/**
 * `before` runs ahead of the login, so it suits stored data and also intercepted requests, whose
 * route must exist before the page sends them. `more` needs the opened screen.
 */
const scene = (
  name: string,
  address: string,
  more?: (pupil: Pupil) => Promise<unknown>,
  before?: (pupil: Pupil) => Promise<unknown>,
): Scene => ({
  name: `pupil-${name}`,
  async show(pupil) {
    await before?.(pupil);
    await pupil.login(address, account);
    await pupil.page.waitForTimeout(500);
    await more?.(pupil);
    await pupil.page.waitForTimeout(1200);
  },
});
/** Stores some results, so that the history and the analysis aren't empty. */
const learnt = (pupil: Pupil) =>
  done(pupil, account, [
    { kind: 'homework', refId: 2, partId: 1, right: 9, all: 12 },
    { kind: 'homework', refId: 2, partId: 2, right: 7, all: 10 },
    { kind: 'homework', refId: 2, partId: 3, right: 10, all: 10 },
    { kind: 'level', refId: 17, right: 12, all: 15 },
  ]);
/** Stores twelve days with two hundred calculations each. */
async function busy(pupil: Pupil) {
  // `before` helpers run when `scene` hasn't logged in yet, so the requests below need a session
  // of their own.
  await pupil.session(account);
  const sentAt = Date.now();
  // Every sixth sum, starting with the first, is answered wrongly with 99. The largest sum is 8 +
  // 29 = 37, so 99 is never right by chance. Of the 200 sums, 34 are wrong.
  const sums = Array.from({ length: 200 }, (_, i) => {
    // For i = 10 this gives 1 and 70 % 30 = 10, so the question is `1,10` and its answer 11.
    const [one, other] = [i % 9, (i * 7) % 30];
    return {
      t: 'plus',
      q: `${one},${other}`,
      a: `${one + other}`,
      u: i % 6 ? `${one + other}` : '99',
      r: i % 6 ? 'T' : 'F',
    };
  });
  // Each pass moves `timestamp` back by one day of 86,400,000 ms, from today to eleven days ago,
  // while `sentAt` stays the same.
  for (let daysAgo = 0; daysAgo < 12; daysAgo++)
    await pupil.page.request.post(pupil.url + operations.addUserPractice.path, {
      form: { gameName: 'sums', sentAt, timestamp: sentAt - daysAgo * 86_400_000, resultJson: JSON.stringify(sums) },
    });
}
/** Stores rounds of some games and practices. The last one is unread. */
async function played(pupil: Pupil) {
  await pupil.session(account);
  const timestamp = Date.now();
  // One right sum, in agreement with the counts `qright: 1` and `qwrong: 0` below.
  const resultJson = JSON.stringify([{ t: 'plus', q: '2,3', a: '5', u: '5', r: 'T' }]);
  const round = { isSuccess: 'T', stars: 2, qright: 1, qwrong: 0, resultJson };
  const tiles = ['thought/puzzle', 'thought/hitmole', 'thought/schulte', 'find/tabulation', 'find/practice?type=level'];
  // The index gives each round its own time and length: the first took 18 seconds and the last 54,
  // and their timestamps are 1 ms apart.
  for (const [i, tile] of tiles.entries())
    await pupil.page.request.post(pupil.url + operations.addUserPractice.path, {
      form: {
        ...round,
        tile,
        gameName: tile,
        usetime: 9000 * (i + 2),
        timestamp: timestamp + i,
        unRead: i > 3 ? 'T' : 'F',
      },
    });
}
/** Plays the first level of two games, from their tiles. */
async function playGames(pupil: Pupil) {
  // Starts from the screen with the tiles, and the reload at the end leaves the finished game so
  // that the next call can tap a tile again. `round` has to bring the game to its end card, or the
  // wait after it fails.
  const play = async (title: string, mode: string, round: (game: Game) => Promise<unknown>) => {
    await pupil.tap(title);
    const game = await pupil.game();
    for (const name of ['start', mode, 'level1']) {
      await game.run(1000);
      await game.tap(name);
    }
    await game.run(4200);
    await round(game);
    await game.until(() => game.sees('endCard'), 'the end', 500);
    await pupil.page.reload();
  };
  await play('舒尔特方格', 'test', (game) => game.tap('cell1', 'cell2', 'cell3', 'cell4'));
  await play('记忆游戏', 'levels', async (game) => {
    while (!(await game.sees('endCard'))) {
      await game.run(200);
      // Nothing is tapped while the round is locked. The loop lets another 200 ms pass and looks
      // again.
      if (await game.call('value', 'round', 'isLocked')) continue;
      const { question } = (await game.call('value', 'round', 'hiding')) as Hiding;
      // Cards are numbered from 1 but the index starts at 0: a target in third place has index 2
      // and is `card3`.
      await game.tap(`card${question.animals.indexOf(question.target) + 1}`);
    }
  });
}
/** Taps buttons that are found by CSS selectors. */
const taps =
  (...buttons: string[]) =>
  async ({ page }: Pupil) => {
    // The order matters, because a later button may exist only after an earlier tap, such as those
    // in the dialog that `.pupil` opens. Each tap waits for its button.
    for (const button of buttons) await page.locator(button).tap();
  };
/**
 * Counts from 0, so `tab(1)` is the second tab. The settings scenes therefore pass `i + 1`, as the
 * plain scene already shows the first.
 */
const tab = (index: number) => (pupil: Pupil) => pupil.page.getByRole('tab').nth(index).tap();

async function practise(pupil: Pupil) {
  await answerAtOnce(pupil, [1, 3, 4]);
  await pupil.open('/#/pelora/exam/?catalogId=6-watch');
  await pupil.page.locator('.sheet').waitFor();
}
async function openPaper(pupil: Pupil) {
  // Without a finished practice there might be no row in the history to tap.
  await practise(pupil);
  await pupil.open('/#/history/');
  await pupil.page.locator('.rows button').last().tap();
}

/** The pupil's own screens: house, settings, clock, history and analysis. */
export const scenes: Scene[] = [
  scene('home', '/'),
  scene('home-contest', '/', undefined, ({ page }) =>
    page.route(/getPKList/, (route) => route.fulfill({ json: { err: 0, payload: [{ online: 1 }] } })),
  ),
  scene('house', '/', (pupil) => pupil.page.locator('.pupil').tap()),
  scene('languages', '/', taps('.pupil', 'dialog .language button')),
  scene('logout', '/', taps('.pupil', 'dialog .buttons > .tile')),
  scene('news', '/', (pupil) => pupil.page.locator('header .round').first().tap()),
  scene('settings', '/set/'),
  ...['colours', 'language', 'account', 'opinion'].map((name, i) => scene(`settings-${name}`, '/set/', tab(i + 1))),
  scene('account-password', '/set/', taps('[role=tab] >> nth=3', '.changes .tile >> nth=0')),
  scene('account-mobile', '/set/', taps('[role=tab] >> nth=3', '.changes .tile >> nth=1')),
  scene('account-goodbye', '/set/', taps('[role=tab] >> nth=3', '.changes .tile >> nth=2')),
  scene('clock', '/clock/'),
  scene('timer', '/clock/', tab(1)),
  scene('timer-length', '/clock/', taps('[role=tab] >> nth=1', '.presets .tile >> nth=4')),
  ...[
    ['rest', '走迷宫'],
    ['rest-upright', '二十四点'],
  ].map(([name, game]) =>
    scene(name!, '/find/', async (pupil) => {
      // Runs after the login, because the key contains the pupil's id from the session storage.
      // The rest ends 270,000 ms, or four and a half minutes, from now, so it is still going on
      // when the game is tapped.
      await pupil.page.evaluate(() => {
        const now = Date.now();
        const rest = JSON.stringify({ played: 0, last: now, until: now + 270_000 });
        localStorage.setItem(`play-time:${sessionStorage.getItem('pupilId')}`, rest);
      });
      await pupil.tap(game!);
      // Turns the screen upright only after the tile has been tapped in the usual layout.
      if (name === 'rest-upright') await pupil.page.setViewportSize({ width: 405, height: 720 });
    }),
  ),
  scene('test', '/aiTest/'),
  scene('test-result', '/aiTest/', async (pupil) => {
    await answerAtOnce(pupil, [0, 4, 9]);
    await pupil.open('/#/aiTest/exam/?aitestmode=watch_multiply&aitestrule=fast');
    await pupil.page
      .getByRole('button')
      .filter({ has: pupil.page.locator('svg') })
      .last()
      .waitFor();
    await pupil.page.locator('.foot .tile').tap();
  }),
  scene('practised', '/history/', practise),
  scene('analysis', '/analysis/', undefined, busy),
  scene('games-played', '/find/', async (pupil) => {
    await playGames(pupil);
    await pupil.page.locator('header .pill').tap();
  }),
  scene('album', '/history/', undefined, learnt),
  scene('album-unread', '/history/', undefined, played),
  scene('paper', '/history/', openPaper),
  scene('paper-shared', '/history/', async (pupil) => {
    await openPaper(pupil);
    await pupil.page.locator('.tile:has(svg)').last().tap();
  }),
];
