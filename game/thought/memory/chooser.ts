import { Box, Image } from '../../../engine';
import { Tile } from '../../ui';

const TILE = { width: 120, height: 110, gap: 14 };
const COLUMNS = 5;
const PAD = 34;

/** Shows the current level, and lets the pupil choose any other open one. */
export class LevelChooser extends Box {
  private readonly panel = new Box();

  constructor(level: number, count: number, isOpen: (level: number) => boolean, choose: (level: number) => void) {
    super();
    const button = new Tile({
      name: 'levelSelect',
      words: { text: '第【-x1-】关', values: [level] },
      icon: 'list',
      size: 44,
    });
    button.set({ width: 320, height: 116 }).on('click', this, () => (this.panel.visible = !this.panel.visible));
    const rows = Math.ceil(count / COLUMNS);
    const width = COLUMNS * (TILE.width + TILE.gap) - TILE.gap + 2 * PAD;
    const height = rows * (TILE.height + TILE.gap) - TILE.gap + 2 * PAD + 12;
    const ground = new Image();
    this.panel.add(ground.set({ skin: 'common/card', width, height, mouseEnabled: true }));
    for (let i = 0; i < count; i++) {
      const tile = new Tile({
        name: `choose${i + 1}`,
        words: i + 1,
        look: i + 1 === level ? 'chosen' : 'paper',
        size: 56,
      });
      const [column, row] = [i % COLUMNS, Math.floor(i / COLUMNS)];
      tile.set({ x: PAD + column * (TILE.width + TILE.gap), y: PAD + row * (TILE.height + TILE.gap) });
      tile.set({ width: TILE.width, height: TILE.height, disabled: !isOpen(i + 1) });
      this.panel.add(tile.on('click', this, choose, i + 1));
    }
    this.panel.set({ x: 320 - width, y: -height - 16, visible: false });
    this.set({ width: 320, height: 116, mouseThrough: true });
    this.add(button, this.panel);
  }
}
