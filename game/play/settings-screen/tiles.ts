import { build, type Box } from '../../../engine';
import { evenTiles, narrowScale, Tile } from '../../ui';
import type { Choices } from './controls';

/** Returns the height of a tile. Narrow screens show everything smaller but have more height, so two lines fit. */
const choice = () => (narrowScale() < 0.9 ? 118 : 100);
/** Smallest font size that can be read on a narrow screen. */
const READABLE = 37;

/** A part of the panel, or of a group in the panel. */
export interface Part {
  readonly node: Box;
  update(): void;
  /**
   * Places everything visible for this width and this gap between rows. Returns the height, or 0 if nothing is visible.
   * Steppers are `zoom` times as large as usual, if the width allows it.
   */
  layout(width: number, gap: number, zoom: number): number;
}

/** Tiles of which one or several are selected, in a row or in columns. */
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
