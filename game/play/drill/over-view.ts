import { Box, Drawing, Image, List, stage, View, type Node } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { writeResult } from '../../../protocol/writing';
import { thousandSeparator } from '../../kit/format';
import { SoundManager } from '../../kit/SoundManager';
import { dropIn, Ground, narrowScale, ResultCard, Text, Tile, type Round } from '../../ui';
import type { RoundQuestion } from '../calculation-round';
import { questionLine } from '../calculation-round/result/summary';
import { factsOf, isPassed, starsWon } from '../report/facts';
import type { DrillScene, DrillView } from './view';

const { color } = tokens;
/** Two questions share a row if neither has more characters than this. */
const SHORT = 14;
/** Most and fewest rows among which the list's height is divided. */
const VISIBLE = { most: 8, least: 5 };
const SHEET = 560;
const GAP = 32;
const PAD = 40;
const HEAD = 116;
const FOOT = 156;
const SEQ = 60;

interface Entry {
  /** Number of the question, counted from 1. */
  number: number;
  question: RoundQuestion;
  text: string;
}

/** Arranges the questions in rows: short ones in pairs, the others alone. */
export function rowsOf(questions: readonly RoundQuestion[]): Entry[][] {
  const rows: Entry[][] = [];
  const isShort = ({ text }: Entry) => text.replaceAll(' ', '').length <= SHORT;
  questions.forEach((question, i) => {
    const entry = { number: i + 1, question, text: questionLine(question) + writeResult(question, undefined, ' ') };
    const last = rows.at(-1);
    if (last?.length === 1 && isShort(last[0]!) && isShort(entry)) last.push(entry);
    else rows.push([entry]);
  });
  return rows;
}

/** Shows all questions of a drill with their answers, and which of them were wrong. */
export class CustomOverView extends View {
  private readonly scene = new Box();
  private readonly card = new Image().set({ skin: 'common/card-cream-on-night' });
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

  constructor(
    questions: readonly RoundQuestion[],
    round: Round,
    private readonly home: DrillView,
    { ground }: Pick<DrillScene, 'ground'>,
  ) {
    super();
    this.name = 'overView';
    const { scene, card, titleLabel, qLabelList, replayBtn, exitBtn } = this;
    const { qwrong } = round.result;
    this.isGood = isPassed(round.result);
    this.sheet = new ResultCard({
      title: qwrong ? '全部做完！' : '全对啦！',
      mascot: this.isGood ? 'cheer' : 'happy',
      stars: starsWon(round.result),
      facts: factsOf(round.result),
      buttons: [replayBtn],
    });
    titleLabel.set({ name: 'titleLabel', words: '题目·答案', font: 'title', size: 64, valign: 'middle' });
    qLabelList.set({ name: 'qLabelList', renderItem: (cell, i) => this.showRow(cell, rows[i]!) });
    const rows = rowsOf(questions);
    qLabelList.data = rows;
    replayBtn.on('click', this, this.leave, true);
    exitBtn.on('click', this, this.leave, false);
    this.comfort.set({ words: qwrong ? '再想一想，你一定行！' : '真棒！', font: 'title', size: 44, valign: 'middle' });
    this.comfort.color = color.inkSoft;
    scene.add(card, titleLabel, qLabelList, this.comfort, exitBtn, this.sheet);
    this.add(new Ground(ground), scene);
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
    const share = width / entries.length;
    cell.add(dots, ...entries.flatMap((entry, i) => this.entry(entry, i * share, share - 16, height - 8)));
  }

  /** Returns the nodes of a question: its number, the question with its answer, and the pupil's wrong answer. */
  private entry({ number, question, text }: Entry, x: number, width: number, height: number): Node[] {
    const isWrong = question.r === 'F';
    const typed = question.u ? thousandSeparator(question.u) : '?';
    const seat = new Drawing().circle(x + SEQ / 2, height / 2, SEQ / 2, {
      fill: isWrong ? color.wrongTint : color.rightTint,
    });
    const label = (words: string, props: object) =>
      new Text().set({ words, font: 'tvhand', height, valign: 'middle', mouseEnabled: false, ...props });
    const chip = isWrong ? Math.min(width * 0.34, 76 + typed.length * 24) : 0;
    const nodes: Node[] = [
      seat,
      label(String(number), { name: `seq${number}`, x, width: SEQ, size: 38, align: 'center' }),
      label(text, {
        name: `q${number}`,
        x: x + SEQ + 14,
        width: width - SEQ - 24 - chip,
        size: 46,
        flows: text.length > 40,
      }),
    ];
    if (!isWrong) return nodes;
    const mark = new Image().set({ skin: 'common/mark-wrong', width: 44, height: 44, y: height / 2 - 22 });
    mark.x = x + width - chip;
    const size = { x: x + width - chip + 52, width: chip - 52, size: 40, color: color.wrongText };
    return [...nodes, mark, label(typed, { name: `typed${number}`, ...size })];
  }

  private lay(): void {
    if (!this.parent) return;
    const { scene, card, titleLabel, qLabelList, sheet, exitBtn } = this;
    const scale = narrowScale();
    const [width, height] = [stage.width / scale, stage.height / scale];
    const both = Math.min(width - 80, 2100);
    const left = (width - both) / 2;
    const [top, bottom] = [52, height - 50];
    const list = left + SHEET + GAP;
    const wide = both - SHEET - GAP;
    scene.set({ scale, width, height });
    const tall = Math.min(bottom - 250, 850);
    sheet.set({ x: left, y: 250 + (bottom - 250 - tall) / 2, width: SHEET, height: tall });
    card.set({ x: list, y: top, width: wide, height: bottom - top });
    titleLabel.set({ x: list + PAD + 16, y: top + 20, width: wide - 2 * PAD, height: HEAD - 24 });
    const room = bottom - top - HEAD - FOOT;
    qLabelList.set({ x: list + PAD, y: top + HEAD, width: wide - 2 * PAD, height: room });
    const rows = Math.max(VISIBLE.least, Math.min(VISIBLE.most, qLabelList.data.length));
    qLabelList.render = { type: 'Box', props: { width: wide - 2 * PAD - 24, height: Math.floor(room / rows) } };
    exitBtn.set({ x: list + wide - PAD - 340, y: bottom - FOOT + 18, width: 340, height: 112 });
    this.comfort.set({ x: list + PAD + 16, y: exitBtn.y, width: wide - 340 - 3 * PAD, height: 104 });
  }
}
