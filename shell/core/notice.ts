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
  /** Text of the golden button, which keeps the pupil where they are. */
  ok: string;
  /** Text of the button that leaves. Without it there is only one button. */
  cancel?: string;
  mood?: 'happy' | 'cheer' | 'think' | 'oops' | 'sleep';
  /** Closing the dialog counts as the golden button. For questions about leaving. */
  stays?: boolean;
  /** Whether a page has asked for the dialog. It closes when the page has ended. */
  isOfPage?: boolean;
}

export const notices = reactive({
  toasts: [] as Toast[],
  dialogs: [] as (Question & { id: number; settle(ok: boolean): void })[],
});

/** Elements that cover everything else, the top one last. Nothing outside the top one can be tapped. */
export const layers = shallowReactive<HTMLElement[]>([]);

let last = 0;

export function closeToast(id: number) {
  notices.toasts = notices.toasts.filter((toast) => toast.id !== id);
}

/**
 * Shows a notice at the top, and returns its id for `closeToast`. The text must already be translated. With a
 * `duration` of 0 it stays until it is closed.
 */
export function toast(
  message: string,
  {
    type = 'success',
    duration = 2500,
    showClose = false,
  }: { type?: Toast['type']; duration?: number; showClose?: boolean } = {},
): number {
  const id = ++last;
  // A repeated message replaces the earlier one. At most three are shown, because more would hide the screen.
  notices.toasts = [
    ...notices.toasts.filter((one) => one.message !== message).slice(-2),
    { id, type, message, showClose },
  ];
  if (duration > 0) setTimeout(() => closeToast(id), duration);
  return id;
}

/** Shows a question with the mascot. Resolves with true for the golden button. */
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

/** Closes a question that no longer matters, as if the pupil had chosen the golden button. */
export const closeQuestion = (text: string) => notices.dialogs.find((dialog) => dialog.text === text)?.settle(true);

/** Shows a message with a single button. If it is already open, it isn't shown twice. */
export async function alert(title: string, text = '', mood: Question['mood'] = 'think', isOfPage = false) {
  const message = { title: getLang(title), text: getLang(text), ok: getLang('知道了'), mood, isOfPage };
  if (notices.dialogs.some((open) => open.title === message.title && open.text === message.text)) return;
  await ask(message);
}

/** Closes what a page has told the pupil, such as "请输入答案" when the time for answers is over. */
export function closeAlertsOfPage() {
  for (const dialog of notices.dialogs.filter(({ isOfPage }) => isOfPage)) dialog.settle(true);
}

/** Shows an error to the pupil. It may be an `Error`, a reply of the server or a text. */
export async function catchErrorMessage(error: unknown) {
  const reply = error as { msg?: unknown; err?: unknown } | null;
  let text: string;
  if (error instanceof Error) {
    console.error(error.message);
    // The error's own message is meant for developers.
    text = error.message === 'Failed to fetch' ? '网络错误，请稍后重试或联系管理员' : '出错了，请重试';
  } else if (typeof reply === 'object' && reply && 'err' in reply) text = String(reply.msg ?? '');
  else text = String(error ?? '');
  console.error('[catchErrorMessage]', text);
  text = langType.value === 'CN' ? getLang(text) : await translateError(text).catch(() => text);
  if (text) toast(text, { type: 'error', duration: 8000, showClose: true });
}

/** For the end of promise chains that aren't awaited. */
export const catchError = (error: unknown) => void catchErrorMessage(error);
