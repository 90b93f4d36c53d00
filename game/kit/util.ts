import { random } from '../../engine/random';
import { thousandSeparator } from './format';
import { $_GET } from './records';

interface ShellWindow {
  GameApi?: { alert?(text: unknown): unknown };
}

/** The shell's own alert box, when there is a shell. */
function shellAlert(text: unknown): void {
  try {
    const { GameApi } = window.parent as unknown as ShellWindow;
    if (GameApi?.alert) return void GameApi.alert(text);
  } catch {
    // The frame around us is somebody else's.
  }
  console.warn(text);
}

const isError = (err: unknown): err is Error => {
  const { message, name } = (err ?? {}) as Partial<Error>;
  return !!message && !!name;
};

export const Util = {
  /** From `min` to `max`, both included; with one number from 0 to it. */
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

  /** Tells the pupil in their words and the console in ours. */
  tipError(friendlyMsg: string, debugMsg: unknown = friendlyMsg, ...more: unknown[]): void {
    console.error(debugMsg, ...more);
    shellAlert(friendlyMsg);
  },

  catchError(err: unknown): void {
    console.error(err);
    shellAlert(isError(err) ? err.message : err);
  },

  Url: {
    /** The value of one of the address's parameters. */
    query: (name: string): string | undefined => $_GET[name],
  },

  /** "android", "ios" or "web". */
  getPlatform(): string {
    if ($_GET.platform) return $_GET.platform;
    const { userAgent } = navigator;
    return /Android/i.test(userAgent) ? 'android' : /iPhone|iPad|iPod/i.test(userAgent) ? 'ios' : 'web';
  },
};
