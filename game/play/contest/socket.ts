import { clock } from '../../../engine/clock';
import { timers } from '../../../engine/timers';
import {
  closed,
  type GameInfo,
  LEFT,
  LONGEST_MESSAGE,
  socketPath,
  type PageEvents,
  type ServerEvents,
  type SocketMessage,
} from '../../../protocol/contest/events';
import { AGAIN, ANSWER_TIME, BEAT, lineTo } from '../../../protocol/contest/line';
import { lastRead, noteRead } from '../../../protocol/contest/kept';
import { deviceKey } from '../../../protocol/outbox';
import { catchAndSendError, flushPendingErrorReports } from '../../kit/contest';
import { $_configs } from '../../kit/records';
import { answersToSend } from './answers';
import { serverClock } from './clock';
import { $_RANK, setGameInfo } from './records';

export interface RoomAddress {
  roomId: number | string;
  /** User and role may be empty, because the server knows who it is. */
  userId: number | string;
  role: 'student' | 'teacher' | '';
  /** If empty, the login cookie counts. */
  token: string;
}

/**
 * Why the page stops reconnecting.
 * - `login`: the login isn't valid.
 * - `room`: there is no such room.
 * - `elsewhere`: another page took over.
 * - `lost`: too many attempts have failed.
 */
export type Ending = keyof typeof closed | 'lost';

type Handler<Event extends keyof ServerEvents = keyof ServerEvents> = (
  data: ServerEvents[Event],
  message: SocketMessage,
) => void;

const SLOW = 3000;
/**
 * A connection that doesn't open within this many milliseconds is tried again, because phones notice a dead network
 * only after minutes.
 */
const OPENING = 10_000;

/** Characters of the answers in one message. A character has up to three bytes. */
const MOST_TEXT = LONGEST_MESSAGE / 4;

/** Events that the waiting room needs, so they aren't held back. */
const early: ReadonlySet<string> = new Set(['SERVER_ROOM', 'SERVER_RANK']);

interface Battery {
  level: number;
}

/** The page's one connection to the contest room. */
export class WebSocketManager {
  ws?: WebSocket;
  url = '';
  isConnected = false;
  reconnectAttempts = 0;
  readonly maxReconnectAttempts = 100;
  readonly reconnectInterval = AGAIN;
  /** Called when the page stops reconnecting. */
  onEnded: (ending: Ending) => void = () => {};
  /** Called when the connection is lost, and when it is back. */
  onLine: (isThere: boolean) => void = () => {};

  private readonly eventHandlers = new Map<string, Handler>();
  private room?: RoomAddress;
  private isReading = false;
  /** Messages that are held back until the page can play, in their order. */
  private held?: (() => void)[];
  /** When the last heartbeat was sent, by the page's clock. */
  private lastPINGtime?: number;

  constructor() {
    this.setupDefaultEventHandlers();
  }

  /** Connects to a room, and reconnects whenever the connection is lost. */
  init(room: RoomAddress): void {
    this.room = room;
    this.url = lineTo($_configs.domain.api + socketPath, room);
    this.reconnectAttempts = 0;
    this.connect();
  }

  get roomId(): number | string {
    return this.room?.roomId ?? '';
  }

  /** Notes that the result of this round was read, so that a reopened page doesn't show it again. */
  seen(roundId: number): void {
    noteRead(this.room?.userId ?? '', this.roomId, roundId);
  }

  /** Tells the room whether the player is reading a result. Rounds that pupils start don't wait for such players. */
  setReading(on: boolean): void {
    if (on === this.isReading) return;
    this.isReading = on;
    this.tellReading();
  }

  private tellReading(): void {
    this.send('READING', { on: this.isReading });
  }

  /**
   * Lets the room know that this phone has heard of the new round. Pages aren't drawn while the screen is off, so a dark
   * phone says nothing.
   */
  answerCall(): void {
    timers.later(this, this.tellReading);
  }

  /** Disconnects, because the player leaves the page. */
  close(): void {
    this.room = undefined;
    this.isReading = false;
    timers.clear(this);
    this.drop(LEFT);
  }

  /**
   * Reconnects immediately, with all attempts available again. Called when the pupil asks for it, or the app is back.
   */
  readonly reconnect = (): void => {
    if (!this.room) return;
    if (this.isConnected) this.onLine(false);
    this.reconnectAttempts = 0;
    serverClock.restart();
    this.connect();
  };

  hold(): void {
    this.held = [];
  }

  release(): void {
    const { held = [] } = this;
    this.held = undefined;
    for (const run of held) run();
  }

  /** Calls `run` immediately, or after the messages that are held back. */
  inTurn(run: () => void): void {
    if (this.held) this.held.push(run);
    else run();
  }

  /** Sets the event's only handler. */
  on<Event extends keyof ServerEvents>(event: Event, handler: Handler<Event>): void {
    this.eventHandlers.set(event, handler as Handler);
  }

  /** Sends a message, but only while connected. Important ones are sent again after a reconnect. */
  send<Event extends keyof PageEvents>(event: Event, data: PageEvents[Event]): void {
    if (this.isConnected) this.ws!.send(JSON.stringify({ event, data }));
  }

  /** Sends the answers that the server hasn't confirmed yet. */
  sendAnswers(): void {
    const { roundId, answers } = answersToSend();
    while (answers.length) {
      let length = 0;
      const end = answers.findIndex((answer) => (length += JSON.stringify(answer).length) > MOST_TEXT);
      this.send('ANSWER', { roundId, answers: answers.splice(0, end < 0 ? answers.length : end || 1) });
    }
  }

  private connect(): void {
    timers.clear(this);
    this.drop();
    const ws = new WebSocket(this.url);
    this.ws = ws;
    // Ignores messages and events of an older connection.
    const own = (run: () => void) => () => void (this.ws === ws && run());
    ws.onopen = own(() => this.onOpen());
    ws.onmessage = ({ data }) => this.ws === ws && this.handleMessage(String(data));
    ws.onclose = ({ code }) => this.ws === ws && this.onClose(code);
    timers.once(OPENING, this, this.ppListener);
  }

  private drop(code?: number): void {
    const { ws } = this;
    this.ws = undefined;
    this.isConnected = false;
    this.lastPINGtime = undefined;
    ws?.close(code);
  }

  private onOpen(): void {
    this.isConnected = true;
    this.reconnectAttempts = 0;
    serverClock.restart();
    const { token, userId } = this.room!;
    this.send('JOIN', {
      token,
      roundId: $_RANK.roundId || lastRead(userId, this.roomId),
      ...(this.isReading && { isReading: true }),
    });
    this.sendAnswers();
    this.beat();
    timers.loop(BEAT, this, this.beat);
    flushPendingErrorReports();
    this.onLine(true);
  }

  private onClose(code: number): void {
    const wasConnected = this.isConnected;
    this.drop();
    timers.clear(this);
    if (wasConnected) this.onLine(false);
    const ending = (Object.keys(closed) as (keyof typeof closed)[]).find((name) => closed[name] === code);
    if (ending) return this.onEnded(ending);
    if (this.reconnectAttempts >= this.maxReconnectAttempts) return this.onEnded('lost');
    this.reconnectAttempts++;
    timers.once(this.reconnectInterval, this, this.connect);
  }

  private beat(): void {
    this.lastPINGtime = clock.now();
    this.ws!.send('PING');
    timers.once(ANSWER_TIME, this, this.ppListener);
  }

  /** Gives up a connection that didn't open or didn't answer a heartbeat. */
  private ppListener(): void {
    this.onClose(0);
  }

  /** Handles a message of the server. */
  handleMessage(text: string): void {
    if (text === 'PONG') return this.onPong();
    if (text && !text.includes('{')) return;
    try {
      const message = JSON.parse(text) as SocketMessage;
      if (message.times) serverClock.calibrateServerTime(message.times);
      const isEarly = !this.held?.length && early.has(message.event);
      if (isEarly) this.hand(message);
      else this.inTurn(() => this.hand(message));
    } catch (error) {
      console.error('解析WebSocket消息失败:', error, text.slice(0, 200));
    }
  }

  private hand(message: SocketMessage): void {
    try {
      const handler = this.eventHandlers.get(message.event);
      if (handler) handler(message.data as never, message);
      else console.warn('未处理的事件:', message.event);
    } catch (error) {
      // The fault is in a screen that listens, not in the message.
      console.error('解析WebSocket消息失败:', error, message.event);
      catchAndSendError(error, { method: 'WebSocketManager.handleMessage' });
    }
  }

  private onPong(): void {
    timers.clear(this, this.ppListener);
    if (this.lastPINGtime === undefined) return;
    const latency = clock.now() - this.lastPINGtime;
    serverClock.noteLatency(latency);
    if (latency > SLOW) console.error('PING PONG响应时长', latency / 1000, 's');
  }

  setupDefaultEventHandlers(): void {
    this.on('SERVER_COLLECT_DEVICE_INFO', (probe) => void this.reportDevice(probe));
  }

  private async reportDevice({ probeId }: { probeId: string }): Promise<void> {
    const { getBattery } = navigator as { getBattery?: () => Promise<Battery> };
    if (!getBattery) return console.info('当前浏览器不支持 Battery Status API.');
    try {
      const { level } = await getBattery.call(navigator);
      console.info(`当前电量: ${level * 100}%`);
      const deviceId = sessionStorage.getItem(deviceKey) ?? '';
      this.send('REPORT_DEVICE_INFO', { deviceId, power: Math.round(level * 10_000) / 100, probeId });
    } catch (error) {
      console.error('无法获取电池信息: ', error);
    }
  }
}

/** Replaces the state of a battle game. */
export function takeGameInfo(data: unknown): void {
  const info = (data && typeof data === 'object' && !Array.isArray(data) ? data : {}) as Partial<GameInfo>;
  const { gameProcess, gameStartTime, zone, settleMonsterInfoList } = info;
  if (gameProcess === 'ROLE_SELECT' && gameStartTime) {
    // The server sends its own local time.
    const time = Date.parse(`${gameStartTime.replaceAll('/', '-').replace(' ', 'T')}Z`) + (zone ?? 0) * 60_000;
    if (Number.isNaN(time)) console.error('[WebSocketManager] 解析 gameStartTime 失败:', gameStartTime);
    else $_RANK.roleSelectStartTime = time;
  }
  if (Array.isArray(settleMonsterInfoList))
    info.settleMonsterInfoList = settleMonsterInfoList.filter(({ hp, arriveWall }) => hp && !arriveWall);
  setGameInfo(info);
}

export const wsManager = new WebSocketManager();
