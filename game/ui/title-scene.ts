import { Box, Image, type Picture } from '../../engine';

/** What is seen below a game's title: pictures, and whatever else is added, on a place of 1010 x 330. */
export class TitleScene extends Box {
  constructor() {
    super();
    this.set({ width: 1010, height: 330 });
  }

  /** A picture by the place of its middle. */
  hang(skin: Picture, x: number, y: number, scale = 1, rotation = 0): this {
    return this.add(new Image().set({ skin, anchorX: 0.5, anchorY: 0.5, x, y, scale, rotation }));
  }

  /** A picture by the place where it stands. */
  stand(skin: Picture, x: number, y: number, scale = 1, rotation = 0): this {
    return this.add(new Image().set({ skin, anchorX: 0.5, anchorY: 1, x, y, scale, rotation }));
  }
}
