import type { Picture } from '../../../engine';
import { asksFor } from '../../../protocol/sorts';
import { FONT_TYPE } from '../../kit/records';
import { defaultParams, type GameParams } from '../calculation-round';
import { modeBox, modes } from '../calculation-settings';
import {
  cycle,
  distanceBox,
  disturbances,
  layouts,
  number,
  REFLECTION,
  seconds,
  speeds,
  type Block,
  type Choices,
  type Stepper,
} from '../settings-screen';
import type { Words } from '../../ui';

export const asksProducts = (type: string): boolean => asksFor(type, 'multiply', 'divide');

/**
 * Returns buttons for sums, products and quotients. Only the Chinese names are short enough for an icon beside them.
 */
export const operations = (sums: string): Choices['items'] => {
  const icon = (picture: Picture) => (FONT_TYPE === 'CN' ? { icon: picture } : {});
  return [
    { name: sums, label: '加减算', ...icon('common/icon-plus') },
    { name: 'multiply', label: '乘算', ...icon('common/icon-close') },
    { name: 'divide', label: '除算', ...icon('calc/icon-divide') },
  ];
};

/** Returns a screen's initial settings. Each screen keeps its own as long as the page is open. */
export const practiceParams = (own: Partial<GameParams>): GameParams => ({
  ...defaultParams(),
  mode: 'watch',
  type: '',
  ncount: 5,
  ...own,
});

interface Limits {
  /** Limits of times in seconds. */
  times: { min: number; max?: number; places?: number };
  /** Shortest pause between two numbers, in seconds. */
  rest: number;
  /** Number of kinds of disturbance, including none. */
  disturbances: number;
}

export interface Presentation {
  block: Block;
  /** Copies the times of the chosen mode to the settings of the round. */
  prepare(): void;
}

/** Returns the settings for how questions are shown. Each mode remembers its own times. */
export function presentation(p: GameParams, limits: Limits, more: readonly Stepper[] = []): Presentation {
  const stays = { light: 0.8, mental: 3 };
  const rest = { interval: 0.5 };
  const times = { by: 0.1, text: seconds, ...limits.times };
  // Children who flash very fast also need steps between two tenths.
  const fine = limits.times.places === 2 ? { jumps: [0.05] } : {};
  const is = (...names: string[]) => names.includes(p.mode);
  const disturb = cycle(p, 'disturb', disturbances.slice(0, limits.disturbances), { wraps: false });

  const steppers: Stepper[] = [
    ...more,
    { name: 'speedBox', tip: '语速', ...cycle(p, 'speed', speeds, { wraps: false }), shown: () => is('listen') },
    {
      name: 'scrollBox',
      tip: '滚动时间',
      ...number(p, 'scroll', times),
      shown: () => is('mental') && !asksProducts(p.type),
    },
    {
      name: 'stayBox',
      tip: () => (p.disturb >= REFLECTION ? '移动时间' : '停留时间'),
      ...number(stays, 'light', times),
      ...fine,
      shown: () => is('light'),
    },
    {
      name: 'stayBox',
      tip: '停留时间',
      ...number(stays, 'mental', times),
      ...fine,
      shown: () => is('mental') && asksProducts(p.type),
    },
    {
      name: 'intervalBox',
      tip: '间隔时间',
      ...number(rest, 'interval', { ...times, min: limits.rest }),
      ...fine,
      shown: () => is('listen', 'light'),
    },
    // Only some disturbances show the distance. It comes before them, so that their button stays at the right edge.
    distanceBox(p),
    { name: 'disturbBox', tip: '干扰模式', ...disturb, shown: () => is('light') },
    {
      name: 'isScrollBox',
      tip: '横式竖式',
      ...cycle(p, 'isScroll', layouts),
      shown: () => is('mental') || (asksProducts(p.type) && !is('listen')),
    },
  ];
  const { watch, listen, light, mental } = modes;
  const words: Words = '题目不会跑，看清楚再算';
  return {
    block: { tabs: modeBox(p, { watch, listen, light, mental }), steppers, words: () => words },
    prepare() {
      const isFlashed = is('light');
      p.interval = isFlashed ? stays.light : rest.interval;
      p.pause = isFlashed ? rest.interval : 0;
      p.stay = stays.mental;
    },
  };
}
