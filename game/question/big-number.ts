import { Label, measureText } from '../../engine';
import { $_color } from '../kit/contest';
import type { Area, Room } from './layout';

/** Height of a line, relative to the font size. */
const LINE = 1.25;
/** From this font size on, a text isn't broken into lines to make it larger. */
const ENOUGH = 120;

/** Least factor by which a further line has to enlarge a text. */
const WORTH = 1.2;

/** Largest font size of numbers that share the screen with others. */
const PART = 300;

/**
 * Splits a text where it may be broken into lines: before signs, otherwise after groups of digits, otherwise anywhere.
 */
function piecesOf(text: string): string[] {
  if (/\d[-+×÷]/.test(text)) return text.match(/[-+×÷]?[^-+×÷]+/g)!;
  return text.match(text.includes(',') ? /[^,]+,?/g : /./gs) ?? [text];
}

/** Shows one large number, or a calculation on one line, in the middle of a room. */
export class BigNumber extends Label {
  constructor() {
    super();
    this.set({
      font: 'tvhand',
      color: $_color.digitColor,
      align: 'center',
      valign: 'middle',
      visible: false,
      mouseEnabled: false,
    });
  }

  /** Returns the font size at which each of these texts fits on one line. All numbers of a question share it. */
  static sizeFor(texts: readonly string[], room: Area, largest: number): number {
    const widest = Math.max(1, ...texts.map((text) => measureText(text, { font: 'tvhand', fontSize: 100 }).width));
    return Math.floor(Math.min(largest, (room.width * 100) / widest, room.height / LINE));
  }

  show(text: string, room: Room, size: number): void {
    this.set({ ...room, text, font: 'tvhand', fontSize: size, visible: true });
  }

  /** Shows one part of each question at the same time. The question with more terms continues alone. */
  static showParts(labels: readonly BigNumber[], sides: readonly string[][], rooms: readonly Room[], at: number): void {
    // All terms have one font size. A question that flashes as a whole may take several lines.
    const terms = sides.filter(({ length }) => length > 1).flat();
    const size = BigNumber.sizeFor(terms, rooms[0]!, PART);
    sides.forEach((side, i) => {
      const text = side[at];
      if (text === undefined) return;
      if (side.length > 1) labels[i]!.show(text, rooms[i]!, size);
      else labels[i]!.showLong(text, rooms[i]!, PART);
    });
  }

  /** Breaks a long text into even lines, so that it can be as large as possible. */
  showLong(text: string, room: Room, largest: number): void {
    const best = BigNumber.broken(text, room, largest);
    this.show(best.text, room, best.size);
  }

  /**
   * Returns the text with its line breaks, and its font size. A text that reaches the size `enough` on one line isn't
   * broken.
   */
  static broken(text: string, room: Area, largest: number, enough = ENOUGH): { text: string; size: number } {
    let best = { text, size: BigNumber.sizeFor([text], room, largest) };
    const pieces = piecesOf(text);
    for (let lines = 2; best.size < enough && lines <= Math.min(pieces.length, 12); lines++) {
      const start = (row: number) => Math.round((row * pieces.length) / lines);
      const rows = Array.from({ length: lines }, (_, row) => pieces.slice(start(row), start(row + 1)).join(''));
      const size = BigNumber.sizeFor(rows, { ...room, height: room.height / rows.length }, largest);
      if (size > best.size * WORTH) best = { text: rows.join('\n'), size };
    }
    return best;
  }
}
