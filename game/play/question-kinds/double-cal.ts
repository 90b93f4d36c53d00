import { Drawing, Image } from '../../../engine';
import { $_color } from '../../kit/contest';
import { SoundManager } from '../../kit/SoundManager';
import { BigNumber, flashedParts } from '../../question';
import { withPair } from './pair';
import { templateScreen } from './screen';
import { TemplateView } from './template';

const pictures = ['exam/side-panda', 'exam/side-fox'] as const;
/** Height of the picture at the bottom of each half. */
const FOOT = 170;
/** Free pixels on both sides of a question, so that two long ones don't read as one. */
const SIDE = 50;

/** Flashes two questions at the same time, one in each half of the screen. */
export class DoubleCal extends withPair(TemplateView, pictures) {
  static override uiView = templateScreen({ keypad: {}, divisible: true });

  private readonly labels = pictures.map(() => new BigNumber());
  private readonly feet = pictures.map((skin) => new Image().set({ skin, mouseEnabled: false, visible: false }));
  private readonly dottedLine = new Drawing();
  private sides: string[][] = [];
  /** Writes the numbers that are flashing. Called again when the phone is turned. */
  private write?: () => void;

  protected override eventInit(): void {
    super.eventInit();
    for (const node of [...this.labels, ...this.feet, this.dottedLine.set({ mouseEnabled: false })])
      this.insert(node, 0);
  }

  /** One item for each flash. The question with more terms continues alone at the end. */
  protected override get items(): readonly string[] {
    return this.untimed ? [''] : Array.from({ length: Math.max(...this.sides.map(({ length }) => length)) }, () => '');
  }

  override restart(): void {
    this.sides = this.asked.map((question) => flashedParts(question));
    super.restart();
  }

  /** A pupil who looks again may already have answered one of the questions. */
  protected override begin(): void {
    const typed = this.doAgainTime ? this.places.typed : [];
    super.begin();
    this.places.write(typed);
    this.places.autoSelectNextCell();
  }

  override layout(): void {
    super.layout();
    this.write?.();
  }

  private get rooms() {
    const { wholeRoom, asked, places } = this;
    const halves = places.roomsIn({ ...wholeRoom, height: wholeRoom.height - FOOT }, asked.length);
    return halves.map(({ x, width, ...room }) => ({ ...room, x: x + SIDE, width: width - 2 * SIDE }));
  }

  protected override rendering(_item: string, index: number): void {
    if (this.untimed) return this.writeAll();
    SoundManager.playSound('common/switch');
    this.write = () => this.writeParts(index);
    this.write();
  }

  private writeParts(index: number): void {
    const { rooms } = this;
    BigNumber.showParts(this.labels, this.sides, rooms, index);
    rooms.forEach((room, i) => {
      const foot = this.feet[i]!;
      foot.set({ x: room.x + (room.width - foot.width) / 2, y: room.y + room.height + 10, visible: true });
    });
    if (this.sides.length > 1) this.divide();
  }

  /** Draws a dotted line between the halves. */
  private divide(): void {
    const { x, y, width, height } = this.wholeRoom;
    const line = this.dottedLine.clear().set({ alpha: 0.4 });
    for (let top = y; top < y + height; top += 28)
      line.line(x + width / 2, top, x + width / 2, top + 12, $_color.drawLineColor, 4);
  }

  protected override darken(): void {
    this.write = undefined;
    for (const label of this.labels) label.visible = false;
  }

  protected override clearQuestion(): void {
    this.clearTexts();
    this.darken();
    for (const foot of this.feet) foot.visible = false;
    this.dottedLine.clear();
  }
}
