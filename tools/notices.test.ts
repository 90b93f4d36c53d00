import { expect, test } from 'vitest';
import { noticesPage, packageOf } from './notices';
import { root } from './run';

const modules = `${root}/node_modules`;

test('what comes from a package goes with its notices, also where it lies in another one', () => {
  expect(packageOf(`${modules}/@vue/shared/dist/a.js?v=1`)).toBe(`${modules}/@vue/shared`);
  expect(packageOf(`\0${modules}/echarts/node_modules/tslib/tslib.js`)).toBe(`${modules}/echarts/node_modules/tslib`);
  expect(packageOf(`${root}/shell/main.ts`)).toBeUndefined();
  const page = noticesPage([`${modules}/echarts`, `${modules}/zrender`]);
  for (const text of ['The Apache Software Foundation', 'Baidu', 'BSD', 'SIL OPEN FONT LICENSE', 'Fluent Emoji'])
    expect(page).toContain(text);
});
