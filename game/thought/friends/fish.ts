import { Box, Image, NumberLabel, pick } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { Swimmer } from '../../play/thinking/lanes';

const SIZE = 250;
const kinds = ['tropical-fish', 'fish', 'blowfish'] as const;

/** A fish that carries a plate with a number. */
export class NumberFish extends Swimmer {
  private readonly kind = pick(kinds);
  private readonly body = new Image();
  private readonly sign = new Box();

  constructor(readonly number: number) {
    super();
    const [plate, label] = [new Image(), new NumberLabel()];
    const middle = SIZE / 2;
    this.body.set({ anchorX: 0.5, anchorY: 0.5, x: middle, y: middle });
    plate.set({ skin: 'friends/plate', anchorX: 0.5, anchorY: 0.5, y: 6 });
    label.set({ text: String(number), fontSize: 68, color: tokens.color.ink, width: 132, height: 80 });
    label.set({ align: 'center', valign: 'middle', x: -66, y: -36 });
    this.sign.set({ y: middle }).add(plate, label);
    this.add(this.body, this.sign);
    this.name = `fish${number}`;
    this.set({ width: SIZE, height: SIZE, anchorX: 0.5, anchorY: 0.5, scale: 0.86 });
    this.isChosen = false;
  }

  set isChosen(isChosen: boolean) {
    this.body.skin = isChosen ? `friends/${this.kind}-chosen` : `friends/${this.kind}`;
  }

  /** Turns the fish. The pictures show it looking to the left. */
  face(isBackwards: boolean): void {
    const way = isBackwards ? 1 : -1;
    this.body.scaleX = way;
    // Keeps the plate off the fish's face.
    this.sign.x = SIZE / 2 + way * 36;
  }
}
