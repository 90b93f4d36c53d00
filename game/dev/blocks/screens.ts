import { Image, random, stage, timers, View, type Node, type Picture } from '../../../engine';
import {
  ask,
  askToLeave,
  Bubble,
  evenTiles,
  Ground,
  LevelGrid,
  Middle,
  Option,
  Progress,
  ResultCard,
  Round,
  RoundButton,
  showEnd,
  showFirstMove,
  Tile,
  TitleScreen,
  TopBar,
  type OptionState,
} from '../../ui';

const won = (level: number) => [3, 3, 2, 3][level - 1] ?? 0;
const wonMany = (level: number) => (level < 15 ? 1 + (level % 3) : 0);

const screen = (...content: Node[]): View => new View().add(...content);

function bar(view: View, settings: Omit<ConstructorParameters<typeof TopBar>[0], 'round'>, rules = {}): Round {
  const round = new Round({ hearts: 3, questions: 10, limit: 60_000, ...rules });
  view.add(new TopBar({ round, ...settings }));
  round.start();
  return round;
}

/** Answers, marks, tiles, and the bar at the top of a round. */
function marks(isNight: boolean): View {
  const middle = new Middle(1760, 800, { top: 240, bottom: 20 });
  const states: OptionState[] = ['open', 'chosen', 'right', 'wrong', 'faded'];
  states.forEach((state, i) => {
    middle.add(new Option({ name: state, words: '365', isNight, x: i * 355, state, width: 330 }));
    middle.add(
      new Option({
        words: ['大象', '长颈鹿', '狮子', '猴子', '企鹅'][i]!,
        isNight,
        x: i * 355,
        y: 180,
        state,
        width: 330,
      }),
    );
  });
  const tiles = [
    new Tile({ words: '再玩一次', icon: 'replay', width: 330 }),
    new Tile({ words: '选关', icon: 'list', width: 330 }),
    new Tile({ words: '返回', width: 330, disabled: true }),
    new Tile({ words: '继续', width: 330, look: 'chosen' }),
    new Tile({ words: '开始', width: 330, look: 'gold', height: 132 }),
  ];
  tiles.forEach((tile, i) => middle.add(tile.set({ x: i * 355, y: 370, ...(isNight && i < 3 && { look: 'night' }) })));
  evenTiles(tiles.slice(0, 4));
  (['pause', 'sound', 'replay', 'home'] as const).forEach((icon, i) =>
    middle.add(new RoundButton({ icon, isNight, x: i * 130, y: 530, selected: i === 1, disabled: i === 3 })),
  );
  const steps = new Progress(isNight ? 'night' : 'paper');
  steps.show(['right', 'right', 'wrong', 'right', 'now', 'open', 'open', 'open', 'open', 'open'], 1000);
  middle.add(steps.set({ x: 620, y: 560 }));
  const view = screen(new Ground(isNight ? 'bg/night' : 'bg/paper'), middle);
  const round = bar(view, { middle: 'board', button: 'sound', isNight });
  view.child<TopBar>('topBar')!.board!.words = '38 + 25 - 17 =';
  round.answer(true);
  round.answer(false);
  return view;
}

const friends: Picture[] = ['nodes/fox', 'nodes/koala', 'nodes/rabbit', 'nodes/owl'];

function levels(count: number): View {
  const grid = new LevelGrid({ count, stars: count > 10 ? wonMany : won, friends, choose: () => end(true) });
  const view = screen(new Ground('bg/meadow'), grid);
  view.add(new TopBar({ title: '翻翻看', button: 'sound' }));
  return view;
}

function stars(): View {
  const view = screen(new Ground('meadow'));
  bar(view, { middle: 'stars', button: 'pause' }, { hearts: 0, questions: 0, limit: 20_000 });
  view.child('topBar')!.on('pause', view, () => void askToLeave());
  return view;
}

/** Opens something on top of a screen. */
function over(view: View, show: () => Promise<unknown>): View {
  view.once('added', view, () => timers.later(view, () => void show()));
  return view;
}

function end(isWon: boolean, hasLevels = true): View {
  return over(stars(), () =>
    showEnd({
      isWon,
      stars: isWon ? 2 : 0,
      time: 42_000,
      best: 38_250,
      note: isWon ? undefined : '时间到了，再试一次吧',
      ...(hasLevels && { levels: { level: 14, count: 30, stars: wonMany } }),
    }),
  );
}

/** Speech bubbles and the result of a round. */
function words(): View {
  const middle = new Middle(1760, 860, { top: 130, bottom: 30 });
  const mascot = new Image();
  mascot.set({ skin: 'common/mascot-think', x: 200, y: 430 });
  const below = new Bubble('小猪能吃到哪样好吃的？', 'below', 700);
  const left = new Bubble('清单上有什么呢？', 'left', 460);
  middle.add(mascot, below.set({ x: 60, y: 260 }), left.set({ x: 620, y: 520 }));
  const card = new ResultCard({
    title: '过关啦！',
    mascot: 'cheer',
    facts: [
      { icon: 'common/mark-right', caption: '答对', value: 9 },
      { icon: 'common/mark-wrong', caption: '答错', value: 3 },
      { icon: 'common/stopwatch', caption: '用时', value: '01:15.250' },
    ],
    buttons: [new Tile({ words: '再玩一次', icon: 'replay' }), new Tile({ words: '返回', look: 'gold', size: 56 })],
  });
  middle.add(card.set({ x: 1060, y: 190, width: 700, height: 660 }));
  card.celebrate();
  showFirstMove([mascot, left], String(random()));
  return screen(new Ground('market'), middle);
}

const grounds = [
  'meadow',
  'forest',
  'pond',
  'sea',
  'deep',
  'snow',
  'space',
  'room',
  'evening',
  'market',
  'bath',
] as const;

export const screens: Record<string, () => View> = {
  ...Object.fromEntries(grounds.map((name) => [name, () => screen(new Ground(name))])),
  words,
  marks: () => marks(false),
  night: () => marks(true),
  stars,
  levels: () => levels(10),
  pages: () => levels(30),
  end: () => end(true),
  lost: () => end(false),
  single: () => end(true, false),
  leave: () => over(stars(), () => askToLeave()),
  ask: () =>
    over(stars(), () =>
      ask({
        title: '下一关',
        mascot: 'cheer',
        buttons: [
          { name: 'again', words: '再玩一次' },
          { name: 'next', words: '继续' },
        ],
      }),
    ),
  title: () =>
    new TitleScreen({
      title: '翻翻看',
      how: '小朋友，通过记忆卡片的位置、声音、图像等信息，进行配对，在规定时间内快速找到卡牌相对应的动物，直到所有卡牌消失。',
      trains:
        '通过玩翻翻看的游戏，培养孩子的记忆力、专注力与判断力，锻炼孩子对动物、声音、文字的辨别和筛选，刺激和保持右脑学习的优势，同时认识常见事物。',
      friends,
      start: () => void stage.views.add(levels(10)),
    }),
};
