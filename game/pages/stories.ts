import type { PageInfo } from './types';

/** Numbers in another language, or with a story round them. Their pictures are in the group of their id. */
const story = (id: string, title: string, icon: string, more: Partial<PageInfo> = {}): PageInfo => ({
  path: `find/${id}`,
  family: 'drill',
  version: '1.0.0',
  title,
  icon,
  shelf: 'story',
  art: [id],
  ...more,
});

export const stories: readonly PageInfo[] = [
  story('virus', '病毒遭遇战', 'microbe'),
  story('snake', '贪吃精灵', 'cookie', { family: 'thinking', version: undefined }),
  story('link', '数珠连连看', 'red-paper-lantern', { family: 'thinking', version: undefined }),
  story('translate', '数珠互译', 'parrot'),
  story('leak', '找漏数', 'raccoon', { starless: true }),
];
