import type { PageInfo } from './types';

/**
 * Games on the program of `game/play/thinking`, as they stand on the shelves: those come first that a hand shows, and that need
 * no reading. Their pictures are in the group of their id unless they say otherwise.
 */
const game = (page: Omit<PageInfo, 'family'>): PageInfo => ({
  family: 'thinking',
  art: [page.path.split('/').at(-1)!],
  ...page,
});

export const thinking: readonly PageInfo[] = [
  game({ path: 'thought/fanfankan', title: '翻翻看', icon: 'elephant', shelf: 'memory', art: ['animals'] }),
  game({ path: 'thought/puzzle', title: '小小拼图', icon: 'puzzle-piece', shelf: 'think' }),
  game({ path: 'thought/lianliankan', title: '连连看', icon: 'honeybee', shelf: 'think' }),
  game({ path: 'thought/hyjj', title: '走迷宫', icon: 'pig', shelf: 'think' }),
  game({ path: 'thought/garbage', title: '垃圾分类', icon: 'recycling-symbol', shelf: 'think' }),
  game({
    path: 'thought/dfinder',
    title: '找不同',
    icon: 'magnifying-glass-tilted-left',
    shelf: 'think',
    lateArt: ['dfinder1', 'dfinder2', 'dfinder3', 'dfinder4', 'dfinder5', 'dfinder6', 'dfinder7', 'dfinder8'],
  }),
  game({ path: 'thought/tangram', title: '奇趣七巧板', icon: 'swan', shelf: 'think' }),
  game({ path: 'thought/lostfruit', title: '消失的水果', icon: 'pineapple', shelf: 'memory' }),
  game({ path: 'thought/people', title: '小精灵的家', icon: 'mushroom', shelf: 'memory', starless: true }),
  game({
    path: 'thought/shopping',
    title: '超市购物',
    icon: 'shopping-cart',
    shelf: 'memory',
    art: ['goods', 'goods/market', 'shopping'],
  }),
  game({ path: 'thought/astroke', title: '一笔画', icon: 'rocket', shelf: 'think' }),
  game({ path: 'thought/zhbbt', title: '稻草人的棒棒糖', icon: 'lollipop', shelf: 'memory', art: ['boxes', 'zhbbt'] }),
  game({ path: 'thought/txbm', title: '龙舟记一记', icon: 'dragon-face', shelf: 'memory' }),
  game({ path: 'thought/fish', title: '听音钓鱼', icon: 'fishing-pole', shelf: 'memory' }),
  game({
    path: 'thought/hitmole',
    title: '打地鼠',
    icon: 'hammer',
    shelf: 'think',
    art: ['hitmole', 'mole', 'common/ranks'],
    starless: true,
  }),
  game({ path: 'thought/listen', title: '听一听', icon: 'rabbit-face', shelf: 'memory', art: ['animals', 'listen'] }),
  game({ path: 'thought/memory', title: '记忆游戏', icon: 'penguin', shelf: 'memory', art: ['animals', 'memory'] }),
  game({ path: 'thought/animal', title: '动物小问答', icon: 'owl', shelf: 'think' }),
  game({ path: 'thought/security', title: '安全标志', icon: 'vertical-traffic-light', shelf: 'think', starless: true }),
  game({ path: 'thought/dinosaureggs', title: '夺回恐龙蛋', icon: 'sauropod', shelf: 'think' }),
  game({ path: 'thought/gongge', title: '趣味数独', icon: 'crab', shelf: 'think' }),
  game({ path: 'thought/schulte', title: '舒尔特方格', icon: 'goat', shelf: 'think' }),
  game({
    path: 'thought/friends',
    title: '小鱼找伴',
    icon: 'tropical-fish',
    shelf: 'calculate',
    art: ['friends', 'common/ranks'],
    starless: true,
  }),
  game({ path: 'thought/saveanimal', title: '解救小动物', icon: 'key', shelf: 'calculate' }),
  game({ path: 'thought/sudoku', title: '数独', icon: 'hedgehog', shelf: 'think' }),
  game({ path: 'thought/sum24', title: '二十四点', icon: 'red-paper-lantern', shelf: 'calculate', portrait: true }),
];
