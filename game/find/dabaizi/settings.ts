import { stage } from '../../../engine';
import { tellHost } from '../../kit/host';
import {
  cycle,
  number,
  seconds,
  SettingsView,
  speeds,
  type Choices,
  type SettingsPlan,
  type Stepper,
} from '../../play/settings-screen';
import { BdMainView } from './player';
import { chainText, checkParams, loopNum, type DrillParams } from './rules';

const shared = { type: 'plus', mode: 'listen', speed: 2, stay: 0.8, interval: 0.8 } as const;
const plain = {
  baseNumber: 0,
  startNumber: 1,
  endNumber: 100,
  order: 'up',
  startValue: 0,
  fixNumber: 7,
  times: 20,
} as const;
/** The settings of both drills. They are stored outside the screens, so that they survive a round. */
const records: Record<DrillParams['from'], DrillParams> = {
  baizi: { ...shared, ...plain, from: 'baizi' },
  dingshu: { ...shared, ...plain, from: 'dingshu' },
};

/** Largest number of terms in a drill. */
const MOST = 100;
const LARGEST = 99_999;

const orders = [
  ['up', '顺百子'],
  ['down', '逆百子'],
  ['odd', '先奇后偶'],
  ['even', '先偶后奇'],
] as const;

/**
 * Changes the numbers and adapts the start value. If it was the smallest possible one, it stays the smallest, also when
 * it gets lower. A larger one that the pupil has chosen stays.
 */
function following(params: DrillParams, change: () => void): void {
  const field = params.from === 'baizi' ? 'baseNumber' : 'startValue';
  const wasLeast = params.type === 'minus' && params[field] === loopNum(params);
  change();
  if (wasLeast) params[field] = 0;
  checkParams(params);
}

const types = (params: DrillParams): Choices => ({
  name: 'typeBox',
  items: [
    { name: 'plus', label: '加', icon: 'common/icon-plus' },
    { name: 'minus', label: '减', icon: 'common/icon-minus' },
  ],
  isOn: (name) => params.type === name,
  press(name) {
    params.type = name === 'minus' ? 'minus' : 'plus';
    params[params.from === 'baizi' ? 'baseNumber' : 'startValue'] = name === 'minus' ? loopNum(params) : 0;
  },
});

const modes = (params: DrillParams): Choices => ({
  name: 'modeBox',
  items: [
    { name: 'listen', label: '听打', icon: 'common/icon-ear' },
    { name: 'watch', label: '看打', icon: 'common/icon-eye' },
  ],
  isOn: (name) => params.mode === name,
  press: (name) => void (params.mode = name as DrillParams['mode']),
});

function paces(params: DrillParams): Stepper[] {
  const isWatched = () => params.mode === 'watch';
  return [
    { name: 'speedBox', tip: '语速', shown: () => !isWatched(), ...cycle(params, 'speed', speeds, { wraps: false }) },
    {
      name: 'stayBox',
      tip: '停留时间',
      shown: isWatched,
      ...number(params, 'stay', { min: 0.2, max: 5, by: 0.1, text: seconds }),
    },
    {
      name: 'intervalBox',
      tip: '间隔时间',
      shown: isWatched,
      ...number(params, 'interval', { min: 0, max: 5, by: 0.1, text: seconds }),
    },
  ];
}

/** Makes a stepper whose changes may also change the start value. */
const moving = (params: DrillParams, stepper: Stepper): Stepper => ({
  ...stepper,
  step: (by) => following(params, () => stepper.step(by)),
});

const baizi = (params: DrillParams): Stepper[] => [
  moving(params, {
    name: 'startNumberBox',
    tip: '百子开始数:',
    ...number(params, 'startNumber', {
      min: 1,
      max: 900,
      // Moves the whole range if it already has the most numbers.
      after: () => (params.endNumber = Math.min(params.endNumber, params.startNumber + MOST - 1)),
    }),
  }),
  moving(params, {
    name: 'endNumberBox',
    tip: '百子终止数:',
    ...number(params, 'endNumber', {
      min: () => params.startNumber + 4,
      max: () => params.startNumber + MOST - 1,
    }),
  }),
  {
    name: 'baseNumberBox',
    tip: '基础数:',
    ...number(params, 'baseNumber', { min: () => (params.type === 'minus' ? loopNum(params) : 0), max: LARGEST }),
  },
  { name: 'orderBox', tip: '顺序:', ...cycle(params, 'order', orders) },
];

const dingshu = (params: DrillParams): Stepper[] => [
  moving(params, { name: 'fixNumberBox', tip: '定数:', ...number(params, 'fixNumber', { min: 1, max: 999 }) }),
  moving(params, { name: 'timesBox', tip: '次数:', ...number(params, 'times', { min: 5, max: MOST }) }),
  {
    name: 'startNumberBox',
    tip: '起始数:',
    ...number(params, 'startValue', { min: () => (params.type === 'minus' ? loopNum(params) : 0), max: LARGEST }),
  },
];

/** The settings of a drill. Buttons beside the title lead to the other drill. */
abstract class DrillIndexView extends SettingsView {
  constructor(from: DrillParams['from'], steppers: (params: DrillParams) => Stepper[]) {
    const params = records[from];
    const plan: SettingsPlan = {
      title: '打百子',
      sample: () => chainText(params),
      tabs: modes(params),
      books: {
        name: 'drillBox',
        items: [
          { name: 'baizi', label: '打百子' },
          { name: 'dingshu', label: '定数加减' },
        ],
        isOn: (name) => name === from,
        press: (name) => {
          if (name === from) return;
          this.remove();
          stage.views.add(screenOf(name === 'baizi' ? 'baizi' : 'dingshu'));
        },
      },
      blocks: [{ choices: types(params) }, { steppers: [...steppers(params), ...paces(params)] }],
    };
    super(plan, [{ name: 'startBtn', label: '开始', press: () => this.play(params) }]);
  }

  private play(params: DrillParams): void {
    checkParams(params);
    this.remove();
    const player = new BdMainView({ ...params }, this);
    stage.views.add(player);
    player.play();
  }

  /** This is the first screen, so the app closes the page, unless the page was opened from a lesson. */
  override onBack(): boolean {
    return tellHost('finger');
  }
}

export class BaiziIndexView extends DrillIndexView {
  constructor() {
    super('baizi', baizi);
  }
}

export class DingshuIndexView extends DrillIndexView {
  constructor() {
    super('dingshu', dingshu);
  }
}

const screens: Partial<Record<DrillParams['from'], DrillIndexView>> = {};

/** Returns a drill's screen, which is created only once. */
export const screenOf = (from: DrillParams['from']): DrillIndexView =>
  (screens[from] ??= from === 'baizi' ? new BaiziIndexView() : new DingshuIndexView());
