import type { PageInfo } from './types';

/**
 * Describes a game that uses `game/play/thinking`.
 *
 * The games are in the order of the shelf: those that can be understood without reading come first. By default, a
 * game's pictures are in the group with its id.
 */
const game = (page: Omit<PageInfo, 'family'>): PageInfo => ({
  family: 'thinking',
  art: [page.path.split('/').at(-1)!],
  ...page,
});

export const thinking: readonly PageInfo[] = [
  game({
    path: 'thought/fanfankan',
    english: 'flip cards',
    title: '翻翻看',
    icon: 'elephant',
    shelf: 'memory',
    art: ['animals'],
  }),
  game({ path: 'thought/puzzle', english: 'jigsaw', title: '小小拼图', icon: 'puzzle-piece', shelf: 'think' }),
  game({ path: 'thought/lianliankan', english: 'link pairs', title: '连连看', icon: 'honeybee', shelf: 'think' }),
  game({ path: 'thought/hyjj', english: 'mazes', title: '走迷宫', icon: 'pig', shelf: 'think' }),
  game({
    path: 'thought/garbage',
    english: 'waste sorting',
    title: '垃圾分类',
    icon: 'recycling-symbol',
    shelf: 'think',
  }),
  game({
    path: 'thought/dfinder',
    english: 'spot the differences',
    title: '找不同',
    icon: 'magnifying-glass-tilted-left',
    shelf: 'think',
    lateArt: ['dfinder1', 'dfinder2', 'dfinder3', 'dfinder4', 'dfinder5', 'dfinder6', 'dfinder7', 'dfinder8'],
  }),
  game({ path: 'thought/tangram', english: 'tangram', title: '奇趣七巧板', icon: 'swan', shelf: 'think' }),
  game({ path: 'thought/lostfruit', english: 'lost fruit', title: '消失的水果', icon: 'pineapple', shelf: 'memory' }),
  game({
    path: 'thought/people',
    english: 'who is in the house',
    title: '小精灵的家',
    icon: 'mushroom',
    shelf: 'memory',
    starless: true,
  }),
  game({
    path: 'thought/shopping',
    english: 'market day',
    title: '超市购物',
    icon: 'shopping-cart',
    shelf: 'memory',
    art: ['goods', 'goods/market', 'shopping'],
  }),
  game({ path: 'thought/astroke', english: 'one line', title: '一笔画', icon: 'rocket', shelf: 'think' }),
  game({
    path: 'thought/zhbbt',
    english: "scarecrow's lollipop",
    title: '稻草人的棒棒糖',
    icon: 'lollipop',
    shelf: 'memory',
    art: ['boxes', 'zhbbt'],
  }),
  game({ path: 'thought/txbm', english: 'dragon boat', title: '龙舟记一记', icon: 'dragon-face', shelf: 'memory' }),
  game({ path: 'thought/fish', english: 'listen and fish', title: '听音钓鱼', icon: 'fishing-pole', shelf: 'memory' }),
  game({
    path: 'thought/hitmole',
    english: 'moles',
    title: '打地鼠',
    icon: 'hammer',
    shelf: 'think',
    art: ['hitmole', 'mole', 'common/ranks'],
    starless: true,
  }),
  game({
    path: 'thought/listen',
    english: 'listen to animals',
    title: '听一听',
    icon: 'rabbit-face',
    shelf: 'memory',
    art: ['animals', 'listen'],
  }),
  game({
    path: 'thought/memory',
    english: 'hide and seek',
    title: '记忆游戏',
    icon: 'penguin',
    shelf: 'memory',
    art: ['animals', 'memory'],
  }),
  game({ path: 'thought/animal', english: 'animal quiz', title: '动物小问答', icon: 'owl', shelf: 'think' }),
  game({
    path: 'thought/security',
    english: 'safety signs',
    title: '安全标志',
    icon: 'vertical-traffic-light',
    shelf: 'think',
    starless: true,
  }),
  game({
    path: 'thought/dinosaureggs',
    english: 'dinosaur eggs',
    title: '夺回恐龙蛋',
    icon: 'sauropod',
    shelf: 'think',
  }),
  game({ path: 'thought/gongge', english: 'picture sudoku', title: '趣味数独', icon: 'crab', shelf: 'think' }),
  game({ path: 'thought/schulte', english: 'Schulte grid', title: '舒尔特方格', icon: 'goat', shelf: 'think' }),
  game({
    path: 'thought/friends',
    english: 'fish pairs',
    title: '小鱼找伴',
    icon: 'tropical-fish',
    shelf: 'calculate',
    art: ['friends', 'common/ranks'],
    starless: true,
  }),
  game({
    path: 'thought/saveanimal',
    english: 'save the animals',
    title: '解救小动物',
    icon: 'key',
    shelf: 'calculate',
  }),
  game({ path: 'thought/sudoku', english: 'sudoku', title: '数独', icon: 'hedgehog', shelf: 'think' }),
  game({
    path: 'thought/sum24',
    english: 'twenty-four points',
    title: '二十四点',
    icon: 'red-paper-lantern',
    shelf: 'calculate',
    portrait: true,
  }),
];
