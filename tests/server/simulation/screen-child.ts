/*
 * Simulates a child in a contest by running the page's own screens. Once listen has built the exam
 * that suits the room, asked reads from it which slot is open, and give puts the answers into it.
 * The live exam and the class exam keep their questions differently, so shown and give branch on
 * which of the two exists. If the screens keep asking something that the base class doesn't
 * expect, a slip is recorded.
 */
import { readFileSync } from 'node:fs';
import type { ArtIndex } from '../../../art/types';
import type { ClassGame } from '../../../game/classpk/game';
import type { StepPlan } from '../../../protocol/contest/schedule';
import { rooms } from '../../../server/contest/settings';
import { Child } from './child';
import { compilePage } from './phone';

type Screens = typeof import('./screens');

const openPage = await compilePage<Screens>('screens');
const art = JSON.parse(readFileSync(`${import.meta.dirname}/../../../.cache/art/index.json`, 'utf8')) as ArtIndex;

/** Milliseconds for which the page may show another question than expected. */
const SLOW = 3000;

/** A child who uses the page's real screens. They decide what is asked, and accept the answers. */
export class ScreenChild extends Child {
  protected override readonly openPage = openPage;
  protected override readonly frame = 200;
  private live?: InstanceType<Screens['LiveExam']>;
  private class?: InstanceType<Screens['ClassExam']>;
  /**
   * The last time at which the page asked nothing or the base class expected a question, too. It
   * is Infinity after a slip, so that one long disagreement is reported once.
   */
  private agreedAt = 0;

  protected override listen(): void {
    const { ClassExam, LiveExam, ReadyRoom, loader, stage } = this.page as Screens;
    loader.use(art);
    const room = new ReadyRoom();
    const isLive = !rooms.find(({ id }) => id === this.roomId)!.settings.template;
    this.live = isLive ? new LiveExam(room) : undefined;
    this.class = isLive ? undefined : new ClassExam(room);
    stage.views.add(this.exam);
    room.ready();
    super.listen();
  }

  private get exam() {
    return (this.live ?? this.class)!;
  }

  protected override begin(): void {
    super.begin();
    this.agreedAt = Date.now();
  }

  protected override readOn(): void {
    // Read before the event is emitted, because its listeners could change it.
    const { hasNext } = this;
    const result = this.exam['result'];
    if (!result) return;
    result.emit('done');
    if (hasNext) this.begin();
    else this.state = 'waits';
  }

  protected override asked(): number {
    // Before that, the waiting room covers the question.
    const slot = this.exam['isOpen'] ? this.shown() : -1;
    const now = Date.now();
    if (slot < 0 || super.asked() >= 0) this.agreedAt = now;
    // If both last agreed at 10,000, the slip is recorded at the first look after 13,000.
    if (now - this.agreedAt > SLOW) {
      this.slips.push(`asks slot ${slot} for nothing`);
      this.agreedAt = Infinity;
    }
    return slot;
  }

  private shown(): number {
    if (this.live) {
      const { slots } = this.live;
      // An answered question remains visible for a moment.
      const isOpen = slots?.template && !slots.template.isReplyLocked && !slots.marks.has(slots.current);
      return isOpen ? slots.current : -1;
    }
    const { game, step, isOn } = this.class as unknown as { game?: ClassGame; step?: StepPlan; isOn: boolean };
    return isOn && game && step ? game.next(step.first, step.end) : -1;
  }

  /**
   * The class exam takes one answer per slot, so two answers for slot 4 go to slots 4 and 5. The
   * live exam's slots take just the first answer.
   */
  protected override give(slot: number, answers: readonly string[]): void {
    const { slots } = this.live ?? {};
    if (slots) {
      const template = slots.template!;
      slots.confirm(answers[0]!, template);
      slots.confirmDone(template);
    } else answers.forEach((ua, i) => this.class!.game!['confirmResult'](slot + i, ua));
  }
}
