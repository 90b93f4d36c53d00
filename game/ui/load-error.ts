import { Box, Image } from '../../engine';
import { reasonOf } from '../kit/http';
import { Tile } from './buttons';
import { dropIn } from './motion';
import { Text } from './text';

const WIDTH = 1000;
const HEIGHT = 420;

/** Shows why something couldn't be loaded, with a button to try again. Hidden until `show` is called. */
export class LoadError extends Box {
  private readonly message = new Text();

  constructor(retry: () => void) {
    super();
    const card = new Image();
    card.set({ skin: 'common/card', width: WIDTH, height: HEIGHT });
    this.message.set({ name: 'message', font: 'title', size: 56, align: 'center', valign: 'middle', flows: true });
    this.message.set({ x: 60, y: 36, width: WIDTH - 120, height: 180 });
    const again = new Tile({ name: 'reload', words: '重新加载', look: 'gold', width: 420, height: 140 });
    again.set({ x: (WIDTH - 420) / 2, y: 230 }).on('click', this, retry);
    this.add(card, this.message, again);
    this.set({ width: WIDTH, height: HEIGHT, centerX: 0, centerY: 0, visible: false, zOrder: 20 });
  }

  show(error: unknown): void {
    console.warn('[LoadError show]', error);
    this.message.words = reasonOf(error);
    this.visible = true;
    dropIn(this, 'centerY');
  }
}
