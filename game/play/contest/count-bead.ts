import { Box, finishTweens, Image, tween } from '../../../engine';
import { SoundManager } from '../../kit/SoundManager';
import { isCalm, Text } from '../../ui';

const WIDTH = 460;
const HEIGHT = 250;
/** Height of the drop in px. It begins just below the board with the round's name. */
const DROP = 50;

/** Shows the seconds left on a golden bead, which drops into place each second. */
export class CountBead extends Box {
  readonly label = new Text();
  private readonly body = new Box();

  constructor(name: string) {
    super();
    const bead = new Image();
    bead.set({ skin: 'common/bead-gold', width: WIDTH, height: HEIGHT });
    this.label.set({ name, font: 'title', size: 150, width: WIDTH, height: HEIGHT - 22, align: 'center' });
    this.label.valign = 'middle';
    this.body.add(bead, this.label);
    this.add(this.body);
    this.set({ width: WIDTH, height: HEIGHT, mouseEnabled: false });
  }

  get second(): number {
    return Number(this.label.words);
  }

  show(second: number): void {
    this.label.words = second;
    SoundManager.playSound(second === 1 ? 'common/tick-last' : 'common/tick');
    finishTweens(this.body);
    if (isCalm()) return;
    this.body.y = -DROP;
    tween(this.body, { y: 0 }, 320, 'backOut');
  }
}
