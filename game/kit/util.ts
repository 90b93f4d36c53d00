import { random } from '../../engine/random';
import { thousandSeparator } from './format';
import { $_GET } from './records';

/** Shows a message in the shell's alert box. Without a shell, it is written to the console. */
function shellAlert(text: unknown): void {
  try {
    const { GameApi } = window.parent;
    if (GameApi) return GameApi.alert(text);
  } catch {
    // The surrounding page belongs to another site.
  }
  console.warn(text);
}

const isError = (err: unknown): err is Error => {
  const { message, name } = (err ?? {}) as Partial<Error>;
  return !!message && !!name;
};

export const Util = {
  /** Returns a whole number from `min` to `max`, both included. With one argument, from 0 to that number. */
  randomInt(min: number, max?: number): number {
    const [from, to] = max === undefined ? [0, min] : [min, max];
    return from + Math.floor(random() * (to - from + 1));
  },

  thousandBitSeparator: thousandSeparator,

  cookie(key: string, cookies = document.cookie): string | undefined {
    const found = cookies.split('; ').map((piece) => piece.split('='));
    return found.find(([name, value]) => name === key && value !== undefined)?.[1];
  },

  isError,

  /** Shows the pupil a friendly message, and writes the details to the console. */
  tipError(friendlyMsg: string, debugMsg: unknown = friendlyMsg, ...more: unknown[]): void {
    console.error(debugMsg, ...more);
    shellAlert(friendlyMsg);
  },

  catchError(err: unknown): void {
    console.error(err);
    shellAlert(isError(err) ? err.message : err);
  },

  Url: {
    /** Returns a parameter of the page's URL. */
    query: (name: string): string | undefined => $_GET[name],
  },

  /** Returns "android", "ios" or "web". */
  getPlatform(): string {
    if ($_GET.platform) return $_GET.platform;
    const { userAgent } = navigator;
    return /Android/i.test(userAgent) ? 'android' : /iPhone|iPad|iPod/i.test(userAgent) ? 'ios' : 'web';
  },
};
