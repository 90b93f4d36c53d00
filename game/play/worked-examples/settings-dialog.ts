import { Box, Drawing, Image, type Node, type Picture } from '../../../engine';
import { tokens } from '../../../art/tokens';
import type { Fingering } from '../../abacus/fingering';
import { beadPairs, paces, vabacus, type VabacusSettings } from '../../abacus/vabacus';
import { t } from '../../kit/fit';
import { evenTiles, Text, Tile } from '../../ui';
import { DIALOG_TOP, PAD, SlideUp } from './slide-up';

const { color } = tokens;
const HEIGHT = 940;
const ROW = 130;
const CAPTION = 250;
const GAP = 18;

const speeds = { extremely_slow: '特慢', slow: '慢', middle: '中', fast: '快' } as const;
const starts = { high: '前乘', low: '尾乘' } as const;
const ways: Record<Fingering, string> = {
  1: '指法一：双手布数，双手加减；拇指下珠，食指上珠、还管上珠+和-。',
  2: '指法二：右手布数，右手加减；左手管进退，右手管本位；拇指下珠，食指上珠、还管上珠+和-。',
  3: '指法三：右手布数，左手加减；左手管进退，右手管本位；拇指管下珠，食指管上珠。',
  4: '指法四：双手布数（左手拨首档，右手拨余档），右手加减；左手管进退，右手管本位；拇指下珠+，食指下珠-、还管上珠+和-。',
};

/** Returns the name of a fingering, and its explanation. */
function partsOf(way: Fingering): [string, string] {
  const text = t(ways[way]);
  const [name] = text.split(/[:：]/, 1) as [string];
  return [name, text.slice(name.length + 1).trim()];
}

/** One of the settings as a row of tiles. `look` gives each tile its text or picture. */
class Choice<K extends keyof VabacusSettings> {
  readonly tiles: readonly Tile[];

  constructor(
    private readonly field: K,
    values: readonly VabacusSettings[K][],
    look: (tile: Tile, value: VabacusSettings[K]) => void,
    changed: (field: K) => void,
  ) {
    this.tiles = values.map((value) => {
      const tile = new Tile({ name: `btn_${field}_${value}`, size: 48 });
      look(tile, value);
      tile.on('click', this, () => {
        if (vabacus[field] === value) return;
        vabacus[field] = value;
        this.update();
        changed(field);
      });
      return tile;
    });
    this.update();
  }

  private update(): void {
    for (const tile of this.tiles) {
      const isOn = tile.name === `btn_${this.field}_${vabacus[this.field]}`;
      tile.look = isOn ? 'chosen' : 'paper';
      for (const child of tile.children) if (child instanceof Text) child.color = isOn ? color.white : color.ink;
    }
  }
}

/** Settings of the virtual abacus: its look, its speed and the fingering. Choices apply immediately. */
export class VabacusDialog extends SlideUp {
  constructor(changed: (field: keyof VabacusSettings) => void, closed: () => void) {
    super('settingDialog', '设置', 1640, HEIGHT, closed);
    const styles = new Choice('style', beadPairs, (tile, style) => tile.add(...beadsOf(style)), changed);
    this.addRow('算盘样式', styles.tiles, DIALOG_TOP);
    const pace = new Choice('speed', paces, (tile, speed) => (tile.words = speeds[speed]), changed);
    const order = new Choice('multiply', ['high', 'low'], (tile, start) => (tile.words = starts[start]), changed);
    this.addRow('拨珠速度:', pace.tiles, DIALOG_TOP + ROW);
    this.addRow('乘算:', order.tiles, DIALOG_TOP + 2 * ROW);
    this.addWays(changed, DIALOG_TOP + 3 * ROW + 14);
  }

  private addRow(words: string, tiles: readonly Tile[], y: number) {
    const label = new Text();
    label.set({ words, font: 'title', size: 48, x: PAD, y, width: CAPTION - 20, height: 110, valign: 'middle' });
    const share = (this.inner - CAPTION + GAP) / tiles.length;
    tiles.forEach((tile, i) => tile.set({ x: PAD + CAPTION + i * share, y, width: share - GAP, height: 110 }));
    evenTiles(tiles);
    this.card.add(label, ...tiles);
  }

  private addWays(changed: (field: keyof VabacusSettings) => void, top: number): void {
    const text = new Text();
    // The tiles show only names. Below them is the explanation of the chosen one.
    const explain = () => (text.words = partsOf(vabacus.fingering)[1]);
    const { tiles } = new Choice(
      'fingering',
      ['1', '2', '3', '4'],
      (tile, way) => (tile.words = partsOf(way)[0]),
      (field) => {
        explain();
        changed(field);
      },
    );
    const width = (this.inner + GAP) / tiles.length - GAP;
    tiles.forEach((tile, i) => tile.set({ x: PAD + i * (width + GAP), y: top, width, height: 110 }));
    evenTiles(tiles);
    const place = { x: PAD + 10, y: top + 134, width: this.inner - 20, height: HEIGHT - top - 134 - 50 };
    text.set({ name: 'way', flows: true, size: 44, color: color.ink, ...place });
    explain();
    this.card.add(...tiles, text);
  }
}

/** Returns the two bead colours of a style on a piece of wood, so that white and black beads can both be seen. */
function beadsOf(style: string): Node[] {
  const board = new Drawing();
  board.rect(0, 0, 184, 88, { fill: color.woodLight, radius: 24 });
  const beads = style.split('_').map((name, i) => {
    const box = new Box();
    const bead = new Image();
    bead.set({ skin: `common/bead-board-${name}` as Picture, width: 96, height: 44 });
    box.set({ centerX: i ? 24 : -24, centerY: i ? 16 : -28, width: 96, height: 44, mouseEnabled: false });
    box.add(bead);
    return box;
  });
  return [board.set({ width: 184, height: 88, centerX: 0, centerY: -5, mouseEnabled: false }), ...beads];
}
