// not translated: names of pupils
import type { Pupil } from '../browser/pupil';
import type { Scene } from './scene';

/** A screen of the app. `replies` replace the server's, by operation. */
const screen = (
  name: string,
  address: string,
  shown: string,
  replies: Readonly<Record<string, object>> = {},
  more?: (pupil: Pupil) => Promise<unknown>,
): Scene => ({
  name: `contest-${name}`,
  // The order matters: the replies are in place before the login opens the address, so even the
  // first request gets them. `more` runs only once `shown` is visible, and the 600 ms come after
  // its clicks.
  async show(pupil) {
    for (const [operation, reply] of Object.entries(replies))
      await pupil.page.route(`**/jjpt/${operation}*`, (route) =>
        route.fulfill({ json: { err: 0, msg: '', ...reply } }),
      );
    await pupil.login(address);
    // A Playwright locator refuses to wait if it matches several elements, as "ol li" does with a
    // ranking, hence `first`.
    await pupil.page.locator(shown).first().waitFor();
    await more?.(pupil);
    await pupil.page.waitForTimeout(600);
  },
});

/**
 * The six records cycle through three exchanges: record 0 goes from account 1 to 2 with the amount
 * 100, record 1 from 2 to 3 with 10, record 2 from 3 to 4 with 10. The day falls from 20 to 15, so
 * the newest record comes first and the day keeps two digits.
 */
const rich = {
  getUserAccounts: {
    accountList: [{ accountBalance1: 280, accountBalance2: 36, accountBalance3: 14, accountBalance4: 2, total: 900 }],
  },
  getUserPropNum: { itemList: [{ itemBalance1: 3, itemBalance2: 5, itemBalance4: 4, itemBalance6: 2 }] },
  getAccountRecords: {
    page: { totalPages: 2, number: 1 },
    recordList: Array.from({ length: 6 }, (_, i) => ({
      id: i,
      revAccountId: 2 + (i % 3),
      expAccountId: 1 + (i % 3),
      amount: i % 3 ? 10 : 100,
      tradeType: 30,
      createdate: `2026-12-${20 - i} 10:00:00`,
    })),
  },
};

/**
 * One of these names is compared literally below to find the row of user 1, so it has to change in
 * both places.
 */
const names = ['李思源', '陈小雨', '张乐乐', '刘子涵', '赵星辰', '周可心', '吴浩然', '泡泡'];
/**
 * The rows are already in falling order: row 1 has 20 right, 5 wrong and 520 points. The last row
 * gets the id -1, and the others count from 20. In slot 4 the answer is a list of running totals:
 * 9, 9 + 2 = 11, 11 + 3 = 14, and the pupil's list differs only in the middle. Slot 3 has an empty
 * answer. `crowd` and `flawless` are built from this object, so a change here reaches them too.
 */
const finished = {
  pkRoundRank: {
    payload: names.map((name, i) => ({
      userId: name === '陈小雨' ? 1 : i === 7 ? -1 : 20 + i,
      name,
      avatar: '',
      group: 0,
      qright: 22 - 2 * i,
      qwrong: 5 * i,
      score: 550 - 30 * i,
      lastU: '',
      usetime: 90_000,
      lastAnswerAt: 1,
    })),
    answers: [
      { slot: 0, ua: '107', r: 'F', m: 2000, t: 'plus', q: '5,-2,8', a: '11' },
      { slot: 3, ua: '', r: 'F', m: 2000, t: 'plus', q: '45,-12,107', a: '140' },
      { slot: 4, ua: '9,12,14', r: 'F', m: 2000, t: 'plus', q: '9,2,3', a: '9,11,14', group: 'formsDrawBead' },
      { slot: 5, ua: '1', r: 'F', m: 2000, t: 'plus', q: '9,2', a: '11' },
      { slot: 6, ua: '1234', r: 'F', m: 2000, t: 'plus', q: '9,2,4', a: '15' },
      { slot: 7, ua: '24', r: 'F', m: 2000, t: 'plus', q: '9,2,5', a: '16' },
      { slot: 8, ua: '12', r: 'F', m: 2000, t: 'plus', q: '9,2,6', a: '17' },
    ],
    kind: 'light',
    slots: 24,
  },
};

/** A ranking of a whole class, with the pupil far down. */
const crowd = {
  pkRoundRank: {
    ...finished.pkRoundRank,
    payload: Array.from({ length: 40 }, (_, i) => ({
      userId: i === 29 ? 1 : 20 + i,
      name: i === 29 ? '陈小雨' : `同学${i + 1}`,
      avatar: '',
      group: 0,
      qright: 40 - i,
      qwrong: 2,
      score: 400 - 10 * i,
      lastU: '',
      usetime: 90_000,
      lastAnswerAt: 1,
    })),
  },
};

/** A result without mistakes, where the blackboard shows praise. */
const flawless = {
  pkRoundRank: {
    ...finished.pkRoundRank,
    payload: finished.pkRoundRank.payload.map((row) => ({ ...row, qwrong: 0 })),
    answers: [],
  },
};

/**
 * Has a name of its own because a later scene runs its `show` again after changing the connection.
 */
const finishedRank = screen('finished', '/classpk/finishedRank/?roomId=7', 'ol li', finished);

/** The app's own screens for contests. */
export const scenes: Scene[] = [
  screen('rooms', '/paperless/', '.gate'),
  screen('accounts', '/classpk/', '.exchanges', rich),
  screen('exchange', '/classpk/', '.exchanges', rich, async ({ page }) => {
    await page.locator('.exchanges .tile').last().click();
    // Without `first`, this click needs exactly one match, so only one exchange may be open.
    await page.locator('.exchange .gold').click();
  }),
  screen('records', '/classpk/', '.exchanges', rich, ({ page }) => page.locator('aside header .tile').click()),
  finishedRank,
  screen('finished-flawless', '/classpk/finishedRank/?roomId=7', 'ol li', flawless),
  screen('finished-class', '/classpk/finishedRank/?roomId=7', 'ol li', crowd),
  {
    name: 'contest-finished-next',
    async show(pupil) {
      const round = JSON.stringify({ event: 'SERVER_ROUND', data: {} });
      // No server is contacted for this socket. Each message from the page is answered with the
      // event of a new round, so the event arrives only after the page has spoken. The route works
      // only for sockets opened later and therefore has to come before `show`.
      await pupil.page.routeWebSocket(/paperless/, (line) => line.onMessage(() => line.send(round)));
      await finishedRank.show(pupil);
    },
  },
];
