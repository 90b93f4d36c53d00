import type { PageInfo } from './types';

const page = (id: string, english: string, title: string, icon: string, more: Partial<PageInfo> = {}): PageInfo => ({
  path: `dev/${id}`,
  english,
  family: 'thinking',
  title,
  icon,
  shelf: 'think',
  development: true,
  ...more,
});

export const development: readonly PageInfo[] = [
  page('nodes', 'kinds of nodes', '节点', 'puzzle-piece', { art: ['nodes'] }),
  page('blocks', 'blocks of screens', '积木', 'brick', { art: ['nodes'] }),
  page('abacusdemo', 'abacus', '算盘', 'abacus', { family: 'exam', shelf: 'calculate' }),
  page('calculatedemo', 'calculation rounds', '试算', 'abacus', {
    family: 'calculate',
    name: 'zoro-redidirid',
    shelf: 'calculate',
  }),
  page('textdemo', 'texts', '文字', 'open-book', { shelf: 'story' }),
];
