/*
 * Shows the pages around papers: lists of homework and levels, results, and the dialogs opened
 * from them. Results come about in two ways. Either the exam page is opened with its answers
 * arranged beforehand and runs to its result sheet, or finished papers are posted straight to the
 * server, and then a page that lists them is opened. In the second way the posts come first,
 * because the page has to find them when it loads, and they also sign the pupil in, so `open` is
 * enough afterwards.
 */
import { answerAtOnce } from '../browser/paper';
import type { Pupil } from '../browser/pupil';
import { levelTable } from '../../protocol/levels/tables';
import type { Scene } from './scene';

/**
 * These scenes set no `handClock`, so the 1300 ms are real time for movements to end.
 */
const scene = (name: string, show: (pupil: Pupil) => Promise<unknown>): Scene => ({
  name: `homework-${name}`,
  async show(pupil) {
    await show(pupil);
    await pupil.page.waitForTimeout(1300);
  },
});

/**
 * `wrong` holds the places of the questions to be answered wrong, counted from 0. "level-result"
 * passes each seventh place: 0, 7, 14 and so on.
 */
async function result(pupil: Pupil, address: string, wrong: number[]) {
  // Has to come before the login, which opens the exam at once.
  await answerAtOnce(pupil, wrong);
  await pupil.login(address);
  await pupil.page.locator('.sheet').waitFor();
}
/**
 * The content id counts from 1 and the part index from 0: `part(2, 1)` gives hwId=2, hwContentId=2
 * and partIndex=1.
 */
const part = (hwId: number, index: number) =>
  `/homework/exam/?hwId=${hwId}&hwContentId=${index + 1}&partIndex=${index}`;

/** Stores finished papers, so that the pupil already has results. */
export async function done(
  pupil: Pupil,
  account: string,
  papers: { kind: string; refId: number; partId?: number; right: number; all: number }[],
) {
  // The requests below share the cookies of the page, so the session decides whose papers they
  // become.
  await pupil.session(account);
  for (const [i, { kind, refId, partId = 0, right, all }] of papers.entries()) {
    const questions = Array.from({ length: all }, (_, n) => {
      // The paper's index shifts the second term, so papers differ. In the first paper, question 2
      // is 6 + 7 with the answer 13.
      const terms = [n + 5, ((n + i) * 7) % 40];
      return { id: String(n + 1), t: 'plus', q: terms.join(), a: String(terms[0]! + terms[1]!) };
    });
    // The first `right` questions are answered correctly and the rest with "1". That is always a
    // mistake, since the smallest possible sum is 5 + 0 = 5.
    const replies = questions.map(({ a }, n) => ({ u: n < right ? a : '1', r: 'T', m: 1500 }));
    await pupil.page.request.post(`${pupil.url}/morvik/student/savePaper`, {
      form: {
        kind,
        refId,
        partId,
        questionsJson: JSON.stringify(questions),
        resultJson: JSON.stringify(replies),
        usetime: 60_000,
        timestamp: 1000 + i,
      },
    });
  }
}

/** Finishes all parts of a homework. */
const finish = (pupil: Pupil) =>
  done(
    pupil,
    'yiming',
    [12, 10, 10, 8].map((all, i) => ({ kind: 'homework', refId: 2, partId: i + 1, right: all - 1 - i, all })),
  );
/**
 * The share of right answers falls from level to level, from 10/10 for the first to 6/10 for the
 * fifth. It is rounded up: 9/10 of 25 questions would give 23.
 */
const tryLevels = (pupil: Pupil) =>
  done(
    pupil,
    'siyuan',
    [17, 22, 15, 27, 14].map((refId, i) => {
      // Taken from the level's own table, so that the stored paper has as many questions as the
      // level.
      const all = levelTable(refId).templates.length;
      return { kind: 'level', refId, right: Math.ceil((all * (10 - i)) / 10), all };
    }),
  );

/** Homework, level tests and results, in the order in which a pupil sees them. */
export const scenes: Scene[] = [
  scene('index', (pupil) => pupil.login('/homework/')),
  scene('ready', (pupil) => pupil.login('/homework/ready/?hwId=2')),
  scene('leave', async (pupil) => {
    await pupil.login(part(2, 1));
    await pupil.game();
    // Gives the exam time to start before Escape asks to leave it.
    await pupil.page.waitForTimeout(900);
    await pupil.page.keyboard.press('Escape');
  }),
  scene('result', (pupil) => result(pupil, part(2, 0), [3, 8])),
  scene('waiting', async (pupil) => {
    // Set before the paper is opened, so that the first attempt to save already fails.
    await pupil.page.route('**/savePaper', (route) => route.fulfill({ status: 503 }));
    await result(pupil, part(2, 3), []);
    await pupil.page.waitForTimeout(3500);
    // Removes the error, which this scene causes on purpose. Later attempts get no answer.
    await pupil.page.route('**/savePaper', () => {});
    // Comes after the second route, which takes precedence over the first in Playwright. In the
    // other order, another failed attempt could fill the list again.
    pupil.errors.length = 0;
  }),
  scene('answers', async (pupil) => {
    await result(pupil, part(2, 0), [3, 8]);
    // Two answers are wrong here, and a tap needs a single match, hence `first`.
    await pupil.page.locator('.answer.wrong').first().tap();
  }),
  scene('finished', async (pupil) => {
    // Stores four parts with 11 of 12, 8 of 10, 7 of 10 and 4 of 8 right.
    await finish(pupil);
    await pupil.open('/#/homework/ready/?hwId=2');
  }),
  // The first part's name has little room beside its result.
  scene('finished-short', async (pupil) => {
    const papers = [8, 10].map((all, i) => ({ kind: 'homework', refId: 1, partId: i + 1, right: all - 1, all }));
    await done(pupil, 'yiming', papers);
    await pupil.open('/#/homework/ready/?hwId=1');
  }),
  scene('finished-note', async (pupil) => {
    await finish(pupil);
    await pupil.open('/#/homework/ready/?hwId=2');
    await pupil.page.locator('.note button').first().tap();
  }),
  scene('share', async (pupil) => {
    await finish(pupil);
    await pupil.open('/#/homework/ready/?hwId=2');
    await pupil.page.locator('footer .gold').tap();
  }),
  scene('checkins', async (pupil) => {
    await finish(pupil);
    await pupil.open('/#/homework/');
    await pupil.page.locator('header .pill').tap();
  }),
  scene('ranking', async (pupil) => {
    await finish(pupil);
    await pupil.open('/#/homework/');
    await pupil.page.locator('header .pill').tap();
    await pupil.page.getByRole('tab').last().tap();
    // The list belongs to the tab just chosen, so the scene waits for its first row before it goes
    // on to the last tile.
    await pupil.page.locator('dialog li').first().waitFor();
    await pupil.page.locator('dialog .tile').last().tap();
    await pupil.page.locator('.preview').waitFor();
  }),
  scene('levels-new', (pupil) => pupil.login('/levelTest/', 'lele')),
  scene('levels-summit', async (pupil) => {
    await pupil.login('/levelTest/', 'lele');
    await pupil.page.locator('.level').last().scrollIntoViewIfNeeded();
  }),
  scene('levels', async (pupil) => {
    await tryLevels(pupil);
    await pupil.open('/#/levelTest/');
  }),
  scene('level', async (pupil) => {
    await tryLevels(pupil);
    await pupil.open('/#/levelTest/');
    // The level marked as next depends on the results that `tryLevels` has stored.
    await pupil.page.locator('.level.next').tap();
  }),
  scene('level-result', (pupil) =>
    result(
      pupil,
      '/levelTest/exam/?table=6',
      levelTable(6).templates.flatMap((_, i) => (i % 7 ? [] : [i])),
    ),
  ),
  scene('practice-result', (pupil) => result(pupil, '/pelora/exam/?catalogId=6-formsDrawBead', [1])),
  scene('practice-answers', async (pupil) => {
    await result(pupil, '/pelora/exam/?catalogId=6-formsDrawBead', [1]);
    await pupil.page.locator('.answer.wrong').tap();
  }),
  scene('test-result', (pupil) => result(pupil, '/testing/exam/?testId=1', [])),
  scene('test-failed', (pupil) => result(pupil, '/testing/exam/?testId=1', [0, 2, 4, 5, 7, 8])),
];
