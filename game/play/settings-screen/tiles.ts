import { build, type Box } from '../../../engine';
import { evenTiles, narrowScale, Tile } from '../../ui';
import type { Choices } from './controls';

/** Narrow screens show everything smaller, and have more height in return: two lines find room. */
const choice = () => (narrowScale() < 0.9 ? 118 : 100);
/** Smaller words are hard to read on a narrow screen. */
const READABLE = 37;

/** Something in the panel, or in a group of it. */
export interface Part {
  readonly node: Box;
  update(): void;
  /**
   * Places what is shown for this width and this gap between rows, and says how high it is; 0 when nothing is shown.
   * Steppers are `zoom` times as large as usual, if the width allows it.
   */
  layout(width: number, gap: number, zoom: number): number;
}

/** Tiles of which one or several are chosen, in a row or in three columns. */
export class ChoiceTiles implements Part {
  readonly node: Box;
  private readonly tiles: readonly Tile[];

  constructor(
    private readonly choices: Choices,
    private readonly changed: () => void,
    readonly options: { columns?: number; height?: number; gap?: number; size?: number; shown?: () => boolean } = {},
  ) {
    const { name, items } = choices;
    this.node = build({ type: 'Box', props: { name } });
    this.tiles = items.map(
      ({ name, label, icon }) => new Tile({ name, words: label, icon: icon ?? '', size: options.size ?? 48 }),
    );
    for (const button of this.tiles) {
      button.on('click', this, this.press, button.name);
      this.node.add(button);
    }
  }

  private press(name: string): void {
    this.choices.press(name);
    this.changed();
  }

  update(): void {
    this.node.visible = this.options.shown?.() ?? true;
    const { choices } = this;
    for (const tile of this.tiles) {
      const isOn = choices.isOn(tile.name);
      tile.look = isOn ? 'chosen' : 'paper';
      if (choices.ticks) tile.icon = isOn ? 'common/check-on' : 'common/check-off';
    }
  }

  layout(width: number): number {
    if (!this.node.visible) return 0;
    const { height = choice(), gap = 20, columns = this.tiles.length } = this.options;
    const wide = (width - (columns - 1) * gap) / columns;
    this.tiles.forEach((button, i) => {
      const [row, column] = [Math.floor(i / columns), i % columns];
      button.set({ x: column * (wide + gap), y: row * (height + gap), width: wide, height });
    });
    evenTiles(this.tiles, READABLE);
    return Math.ceil(this.tiles.length / columns) * (height + gap) - gap;
  }
}
