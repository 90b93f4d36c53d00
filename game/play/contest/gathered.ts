/*
 * Draws the players as a grid of heads, centred below a title and scaled as large as a fixed area
 * allows. `show` can be called for each change of the list: the title is replaced every time, but
 * the heads are rebuilt only when the set of ids differs from the last one drawn.
 */
import { Box } from '../../../engine';
import { tokens } from '../../../art/tokens';
import type { StudentRankRow } from '../../../protocol/contest/events';
import { popIn, Text, type Words } from '../../ui';
import { Avatar, nameIn } from './player';

const WIDTH = 1120;
const HEIGHT = 800;
const TITLE = 150;
const HEAD = 150;
const CELL = { width: 190, height: 214 };
const BARE = { width: 168, height: 162 };
/** Most players whose names are shown. With more, names would be too small to read, but the ranking has them. */
const NAMED = 24;

/** Shows who is there, below a title, while nobody has points. */
export class Gathered extends Box {
  private readonly title = new Text();
  private readonly heads = new Box();
  private shown = '';

  constructor(private readonly ink: string = tokens.night.text) {
    super();
    this.title.set({ name: 'gatheredTitle', font: 'title', size: 110, color: ink, width: WIDTH, height: TITLE });
    this.title.set({ align: 'center', valign: 'middle' });
    this.add(this.title, this.heads);
    this.set({ name: 'gathered', width: WIDTH, height: HEIGHT, mouseEnabled: false });
  }

  show(rows: readonly (Pick<StudentRankRow, 'id' | 'avatar' | 'robot'> & { name: Words })[], title: Words): void {
    // Sorting makes the order of the rows irrelevant. A new name or avatar under a known id
    // doesn't rebuild the heads either.
    const key = rows
      .map(({ id }) => id)
      .sort()
      .join();
    this.title.words = title;
    if (key === this.shown) return;
    this.shown = key;
    const { heads } = this;
    heads.destroyChildren();
    const isNamed = rows.length <= NAMED;
    const { width, height } = isNamed ? CELL : BARE;
    const free = HEIGHT - TITLE - 40;
    // Chooses the number of columns that makes the heads largest.
    const fit = (columns: number) =>
      Math.min(1.5, WIDTH / (columns * width), free / (Math.ceil(rows.length / columns) * height));
    // On a tie the smaller number of columns stays. Ten named players get 5 columns: two lines
    // would allow 1.43, but the width limits the scale to 1120 / 950 = 1.18, while 4 columns give
    // 0.95 and 6 give 0.98.
    let columns = 1;
    for (let more = 2; more <= rows.length; more++) if (fit(more) > fit(columns)) columns = more;
    const scale = fit(columns);
    rows.forEach((row, i) => {
      const line = Math.floor(i / columns);
      const inLine = Math.min(columns, rows.length - line * columns);
      const player = new Box();
      const avatar = new Avatar(HEAD);
      avatar.show(row);
      player.add(avatar.set({ x: (width - HEAD) / 2 }));
      if (isNamed) {
        const name = new Text();
        const words = typeof row.name === 'string' ? nameIn(width - 8, row.name) : row.name;
        name.set({ words, font: 'title', size: 40, color: this.ink, align: 'center' });
        player.add(name.set({ x: 4, y: HEAD + 4, width: width - 8, height: 48, valign: 'middle' }));
      }
      // Centres each line on x = 0, a shorter last one too. Three heads in the last line of a
      // four-column grid stand at -285, -95 and 95.
      const x = ((i % columns) - inLine / 2) * width;
      heads.add(player.set({ x, y: line * height, width, height }));
      popIn(player, 30 * i);
    });
    const lines = Math.ceil(rows.length / columns);
    heads.set({ scale, x: WIDTH / 2, y: TITLE + 20 + (free - lines * height * scale) / 2 });
  }
}
