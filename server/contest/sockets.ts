import type { IncomingMessage, Server } from 'node:http';
import type { Duplex } from 'node:stream';
import { WebSocketServer, type WebSocket } from 'ws';
import {
  closed,
  LEFT,
  LONGEST_MESSAGE,
  socketPath,
  type ContestReply,
  type PkRoom,
} from '../../protocol/contest/events';
import { pictureUrl } from '../operations/accounts';
import { cookieToken, whoseToken, type User } from '../sessions';
import { inTurn, isWaiting } from '../fair-use';
import type { Store } from '../store';
import { logError } from '../errors';
import { Later } from '../turns';
import { steadyClock } from './clock';
import { ContestStorage } from './storage';
import type { Line, Person } from './members';
import { Room, type World } from './room';
import { gameOf } from './settings';

/** Most frames that a phone may send in one burst. `PER_SECOND` more are allowed each second. */
const BURST = 40;
/** Limits before the login: frames in a burst, and characters of one frame. */
const unknown = { burst: 5, length: 2000 };
const PER_SECOND = 20;
/** Milliseconds that a new connection has to send its login. */
const JOIN_TIME = 5000;
const BEAT = 100;
/** Milliseconds between two pings to the phones of a running round. */
const ASKING = 2000;

interface Joined {
  user: User;
  token: string;
  room: Room;
  since: number;
  /** When a ping was sent that the phone hasn't answered yet, otherwise 0. */
  askedAt: number;
}

/** Origins of the pages inside the phone apps. */
const phoneApps = ['capacitor://localhost', 'http://localhost', 'https://localhost'];

/**
 * Returns whether a request comes from a page of this server. Behind a proxy, `x-forwarded-host` has the name that the
 * browser uses.
 */
function isOwnPage({ origin = '', host, 'x-forwarded-host': outside }: IncomingMessage['headers']): boolean {
  const hosts = [
    host,
    String(outside ?? '')
      .split(',')[0]!
      .trim(),
  ];
  return URL.canParse(origin) && hosts.includes(new URL(origin).host);
}

/** Tells the operator why a phone couldn't connect to a contest. */
export const noteRefused = (reason: string): void => logError('contest', `A connection was refused: ${reason}.`);

/** The rooms in which contests are played, and the phones' connections to them. */
export class Contests {
  private readonly storage: ContestStorage;
  private readonly world: World;
  private readonly rooms = new Map<number, Room>();
  private readonly lines = new Map<WebSocket, Joined | undefined>();
  private readonly sockets = new WebSocketServer({
    noServer: true,
    maxPayload: LONGEST_MESSAGE,
    perMessageDeflate: false,
    // Milliseconds that a phone has to answer a close. The library's types lack this option.
    ...{ closeTimeout: 5000 },
  });
  private timer?: NodeJS.Timeout;
  private askAt = 0;

  constructor(private readonly store: Store) {
    this.storage = new ContestStorage(store);
    this.world = { now: steadyClock(this.storage.latest()), random: Math.random, storage: this.storage };
    for (const { roomId, schoolId, roundId } of this.storage.unfinished())
      try {
        this.room(roomId, schoolId)!.restore(roundId);
      } catch (error) {
        // A round that can't be restored mustn't keep the server from starting.
        logError(`contest: round ${roundId}`, error);
      }
  }

  /** Accepts the contest connections to a server. */
  serve(server: Server): void {
    server.on('upgrade', (request: IncomingMessage, socket: Duplex, head: Buffer) => {
      // The client may disconnect before it gets an answer. Without this handler, that error would end the server.
      socket.on('error', () => socket.destroy());
      const refuse = (status: string, reason: string) => {
        noteRefused(reason);
        socket.end(`HTTP/1.1 ${status}\r\nconnection: close\r\ncontent-length: 0\r\n\r\n`, () => socket.destroy());
      };
      if (!request.url?.startsWith(`${socketPath}?`))
        return refuse('404 Not Found', `its address doesn't begin with ${socketPath}`);
      const { origin } = request.headers;
      // Refuses pages of other websites.
      if (origin && !phoneApps.includes(origin) && !isOwnPage(request.headers))
        return refuse('403 Forbidden', 'its page is from another site. A proxy must pass on the header "Host"');
      this.sockets.handleUpgrade(request, socket, head, (line) => this.connect(line, request));
    });
  }

  close(): void {
    clearInterval(this.timer);
    for (const line of this.lines.keys()) line.terminate();
    this.sockets.close();
  }

  /** Called when somebody has logged in or out. Closes their connections whose login has ended. */
  loginChanged(userId: number): void {
    for (const [line, joined] of this.lines)
      if (joined?.user.id === userId && !whoseToken(this.store, joined.token)) line.close(closed.login);
  }

  online = (roomId: number): number => this.rooms.get(roomId)?.online ?? 0;

  /** Returns the school's rooms for the live page, or with `ofClass` those for the class page. */
  list({ schoolId }: User, { ofClass = false } = {}): (PkRoom & { teams: number })[] {
    return this.storage
      .rooms(schoolId)
      .filter(({ settings }) => Boolean(settings.template) === ofClass)
      .map(({ id, name, settings }) => ({
        roomId: id,
        name,
        gameType: gameOf(settings),
        teams: settings.teams,
        online: this.online(id),
      }));
  }

  /** Returns the room if this pupil plays in its current round. */
  playing({ id }: User, roomId: number): Room | undefined {
    const room = this.rooms.get(roomId);
    return room?.has(id) ? room : undefined;
  }

  /**
   * Stores answers that came over HTTP, because the phone's contest connection was lost. Returns how many of them are
   * on the disk, or `undefined` if the pupil has no part in that round.
   */
  async answer(userId: number, roundId: number, answers: ContestReply[]): Promise<number | undefined> {
    const room = this.store.one<{ roomId: number; schoolId: number }>(
      'select roomId, schoolId from pkRounds r join pkRooms p on p.id = roomId where r.id = ?',
      roundId,
    );
    const [elsewhere] = [...this.lines.values()].filter(
      (joined) => joined?.user.id === userId && joined.room.id !== room?.roomId,
    );
    const reply = room && this.room(room.roomId, room.schoolId)?.answer(userId, roundId, answers, elsewhere?.since);
    return (await reply)?.slots.length;
  }

  private room(id: number, schoolId: number): Room | undefined {
    const saved = this.storage.room(id, schoolId);
    if (!saved) return undefined;
    let room = this.rooms.get(id);
    if (!room) this.rooms.set(id, (room = new Room(saved, this.world)));
    this.timer ??= setInterval(() => this.tick(), BEAT);
    return room;
  }

  private tick(): void {
    // Keeps rooms of people who have connected but still wait for their turn to join.
    const awaited = new Set([...this.lines.values()].map((joined) => joined?.room));
    for (const [id, room] of this.rooms) {
      try {
        room.tick();
      } catch (error) {
        logError('contest', error);
      }
      if (room.isIdle && !awaited.has(room)) this.rooms.delete(id);
    }
    this.askPhones();
    if (this.rooms.size) return;
    clearInterval(this.timer);
    this.timer = undefined;
  }

  /** Pings the phones of running rounds. When a phone answers, all that it sent before the ping has arrived. */
  private askPhones(): void {
    const now = this.world.now();
    if (now < this.askAt) return;
    this.askAt = now + ASKING;
    for (const [socket, joined] of this.lines)
      if (joined?.room.isPlaying && !joined.askedAt) {
        joined.askedAt = now;
        socket.ping();
      }
  }

  private connect(socket: WebSocket, request: IncomingMessage): void {
    this.lines.set(socket, undefined);
    const line: Line = {
      send: (text) => socket.send(text),
      get waiting() {
        return socket.bufferedAmount;
      },
      // Without a code the connection is cut, because a phone that is gone can't answer a close.
      close: (code) => (code ? socket.close(code) : socket.terminate()),
    };
    const late = setTimeout(() => socket.terminate(), JOIN_TIME);
    let left = unknown.burst;
    let filled = performance.now();

    const hear = async (data: unknown, isBinary: boolean): Promise<void> => {
      if (socket.readyState !== socket.OPEN) return;
      const joined = this.lines.get(socket);
      const now = performance.now();
      left = Math.min(joined ? BURST : unknown.burst, left + ((now - filled) / 1000) * PER_SECOND) - 1;
      filled = now;
      if (isBinary || left < 0) return socket.close(1008);
      const text = String(data);
      if (!joined && text.length > unknown.length) return socket.close(1008);
      // Checks the login with every frame, even a heartbeat, because the operator may have set a new password
      // meanwhile.
      if (joined && !whoseToken(this.store, joined.token)) return socket.close(closed.login);
      joined?.room.heard(joined.user.id, line);
      if (text === 'PING') return socket.send('PONG');
      const frame = read(text);
      if (!frame) return;
      if (joined) return inTurn(joined.user.id, () => joined.room.receive(joined.user.id, frame.event, frame.data));
      if (frame.event !== 'JOIN') return;
      clearTimeout(late);
      left = BURST;
      return this.join(socket, line, request, frame.data);
    };
    // If a message causes an error, only its sender loses the connection.
    socket.on('message', (data, isBinary) => {
      hear(data, isBinary).catch((error) => {
        // Too many of the sender's messages are waiting. The phone tries again a little later.
        if (error instanceof Later) return socket.close(1013);
        logError('contest', error);
        socket.close(1011);
      });
    });
    socket.on('pong', () => {
      const joined = this.lines.get(socket);
      if (!joined?.askedAt) return;
      // Earlier messages of the phone may still wait for their turn, so their answers aren't stored yet.
      if (!isWaiting(joined.user.id)) joined.room.reached(joined.user.id, joined.askedAt);
      joined.askedAt = 0;
    });
    socket.on('error', () => socket.terminate());
    socket.on('close', (code) => {
      clearTimeout(late);
      const joined = this.lines.get(socket);
      this.lines.delete(socket);
      joined?.room.leave(joined.user.id, line, code === LEFT);
    });
  }

  /** Lets somebody into a room. Only the login decides who they are, and the address mustn't contradict it. */
  private async join(socket: WebSocket, line: Line, request: IncomingMessage, data: Fields): Promise<void> {
    const { url = '', headers } = request;
    const given = typeof data.token === 'string' ? data.token : '';
    const roundId = Number.isSafeInteger(data.roundId) ? (data.roundId as number) : '';
    const token = given || (isOwnPage(headers) ? cookieToken(headers) : '');
    const user = whoseToken(this.store, token);
    if (!user) return socket.close(closed.login);
    const query = new URL(url, 'http://localhost').searchParams;
    const fits = (name: string, value: string) => [null, '', value].includes(query.get(name));
    const isOwn = fits('userId', String(user.id)) && fits('role', user.identity);
    const room = isOwn && this.room(Number(query.get('roomId')) || 0, user.schoolId);
    if (!room) return socket.close(closed.room);
    // A child can only play in one room at a time.
    if (user.identity === 'student') for (const other of this.rooms.values()) if (other !== room) other.moved(user.id);
    this.lines.set(socket, { user, token, room, since: this.world.now(), askedAt: 0 });
    return inTurn(user.id, () => {
      // Later messages of the same person wait until this is done. Somebody who has disconnected meanwhile doesn't
      // join.
      if (this.lines.has(socket)) room.join(this.person(user), line, roundId, data.isReading === true);
    });
  }

  private person({ id, identity }: User): Person {
    const { realname, avatar } = this.store.one<{ realname: string; avatar: string }>(
      'select realname, avatar from users where id = ?',
      id,
    )!;
    return { id, name: realname, avatar: pictureUrl(avatar), viewPoint: identity };
  }
}

/** Fields of a message that hasn't been checked yet. */
type Fields = Partial<Record<string, unknown>>;

function read(text: string): { event: string; data: Fields } | undefined {
  try {
    const { event, data } = JSON.parse(text) as { event?: unknown; data?: unknown };
    return typeof event === 'string' && typeof data === 'object' && data ? { event, data } : undefined;
  } catch {
    return undefined;
  }
}
