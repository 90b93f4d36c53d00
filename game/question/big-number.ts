import { Label, measureText } from '../../engine';
import { tokens } from '../../art/tokens';
import type { Room } from './layout';

/** Share of a room's height that a line takes. */
const LINE = 1.25;
const SMALLEST = 60;

/** One large number in the middle of a room; one that is too long for a line stands on several. */
export class BigNumber extends Label {
  constructor() {
    super();
    (this as Label).set({
      font: 'tvhand',
      color: tokens.night.text,
      align: 'center',
      valign: 'middle',
      visible: false,
      mouseEnabled: false,
    });
  }

  /** The size that lets every one of the texts stand on a line: numbers of one question don't change theirs. */
  static sizeFor(texts: readonly string[], room: Room, largest: number): number {
    const widest = Math.max(1, ...texts.map((text) => measureText(text, { font: 'tvhand', fontSize: 100 }).width));
    return Math.floor(Math.min(largest, (room.width * 100) / widest, room.height / LINE));
  }

  show(text: string, room: Room, size: number): void {
    (this as Label).set({ ...room, text, fontSize: size, visible: true });
  }

  /** Breaks a long row of digits into even lines, so that they can be as large as possible. */
  showLong(digits: string, room: Room, largest: number): void {
    let best = { text: digits, size: BigNumber.sizeFor([digits], room, largest) };
    for (let lines = 2; best.size < 2 * SMALLEST && lines <= 8; lines++) {
      const length = Math.ceil(digits.length / lines);
      const rows = digits.match(new RegExp(`.{1,${length}}`, 'g')) ?? [];
      const size = BigNumber.sizeFor(rows, { ...room, height: room.height / lines }, largest);
      if (size > best.size) best = { text: rows.join('\n'), size };
    }
    this.show(best.text, room, best.size);
  }
}
