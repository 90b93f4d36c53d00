// A contest room with the server's own rules and a clock that the test advances.
import type { PageEvents, RoundPlan, ServerEvents } from '../../protocol/contest/events';
import { ContestStorage } from '../../server/contest/storage';
import type { Line, Person } from '../../server/contest/members';
import { Room } from '../../server/contest/room';
import type { RoomSettings } from '../../server/contest/settings';
import { randomFrom } from '../../server/questions/chance';
import { IN_MEMORY, Store } from '../../server/store';
import { roomOf, type RoomName } from '../headless/rooms';

/** Another phone in the room, controlled by the test. */
export class Phone {
  readonly told: { [Event in keyof ServerEvents]?: ServerEvents[Event][] } = {};
  readonly line: Line;

  constructor(
    private readonly test: TestRoom,
    readonly person: Person,
  ) {
    const send = (text: string) => {
      const { event, data } = JSON.parse(text) as { event: keyof ServerEvents; data: never };
      (this.told[event] ??= []).push(data);
    };
    this.line = { waiting: 0, close: () => {}, send };
    test.room.join(person, this.line, '');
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

  /** Opens one of the demo school's rooms. `settings` replace the room's own. */
  constructor(name: RoomName, settings: Partial<RoomSettings> = {}) {
    this.store = new Store(IN_MEMORY);
    const room = roomOf(name);
    this.id = room.id;
    this.store.add('schools', { name: '' });
    this.store.add('pkRooms', { id: this.id, schoolId: 1 });
    this.room = new Room(
      { ...room, settings: { ...room.settings, ...settings } },
      { now: () => this.now, random: randomFrom(this.id), storage: new ContestStorage(this.store, 0) },
    );
  }

  /** Lets another person enter the room. */
  enter(name: string, viewPoint: Person['viewPoint'] = 'student', avatar = ''): Phone {
    const phone = new Phone(this, { id: this.phones.length + 2, name, avatar, viewPoint });
    this.phones.push(phone);
    return phone;
  }

  /** Connects a page to the room. Returns functions for its messages and for closing the connection. */
  connect(me: Person, send: (text: string) => void, close: (code: number) => void) {
    const line: Line = { waiting: 0, send, close: (code = 1006) => close(code) };
    return {
      say: (text: string) => {
        const { event, data } = JSON.parse(text === 'PING' ? '{}' : text) as {
          event?: string;
          data: PageEvents['JOIN'];
        };
        if (event === 'JOIN') return this.room.join(me, line, data.roundId, data.isReading);
        this.room.heard(me.id, line);
        if (event) void this.room.receive(me.id, event, data);
        else setImmediate(() => send('PONG'));
      },
      end: () => this.room.leave(me.id, line),
    };
  }

  /** Advances the time by a tenth of a second. */
  tick(): void {
    this.now += 100;
    for (const { person, line } of this.phones) this.room.heard(person.id, line);
    this.room.tick();
  }

  close(): void {
    this.store.close();
  }
}
