import type { Box } from '../../engine';
import type { RoundPlan } from '../../protocol/contest/events';
import { contestKinds, Slots, type Mark } from '../play/contest/slots';
import { SpeedBox } from '../play/contest/speed-box';
import type { TemplateProfile } from '../play/question-kinds/profile';
import { FlashSpeed } from './flash-speed';
import { ClassGame, TOP } from './game';
import { LightTemp } from './light-temp';

/** Question kinds for the class's blackboard, where numbers may glide and results may be chosen. */
export const lessonKinds = { ...contestKinds, light: LightTemp };

/** Settings that are different on the class page. */
export const lessonProfile = { asksNextTable: true, redUnit: true } satisfies Partial<TemplateProfile>;

/** Factors for the time of bead pictures. */
const GEARS = [0.4, 0.8, 1, 1.5, 2];
const EDGE = 24;
/** Height in px that is needed below the board. */
export const LEDGE = 196;

/** The blackboard, with flashed sums, sums to read, and tables. */
export class Lesson extends ClassGame {
  override readonly marks;
  private readonly slots: Slots;
  private first = 0;
  private end = 0;
  /** Each child sets their own speed for flashed numbers and for bead pictures. */
  private readonly speedBox = new FlashSpeed();
  private readonly gearBox = new SpeedBox(GEARS);

  constructor(plan: RoundPlan) {
    super(plan);
    this.slots = new Slots(plan, lessonKinds);
    this.slots.profile = { ...this.slots.profile, ...lessonProfile };
    this.marks = this.slots.marks;
    this.slots.on('answer', this, this.answered);
    this.slots.on('next', this, this.goOn);
    this.slots.following = () => this.slots.open(this.first, this.end - 1);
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

  /** Sets the time of all questions of a kind. For the question on the screen, it applies from its next number on. */
  private setTime(kind: string, timeOf: (time: number) => number): void {
    const { slots, templates } = this;
    templates.forEach(({ group, time = -1 }, slot) => {
      if (group === kind) slots.templateSettings[slot]!.time = timeOf(time);
    });
    if (slots.template && slots.templateSettings[slots.current]?.group === kind)
      slots.template.time = slots.templateSettings[slots.current]!.time!;
  }

  /**
   * Shows the box that sets the speed of this slot's kind, and returns it. The box is at the board's upper edge, and
   * the question is below it.
   */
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
    // The box is beside the keys, even while there are none.
    const { x, width } = slots.template?.room ?? { x: 0, width: 0 };
    box?.set({ x: x + (width - box.width) / 2, y: TOP + EDGE });
  }

  open(first: number, end: number): void {
    this.first = first;
    this.end = end;
    this.goOn();
  }

  /** Hands in what is typed, because the filled cells of a table earn points. */
  override timeUp(): void {
    this.slots.handIn(this.until);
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

  override markOf(slot: number, ua: string): Mark {
    return this.slots.markOf(slot, ua);
  }

  override mistakes(first: number, end: number): number {
    const asked = [...this.marks].filter(([slot]) => slot >= first && slot < end && this.slots.round.isOne(slot));
    return asked.filter(([, mark]) => mark === 'wrong').length;
  }

  override get landing() {
    const { template, isFlashing } = this.slots;
    const { vase, board } = super.landing;
    // Numbers are flashed in the middle of the whole board, because there are no keys yet.
    return { vase, board: (isFlashing ? template?.wholeRoom : template?.room) ?? board };
  }

  /** The board's keys, while there are any. */
  override get keyboardNode() {
    return this.slots.template?.keyboardNode;
  }
}
