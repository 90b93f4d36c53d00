import { reactive, shallowReactive } from 'vue';
import { getLang, langType, translateError } from './texts';

export interface Toast {
  id: number;
  type: 'success' | 'warning' | 'error';
  message: string;
  showClose: boolean;
}

export interface Question {
  title: string;
  text?: string;
  /** Stays where the pupil is; the golden one. */
  ok: string;
  /** Leaves; without it there is only one button. */
  cancel?: string;
  mood?: 'happy' | 'cheer' | 'think' | 'oops' | 'sleep';
  /** Closing the question means the golden button: for questions about leaving. */
  stays?: boolean;
}

export const notices = reactive({
  toasts: [] as Toast[],
  dialogs: [] as (Question & { id: number; settle(ok: boolean): void })[],
});

/** What lies over everything, the top-most last. Nothing outside it can be seen clearly, or tapped. */
export const layers = shallowReactive<HTMLElement[]>([]);

let last = 0;

export function closeToast(id: number) {
  notices.toasts = notices.toasts.filter((toast) => toast.id !== id);
}

/** A notice at the top; texts are already translated. Whoever gives it no end closes it by what this returns. */
export function toast(
  message: string,
  {
    type = 'success',
    duration = 2500,
    showClose = false,
  }: { type?: Toast['type']; duration?: number; showClose?: boolean } = {},
): number {
  const id = ++last;
  // The same words twice are one notice, and more than three hide the screen.
  notices.toasts = [
    ...notices.toasts.filter((one) => one.message !== message).slice(-2),
    { id, type, message, showClose },
  ];
  if (duration > 0) setTimeout(() => closeToast(id), duration);
  return id;
}

/** Asks with the mascot; true for the golden button. */
export function ask(question: Question): Promise<boolean> {
  return new Promise((resolve) => {
    const id = ++last;
    const settle = (ok: boolean) => {
      notices.dialogs = notices.dialogs.filter((dialog) => dialog.id !== id);
      resolve(ok);
    };
    notices.dialogs.push({ ...question, id, settle });
  });
}

/** One text, one button. */
export async function alert(title: string, text = '', mood: Question['mood'] = 'think') {
  await ask({ title: getLang(title), text: getLang(text), ok: getLang('知道了'), mood });
}

/** Shows what went wrong: an error, a reply of the server, or a text. */
export async function catchErrorMessage(error: unknown) {
  const reply = error as { msg?: unknown; err?: unknown } | null;
  let text: string;
  if (error instanceof Error) {
    console.error(error.message);
    // Its own words are for developers.
    text = error.message === 'Failed to fetch' ? '网络错误，请稍后重试或联系管理员' : '出错了，请重试';
  } else if (typeof reply === 'object' && reply && 'err' in reply) text = String(reply.msg ?? '');
  else text = String(error ?? '');
  console.error('[catchErrorMessage]', text);
  text = langType.value === 'CN' ? getLang(text) : await translateError(text).catch(() => text);
  if (text) toast(text, { type: 'error', duration: 8000, showClose: true });
}

/** The end of promise chains that nobody waits for. */
export const catchError = (error: unknown) => void catchErrorMessage(error);
