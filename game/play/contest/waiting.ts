import { Box, Image } from '../../../engine';
import { Bubble } from '../../ui';

/** Shown to a player who has answered everything while others haven't. The mascot waits, too. */
export class Waiting extends Box {
  constructor() {
    super();
    const bubble = new Bubble('全部做完啦！等等其他同学…', 'below', 900);
    const mascot = new Image();
    mascot.set({ skin: 'common/mascot-cheer', anchorX: 0.5, x: bubble.width / 2, y: bubble.height + 60 });
    this.add(bubble, mascot);
    this.set({ name: 'waiting', width: bubble.width, y: 330, mouseEnabled: false });
  }
}
