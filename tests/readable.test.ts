/*
 * Checks the checker `unreadable` on a page of made-up texts first, and then uses it on real
 * screens in two languages with long words. The last test compares font sizes with and without
 * reduced motion. The checker's faults are plain strings, so an empty list means that a screen is
 * readable.
 */
import { expect, test } from 'vitest';
import { bench } from './browser';
import { unreadable } from './browser/readable';
import { scenes as drills } from './gallery/drills';
import { scenes as homework } from './gallery/homework';
import { scenes as practice } from './gallery/practice';
import { scenes as ownScreens } from './gallery/pupil';
import { scenes as settings } from './gallery/settings';

const lab = bench();

test('texts that are small, cut off, broken or covered are reported, but readable ones aren’t', async () => {
  const { page } = await lab.pupil();
  // `style` comes last and therefore overrides the defaults, such as the font size of 40px.
  const at = (x: number, y: number, style: string, text: string, tag = 'p') =>
    `<${tag} style="position:absolute;margin:0;left:${x}px;top:${y}px;font:40px/1.2 sans-serif;${style}">${text}</${tag}>`;
  // Each fault stands beside a harmless counterpart. The text scaled by 0.5 has a font size of
  // 50px but appears at 25px. The `b` boxes at 600 reach 200px to either side through `::before`,
  // from 400 to 890, and so lie over the texts at 700: the transparent one must not be reported,
  // the red one must. Its class is added by closing the style attribute early.
  await page.setContent(
    [
      at(20, 20, '', 'good'),
      at(20, 100, 'font-size:20px', 'tiny'),
      at(20, 140, 'font-size:50px;transform:scale(0.5)', 'shrunk'),
      at(20, 220, 'width:90px;word-break:break-all', 'broken'),
      at(20, 340, 'width:60px;overflow:hidden;white-space:nowrap', 'cut off'),
      at(20, 420, 'width:90px;padding:0;white-space:nowrap', 'too long a name', 'button'),
      at(400, 20, '', 'below'),
      at(440, 30, '', 'above'),
      at(400, 140, 'width:300px', 'half hidden'),
      at(390, 130, 'width:160px;height:80px;background:red', '', 'div'),
      '<style>b::before { content: ""; position: absolute; inset: 0 -200px } .red::before { background: red }</style>',
      at(700, 20, '', 'beside a large touch area'),
      at(600, 20, 'width:90px;height:48px', '', 'b'),
      at(700, 140, '', 'below a red area'),
      at(600, 140, 'width:90px;height:48px" class="red', '', 'b'),
      at(1200, 20, 'white-space:nowrap', 'leaves'),
      at(400, 300, 'width:200px;overflow:auto;white-space:nowrap', 'a long row that can be pushed aside'),
      at(400, 420, 'width:60px;overflow:hidden;white-space:nowrap', '12345'),
    ].join(''),
  );
  // Cuts off the details in brackets. Since the whole list is compared, a report about a readable
  // text fails the test too.
  expect((await unreadable(page)).map((fault) => fault.replace(/ \(.*/, ''))).toEqual([
    'small: tiny',
    'small: shrunk',
    'broken: broken',
    'cut: cut off',
    'out of its box: too long a name',
    'overlaps: below',
    'covered: half hidden',
    'covered: below a red area',
    'off the screen: leaves',
    'cut: 12345',
  ]);
});

/** The screens with the most text. */
const shown = [...settings, ...practice, ...drills, ...homework, ...ownScreens].filter(({ name }) =>
  [
    'settings-plus-mental',
    'settings-multiply',
    'practice-formula',
    'practice-table-divide',
    'vabacus-settings',
    'homework-ready',
    'homework-level',
    'pupil-settings',
  ].includes(name),
);

test.each(['RUS', 'JA'] as const)('long words are readable on narrow screens: %s', async (lang) => {
  const faults: string[] = [];
  for (const { name, show, handClock } of shown) {
    const pupil = await lab.pupil({ lang, handClock, ratio: '4x3' });
    await show(pupil);
    // Collects the faults of all scenes before the check, so that one run shows every screen that
    // needs work.
    faults.push(...(await unreadable(pupil.page)).map((fault) => `${name}, ${fault}`));
    await pupil.page.close();
  }
  expect(faults).toEqual([]);
});

test('texts are as large as usual if the pupil wants less motion', async () => {
  const sizes: string[][] = [];
  for (const reducedMotion of ['no-preference', 'reduce'] as const) {
    const pupil = await lab.pupil({ lang: 'RUS' });
    const { page } = pupil;
    // Set before the login, so the app already starts with this preference.
    await page.emulateMedia({ reducedMotion });
    await pupil.login('/find/');
    const names = page.locator('.cupboard .game span');
    await names.first().waitFor();
    // Lets the sizes settle, as they could still change just after the names appear.
    await page.waitForTimeout(500);
    sizes.push(await names.evaluateAll((all) => all.map((one) => getComputedStyle(one).fontSize)));
    await page.close();
  }
  // Compares the names one by one, so a single smaller name or a missing one fails.
  expect(sizes[1]).toEqual(sizes[0]);
});
