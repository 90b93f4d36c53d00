import { Box, Drawing, Image, type Picture } from '../../../engine';
import { tokens } from '../../../art/tokens';
import type { Fingering } from '../../abacus/fingering';
import { beadPairs, paces, vabacus, type VabacusSettings } from '../../abacus/vabacus';
import { t } from '../../kit/fit';
import { evenTiles, sayAbove, Text, Tile } from '../../ui';
import { DIALOG_TOP, PAD, SlideUp } from './slide-up';

const { color } = tokens;
const HEIGHT = 940;
const GAP = 18;
/** Heights of a caption, of the tiles with a piece of the abacus, and of all others. */
const [CAPTION, HIGH, LOW] = [56, 196, 110];
/** Piece of an abacus with four rods: its size, and its beads. */
const PIECE = { width: 264, height: 168, pitch: 62, bead: [53, 24], beam: 40 } as const;
/** Number shown on the piece, so that beads are at rest and at the beam. */
const SHOWN = [2, 7, 1, 5];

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
    const styles = new Choice('style', beadPairs, (tile, style) => tile.add(pieceOf(style)), changed);
    const pace = new Choice('speed', paces, (tile, speed) => (tile.words = speeds[speed]), changed);
    const order = new Choice('multiply', ['high', 'low'], (tile, start) => (tile.words = starts[start]), changed);
    const { inner } = this;
    const second = DIALOG_TOP + CAPTION + HIGH + 10;
    const wide = inner * 0.6;
    this.addRow('算盘样式', styles.tiles, { x: PAD, y: DIALOG_TOP - 10, width: inner }, HIGH);
    this.addRow('拨珠速度:', pace.tiles, { x: PAD, y: second, width: wide });
    this.addRow('乘算:', order.tiles, { x: PAD + wide + 2 * GAP, y: second, width: inner - wide - 2 * GAP });
    this.addWays(changed, second + CAPTION + LOW + 34);
  }

  /** Adds tiles side by side, with their caption above them. */
  private addRow(
    words: string,
    tiles: readonly Tile[],
    { x, y, width }: { x: number; y: number; width: number },
    height = LOW,
  ) {
    const label = new Text();
    label.set({
      words: sayAbove(words),
      font: 'title',
      size: 42,
      x: x + 6,
      y,
      width,
      height: CAPTION,
      valign: 'middle',
    });
    const share = (width + GAP) / tiles.length;
    tiles.forEach((tile, i) => tile.set({ x: x + i * share, y: y + CAPTION, width: share - GAP, height }));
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
    tiles.forEach((tile, i) => tile.set({ x: PAD + i * (width + GAP), y: top, width, height: LOW }));
    evenTiles(tiles);
    const place = { x: PAD + 10, y: top + 128, width: this.inner - 20, height: HEIGHT - top - 128 - 44 };
    text.set({ name: 'way', flows: true, size: 44, color: color.ink, ...place });
    explain();
    this.card.add(...tiles, text);
  }
}

/** Returns a piece of the abacus in this style, on wood, so that both white and black beads can be seen. */
function pieceOf(style: string): Box {
  const { width, height, pitch, beam } = PIECE;
  const [wide, high] = PIECE.bead;
  const [marked, other] = style.split('_');
  const piece = new Box();
  const board = new Drawing();
  board.rect(0, 0, width, height, { fill: color.woodLight, radius: 20 });
  piece.add(board);
  SHOWN.forEach((digit, rod) => {
    const x = (width - (SHOWN.length - 1) * pitch) / 2 + rod * pitch;
    board.rect(x - 3, 0, 6, height, { fill: color.woodEdge });
    const add = (y: number, name: string | undefined) =>
      piece.add(
        new Image().set({
          skin: `common/bead-board-${name}` as Picture,
          x: x - wide / 2,
          y,
          width: wide,
          height: high,
        }),
      );
    add(digit < 5 ? 2 : beam - high, other);
    for (let line = 0; line < 4; line++)
      add(
        line < digit % 5 ? beam + 10 + line * high : height - (4 - line) * high - 2,
        line || rod !== 1 ? other : marked,
      );
  });
  board.rect(0, beam, width, 10, { fill: color.woodEdge });
  return piece.set({ width, height, centerX: 0, centerY: -5, mouseEnabled: false });
}
