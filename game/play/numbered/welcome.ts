import type { Node, Picture } from '../../../engine';
import { SetupScreen } from '../../ui';
import { NumberStepper } from '../settings-screen/box';
import type { Stepper } from '../settings-screen/controls';
import { typesArr, type BeadChoice } from './beads';

const MOST_DIGITS = 6;
const MOST_QUESTIONS = 12;

const defaults = (): BeadChoice => ({ min: 1, max: MOST_DIGITS, count: MOST_QUESTIONS, type: 1 });

/** What the pupil sets before a round with beads. Every opening shows the first values again. */
export class WelcomeWindow extends SetupScreen {
  constructor(title: string, ground: Picture, hero: Node, start: (choice: BeadChoice) => void, leave: () => void) {
    const choice = defaults();
    const refresh = () => {
      for (const box of boxes) box.update();
    };
    const boxes = steppers(choice).map((stepper, i) => {
      const box = new NumberStepper(stepper, 660, refresh);
      box.node.set({ x: 50, y: 54 + i * 140 });
      return box;
    });
    const choices = boxes.map(({ node }) => node);
    super({ title, ground, hero, choices, leave, start: () => start({ ...choice }) });
    this.on('added', choice, () => {
      Object.assign(choice, defaults());
      refresh();
    });
  }
}

function steppers(choice: BeadChoice): Stepper[] {
  const number = (name: 'min' | 'max' | 'count', tip: string, low: () => number, high: () => number): Stepper => ({
    name,
    tip,
    value: () => String(choice[name]),
    step: (by) => void (choice[name] = Math.min(high(), Math.max(low(), choice[name] + by))),
    ends: () => ({ min: choice[name] <= low(), max: choice[name] >= high() }),
  });
  return [
    number(
      'min',
      '最小位',
      () => 1,
      () => choice.max,
    ),
    number(
      'max',
      '最大位',
      () => choice.min,
      () => MOST_DIGITS,
    ),
    number(
      'count',
      '题数',
      () => 1,
      () => MOST_QUESTIONS,
    ),
    {
      name: 'type',
      isWide: true,
      tip: '做题模式',
      value: () => typesArr[choice.type - 1]!,
      step: (by) => void (choice.type = ((choice.type - 1 + by + 5) % 5) + 1),
    },
  ];
}
