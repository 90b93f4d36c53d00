import type { PageInfo } from './types';

const page = (id: string, title: string, icon: string, more: Partial<PageInfo> = {}): PageInfo => ({
  path: `dev/${id}`,
  family: 'thinking',
  title,
  icon,
  shelf: 'think',
  development: true,
  ...more,
});

export const development: readonly PageInfo[] = [
  page('nodes', '节点', 'puzzle-piece', { art: ['nodes'] }),
  page('blocks', '积木', 'brick', { art: ['nodes'] }),
  page('abacusdemo', '算盘', 'abacus', { family: 'exam', shelf: 'calculate' }),
  page('calculatedemo', '试算', 'abacus', {
    family: 'calculate',
    name: 'zoro-redidirid',
    shelf: 'calculate',
  }),
  page('textdemo', '文字', 'open-book', { shelf: 'story' }),
];
