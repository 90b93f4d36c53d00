import type { Node, Picture } from '../../../engine';
import { SetupScreen } from '../../ui';
import { NumberStepper } from '../settings-screen/box';
import type { Stepper } from '../settings-screen/controls';
import { cycle, number } from '../settings-screen/steps';
import { typesArr, type BeadChoice } from './beads';

const MOST_DIGITS = 6;
const MOST_QUESTIONS = 12;

const types = typesArr.map((words, i) => [i + 1, words] as const);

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
  const least = () => choice.min;
  const most = () => choice.max;
  return [
    { name: 'min', tip: '最小位', ...number(choice, 'min', { min: 1, max: most }) },
    { name: 'max', tip: '最大位', ...number(choice, 'max', { min: least, max: MOST_DIGITS }) },
    { name: 'count', tip: '题数', ...number(choice, 'count', { min: 1, max: MOST_QUESTIONS }) },
    { name: 'type', tip: '做题模式', isWide: true, ...cycle(choice, 'type', types) },
  ];
}
