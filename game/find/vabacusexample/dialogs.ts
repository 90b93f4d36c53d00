import { Box, build, Input, Panel } from '../../../engine';
import type { CatalogEntry } from '../../../protocol/records';
import { bindKeys, keyGrid, replyField, type KeyName } from '../../abacus/keypad';
import { replaceTextAll } from '../../kit/fit';
import { playKey } from '../../abacus/sounds';
import { courses } from '../../play/courses/courses';
import { CardButton } from '../../play/settings-screen/cards';
import { short } from '../../play/settings-screen/terms';
import { DIALOG_TOP, rodsFor, SlideUp, type Example } from '../../play/worked-examples';
import { evenTiles, shake, Text, Tile } from '../../ui';
import { FromulaSummary, type SummaryRow } from './summary';

const WIDTH = 1640;
const HEIGHT = 960;
const GAP = 18;
const PAD = 56;
const CARDS = { columns: 4, high: 160 };

type Closed = () => void;

/** Arranges tiles in rows. */
function inRows(tiles: readonly Tile[], place: { x?: number; y?: number; width: number }, columns: number, high = 104) {
  const { x = 0, y = 0 } = place;
  const width = (place.width - (columns - 1) * GAP) / columns;
  tiles.forEach((tile, i) =>
    tile.set({
      x: x + (i % columns) * (width + GAP),
      y: y + Math.floor(i / columns) * (high + GAP),
      width,
      height: high,
    }),
  );
  evenTiles(tiles);
}

/** Returns a panel with rows of tiles that scrolls if it is higher than the dialog. */
function scrolling(tiles: readonly Tile[], top: number, columns: number): Panel {
  const panel = new Panel();
  panel.set({ name: 'choices', x: PAD - 10, y: top, width: WIDTH - 2 * PAD + 20, height: HEIGHT - top - 40 });
  inRows(tiles, { x: 10, width: WIDTH - 2 * PAD }, columns);
  panel.add(...tiles);
  return panel;
}

/** Whether the abacus has enough rods for questions like this example. */
export const fits = (example: string): boolean => {
  try {
    // The commas only group the digits.
    return rodsFor(example.replaceAll(',', '')) > 0;
  } catch {
    return false;
  }
};

/** Chooses a course, one of its levels, and a question type. */
export class LevelDialog extends SlideUp {
  private readonly books: readonly Tile[];
  private levels: readonly Tile[] = [];
  private types: CardButton[] = [];
  private from = '';
  private catalog: readonly CatalogEntry[] = [];

  constructor(
    private levelId: number,
    /** Loads another course and shows it. */
    open: (from: string) => unknown,
    private readonly chosen: (from: string, levelId: number, type: string) => void,
    closed: Closed,
  ) {
    super('levelDialog', '选级别', WIDTH, HEIGHT, closed);
    this.books = courses.map(({ id, name }) => {
      const tile = new Tile({ name: id, words: name, size: 46 });
      tile.on('click', this, () => id !== this.from && open(id));
      return tile;
    });
    // Beside the dialog's name. The last place belongs to the close button.
    inRows(this.books, { x: 600, y: 32, width: WIDTH - 600 - PAD - 96 - 2 * GAP }, this.books.length, 96);
    this.card.add(...this.books);
  }

  show(from: string, catalog: readonly CatalogEntry[]): void {
    this.from = from;
    this.catalog = catalog;
    for (const tile of this.books) tile.look = tile.name === from ? 'chosen' : 'paper';
    for (const tile of this.levels) tile.destroy();
    this.levels = catalog.map((_, i) => {
      const tile = new Tile({ name: `levelId_${i + 1}`, words: { text: '【-x1-】级', values: [i + 1] }, size: 46 });
      tile.on('click', this, this.onClickLevelId, i + 1);
      return tile;
    });
    inRows(this.levels, { x: PAD, y: DIALOG_TOP, width: this.inner }, Math.ceil(catalog.length / 2));
    this.card.add(...this.levels);
    this.onClickLevelId(Math.min(this.levelId, catalog.length));
  }

  private onClickLevelId(levelId: number): void {
    this.levelId = levelId;
    this.levels.forEach((tile, i) => (tile.look = i + 1 === levelId ? 'chosen' : 'paper'));
    for (const tile of this.types) tile.destroy();
    const types = this.catalog[levelId - 1]!.types?.filter(({ example }) => fits(example)) ?? [];
    this.types = types.map(({ type, name, example }) => {
      const card = new CardButton({ name: type.split('-').at(-1)!, label: name, example: short(example) });
      card.on('click', this, () => this.chosen(this.from, this.levelId, card.name));
      return card;
    });
    const width = (this.inner - (CARDS.columns - 1) * GAP) / CARDS.columns;
    const isFull = this.types.some((card) => card.isLongerThan(width - 32));
    this.types.forEach((card, i) => {
      const [column, row] = [i % CARDS.columns, Math.floor(i / CARDS.columns)];
      card.lay(PAD + column * (width + GAP), DIALOG_TOP + 254 + row * (CARDS.high + GAP), width, CARDS.high, isFull);
    });
    this.card.add(...this.types);
  }
}

export class FormulaDialog extends SlideUp {
  constructor(catalog: readonly CatalogEntry[], chosen: (types: string) => void, closed: Closed) {
    super('formulaDialog', '选口诀', WIDTH, HEIGHT, closed);
    const tiles = catalog.map(({ id, name = '' }, i) => {
      const tile = new Tile({ name: `formula_${i + 1}`, words: name, size: 42 });
      tile.on('click', this, () => chosen(id.slice(id.indexOf('-') + 1)));
      return tile;
    });
    this.card.add(scrolling(tiles, DIALOG_TOP, 5));
  }
}

/** The table of all bead rules, with calculations for each of them. */
export class SummaryDialog extends SlideUp {
  private readonly tabs: readonly Tile[];
  private rows?: Panel;

  constructor(
    private readonly chosen: (rows: readonly SummaryRow[]) => void,
    closed: Closed,
  ) {
    super('formulaSummaryDialog', '口诀表', WIDTH, HEIGHT, closed);
    this.tabs = Object.keys(FromulaSummary).map((key, i) => {
      const tile = new Tile({ name: `summary_${i + 1}`, words: key, size: 42 });
      tile.on('click', this, this.showRows, key);
      return tile;
    });
    inRows(this.tabs, { x: PAD, y: DIALOG_TOP, width: this.inner }, 4);
    this.card.add(...this.tabs);
    this.showRows(Object.keys(FromulaSummary)[0]!);
  }

  private showRows(key: string): void {
    this.tabs.forEach((tile, i) => (tile.look = Object.keys(FromulaSummary)[i] === key ? 'chosen' : 'paper'));
    this.rows?.destroy();
    const rows = FromulaSummary[key]!;
    const tiles = rows.map((row) => {
      const tile = new Tile({ name: row.f, words: row.f, size: 48 });
      tile.on('click', this, () => this.chosen([row]));
      return tile;
    });
    const all = new Tile({ name: 'allRows', words: '全部播放', icon: 'play', look: 'gold', size: 48 });
    all.on('click', this, () => this.chosen(rows));
    this.rows = scrolling([...tiles, all], DIALOG_TOP + 290, 3);
    this.card.add(this.rows);
  }
}

const MOST = 40;

/** Lets the pupil type a calculation. */
export class CustomDialog extends SlideUp {
  private readonly reply: Input;
  private readonly note = new Text();
  private q = '';

  constructor(
    private readonly chosen: (example: Example) => void,
    closed: Closed,
  ) {
    super('customDialog', '自己出题', 1240, HEIGHT, closed);
    const keys = new Box();
    keys.set({ name: 'keys', x: 0, y: 0, mouseThrough: true });
    const rows = ['1 2 3 + clear', '4 5 6 - del', '7 8 9 × ok', '0 0 0 ÷ ok'];
    for (const key of keyGrid({ rows, x: 268, y: 372, size: 128, pitch: 144, theme: 'paper' })) keys.add(build(key));
    this.reply = build(replyField({ x: PAD, y: DIALOG_TOP, width: this.inner, height: 130 }, 84, 'paper')) as Input;
    this.reply.set({ name: 'reply', prompt: '12+34-5' });
    this.note.set({ name: 'note', size: 36, x: PAD, y: 294, width: this.inner, height: 64, align: 'center' });
    this.note.valign = 'middle';
    replaceTextAll(keys);
    this.card.add(this.reply, this.note, keys);
    bindKeys(keys, this, this.press);
  }

  private press(key: KeyName | '+' | '-' | '×' | '÷'): void {
    playKey();
    if (key === 'ok') return this.check();
    if (key === 'clear') this.q = '';
    else if (key === 'del') this.q = this.q.slice(0, -1);
    else if (/\d/.test(key)) this.q = (this.q + key).replace(/(^|\D)0+(?=\d)/, '$1').slice(0, MOST);
    // Replaces the last sign, because there can only be one between two numbers.
    else this.q = this.q && this.q.length < MOST ? this.q.replace(/\D$/, '') + key : this.q;
    this.note.words = '';
    this.reply.text = this.q;
    this.reply.fontSize = Math.min(84, ((this.inner - 80) / Math.max(1, this.q.length)) * 1.6);
  }

  private check(): void {
    const q = this.q.replace(/\D$/, '');
    if (!q) return;
    try {
      rodsFor(q);
    } catch (error) {
      this.note.words = (error as Error).message;
      shake(this.reply);
      return;
    }
    this.chosen({ q, a: '' });
  }
}
