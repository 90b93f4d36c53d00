import { Label, type Node } from '../../../../engine';
import { tokens } from '../../../../art/tokens';
import { t } from '../../../kit/fit';
import { getQuesData } from '../questions';
import { CellGrid, longestOf, tablePlan, tableTexts } from '../table';
import type { Answered } from './summary';

const CAPTION = 84;
const ROW = 80;
/** A headings' row, and the sums with their solutions. */
const MORE_ROWS = 3;

interface WrongTable {
  number: number;
  count: number;
  terms: Map<string, string>;
  sums: Map<string, string>;
  typed: Map<string, string>;
}

/** What the pupil typed, by cell. */
function readCells(text = ''): Map<string, string> {
  try {
    return new Map(Object.entries(JSON.parse(text) as Record<string, string>));
  } catch {
    return new Map();
  }
}

/** The tables of a round that hold a mistake, with what was typed and what was right. */
export class WrongTables {
  private readonly tables: readonly WrongTable[];
  private readonly longest: string;

  constructor(wrong: readonly Answered[]) {
    this.tables = wrong.map(({ index, questions }) => {
      const columns = getQuesData(questions);
      return {
        number: index + 1,
        count: columns[0]!.length,
        typed: readCells(questions[0]!.u),
        ...tableTexts(columns),
      };
    });
    this.longest = longestOf(
      this.tables.flatMap(({ terms, sums, typed }) => [...terms.values(), ...sums.values(), ...typed.values()]),
    );
  }

  heightOf(index: number): number {
    return CAPTION + (this.tables[index]!.count + MORE_ROWS) * ROW + 20;
  }

  show(cell: Node, index: number, width: number): void {
    const { number, count, terms, sums, typed } = this.tables[index]!;
    cell.destroyChildren();
    const caption = new Label();
    caption.set({
      text: t('第【-x1-】题', { customize: [number], returnSelfIfCN: 'always' }),
      font: 'title',
      fontSize: 44,
      color: tokens.color.inkSoft,
      x: 16,
      height: CAPTION,
      valign: 'middle',
    });
    const grid = new CellGrid(tablePlan(count, t, true), {
      theme: 'paper',
      framed: true,
      rowHeight: ROW,
      fontSize: 46,
    });
    grid.set({ y: CAPTION, mouseEnabled: false });
    grid.write(terms);
    for (const [name, sum] of sums) {
      const answer = grid.cell(name)!;
      answer.text = typed.get(name) ?? '';
      answer.state = answer.text === sum ? 'right' : 'wrong';
      grid.cell(`${name}_a`)!.text = sum;
    }
    grid.layout(width, Infinity, this.longest);
    cell.add(caption, grid);
  }
}
