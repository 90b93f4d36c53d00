import type { Picture } from '../../../engine';
import { buildRequest, setParams, type GameParams, type RoundOptions } from '../calculation-round';
import { digitsOf, questionLimits } from '../../../protocol/limits';
import { $_GET } from '../../kit/records';
import {
  cycle,
  decimals,
  layouts,
  number,
  seconds,
  speeds,
  type Choices,
  type Refusal,
  type SettingsPlan,
  type Stepper,
} from '../settings-screen';

/** A settings screen for rounds of the calculation player. */
export interface RoundPlan extends SettingsPlan {
  params: GameParams;
  /** Settings that the page's address replaces when a round starts. */
  address: readonly (keyof GameParams)[];
  /** Makes the settings consistent again after that. */
  settle?(): void;
  /** Returns why these questions can't be asked in any mode, or `undefined` if they can. */
  check(): Refusal | undefined;
  /** Returns why they can't be shown in the chosen mode. */
  checkMode?(): Refusal | undefined;
  /** Sets fields that depend on other settings, just before they are used. */
  prepare?(): void;
  /** How long messages stay visible, in milliseconds. */
  messageTime: number;
  /** Whether other games can play these questions, too. */
  handsOver: boolean;
  /** Returns options of the round that aren't settings. */
  round?(): Pick<RoundOptions, 'questions' | 'profile'>;
}

/**
 * Applies the page's address, then returns why a round can't start, or `undefined` if it can.
 *
 * `mode` is false for other games, because they choose for themselves how to show the questions. `count` is false when
 * the dialog of a race opens, because its number of questions isn't set yet.
 */
export function refusal(plan: RoundPlan, { mode: needsMode = true, count = true } = {}): Refusal | undefined {
  const { params, tabs } = plan;
  setParams(params, $_GET, plan.address);
  plan.settle?.();
  const refused = plan.check() ?? (count ? tooMany(params) : undefined);
  if (refused || !needsMode) return refused;
  if (tabs?.name === 'modeBox' && !tabs.items.some(({ name }) => name === params.mode))
    return { text: '请选择练习模式 !' };
  if (params.mode === 'listen' && !params.speed) return { text: '请选择语速 !', at: 'speedBox' };
  return plan.checkMode?.();
}

/** Returns an error if the question service would refuse this many questions. */
function tooMany(params: GameParams): Refusal | undefined {
  const count = Number(buildRequest(params).qcount);
  const isAllowed = count <= questionLimits.questions && count * digitsOf(params) <= questionLimits.allDigits;
  return isAllowed ? undefined : { text: '题目太多了，请减少题数 !' };
}

/** Chooses the screen's first type, unless one of its types is already set. */
export function ownType(params: GameParams, types: readonly string[]): void {
  if (types.includes(params.type)) return;
  params.type = types[0]!;
  if (params.from === 'round') params.from = 'custom';
}

interface Look {
  label: string;
  icon: Picture;
}

export const modes = {
  light: { label: '闪算', icon: 'common/icon-flash' },
  listen: { label: '听算', icon: 'common/icon-ear' },
  mental: { label: '心算', icon: 'calc/icon-mind' },
  watch: { label: '看算', icon: 'common/icon-eye' },
} satisfies Record<string, Look>;

/** Tiles with which the pupil chooses how the questions are shown. */
export const modeBox = (
  params: GameParams,
  looks: Readonly<Record<string, Look>> = modes,
  after?: (mode: string) => void,
): Choices => ({
  name: 'modeBox',
  items: Object.entries(looks).map(([name, look]) => ({ name, ...look })),
  isOn: (name) => params.mode === name,
  press(name) {
    params.mode = name;
    after?.(name);
  },
});

/** Stepper for the speed of the voice, or for the `time` for which a question moves or stays. */
export function speedBox(params: GameParams, time: () => 'scroll' | 'stay' | undefined): Stepper {
  const range = { min: 0.1, by: 0.1, text: seconds };
  const kinds = {
    voice: { tip: '语速', ...cycle(params, 'speed', speeds) },
    scroll: { tip: '滚动时间', ...number(params, 'scroll', range) },
    stay: { tip: '停留时间', ...number(params, 'stay', range) },
  };
  const now = () => kinds[time() ?? 'voice'];
  return {
    name: 'speedBox',
    tip: () => now().tip,
    value: () => now().value(),
    step: (by) => now().step(by),
    ends: () => now().ends?.() ?? { min: false, max: false },
    shown: () => time() !== undefined || params.mode === 'listen',
  };
}

/** Caption of the time from one number to the next. When numbers are read aloud, it is the pause between them. */
export const intervalTip = (params: GameParams) => () => ({ text: '间隔速度', short: params.mode === 'listen' });

export const isScrollBox = (params: GameParams, tip: string, shown?: () => boolean): Stepper => ({
  name: 'isScrollBox',
  tip,
  ...cycle(params, 'isScroll', layouts),
  shown,
});

/** Steppers for the digits and decimals of one operand of a product or quotient. */
export const operand = (
  params: GameParams,
  which: 1 | 2,
  options: { title: () => string; shown?: () => boolean; random?: boolean; after?: () => void },
) => {
  const digits = `op${which}` as const;
  const form = `decimal${which}` as const;
  return {
    name: `opBox${which}`,
    title: options.title,
    shown: options.shown,
    steppers: [
      {
        name: `${digits}Box`,
        tip: '位数',
        ...number(params, digits, { min: 0, max: 10 }),
        off: () => params[form] < 0,
      },
      { name: `${form}Box`, tip: '小数点', ...decimals(params, form, [digits], options) },
    ],
  };
};
