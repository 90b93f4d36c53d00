import type { IncomingMessage, Server } from 'node:http';
import type { Duplex } from 'node:stream';
import { WebSocketServer, type WebSocket } from 'ws';
import { closed, LEFT, socketPath, type ContestReply, type PkRoom } from '../../protocol/contest/events';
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

const LONGEST_FRAME = 64_000;
/** Frames that may come at once, and those that come back every second. */
const BURST = 40;
/** Until somebody says who they are: so many frames, none longer than a login. */
const unknown = { burst: 5, length: 2000 };
const PER_SECOND = 20;
/** A connection says whose it is within this time. */
const JOIN_TIME = 5000;
const BEAT = 100;
/** While a round runs its phones are asked so often whether they are there. */
const ASKING = 2000;

interface Joined {
  user: User;
  token: string;
  room: Room;
  since: number;
  /** When the phone was asked last, until it answers. */
  askedAt: number;
}

/** Where the phones' own app runs inside them. */
const phoneApps = ['capacitor://localhost', 'http://localhost', 'https://localhost'];

/** Browsers say which page opens a line. Behind a proxy the host has another name. */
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
    maxPayload: LONGEST_FRAME,
    perMessageDeflate: false,
    // Who is turned away has gone by then. The types don't know it yet.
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
        // The class goes on without it.
        logError(`contest: round ${roundId}`, error);
      }
  }

  /** Takes the connections to one address of the server. */
  serve(server: Server): void {
    server.on('upgrade', (request: IncomingMessage, socket: Duplex, head: Buffer) => {
      // Who asks may be gone before the answer comes.
      socket.on('error', () => socket.destroy());
      const refuse = (status: string, reason: string) => {
        noteRefused(reason);
        socket.end(`HTTP/1.1 ${status}\r\nconnection: close\r\ncontent-length: 0\r\n\r\n`, () => socket.destroy());
      };
      if (!request.url?.startsWith(`${socketPath}?`))
        return refuse('404 Not Found', `its address doesn't begin with ${socketPath}`);
      const { origin } = request.headers;
      // Another site's page gets no line.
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

  /** Somebody has logged in elsewhere, or out: their connection ends unless its own login still counts. */
  loginChanged(userId: number): void {
    for (const [line, joined] of this.lines)
      if (joined?.user.id === userId && !whoseToken(this.store, joined.token)) line.close(closed.login);
  }

  online = (roomId: number): number => this.rooms.get(roomId)?.online ?? 0;

  /** The rooms of a school that the live page plays, or those of the class page. */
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

  /** The room, if this pupil plays in its round. */
  playing({ id }: User, roomId: number): Room | undefined {
    const room = this.rooms.get(roomId);
    return room?.has(id) ? room : undefined;
  }

  /**
   * Answers that come over HTTP, when the line was down: how many are on the disk now. Nothing when the pupil has no part
   * in that round.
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
    // Who has come may still wait for their turn to go in.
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

  /** A phone that answers has sent before whatever its child had answered until then. */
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
      // A phone that is gone doesn't answer a close.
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
      // The operator may have set a new password meanwhile: who listens learns it by the next heartbeat.
      if (joined && !whoseToken(this.store, joined.token)) return socket.close(closed.login);
      joined?.room.heard(joined.user.id);
      if (text === 'PING') return socket.send('PONG');
      const frame = read(text);
      if (!frame) return;
      if (joined) return inTurn(joined.user.id, () => joined.room.receive(joined.user.id, frame.event, frame.data));
      if (frame.event !== 'JOIN') return;
      clearTimeout(late);
      left = BURST;
      return this.join(socket, line, request, frame.data);
    };
    // Whatever a message does: it costs its sender the line, and nobody else anything.
    socket.on('message', (data, isBinary) => {
      hear(data, isBinary).catch((error) => {
        // The phone tries again a little later.
        if (error instanceof Later) return socket.close(1013);
        logError('contest', error);
        socket.close(1011);
      });
    });
    socket.on('pong', () => {
      const joined = this.lines.get(socket);
      if (!joined?.askedAt) return;
      // What they have sent may still wait for its turn.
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

  /** Who it is follows from the login alone; the address must fit. */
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
    // A child plays in one room.
    if (user.identity === 'student') for (const other of this.rooms.values()) if (other !== room) other.moved(user.id);
    this.lines.set(socket, { user, token, room, since: this.world.now(), askedAt: 0 });
    return inTurn(user.id, () => {
      // What comes after it waits behind it; who is gone meanwhile stays away.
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

/** As they come: nothing is known of them. */
type Fields = Partial<Record<string, unknown>>;

function read(text: string): { event: string; data: Fields } | undefined {
  try {
    const { event, data } = JSON.parse(text) as { event?: unknown; data?: unknown };
    return typeof event === 'string' && typeof data === 'object' && data ? { event, data } : undefined;
  } catch {
    return undefined;
  }
}
