import { Image, Label, measureText, type Node } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { Cell } from '../grids';

/** A question that was answered wrong. */
export interface Mistake {
  question: string;
  typed: string;
  right: string;
}

const SIDE = 36;
const TOP = 36;
const GAP = 60;
const ANSWER = { width: 210, height: 100, padding: 60 };

interface Line {
  text: string;
  fontSize: number;
  x: number;
  y: number;
  width: number;
  height: number;
}

export interface WrongRow {
  question: Line;
  /** The typed answer and the right one. */
  answers: [Line, Line];
  height: number;
}

/** Digits have a font of their own, which has no letters. */
const fontOf = (text: string) => (/\p{Letter}/u.test(text) ? 'title' : 'tvhand');
const widthOf = (text: string, fontSize: number) => measureText(text, { font: fontOf(text), fontSize }).width;
const lineHeight = (fontSize: number) => fontSize * tokens.type.lineHeight;

/** Breaks a number into several lines if it is too long for one. */
function broken(text: string, fontSize: number, room: number): string {
  const lines = Math.ceil(widthOf(text, fontSize) / room);
  const each = Math.ceil(text.length / lines);
  return lines < 2 ? text : text.match(new RegExp(`.{1,${each}}`, 'g'))!.join('\n');
}

/** Returns the height of a wrapped text. The label only measures it. */
function wrappedHeight(text: string, fontSize: number, width: number): number {
  const label = new Label().set({ text, font: fontOf(text), fontSize, width, wordWrap: true });
  const { textHeight } = label;
  label.destroy();
  return textHeight;
}

/** Places both answers side by side, as large as possible. Very long ones are below each other. */
function layAnswers(
  texts: readonly [string, string],
  room: number,
): { lines: [Line, Line]; width: number; height: number } {
  const { width: least, height, padding } = ANSWER;
  for (const fontSize of [60, 50, 40]) {
    const [first, second] = texts.map((text) => Math.max(least, widthOf(text, fontSize) + padding)) as [number, number];
    const width = first + GAP + second;
    if (width > room) continue;
    const line = { fontSize, y: 0, height };
    return {
      lines: [
        { ...line, text: texts[0], x: 0, width: first },
        { ...line, text: texts[1], x: first + GAP, width: second },
      ],
      width,
      height,
    };
  }
  let y = 0;
  const lines = texts.map((text): Line => {
    const fontSize = 40;
    const shown = broken(text, fontSize, room - padding);
    const high = Math.max(height, measureText(shown, { font: 'tvhand', fontSize }).height + 30);
    const line = { text: shown, fontSize, x: 0, y, width: room, height: high };
    y += high + 24;
    return line;
  }) as [Line, Line];
  return { lines, width: room, height: y - 24 };
}

/** Returns the layout of a mistake's row. The answers are beside the question, or below a long one. */
export function layRow({ question: text, typed, right: wanted }: Mistake, width: number): WrongRow {
  const room = width - 2 * SIDE;
  const answers = layAnswers([typed || '?', wanted], room);
  const beside = room - answers.width - GAP;
  const size = [70, 60, 50].find((fontSize) => widthOf(text, fontSize) <= beside);
  const place = (x: number, y: number) =>
    answers.lines.map((line) => ({ ...line, x: line.x + x, y: line.y + y })) as [Line, Line];
  const right = SIDE + room - answers.width;
  if (size) {
    const { height } = answers;
    return {
      question: { text, fontSize: size, x: SIDE, y: TOP, width: beside, height },
      answers: place(right, TOP),
      height: height + 2 * TOP,
    };
  }
  const fontSize = widthOf(text, 56) <= 2 * room ? 56 : 44;
  const height = Math.max(lineHeight(fontSize), wrappedHeight(text, fontSize, room));
  return {
    question: { text, fontSize, x: SIDE, y: TOP - 10, width: room, height },
    answers: place(right, TOP + height + 16),
    height: height + 16 + answers.height + 2 * TOP,
  };
}

/** Fills a cell of the list. */
export function showRow(cell: Node, { question, answers, height }: WrongRow, width: number): void {
  cell.destroyChildren();
  const plate = new Image().set({ skin: 'common/plate-paper-normal', width, height });
  const label = new Label();
  label.set({ ...question, name: 'qwrong', font: fontOf(question.text), valign: 'middle', wordWrap: true });
  const [typed, right] = answers.map(({ x, y, width, height, text, fontSize }, i) => {
    const chip = new Cell('answer', 'paper');
    chip.set({ x, y, width, height, text, fontSize, state: i ? 'right' : 'wrong', mouseEnabled: false });
    return chip;
  });
  cell.add(plate, label, typed!, right!);
}
