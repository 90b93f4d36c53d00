import type { IncomingMessage, Server } from 'node:http';
import type { Duplex } from 'node:stream';
import { WebSocketServer, type WebSocket } from 'ws';
import { closed, socketPath, type ContestAnswer, type PageEvents, type PkRoom } from '../../protocol/contest/events';
import { pictureUrl } from '../operations/accounts';
import { cookieToken, whoseToken, type User } from '../sessions';
import type { Store } from '../store';
import { Keep } from './keep';
import { Room, type Line, type Person, type World } from './room';

const longestFrame = 64_000;
/** Frames that may come at once, and those that come back every second. */
const burst = 40;
const perSecond = 20;
/** A connection says whose it is within this time. */
const joinTime = 5000;
const beat = 100;

interface Joined {
  user: User;
  token: string;
  room: Room;
}

/** The rooms in which contests are played, and the phones' connections to them. */
export class Contests {
  private readonly keep: Keep;
  private readonly world: World;
  private readonly rooms = new Map<number, Room>();
  private readonly lines = new Map<WebSocket, Joined | undefined>();
  private readonly sockets = new WebSocketServer({
    noServer: true,
    maxPayload: longestFrame,
    perMessageDeflate: false,
  });
  private timer?: NodeJS.Timeout;

  constructor(private readonly store: Store) {
    this.keep = new Keep(store);
    this.world = { now: Date.now, random: Math.random, keep: this.keep };
    for (const { roomId, schoolId, roundId } of this.keep.unfinished()) this.room(roomId, schoolId)!.restore(roundId);
  }

  /** Takes the connections to one address of the server. */
  serve(server: Server): void {
    server.on('upgrade', (request: IncomingMessage, socket: Duplex, head: Buffer) => {
      if (!request.url?.startsWith(`${socketPath}?`)) return void socket.end('HTTP/1.1 404 Not Found\r\n\r\n');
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
    return this.store
      .all<{ roomId: number; name: string; gameType: string; teams: number }>(
        `select id as roomId, name, json_extract(settings, '$.teams') as teams, coalesce(
            json_extract(settings, '$.template'), json_extract(settings, '$.gameSettings.gameType'),
            json_extract(settings, '$.gameSettings.mode'), '') as gameType
          from pkRooms where schoolId = ? and (json_extract(settings, '$.template') is not null) = ? order by id`,
        schoolId,
        Number(ofClass),
      )
      .map((room) => ({ ...room, online: this.online(room.roomId) }));
  }

  /** The room, if this pupil plays in its round. */
  playing({ id }: User, roomId: number): Room | undefined {
    const room = this.rooms.get(roomId);
    return room?.has(id) ? room : undefined;
  }

  /** Answers that come over HTTP, when the line was down; false when the pupil has no part in that round. */
  async answer(userId: number, roundId: number, answers: ContestAnswer[]): Promise<boolean> {
    const room = this.store.one<{ roomId: number; schoolId: number }>(
      'select roomId, schoolId from pkRounds r join pkRooms p on p.id = roomId where r.id = ?',
      roundId,
    );
    const reply = room && (await this.room(room.roomId, room.schoolId)?.answer(userId, roundId, answers));
    return Boolean(reply);
  }

  private room(id: number, schoolId: number): Room | undefined {
    const saved = this.keep.room(id, schoolId);
    if (!saved) return undefined;
    let room = this.rooms.get(id);
    if (!room) this.rooms.set(id, (room = new Room(saved, this.world)));
    this.timer ??= setInterval(() => this.tick(), beat);
    return room;
  }

  private tick(): void {
    for (const [id, room] of this.rooms) {
      try {
        room.tick();
      } catch (error) {
        console.error('[contest]', error);
      }
      if (room.isIdle) this.rooms.delete(id);
    }
    if (this.rooms.size) return;
    clearInterval(this.timer);
    this.timer = undefined;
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
    const late = setTimeout(() => socket.terminate(), joinTime);
    let left = burst;
    let filled = Date.now();

    socket.on('message', (data, isBinary) => {
      const now = Date.now();
      left = Math.min(burst, left + ((now - filled) / 1000) * perSecond) - 1;
      filled = now;
      if (isBinary || left < 0) return socket.close(1008);
      const text = String(data);
      const joined = this.lines.get(socket);
      if (joined) joined.room.heard(joined.user.id);
      if (text === 'PING') return socket.send('PONG');
      const frame = read(text);
      if (!frame) return;
      if (joined) {
        joined.room
          .receive(joined.user.id, frame.event, frame.data)
          .catch((error) => console.error('[contest]', frame.event, error));
        return;
      }
      if (frame.event !== 'JOIN') return;
      clearTimeout(late);
      this.join(socket, line, request, frame.data as Partial<PageEvents['JOIN']>);
    });
    socket.on('error', () => socket.terminate());
    socket.on('close', () => {
      clearTimeout(late);
      const joined = this.lines.get(socket);
      this.lines.delete(socket);
      joined?.room.leave(joined.user.id, line);
    });
  }

  /** Who it is follows from the login alone; the address must fit. */
  private join(
    socket: WebSocket,
    line: Line,
    { url = '', headers }: IncomingMessage,
    { token: given, roundId }: Partial<PageEvents['JOIN']>,
  ): void {
    const ownPage = headers.origin && URL.canParse(headers.origin) && new URL(headers.origin).host === headers.host;
    const token = String(given || '') || (ownPage ? cookieToken(headers) : '');
    const user = whoseToken(this.store, token);
    if (!user) return socket.close(closed.login);
    const query = new URL(url, 'http://localhost').searchParams;
    const fits = (name: string, value: string) => [null, '', value].includes(query.get(name));
    const isOwn = fits('userId', String(user.id)) && fits('role', user.identity);
    const room = isOwn && this.room(Number(query.get('roomId')) || 0, user.schoolId);
    if (!room) return socket.close(closed.room);
    this.lines.set(socket, { user, token, room });
    room.join(this.person(user), line, Number(roundId) || '');
  }

  private person({ id, identity }: User): Person {
    const { realname, avatar } = this.store.one<{ realname: string; avatar: string }>(
      'select realname, avatar from users where id = ?',
      id,
    )!;
    return { id, name: realname, avatar: pictureUrl(avatar), viewPoint: identity };
  }
}

function read(text: string): { event: string; data: object } | undefined {
  try {
    const { event, data } = JSON.parse(text) as { event?: unknown; data?: unknown };
    return typeof event === 'string' && typeof data === 'object' && data ? { event, data } : undefined;
  } catch {
    return undefined;
  }
}
