import { onMounted, onUnmounted, ref, type Ref } from 'vue';
import { closed, LEFT, socketPath, type RoomState, type SocketMessage } from '../../../protocol/contest/events';
import { lastRead } from '../../../protocol/contest/kept';
import { AGAIN, BEAT, lineTo, SILENCE } from '../../../protocol/contest/line';
import { company } from '../../core/rest';
import { router } from '../../core/router';
import { useUser } from '../../core/stores/user';
import { fill, getLang } from '../../core/texts';
import { Urls } from '../../core/urls';

const REDRAW = 250;

/** Whether the pupil has left the room, and isn't on its result screen either. */
export const hasLeft = (roomId: number): boolean => Number(router.current.query.roomId) !== roomId;

/**
 * Keeps the pupil connected to a contest room while the app shows the last result, so that the teacher sees who is
 * there. Returns a text about the next round, or "" if nothing is known.
 */
export function useSeat(roomId: number): Readonly<Ref<string>> {
  const news = ref('');
  let line: WebSocket | undefined;
  let hasBegun = false;
  /** When the next round starts automatically, by `performance.now()`, which nobody can change. 0: unknown. */
  let beginsAt = 0;
  let heardAt = 0;
  let connecting = 0;
  let timers: number[] = [];

  const say = (event: string, data: object) => line!.send(JSON.stringify({ event, data }));

  function hear({ event, data, times = 0 }: SocketMessage): void {
    if (event === 'SERVER_ROUND') hasBegun = true;
    if (event === 'SERVER_FINISH') hasBegun = false;
    if (event !== 'SERVER_ROOM') return;
    const { readyUntil, teacher } = data as RoomState;
    beginsAt = readyUntil && performance.now() + readyUntil - times;
    company.isAwaited = teacher;
  }

  function connect(): void {
    const { userId, identity = '', token } = useUser();
    const opened = new WebSocket(lineTo(Urls.at(socketPath), { userId: userId ?? '', role: identity, roomId }));
    line = opened;
    heardAt = performance.now();
    // The page that played the contest has stored which result was read.
    const roundId = lastRead(userId ?? '', roomId);
    opened.onopen = () => say('JOIN', { token, roundId, isReading: true });
    opened.onmessage = ({ data }) => {
      heardAt = performance.now();
      if (String(data).startsWith('{')) hear(JSON.parse(String(data)) as SocketMessage);
    };
    opened.onclose = ({ code }) => {
      if (line !== opened) return;
      hasBegun = false;
      beginsAt = 0;
      // Reconnects, unless the server has closed the connection for good, for example because another page has taken
      // the seat.
      if (!Object.values<number>(closed).includes(code)) connecting = window.setTimeout(connect, AGAIN);
    };
  }

  function beat(): void {
    if (performance.now() - heardAt > SILENCE) line?.close();
    else if (line?.readyState === WebSocket.OPEN) line.send('PING');
  }

  function redraw(): void {
    const wait = Math.ceil((beginsAt - performance.now()) / 1000);
    if (hasBegun) news.value = getLang('新的一局开始了，快来加入！');
    else news.value = beginsAt && wait > 0 ? fill('下一局【-x1-】秒后开始', wait) : '';
  }

  onMounted(() => {
    // Teachers don't take a seat, because the pupils would have to wait for them.
    if (useUser().identity !== 'teacher') connect();
    timers = [window.setInterval(beat, BEAT), window.setInterval(redraw, REDRAW)];
  });
  onUnmounted(() => {
    for (const timer of timers) clearInterval(timer);
    clearTimeout(connecting);
    const last = line;
    line = undefined;
    last?.close(hasLeft(roomId) ? LEFT : undefined);
    if (hasLeft(roomId)) company.isAwaited = false;
  });
  return news;
}
