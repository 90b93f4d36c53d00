import { Drawing, Label, NumberLabel, stage, stopTweens, type Node } from '../../../engine';
import { tokens } from '../../../art/tokens';
import type { Question } from '../../../protocol/records';
import { randomArray } from '../../kit/format';
import { ownPage } from '../../kit/page';
import { drops } from '../../kit/results';
import { SApi } from '../../kit/SApi';
import { SoundManager } from '../../kit/SoundManager';
import { ScrollWindow } from '../../question/scroll-window';
import { RoundButton } from '../../ui/buttons';
import { keepSums, sumsRecord, type Asked, type Request } from '../record';
import { creatAns } from './answers';
import { NumberedRound, type NumberedSettings, type Timing } from './round';

const { color } = tokens;
const LONGEST_LINE = 27;
/** A column with more terms than this moves up its panel. */
const MOST_TERMS = 14;
/** Pixels a second. */
const PACE = 120;
const COLUMN = { least: 300, top: 170, bottom: 40, side: 50 };
/** Columns of longer terms are written smaller. */
const sizeOf = (longest: number) => Math.max(36, 70 - 2 * longest);
/** Sent as it always was, whatever the round. */
const FIXED_TOTAL = 14;

const signs = (q: string) => q.replaceAll('*', '×').replaceAll('/', '÷');
/** "12,-5,7" is read "12-5+7", "5,*12" is "5×12". */
export const replaceQue = (q: string): string =>
  signs(
    q
      .split(',')
      .map((term, i) => (i && /^[\d.]/.test(term) ? `+${term}` : term))
      .join(''),
  );

/** As many questions as were asked for; a short list comes again in another order. */
export function fillUp(list: readonly Question[], request: Request): Asked[] {
  if (!list.length) throw new Error('没有题目，请换一种设置');
  const isLevel = Boolean(request.from?.includes('level')) && !request.type;
  const count = isLevel ? list.length : Number(request.qcount) || list.length;
  const questions = list.map((question) => ({ ...question }));
  if (questions.length >= count) return questions.slice(0, count);
  randomArray(questions);
  for (let i = 0; questions.length < count; i++) questions.push({ ...questions[i]! });
  randomArray(questions);
  return questions;
}

/** A round of the pupil's own calculations, on one line or in a column. */
export class SumRound extends NumberedRound<Asked> {
  protected readonly timing: Timing = {
    right: 10,
    wrong: 10,
    sealRight: 910,
    sealWrong: 910,
    nextRight: 1410,
    nextWrong: 2410,
    end: 1410,
    card: 1400,
  };
  protected readonly volume = 0.5;
  /** A line with more signs than this moves through its board. */
  protected readonly longestLine: number = LONGEST_LINE;
  private text = '';
  private begun = 0;
  private readonly panel = new Drawing();
  private readonly window = new ScrollWindow();
  private readonly line = new NumberLabel();
  private readonly terms = new Label();
  /** Under the last term of a column. */
  private readonly rule = new Drawing();
  private readonly replay = new RoundButton({ name: 'replay', icon: 'replay', visible: false });

  constructor(
    settings: NumberedSettings,
    private readonly request: Request,
    protected isColumn: boolean,
  ) {
    super(settings, settings.hasKeypad);
    if (settings.showsTerms) this.isColumn = false;
    this.keypad?.keyboardBtnAgainNode.on('click', this, this.scroll);
    this.line.color = color.ink;
    this.terms.set({ name: 'terms', font: 'tvhand', color: color.ink, align: 'right' });
    this.panel.mouseEnabled = this.terms.mouseEnabled = this.line.mouseEnabled = false;
    this.replay.on('click', this, this.scroll);
    this.terms.add(this.rule);
    this.window.add(this.terms, this.line);
    this.add(this.panel, this.window, this.replay);
  }

  protected async load(): Promise<Asked[]> {
    this.begun = this.now();
    const request = this.request as Parameters<typeof SApi.questionsReply>[0];
    return fillUp((await SApi.questionsReply(request)).questions ?? [], this.request);
  }

  protected choices({ a }: Asked): readonly string[] {
    return creatAns(a);
  }

  protected ask(question: Asked): readonly string[] {
    const { q } = question;
    const answers = this.choices(question);
    this.options.forEach((option, i) => (option.words = answers[i]!));
    this.text = this.isColumn ? signs(q).replaceAll(',', '\n') : `${replaceQue(q)}=`;
    this.write();
    if (this.keypad) this.keypad.keyboardBtnAgainNode.disabled = !this.isLong;
    return answers;
  }

  /** The whole sum with its result, or only the result where that would be too long. */
  protected solve({ q, a }: Asked): void {
    const whole = `${replaceQue(q)}=${a}`;
    const isLong = this.isColumn ? q.split(',').length >= MOST_TERMS : whole.length > this.longestLine;
    this.text = isLong ? a : this.isColumn ? `${signs(q).replaceAll(',', '\n')}\n=${a}` : whole;
    this.write();
  }

  /** Passes through its frame. */
  private get isLong(): boolean {
    const { text, isColumn, longestLine } = this;
    return isColumn ? text.replace(/\n=.*/, '').split('\n').length > MOST_TERMS : text.length > longestLine;
  }

  /** A long column has to come in whole, once. */
  protected override get isComing(): boolean {
    const { terms, window, replay, isColumn, isLong } = this;
    return isColumn && isLong && !replay.visible && terms.y + terms.textHeight > window.height;
  }

  protected override termsOf({ q }: Asked): readonly string[] {
    return signs(q).split(',');
  }

  protected override get hasBoard(): boolean {
    return super.hasBoard && !this.settings.showsTerms;
  }

  protected answerOf({ a }: Asked): string {
    return a;
  }
  protected override keep(question: Asked, value: string, isRight: boolean): void {
    Object.assign(question, { u: value, r: isRight ? 'T' : 'F' });
  }

  protected override placeQuestion(): void {
    if (this.text) this.write();
  }

  protected override stopSounds(): void {
    stopTweens(this.line);
    stopTweens(this.terms);
  }

  /** A column's panel is as wide as its longest term needs. */
  protected override get columnWidth(): number {
    if (!this.isColumn) return 0;
    const longest = Math.max(...this.questions.flatMap(({ q }) => q.split(',').map(({ length }) => length)), 1);
    const size = sizeOf(longest);
    return Math.max(COLUMN.least, longest * size * 0.65 + 2 * COLUMN.side);
  }

  private write(): void {
    const { line, terms, window, replay, text, isColumn } = this;
    replay.visible = false;
    this.stopSounds();
    if (this.settings.showsTerms) return;
    line.visible = !isColumn;
    terms.visible = isColumn;
    if (isColumn) return this.writeColumn();
    const board = this.bar.board!;
    const { isLong } = this;
    window.visible = isLong;
    board.words = isLong ? '' : text;
    if (!isLong) return;
    const { width, height } = board;
    window.frame({ x: board.x + 46, y: 56, width: width - 92, height: height - 94 });
    line.set({ text, fontSize: 96 });
    line.y = (window.height - line.height) / 2;
    this.scroll();
  }

  private writeColumn(): void {
    const { panel, terms, rule, window, text, column } = this;
    const rows = text.split('\n');
    const room = { width: column - 2 * COLUMN.side, height: stage.height - COLUMN.top - COLUMN.bottom };
    panel.clear();
    panel.rect(0, 0, column, stage.height, { fill: color.paperEdge });
    panel.rect(0, 0, column - 12, stage.height, { fill: color.paper });
    window.visible = true;
    window.frame({ x: COLUMN.side - 8, y: COLUMN.top, ...room });
    const { isLong } = this;
    const size = sizeOf(Math.max(...rows.map(({ length }) => length)));
    const fontSize = isLong ? size : Math.min(size, room.height / rows.length / 1.25);
    terms.set({ text, fontSize, leading: 0, width: undefined });
    const width = terms.textWidth;
    terms.set({ width, x: (room.width - width) / 2 });
    terms.y = (room.height - terms.textHeight) / 2;
    const above = rows.filter((row) => !row.startsWith('=')).length;
    const y = (terms.textHeight * above) / rows.length;
    rule.clear();
    if (above > 1) rule.line(0, y, width, y, color.ink, 5);
    if (isLong) this.scroll();
  }

  /** The question passes once more. */
  private scroll(): void {
    const { line, terms, window, replay, isColumn } = this;
    replay.visible = false;
    const node: Node = isColumn ? terms : line;
    const across = isColumn ? window.height : window.width;
    window.pass(node, (across / PACE) * 1000, [isColumn ? 'y' : 'x', -1], () => {
      replay.set({ visible: true, x: isColumn ? this.column + 20 : stage.width / 2 - 54, y: isColumn ? 170 : 240 });
    });
  }

  protected override over(isWon: boolean): Promise<void> {
    SoundManager.stopMusic();
    return super.over(isWon);
  }

  protected finish(isWon: boolean): { best?: number } {
    const { round, request, questions, begun } = this;
    const usetime = Math.round(round.clock.used);
    const wrong = round.marks.length - round.right;
    const played = {
      name: ownPage.title,
      isWon,
      begun,
      usetime,
      request,
      questions,
      right: round.right,
      wrong,
      speed: 1,
    };
    const record = { ...sumsRecord(played), qcount: FIXED_TOTAL, qtotal: FIXED_TOTAL, fun: request.from };
    return { best: keepSums(record, drops.lists, true) };
  }
}
