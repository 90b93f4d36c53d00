import { Api } from './api';
import { accessName, app } from './app';
import { phone } from './phone';

export const termsAgreed = () => localStorage.getItem('termsAgreed') === 'true';

const record = (event: object, more: { deviceInfo?: string; deviceUuid?: string } = {}) => ({
  gameName: accessName,
  gameVersion: app.release,
  gameParams: JSON.stringify(event),
  timestamp: Date.now(),
  ...more,
});

/** Records don't name the device until the pupil has agreed to the terms. */
const device = () => ({ deviceUuid: termsAgreed() ? phone.uuid : '' });

/** Records an event of the app. Callers don't wait for it, and failures are ignored. */
export function Main(event: { event: string }, delay?: number) {
  let more = {};
  if (event.event === 'start') {
    console.info('[Main] 启动APP，查询设备信息');
    more = { deviceInfo: phone.description };
  }
  const made = record(event, more);
  const send = () => void Api.recordAccess(made).catch(() => {});
  if (delay === undefined) send();
  else setTimeout(send, delay);
}

interface Place {
  path: string;
  query: object;
}

/** Records a change of screen. The navigation doesn't wait for it. */
export function recordNavigation({ path, query }: Place, event?: string) {
  const more = device();
  setTimeout(() => void Api.recordAccess(record({ path, query, event }, more)).catch(() => {}));
}

/** Sends the last record before the app closes. Always resolves, after two seconds at most. */
export const recordExit = ({ path, query }: Place) =>
  Api.recordAccess(record({ event: 'exit', router: { path, query } }, device()), { limit: 2000 }).catch(() => {});
