import { random } from '../../engine/random';

export { thousandSeparator } from '../../protocol/digits';

const digits = (value: number, count = 2): string => String(value).padStart(count, '0');

/** 75123 ms: "01:15.123"; with `short` "01:15". */
export function formateTime(time: number, short = false): string {
  const ms = Math.round(time);
  const clock = `${digits(Math.floor(ms / 60000))}:${digits(Math.floor(ms / 1000) % 60)}`;
  return short ? clock : `${clock}.${digits(ms % 1000, 3)}`;
}

/** A date in milliseconds as local time: "2024-05-01 09:05:07.042". */
export function formatTimestamp(timestamp: number): string {
  const date = new Date(timestamp);
  const day = [date.getFullYear(), digits(date.getMonth() + 1), digits(date.getDate())].join('-');
  const time = [date.getHours(), date.getMinutes(), date.getSeconds()].map((part) => digits(part)).join(':');
  return `${day} ${time}.${digits(date.getMilliseconds(), 3)}`;
}

/** Swaps some of the list's items: a light shuffle, after which a list of two has its old order half of the time. */
export function randomArray(list: unknown[]): void {
  const place = () => Math.floor(random() * list.length);
  for (let swaps = Math.floor(0.75 * list.length); swaps > 0 && list.length > 1; swaps--) {
    const [a, b] = [place(), place()];
    [list[a], list[b]] = [list[b], list[a]];
  }
}
