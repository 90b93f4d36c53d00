import { Box, Image, type Picture } from '../../engine';

/** Picture below a game's title, 1010 x 330 pixels. It contains pictures and any other nodes. */
export class TitleScene extends Box {
  constructor() {
    super();
    this.set({ width: 1010, height: 330 });
  }

  /** Adds a picture, positioned by its centre. */
  hang(skin: Picture, x: number, y: number, scale = 1, rotation = 0): this {
    return this.add(new Image().set({ skin, anchorX: 0.5, anchorY: 0.5, x, y, scale, rotation }));
  }

  /** Adds a picture, positioned by the middle of its lower edge. */
  stand(skin: Picture, x: number, y: number, scale = 1, rotation = 0): this {
    return this.add(new Image().set({ skin, anchorX: 0.5, anchorY: 1, x, y, scale, rotation }));
  }
}
