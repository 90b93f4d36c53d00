/**
 * Every page that opens in the shell's frame. The build makes each page's HTML and `version.json` from this list,
 * the shell its catalogue, the tests and the gallery their rounds. A page's code starts at `game/<path>/main.ts`.
 */
export interface PageInfo {
  /** Folder below `game/` and address of the page. */
  path: string;
  /** Chinese name, translated by the language table. */
  title: string;
  /** Picture of the page's tile in the game library (a name of the icon set). */
  icon: string;
  /**
   * Shelf of the game library, or 'practice' and 'levelTest' for pages that stand behind those buildings of the home
   * screen; pages without one are opened by the app itself and have no tile.
   */
  shelf?: 'calculate' | 'memory' | 'think' | 'story' | 'practice' | 'levelTest';
  /** Several tiles in place of one, each with its part of the address. */
  tiles?: readonly { query: string; title: string; icon: string }[];
  /** Picture groups (atlases) that the page loads at its start. */
  art: readonly string[];
  /** Those that come later, with the level that shows them: `loader.load(['animals'])`. */
  lateArt?: readonly string[];
  /** Portrait games lock the phone's orientation. */
  portrait?: boolean;
  /** For development and tests only: left out of the built app. */
  development?: boolean;
}

export const pages: readonly PageInfo[] = [
  { path: 'exam', title: '练习', icon: 'pencil', art: ['common', 'exam'] },
  {
    path: 'find/calculate',
    title: '计算练习',
    icon: 'abacus',
    shelf: 'calculate',
    tiles: [
      { query: 'type=plus', title: '加减算', icon: 'plus' },
      { query: 'type=multiply', title: '乘算', icon: 'multiply' },
      { query: 'type=divide', title: '除算', icon: 'divide' },
      { query: 'type=sqrt', title: '平方立方', icon: 'triangular-ruler' },
    ],
    art: ['common', 'calc'],
  },
  { path: 'thought/fanfankan', title: '翻翻看', icon: 'elephant', shelf: 'memory', art: ['common', 'animals'] },
  { path: 'thought/memory', title: '记忆游戏', icon: 'penguin', shelf: 'memory', art: ['common', 'animals', 'memory'] },
  {
    path: 'thought/dfinder',
    title: '找不同',
    icon: 'magnifying-glass-tilted-left',
    shelf: 'think',
    art: ['common', 'dfinder'],
    lateArt: ['dfinder1', 'dfinder2', 'dfinder3', 'dfinder4', 'dfinder5', 'dfinder6', 'dfinder7', 'dfinder8'],
  },
  { path: 'thought/garbage', title: '垃圾分类', icon: 'recycling-symbol', shelf: 'think', art: ['common', 'garbage'] },
  { path: 'thought/lianliankan', title: '连连看', icon: 'honeybee', shelf: 'think', art: ['common', 'lianliankan'] },
  { path: 'thought/hyjj', title: '走迷宫', icon: 'pig', shelf: 'think', art: ['common', 'hyjj'] },
  { path: 'nodes', title: '节点', icon: 'puzzle-piece', shelf: 'think', art: ['common', 'nodes'], development: true },
  { path: 'blocks', title: '积木', icon: 'brick', shelf: 'think', art: ['common', 'nodes'], development: true },
  { path: 'abacusdemo', title: '算盘', icon: 'abacus', shelf: 'calculate', art: ['common'], development: true },
  {
    path: 'calculatedemo',
    title: '试算',
    icon: 'abacus',
    shelf: 'calculate',
    art: ['common', 'calc'],
    development: true,
  },
  { path: 'textdemo', title: '文字', icon: 'open-book', shelf: 'story', art: ['common'], development: true },
];

export const findPage = (path: string): PageInfo | undefined => pages.find((page) => page.path === path);
