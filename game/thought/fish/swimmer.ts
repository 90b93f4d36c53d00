import { Image } from '../../../engine';
import { Swimmer } from '../../play/thinking/lanes';
import type { Fish } from './rules';

const MIDDLE = { x: 107, y: 80 };

/** A plump fish with a shape on its side. */
export class PondFish extends Swimmer {
  private readonly body = new Image();
  private readonly sign = new Image();

  constructor(readonly fish: Fish) {
    super();
    const { color, shape } = fish;
    const tone = color === 'white' || color === 'yellow' ? 'ink' : 'white';
    this.body.set({ skin: `fish/${color}`, anchorX: 0.5, anchorY: 0.5, ...MIDDLE });
    this.sign.set({ skin: shape ? `fish/${shape}-${tone}` : '', anchorX: 0.5, anchorY: 0.5, y: MIDDLE.y + 2 });
    this.add(this.body, this.sign);
    this.name = [color, shape].filter(Boolean).join('-');
    this.set({ width: 214, height: 160, anchorX: 0.5, anchorY: 0.5, scale: 0.84 });
  }

  face(isBackwards: boolean): void {
    const way = isBackwards ? -1 : 1;
    this.body.scaleX = way;
    this.sign.x = MIDDLE.x - way * 14;
  }

  get isBackwards(): boolean {
    return this.body.scaleX < 0;
  }
}
