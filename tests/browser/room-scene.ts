// not translated: names of pupils
import type { RoomSettings } from '../../server/contest/settings';
import type { Question } from '../../protocol/records';
import { optionOf, type } from './exam';
import type { Game, Pupil } from './pupil';
import { TestRoom } from './room';
import type { RoomName } from '../headless/rooms';
import type { Scene } from '../gallery/scene';

/**
 * Taken from the front, so a scene with three others shows the first three, and `others` can't
 * bring in more than ten.
 */
const classmates = [
  ['李思源', 'fox'],
  ['张乐乐', 'panda'],
  ['刘子涵', 'rabbit-face'],
  ['赵星辰', 'lion'],
  ['周可心', 'koala'],
  ['吴浩然', 'frog'],
  ['孙语桐', 'penguin'],
  ['林朵朵', 'unicorn'],
  ['何小川', 'bear'],
  ['马天宇', 'tiger-face'],
] as const;
const picture = (name: string) => `/morvik/student/pictures/${name}.svg`;

/**
 * After `reload`, read `game` from the stand again: a destructured copy still refers to the game
 * before it.
 */
export interface Stand {
  game: Game;
  room: TestRoom;
  pass(ms: number): Promise<void>;
  /** Reloads the page. */
  reload(): Promise<void>;
}

export interface RoomScene {
  page: string;
  /** Number of other players. */
  others?: number;
  viewPoint?: 'student' | 'teacher';
  settings?: Partial<RoomSettings>;
  /** Replies that replace the server's, by operation. */
  replies?: Readonly<Record<string, object>>;
}

/** Opens a contest page whose room uses the same clock. */
async function enter(
  pupil: Pupil,
  name: RoomName,
  { page, others = 5, viewPoint = 'student', settings, replies = {} }: RoomScene,
) {
  const room = new TestRoom(name, settings);
  // The page's own person has id 1. `TestRoom.enter` numbers the others from 2, so the ids don't
  // clash.
  const me = { id: 1, name: '陈小雨', avatar: picture('girl'), viewPoint };
  for (const [name, avatar] of classmates.slice(0, others)) room.enter(name, 'student', picture(avatar));
  // These routes and the socket's must exist before `play` opens the page, or its first requests
  // would miss them. A reply's own `err` or `msg` overrides the defaults.
  for (const [name, reply] of Object.entries(replies))
    await pupil.page.route(`**/${name}*`, (route) => route.fulfill({ json: { err: 0, msg: '', ...reply } }));
  // Nothing here connects to the real server, so the page talks only to the `TestRoom` in this
  // process. Each new socket, such as one after a reload, gets its own line for the same person.
  await pupil.page.routeWebSocket(/paperless/, (socket) => {
    const line = room.connect(
      me,
      (text) => socket.send(text),
      (code) => void socket.close({ code }),
    );
    socket.onMessage((text) => line.say(String(text)));
  });
  const address = `${page}?roomId=${room.id}${viewPoint === 'teacher' ? '&mode=teach' : ''}`;
  let game = await pupil.play(address);
  const pass = async (ms: number) => {
    // Room and page advance in turn by 100 ms, the fixed step of `room.tick`, so neither clock
    // runs ahead. Other values round up: 250 takes three steps, or 300 ms.
    for (let left = ms; left > 0; left -= 100) {
      room.tick();
      await game.run(100);
    }
  };
  // The condition passes time itself, because with a hand-driven clock the room would otherwise
  // never tick while waiting. The text `等待中` doesn't count as a name yet.
  await game.until(async () => {
    await pass(100);
    return game.text('roomName').then((name) => name && name !== '等待中');
  }, 'the room');
  const reload = async () => {
    game = await pupil.play(address);
    await pass(1500);
  };
  return {
    // A getter, because `reload` replaces `game`.
    get game() {
      return game;
    },
    room,
    pass,
    reload,
  };
}

/** Makes a scene in a contest room that follows the server's rules. */
export const roomScene = (
  name: string,
  room: RoomName,
  settings: RoomScene,
  play: (stand: Stand) => Promise<unknown>,
): Scene => ({
  name,
  page: settings.page,
  handClock: true,
  async show(pupil) {
    const found = await enter(pupil, room, settings);
    await play(found);
    // This wait is real time. The next step moves only the page's clock, without a tick of the
    // room.
    await pupil.page.waitForTimeout(300);
    await found.game.run(50);
    found.room.close();
  },
});

/** Everybody taps "ready", and the round begins. */
export async function begin({ game, room, pass }: Stand, ms = 6600): Promise<void> {
  await pass(300);
  await game.tap('readyBtn');
  // `room.phones` excludes the page's own person, who gets ready by the tap above.
  for (const phone of room.phones) await phone.say('READY', { ready: true });
  await pass(ms);
}

/** Answers the current question. */
export async function answer({ game, pass }: Stand, isRight = true, wait = isRight ? 700 : 1700): Promise<void> {
  const question = (await game.call('value', 'slots', 'question')) as Question;
  if (question.o) await game.tap(optionOf(question, isRight));
  else {
    // A wrong answer must differ from the right one: 7 normally, but 8 if the answer is 7.
    await type(game, isRight ? question.a : question.a === '7' ? '8' : '7');
    await game.tap('keyboardBtnOkNode');
  }
  await pass(wait);
}
