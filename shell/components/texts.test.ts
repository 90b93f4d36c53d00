/*
 * Renders two components to HTML strings, which needs no browser, and checks the markup.
 */
import { createSSRApp, type Component } from 'vue';
import { renderToString } from 'vue/server-renderer';
import { expect, test } from 'vitest';
import TvLang from './TvLang.vue';
import TvTouch from './TvTouch.vue';

const show = (component: Component, props: Record<string, unknown>) => renderToString(createSSRApp(component, props));

test('`TvLang` uses the font size of the language, and `TvTouch` fills in placeholders', async () => {
  expect(await show(TvLang, { langType: 'KOR', KOR: '80%' })).toContain('font-size:80%');
  expect(await show(TvLang, { langType: 'XX', KOR: '80%' })).toContain('font-size:100%');
  // One value for two placeholders leaves the second as it stands. As a replacement string, `$&`
  // would insert the matched placeholder again, but here it must appear literally.
  expect(await show(TvTouch, { content: '第【-x1-】题，共【-x2-】题', tem: ['$&'] })).toContain(
    '第$&amp;题，共【-x2-】题',
  );
});
