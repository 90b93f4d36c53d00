import type { Box } from '../../engine';
import type { RoundPlan } from '../../protocol/contest/events';
import { isTable } from '../../protocol/kinds';
import { isTableRight } from '../../protocol/sums';
import { contestKinds, Slots, type Mark } from '../play/contest/slots';
import { SpeedBox } from '../play/contest/speed-box';
import type { TemplateProfile } from '../play/question-kinds/profile';
import { FlashSpeed } from './flash-speed';
import { ClassGame, TOP } from './game';
import { LightTemp } from './light-temp';

/** On the class's blackboard numbers may glide, and results be chosen. */
export const lessonKinds = { ...contestKinds, light: LightTemp };

/** What the class page does differently. */
export const lessonProfile = { asksNextTable: true, redUnit: true } satisfies Partial<TemplateProfile>;

/** What bead pictures' time is multiplied by. */
const GEARS = [0.4, 0.8, 1, 1.5, 2];
const EDGE = 24;
/** What lies below the board. */
export const LEDGE = 196;

/** Flashed sums, sums to read and tables, on the blackboard. */
export class Lesson extends ClassGame {
  override readonly marks;
  private readonly slots: Slots;
  private first = 0;
  private end = 0;
  /** The children set the pace of what goes by, each their own. */
  private readonly speedBox = new FlashSpeed();
  private readonly gearBox = new SpeedBox(GEARS);

  constructor(plan: RoundPlan) {
    super(plan);
    this.slots = new Slots(plan, lessonKinds);
    this.slots.profile = { ...this.slots.profile, ...lessonProfile };
    this.marks = this.slots.marks;
    this.slots.on('answer', this, this.answered);
    this.slots.on('next', this, this.goOn);
    this.speedBox.on('change', this, (seconds: number) => this.setTime('light', () => 1000 * seconds));
    this.gearBox.set({ name: 'gearBox' });
    this.gearBox.on('change', this, (gear: number) => this.setTime('beadToDigit', (time) => time * gear));
    this.speedBox.recall();
    this.gearBox.recall();
    this.add(this.slots, this.speedBox, this.gearBox);
    this.on('resize', this, this.lay);
  }

  private answered(slot: number, isRight: boolean): void {
    this.gearBox.visible = false;
    this.emit('answer', slot, isRight);
  }

  /** Also for what is on the screen: its next number comes at the new pace. */
  private setTime(kind: string, timeOf: (time: number) => number): void {
    const { slots, templates } = this;
    templates.forEach(({ group, time = -1 }, slot) => {
      if (group === kind) slots.templateSettings[slot]!.time = timeOf(time);
    });
    if (slots.template && slots.templateSettings[slots.current]?.group === kind)
      slots.template.time = slots.templateSettings[slots.current]!.time!;
  }

  /** What sets the pace of a kind stands at the board's upper edge; below it is the question's room. */
  private paceBox(slot: number): Box | undefined {
    const { slots, speedBox, gearBox, templates } = this;
    const group = templates[slot]?.group;
    const box = group === 'light' ? speedBox : group === 'beadToDigit' ? gearBox : undefined;
    for (const one of [speedBox, gearBox]) one.visible = one === box;
    slots.margins = {
      left: 50,
      top: TOP + EDGE + (box ? box.height + 8 : 0),
      bottom: LEDGE,
      keys: TOP + EDGE,
      foot: LEDGE + EDGE,
    };
    return box;
  }

  private lay(): void {
    const { slots } = this;
    const box = this.paceBox(slots.template ? slots.current : -1);
    slots.layout();
    // Beside the keys, also while there are none.
    const { x, width } = slots.template?.room ?? { x: 0, width: 0 };
    box?.set({ x: x + (width - box.width) / 2, y: TOP + EDGE });
  }

  open(first: number, end: number): void {
    this.first = first;
    this.end = end;
    this.goOn();
  }

  /** What stands in a table by then brings its points. */
  override timeUp(): void {
    this.slots.template?.handIn();
    this.close();
  }

  close(): void {
    this.slots.stop();
    this.lay();
  }

  private goOn(): void {
    const slot = this.slots.open(this.first, this.end - 1);
    if (slot < 0) {
      this.close();
      return void this.emit('done');
    }
    this.paceBox(slot);
    this.slots.go(slot);
    this.lay();
  }

  /** The slots of a table are one question. */
  private firstOf(slot: number): number {
    while (slot > 0 && !this.slots.spans[slot]) slot--;
    return slot;
  }

  override markOf(slot: number, ua: string): Mark {
    const first = this.firstOf(slot);
    if (!isTable(this.templates[first]?.group)) return super.markOf(slot, ua);
    const columns = this.questions.slice(first, first + this.slots.spans[first]!).map(({ q }) => q.split(','));
    return isTableRight(columns, ua) ? 'right' : 'wrong';
  }

  override mistakes(first: number, end: number): number {
    const asked = [...this.marks].filter(([slot]) => slot >= first && slot < end && this.firstOf(slot) === slot);
    return asked.filter(([, mark]) => mark === 'wrong').length;
  }

  override get landing() {
    return { ...super.landing, isFlashing: this.slots.isFlashing };
  }

  /** The board's keys, while they are there. */
  override get keyboardNode() {
    return this.slots.template?.keyboardNode;
  }
}
