import { Label, measureText } from '../../engine';
import { $_color } from '../kit/contest';
import type { Area, Room } from './layout';

/** Share of a room's height that a line takes. */
const LINE = 1.25;
/** Texts of this size and more needn't be broken to become larger. */
const ENOUGH = 120;

/** Another line has to make a text so much larger. */
const WORTH = 1.2;

/** The size of short numbers that share the screen with others. */
const PART = 300;

/** Where a text may go on in the next line: before a sign, else behind a group of digits, else anywhere. */
function piecesOf(text: string): string[] {
  if (/\d[-+×÷]/.test(text)) return text.match(/[-+×÷]?[^-+×÷]+/g)!;
  return text.match(text.includes(',') ? /[^,]+,?/g : /./gs) ?? [text];
}

/** One large number, or a calculation on a line, in the middle of a room. */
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

  /** The size that lets every one of the texts stand on a line: numbers of one question don't change theirs. */
  static sizeFor(texts: readonly string[], room: Area, largest: number): number {
    const widest = Math.max(1, ...texts.map((text) => measureText(text, { font: 'tvhand', fontSize: 100 }).width));
    return Math.floor(Math.min(largest, (room.width * 100) / widest, room.height / LINE));
  }

  show(text: string, room: Room, size: number): void {
    this.set({ ...room, text, font: 'tvhand', fontSize: size, visible: true });
  }

  /** One part of each of several questions at once; the one with more terms goes on alone. */
  static showParts(labels: readonly BigNumber[], sides: readonly string[][], rooms: readonly Room[], at: number): void {
    // Terms don't change their size; what flashes as a whole may take several lines.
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

  /** The lines of a long text, and their size. From a size of `enough` on it isn't broken. */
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
