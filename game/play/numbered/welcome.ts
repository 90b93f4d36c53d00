import { Box, Image, stage, View, type Node, type Picture } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { Tile } from '../../ui/buttons';
import { fitMiddle } from '../../ui/middle';
import { TitleCards } from '../../ui/title';
import { StepperBox } from '../settings/box';
import type { Stepper } from '../settings/controls';
import { beadModes, type BeadChoice } from './beads';

const MOST_DIGITS = 6;
const MOST_QUESTIONS = 12;
const CARD = { width: 760, height: 640 };

const defaults = (): BeadChoice => ({ min: 1, max: MOST_DIGITS, count: MOST_QUESTIONS, type: 1 });

/** What the pupil sets before a round with beads. Every opening shows the first values again. */
export class WelcomeView extends View {
  choice = defaults();
  private readonly name_ = new Box();
  private readonly side = new Box();
  private readonly boxes: readonly StepperBox[];

  constructor(
    title: string,
    ground: Picture,
    hero: Node,
    private readonly start: (choice: BeadChoice) => void,
    private readonly leave: () => void,
  ) {
    super();
    this.name = 'welcome';
    const back = new Image();
    back.set({ name: 'bg', skin: ground, centerX: 0, bottom: 0, mouseEnabled: false });
    this.name_.set({ width: 1010, height: 900 });
    this.name_.add(new TitleCards(title), hero.set({ x: 505, y: 690 }));
    const card = new Image();
    card.set({ skin: 'common/card', width: CARD.width, height: CARD.height });
    const refresh = () => {
      for (const box of this.boxes) box.update();
    };
    this.boxes = this.steppers().map((stepper, i) => {
      const box = new StepperBox(stepper, CARD.width - 100, refresh);
      box.node.set({ x: 50, y: 54 + i * 140 });
      return box;
    });
    const begin = new Tile({ name: 'start', words: '开始', look: 'gold', size: 88, width: 640, height: 172 });
    begin.set({ x: 60, y: 700 }).on('click', this, () => this.start({ ...this.choice }));
    this.side.set({ width: CARD.width, height: 890 });
    this.side.add(card, ...this.boxes.map(({ node }) => node), begin);
    this.add(back, this.name_, this.side);
    this.on('resize', this, this.lay);
    this.on('added', this, () => {
      this.choice = defaults();
      refresh();
      this.lay();
    });
  }

  override onBack(): void {
    this.leave();
  }

  private steppers(): Stepper[] {
    const number = (name: 'min' | 'max' | 'count', tip: string, low: () => number, high: () => number): Stepper => ({
      name,
      tip,
      value: () => String(this.choice[name]),
      step: (by) => void (this.choice[name] = Math.min(high(), Math.max(low(), this.choice[name] + by))),
      ends: () => ({ min: this.choice[name] <= low(), max: this.choice[name] >= high() }),
    });
    return [
      number(
        'min',
        '最小位',
        () => 1,
        () => this.choice.max,
      ),
      number(
        'max',
        '最大位',
        () => this.choice.min,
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
        value: () => beadModes[this.choice.type - 1]!,
        step: (by) => void (this.choice.type = ((this.choice.type - 1 + by + 5) % 5) + 1),
      },
    ];
  }

  private lay(): void {
    const { width, height } = stage;
    const edge = width > 2100 ? tokens.stage.safeSide : 48;
    const wide = Math.min(1.1, (width - 2 * edge - 40) / 1770);
    fitMiddle(this.name_, { width: 1010 * wide + edge, height }, { top: 110, bottom: 20, side: 0, most: 1.1 });
    this.name_.x += edge;
    fitMiddle(this.side, { width: CARD.width * wide, height }, { top: 110, bottom: 30, side: 0 });
    this.side.x = width - edge - this.side.width * this.side.scale;
  }
}
