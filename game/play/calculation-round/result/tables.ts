/*
 * Draws the wrongly answered tables of a round as rows of a list. The constructor prepares a plan
 * and the typed answers for each table, and `heightOf` and `show` then look them up by the row's
 * index. Both methods use the same caption and row heights, so a change to one must reach the
 * other.
 */
import { Label, type Node } from '../../../../engine';
import { tokens } from '../../../../art/tokens';
import { isSame } from '../../../../protocol/marking';
import { t } from '../../../kit/fit';
import { getQuesData } from '../questions';
import { CellGrid, sumPlan, type TablePlan } from '../../grids';
import type { Answered } from './summary';

const CAPTION = 84;
const ROW = 80;

interface WrongTable {
  number: number;
  plan: TablePlan;
  typed: Map<string, string>;
}

/** Reads the pupil's answers by the names of their cells. */
function readCells(text = ''): Map<string, string> {
  // A table without an answer passes an empty text, which isn't valid JSON. It ends in the catch
  // and gets an empty map, so its cells stay blank.
  try {
    return new Map(Object.entries(JSON.parse(text) as Record<string, string>));
  } catch {
    return new Map();
  }
}

/** Shows the tables of a round that contain a mistake, with the typed and the right answers. */
export class WrongTables {
  private readonly tables: readonly WrongTable[];

  constructor(wrong: readonly Answered[]) {
    // The first question of a group holds the typed answers of the whole table, as JSON with cell
    // names as keys.
    this.tables = wrong.map(({ index, questions }) => ({
      number: index + 1,
      plan: sumPlan(getQuesData(questions), t, true),
      typed: readCells(questions[0]!.u),
    }));
  }

  heightOf(index: number): number {
    // A plan with 5 rows needs 84 + 5 × 80 + 20 = 504, where the last 20 are a gap below the grid.
    return CAPTION + this.tables[index]!.plan.rows.length * ROW + 20;
  }

  show(cell: Node, index: number, width: number): void {
    const { number, plan, typed } = this.tables[index]!;
    // The cell may already show another table, whose caption and grid would otherwise remain
    // underneath.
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
    const grid = new CellGrid(plan.rows, {
      theme: 'paper',
      framed: true,
      rowHeight: ROW,
      fontSize: 46,
    });
    grid.set({ y: CAPTION, mouseEnabled: false });
    for (const [name, sum] of plan.answers) {
      const answer = grid.cell(name)!;
      answer.text = typed.get(name) ?? '';
      // Typed numbers may contain separators, so "1,234" is compared as "1234". The cell still
      // shows it as typed.
      answer.state = isSame(sum, answer.text.replaceAll(',', '')) ? 'right' : 'wrong';
    }
    grid.layout(width, Infinity);
    cell.add(caption, grid);
  }
}
