// A contest room with the server's own rules, whose clock a test moves by hand.
import type { PageEvents, RoundPlan, ServerEvents } from '../../protocol/contest/events';
import { Keep } from '../../server/contest/keep';
import type { Line, Person } from '../../server/contest/members';
import { Room } from '../../server/contest/room';
import type { RoomSettings } from '../../server/contest/settings';
import { seeded } from '../../server/questions/chance';
import { IN_MEMORY, Store } from '../../server/store';
import { roomOf, type RoomName } from '../headless/rooms';

/** A phone in the room that says what the test wants. */
export class Phone {
  readonly told: { [Event in keyof ServerEvents]?: ServerEvents[Event][] } = {};

  constructor(
    private readonly test: TestRoom,
    readonly person: Person,
  ) {
    const send = (text: string) => {
      const { event, data } = JSON.parse(text) as { event: keyof ServerEvents; data: never };
      (this.told[event] ??= []).push(data);
    };
    test.room.join(person, { waiting: 0, close: () => {}, send }, '');
  }

  say<Event extends keyof PageEvents>(event: Event, data: PageEvents[Event]): Promise<void> {
    return this.test.room.receive(this.person.id, event, data);
  }

  get plan(): RoundPlan {
    return this.told.SERVER_ROUND!.findLast((round) => 'questions' in round) as RoundPlan;
  }

  answer(slot: number, isRight = true): Promise<void> {
    const { roundId, questions } = this.plan;
    const ua = isRight ? questions[slot]!.a : '0.5';
    return this.say('ANSWER', { roundId, answers: [{ slot, ua, m: 1000, at: this.test.now }] });
  }
}

export class TestRoom {
  readonly id: number;
  now = 1_700_000_000_000;
  readonly phones: Phone[] = [];
  readonly store: Store;
  readonly room: Room;

  /** One of the rooms that a school has; `settings` in place of its own. */
  constructor(name: RoomName, settings: Partial<RoomSettings> = {}) {
    this.store = new Store(IN_MEMORY);
    const room = roomOf(name);
    this.id = room.id;
    this.store.add('schools', { name: '' });
    this.store.add('pkRooms', { id: this.id, schoolId: 1 });
    this.room = new Room(
      { ...room, settings: { ...room.settings, ...settings } },
      { now: () => this.now, random: seeded(this.id), keep: new Keep(this.store, 0) },
    );
  }

  /** Somebody else comes in. */
  enter(name: string, viewPoint: Person['viewPoint'] = 'student', avatar = ''): Phone {
    const phone = new Phone(this, { id: this.phones.length + 2, name, avatar, viewPoint });
    this.phones.push(phone);
    return phone;
  }

  /** The line of a page: what the page says, and its end. */
  connect(me: Person, send: (text: string) => void, close: (code: number) => void) {
    const line: Line = { waiting: 0, send, close: (code = 1006) => close(code) };
    return {
      say: (text: string) => {
        const { event, data } = JSON.parse(text === 'PING' ? '{}' : text) as {
          event?: string;
          data: PageEvents['JOIN'];
        };
        if (event === 'JOIN') return this.room.join(me, line, data.roundId, data.isReading);
        this.room.heard(me.id);
        if (event) void this.room.receive(me.id, event, data);
        else setImmediate(() => send('PONG'));
      },
      end: () => this.room.leave(me.id, line),
    };
  }

  /** Lets the time go on by a tenth of a second. */
  tick(): void {
    this.now += 100;
    for (const { person } of this.phones) this.room.heard(person.id);
    this.room.tick();
  }

  close(): void {
    this.store.close();
  }
}
