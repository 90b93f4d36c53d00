import type { PageInfo } from './types';

/**
 * Describes a game that translates numbers into another form, or one with a story. Its pictures are in the group with
 * its id.
 */
const story = (id: string, english: string, title: string, icon: string, more: Partial<PageInfo> = {}): PageInfo => ({
  path: `find/${id}`,
  english,
  family: 'drill',
  version: '1.0.0',
  title,
  icon,
  shelf: 'story',
  art: [id],
  ...more,
});

export const stories: readonly PageInfo[] = [
  story('virus', 'virus adventure', '病毒遭遇战', 'microbe'),
  story('snake', 'cookie snake', '贪吃精灵', 'cookie', { family: 'thinking', version: undefined }),
  story('link', 'lantern pairs', '数珠连连看', 'red-paper-lantern', {
    family: 'thinking',
    version: undefined,
    art: ['link', 'common/levels'],
  }),
  story('translate', 'digits and beads', '数珠互译', 'parrot'),
  story('leak', 'missing number', '找漏数', 'raccoon', { starless: true }),
];
