import { Box, Drawing, Image, Label } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { quicklyAdaptfontSize } from '../../kit/fit';
import { onClickPlaySound } from '../../kit/screen';
import { longWidth, NumberStepper } from '../settings-screen/box';
import { dropIn, say, Tile, type Words } from '../../ui';
import { hold, type Stepper } from '../settings-screen';

const WIDTH = 1120;
const HEIGHT = 620;

/** Length in minutes, and number of questions. */
interface Race {
  time_sp: number;
  qcount_sp: number;
}

const steppersOf = (params: Race): Stepper[] =>
  (
    [
      ['sportsTimeBox', '时间:', 'time_sp'],
      ['sportsCountBox', '题数:', 'qcount_sp'],
    ] as const
  ).map(([name, tip, field]) => ({
    name,
    tip,
    jumps: [10],
    value: () => String(params[field]),
    step: (by) => void (params[field] = hold(params[field] + by, 1)),
    ends: () => ({ min: params[field] <= 1, max: false }),
  }));

export interface RaceWays {
  start(): void;
  back(): void;
  /** Plays the race in the game with the lollipop. Missing if that game can't ask these questions. */
  play?(): void;
}

/**
 * Dialog in which the pupil sets the length of a race and its number of questions. The settings screen stays visible
 * behind it.
 */
export class RaceDialog extends Box {
  private readonly shade = new Drawing();
  private readonly sportsBox = new Box();
  private readonly boxes: readonly NumberStepper[];
  private readonly title = new Label();

  constructor(
    params: Race,
    private readonly ways: RaceWays,
  ) {
    super();
    this.set({ visible: false, mouseEnabled: true, left: 0, right: 0, top: 0, bottom: 0 });
    this.shade.set({ name: 'shade', alpha: 0.8 });
    const card = new Image();
    const mascot = new Image();
    card.set({ skin: 'common/card', width: WIDTH, height: HEIGHT });
    mascot.set({ skin: 'common/mascot-cheer', centerX: 0, y: -164, mouseEnabled: false });
    this.title.set({
      font: 'title',
      fontSize: tokens.type.size.title,
      width: WIDTH,
      y: 40,
      height: 80,
      align: 'center',
      valign: 'middle',
    });
    this.boxes = steppersOf(params).map(
      (stepper) => new NumberStepper(stepper, longWidth(stepper), () => this.update()),
    );
    this.boxes.forEach(({ node }, i) => node.set({ x: (WIDTH - node.width) / 2, y: 150 + i * 130 }));
    const { start: onStart, play } = ways;
    const back = new Tile({ name: 'sportsBack', words: '返回', x: 200, y: 438, width: 300 });
    const start = new Tile({ name: 'sportsStart', words: '开始', look: 'gold', size: 56, x: 560, y: 430, width: 360 });
    back.on('click', this, this.close);
    start.on('click', this, onStart).height = 132;
    if (play) {
      const game = new Tile({ name: 'sportsGame', words: '找棒棒糖', x: 370, y: 438, width: 340 });
      this.sportsBox.add(game.on('click', this, play).set({ zOrder: 1 }));
      back.x = 50;
      start.x = 730;
    }
    this.sportsBox.set({ name: 'sportsBox', width: WIDTH, height: HEIGHT, centerX: 0, centerY: 50 });
    this.sportsBox.add(mascot, card, this.title, ...this.boxes.map(({ node }) => node), back, start);
    this.add(this.shade, this.sportsBox);
    onClickPlaySound(this);
    this.on('resize', this, this.darken);
  }

  open(): void {
    this.visible = true;
    this.update();
    dropIn(this.sportsBox, 'centerY');
  }

  private close(): void {
    this.visible = false;
    this.ways.back();
  }

  private darken(): void {
    this.shade.clear().ground(this.width, this.height, tokens.night.ground);
  }

  /** Shows in place of the title why the race can't start, until a number changes. */
  refuse(why: Words): void {
    this.write(why, tokens.color.wrong);
  }

  private write(words: Words, color: string = tokens.color.ink): void {
    this.title.set({ text: say(words), color });
    quicklyAdaptfontSize(this.title);
  }

  private update(): void {
    this.write('竞速');
    for (const box of this.boxes) box.update();
  }
}
