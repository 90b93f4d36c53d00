import { Box, Drawing, Image, List, measureText, stage, View, type Node } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { writeResult } from '../../../protocol/writing';
import { thousandSeparator } from '../../kit/format';
import { SoundManager } from '../../kit/SoundManager';
import { dropIn, EndGround, narrowScale, ResultCard, Text, Tile, type Round } from '../../ui';
import type { RoundQuestion } from '../calculation-round';
import { questionLine } from '../calculation-round/result/summary';
import { factsOf, isPassed, starsWon } from '../report/facts';
import type { DrillScene, DrillView } from './view';

const { color, type } = tokens;
/** Two questions share a row if neither has more characters than this. */
const SHORT = 14;
/** Most and fewest rows among which the list's height is divided. `long`: most rows if questions take two lines. */
const VISIBLE = { most: 8, long: 5, least: 4 };
const SHEET = 560;
const GAP = 32;
const PAD = 40;
/** Height above the card with the list. The hero sits on the card, and the title is on a tab. */
const HEAD = 196;
const TAB = { x: 64, height: 108, pad: 48 };
const FOOT = 144;
/** Questions with more characters than this take two lines. */
const LONG = 40;
/** Largest font size in a row, and the row's height as a multiple of the font size. */
const FONT = { most: 96, row: 1.55, twoLines: 2.8 };
/** Sizes in a row, as multiples of the font size. */
const PART = { seat: 1.2, gap: 0.4, mark: 0.9, typed: 0.86 };
/** Smallest circle in which the number of a question can be read. The number has this share of its size. */
const SEAT = { least: 62, number: 0.6 };

interface Entry {
  /** Number of the question, counted from 1. */
  number: number;
  text: string;
  /** The question with only its first two terms. */
  short: string;
  /** The pupil's wrong answer, otherwise ''. */
  typed: string;
  /** Whether another question can be beside this one. */
  isHalf: boolean;
}

const isLong = ({ text }: Entry) => text.length > LONG;

/** Returns the greatest widths of the questions and of the wrong answers, as multiples of the font size. */
function widest(entries: readonly Entry[]) {
  const widthOf = (text: string) => measureText(text, { font: 'tvhand', fontSize: 100 }).width / 100;
  // The first of two lines may end early.
  const text = entries.map((entry) => widthOf(entry.text) * (isLong(entry) ? 0.56 : 1));
  const typed = Math.max(0, ...entries.map((entry) => widthOf(entry.typed)));
  return { text: Math.max(0, ...text), wrong: typed && PART.mark + PART.typed * typed };
}

/** Arranges the questions in rows. If there are too many, short ones share a row. */
export function rowsOf(questions: readonly RoundQuestion[]): Entry[][] {
  const rows: Entry[][] = [];
  questions.forEach((question, i) => {
    const result = writeResult(question, undefined, ' ');
    const [text, short] = [undefined, 0].map((most) => questionLine(question, most) + result) as [string, string];
    const isHalf = questions.length > VISIBLE.most && text.replaceAll(' ', '').length <= SHORT;
    const typed = question.r === 'F' ? (question.u ? thousandSeparator(question.u) : '?') : '';
    const entry = { number: i + 1, text, short, typed, isHalf };
    const last = rows.at(-1);
    if (isHalf && last?.length === 1 && last[0]!.isHalf) last.push(entry);
    else rows.push([entry]);
  });
  return rows;
}

/** Shows all questions of a drill with their answers, and which of them were wrong. */
export class CustomOverView extends View {
  private readonly scene = new Box();
  private readonly card = new Image().set({ skin: 'common/card' });
  private readonly tab = new Drawing();
  private readonly rider = new Image();
  private readonly titleLabel = new Text();
  private readonly qLabelList = new List();
  private readonly replayBtn = new Tile({
    name: 'replayBtn',
    words: '再玩一次',
    icon: 'replay',
    look: 'gold',
    size: 54,
  });
  private readonly exitBtn = new Tile({ name: 'exitBtn', words: '设置', icon: 'set', size: 50 });
  private readonly comfort = new Text();
  private readonly sheet: ResultCard;
  private readonly isGood: boolean;
  /** The questions as they are shown, and their widths in rows with one question and in rows with two. */
  private rows: readonly Entry[][] = [];
  private whole = widest([]);
  private half = widest([]);
  /** Font size of all questions. */
  private size = 0;

  constructor(
    private readonly questions: readonly RoundQuestion[],
    round: Round,
    private readonly home: DrillView,
    { friend }: Pick<DrillScene, 'friend'>,
  ) {
    super();
    this.name = 'overView';
    const { scene, card, rider, tab, titleLabel, qLabelList, replayBtn, exitBtn } = this;
    const { qwrong } = round.result;
    const stars = starsWon(round.result);
    this.isGood = isPassed(round.result);
    this.sheet = new ResultCard({
      title: qwrong ? '全部做完！' : '全对啦！',
      mascot: this.isGood ? 'cheer' : 'happy',
      stars,
      facts: factsOf(round.result),
      buttons: [replayBtn],
    });
    titleLabel.set({ name: 'titleLabel', words: '题目·答案', font: 'title', size: 64, valign: 'middle' });
    qLabelList.set({ name: 'qLabelList', renderItem: (cell, i) => this.showRow(cell, this.rows[i]!) });
    qLabelList.data = rowsOf(questions);
    replayBtn.on('click', this, this.leave, true);
    exitBtn.on('click', this, this.leave, false);
    this.comfort.set({
      words: this.isGood ? '真棒！' : '再想一想，你一定行！',
      font: 'title',
      size: 44,
      valign: 'middle',
    });
    this.comfort.color = color.inkSoft;
    rider.set({ skin: friend, anchorX: 0.5, anchorY: 1, mouseEnabled: false });
    // The sheet is behind the list, so that its paper snippets don't fall over the numbers.
    scene.add(this.sheet, rider, card, tab, titleLabel, qLabelList, this.comfort, exitBtn);
    this.add(new EndGround(this.isGood || stars ? 'bg/sums-won' : 'bg/round-lost'), scene);
    this.on('resize', this, this.lay);
    this.on('added', this, this.open);
  }

  private open(): void {
    this.lay();
    dropIn(this.scene);
    this.sheet.celebrate();
    if (this.isGood) SoundManager.playSound('common/win');
  }

  override onBack(): void {
    this.leave(false);
  }

  private leave(isReplay: boolean): void {
    this.destroy();
    this.home.comeBack(isReplay);
  }

  private showRow(cell: Node, entries: readonly Entry[]): void {
    const { width, height } = cell;
    cell.destroyChildren();
    const dots = new Drawing();
    for (let x = 6; x < width; x += 22) dots.circle(x, height - 4, 3, { fill: color.paperEdge });
    cell.add(dots, ...entries.flatMap((entry, i) => this.entry(entry, (i * width) / 2, height - 8)));
  }

  /** Returns the nodes of a question: its number, the question with its answer, and the pupil's wrong answer. */
  private entry(entry: Entry, x: number, height: number): Node[] {
    const { size } = this;
    const { number, text, typed, isHalf } = entry;
    const wide = (isHalf ? this.half : this.whole).text * size;
    const [seat, gap, mark] = [Math.max(SEAT.least, PART.seat * size), PART.gap * size, PART.mark * size];
    const label = (name: string, words: string, props: object) =>
      new Text().set({ name, words, font: 'tvhand', height, valign: 'middle', mouseEnabled: false, ...props });
    const nodes: Node[] = [
      new Drawing().circle(x + seat / 2, height / 2, seat / 2, { fill: typed ? color.wrongTint : color.rightTint }),
      label(`seq${number}`, String(number), { x, width: seat, size: SEAT.number * seat, align: 'center' }),
      label(`q${number}`, text, { x: x + seat + gap, size, ...(isLong(entry) && { width: wide, flows: true }) }),
    ];
    if (!typed) return nodes;
    const wrong = x + seat + wide + 2 * gap;
    return [
      ...nodes,
      new Image().set({ skin: 'common/mark-wrong', width: mark, height: mark, x: wrong, y: (height - mark) / 2 }),
      label(`typed${number}`, typed, { x: wrong + mark + gap / 2, size: PART.typed * size, color: color.wrongText }),
    ];
  }

  /** Chooses what is shown in a list of this size, as large as possible. Returns the size of a row. */
  private fit(rows: readonly Entry[][], list: { width: number; height: number }) {
    const entries = rows.flat();
    const hasLong = entries.some(isLong);
    const most = hasLong ? VISIBLE.long : VISIBLE.most;
    const visible = Math.max(VISIBLE.least, Math.min(most, rows.length));
    const row = { width: list.width - 24, height: Math.floor(list.height / visible) };
    this.rows = rows;
    this.whole = widest(entries.filter(({ isHalf }) => !isHalf));
    this.half = widest(entries.filter(({ isHalf }) => isHalf));
    const sizes = [this.whole, this.half].map(
      ({ text, wrong }, i) => row.width / (i + 1) / (PART.seat + text + wrong + 4 * PART.gap),
    );
    this.size = Math.floor(Math.min(FONT.most, row.height / (hasLong ? FONT.twoLines : FONT.row), ...sizes));
    return row;
  }

  private lay(): void {
    if (!this.parent) return;
    const { scene, card, rider, tab, titleLabel, qLabelList, sheet, exitBtn, comfort } = this;
    const scale = narrowScale();
    const [width, height] = [stage.width / scale, stage.height / scale];
    const both = Math.min(width - 80, 2100);
    const left = (width - both) / 2;
    const bottom = height - 50;
    const list = left + SHEET + GAP;
    const wide = both - SHEET - GAP;
    scene.set({ scale, width, height });
    const tall = Math.min(bottom - 250, 850);
    sheet.set({ x: left, y: 250 + (bottom - 250 - tall) / 2, width: SHEET, height: tall });
    card.set({ x: list, y: HEAD, width: wide, height: bottom - HEAD });
    rider.set({ scale: (HEAD - 4) / rider.height, x: list + wide - 190, y: HEAD + 14 });
    titleLabel.set({ x: list + TAB.x + TAB.pad, y: HEAD - TAB.height + 14, height: TAB.height - 14 });
    tab.clear().rect(list + TAB.x, HEAD - TAB.height, titleLabel.textWidth + 2 * TAB.pad, TAB.height + 40, {
      fill: color.white,
      radius: 44,
    });
    const room = { width: wide - 2 * PAD, height: bottom - HEAD - PAD - FOOT };
    qLabelList.set({ x: list + PAD, y: HEAD + PAD, ...room });
    const rows = rowsOf(this.questions);
    let row = this.fit(rows, room);
    if (this.size * scale < type.minimum) {
      const short = rows.map((entries) => entries.map((entry) => ({ ...entry, text: entry.short })));
      row = this.fit(short, room);
    }
    qLabelList.render = { type: 'Box', props: row };
    exitBtn.set({ x: list + wide - PAD - 340, y: bottom - FOOT + 10, width: 340, height: 112 });
    comfort.set({ x: list + PAD + 16, y: exitBtn.y, width: wide - 340 - 3 * PAD, height: 104 });
  }
}
