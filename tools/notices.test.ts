/*
 * Checks which package folder a module id leads to, and that the page contains the expected
 * notices. It reads the installed packages and the list of font packages, so the fonts must have
 * been built before.
 */
import { expect, test } from 'vitest';
import { noticesPage, packageOf } from './notices';
import { root } from './run';

const modules = `${root}/node_modules`;

test('each file is assigned to its package, also to a nested one, and the page contains all licences', () => {
  expect(packageOf(`${modules}/@vue/shared/dist/a.js?v=1`)).toBe(`${modules}/@vue/shared`);
  expect(packageOf(`\0${modules}/echarts/node_modules/tslib/tslib.js`)).toBe(`${modules}/echarts/node_modules/tslib`);
  expect(packageOf(`${root}/shell/main.ts`)).toBeUndefined();
  const page = noticesPage([`${modules}/echarts`, `${modules}/zrender`]);
  for (const text of ['The Apache Software Foundation', 'Baidu', 'BSD', 'SIL OPEN FONT LICENSE', 'Fluent Emoji'])
    expect(page).toContain(text);
});
