// Opens a contest page in plain Node, with a room that follows the server's rules. Page and room share one clock.
import { afterEach, vi } from 'vitest';
import type { Question } from '../../protocol/records';
import type { RoomSettings } from '../../server/contest/settings';
import { TestRoom } from '../browser/room';
import { optionOf, type } from '../browser/exam';
import { openPage, type Game, type Options } from '.';
import { roomOf, type RoomName } from './rooms';

export interface ContestOptions extends Options {
  viewPoint?: 'student' | 'teacher';
  /** Replaces settings of the room. */
  settings?: Partial<RoomSettings>;
  /** Prepares the room before the page enters it. */
  before?: (room: TestRoom) => void;
  /** Starts without a network, until `mend` is called. */
  isCut?: boolean;
  /** More parameters for the page's address. */
  query?: string;
}

const open: TestRoom[] = [];
afterEach(() => {
  for (const room of open.splice(0)) room.close();
});

/** Opens a contest page in one of the rooms. The player is 陈小雨, whose id is 1. */
export async function openContest(
  name: RoomName,
  { viewPoint = 'student', settings, query = '', before, isCut = false, ...options }: ContestOptions = {},
) {
  const room = new TestRoom(name, settings);
  const page = roomOf(name).settings.template ? 'classpk' : 'paperlessExam';
  open.push(room);
  before?.(room);
  const me = { id: 1, name: '陈小雨', avatar: '', viewPoint };
  let newest: Socket | undefined;

  const take = (socket: Socket) => (newest = socket);

  class Socket {
    onopen = () => {};
    onmessage = (_: { data: string }) => {};
    onclose = (_: { code: number }) => {};
    private readonly line = room.connect(
      me,
      (data) => void (newest === this && this.onmessage({ data })),
      (code) => this.end(code),
    );
    constructor() {
      setImmediate(() => {
        if (isCut) return this.onclose({ code: 1006 });
        take(this);
        this.onopen();
      });
    }
    send = (text: string) => void (newest === this && this.line.say(text));
    end(code: number): void {
      this.close();
      this.onclose({ code });
    }
    close(): void {
      if (newest !== this) return;
      newest = undefined;
      this.line.end();
    }
  }
  Object.assign(globalThis, { WebSocket: Socket });
  const start = async (isReload = false) => {
    performance.clearMarks('started');
    const mode = viewPoint === 'teacher' ? '&mode=teach' : '';
    const game = await openPage(`${page}?roomId=${room.id}${mode}${query}`, { ...options, isReload });
    // Waits for the modules of the rounds, which are loaded after the waiting room.
    await vi.waitUntil(() => performance.getEntriesByName('started').length, { timeout: 600_000, interval: 10 });
    await vi.dynamicImportSettled();
    await game.run(0);
    return game;
  };
  let game: Game = await start();

  return {
    room,
    get game() {
      return game;
    },
    /** Advances the time for the room and the page. */
    async pass(ms: number): Promise<void> {
      for (let left = ms; left > 0; left -= 100) {
        room.tick();
        await game.run(100);
      }
    },
    /** Interrupts the network until `mend` is called. */
    cut(): void {
      isCut = true;
      newest?.end(1006);
    },
    mend(): void {
      isCut = false;
    },
    /** Reloads the page. */
    async reload(): Promise<void> {
      newest?.close();
      game = await start(true);
    },
  };
}

export type Contest = Awaited<ReturnType<typeof openContest>>;

/** Taps "ready" and waits for the first question. */
export async function begin({ game, pass }: Contest): Promise<void> {
  await pass(500);
  await game.tap('readyBtn');
  await pass(6700);
}

/** Chooses a place on the castle's map, and a role. */
export async function takePlace({ game, pass }: Contest, role: number): Promise<void> {
  for (const name of ['spot2', `roleChoose${role}`]) {
    await game.tap(name);
    await pass(400);
  }
  await game.tap('roleChooseConfirmBtn');
}

/** Types an answer to the current question and waits for the next one. Returns the right answer. */
export async function answer({ game, pass }: Contest, isRight = true, ms = isRight ? 700 : 1700): Promise<string> {
  let place = 'game';
  for (const other of ['slots', 'gameAction']) if (await game.call('sees', other)) place = other;
  const question = game.value<Question>(place, 'question');
  if (question.o) await game.tap(optionOf(question, isRight));
  else {
    await type(game, isRight ? question.a : '0.5');
    await game.tap('keyboardBtnOkNode');
  }
  await pass(ms);
  return question.a;
}

/** Plays rounds without answers, and returns the page's object counts after each one. */
export async function countAfterRounds({ game, pass }: Contest, rounds = 3) {
  const counts = [];
  for (let round = 0; round < rounds; round++) {
    await pass(500);
    await game.tap('readyBtn');
    while (!game.sees('sureBtn')) await pass(2000);
    await pass(2000);
    await game.tap('sureBtn');
    await pass(3000);
    counts.push(await game.call('counts'));
  }
  return counts;
}
