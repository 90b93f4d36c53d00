import { random } from '../../engine/random';

export { thousandSeparator } from '../../protocol/digits';

const digits = (value: number, count = 2): string => String(value).padStart(count, '0');

/** Formats milliseconds: 75123 becomes "01:15.123", or "01:15" with `short`. */
export function formateTime(time: number, short = false): string {
  const ms = Math.round(time);
  const clock = `${digits(Math.floor(ms / 60000))}:${digits(Math.floor(ms / 1000) % 60)}`;
  return short ? clock : `${clock}.${digits(ms % 1000, 3)}`;
}

/** Formats a date in milliseconds as local time: "2024-05-01 09:05:07.042". */
export function formatTimestamp(timestamp: number): string {
  const date = new Date(timestamp);
  const day = [date.getFullYear(), digits(date.getMonth() + 1), digits(date.getDate())].join('-');
  const time = [date.getHours(), date.getMinutes(), date.getSeconds()].map((part) => digits(part)).join(':');
  return `${day} ${time}.${digits(date.getMilliseconds(), 3)}`;
}

/** Swaps some items of the list. This is only a light shuffle: a list of two keeps its order half of the time. */
export function randomArray(list: unknown[]): void {
  const place = () => Math.floor(random() * list.length);
  for (let swaps = Math.floor(0.75 * list.length); swaps > 0 && list.length > 1; swaps--) {
    const [a, b] = [place(), place()];
    [list[a], list[b]] = [list[b], list[a]];
  }
}
