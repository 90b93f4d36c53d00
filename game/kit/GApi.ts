import { clock } from '../../engine/clock';
import { Bridge, type Partner } from '../../protocol/bridge';
import { storageKeys, type BackButtonStyle, type PageMethods, type ShellMethods } from '../../protocol/messages';
import { platform } from './platform';
import { $_GET } from './records';
import { SoundManager } from './SoundManager';

/** Returns the shell's window. A page that was opened on its own, or inside another site, gets its own window. */
function findShell(): Partner | null {
  if (!globalThis.window) return null;
  try {
    return window.parent.location.origin === location.origin ? window.parent : window;
  } catch {
    return window;
  }
}

const keep = (method: keyof typeof storageKeys) => (value: unknown) =>
  sessionStorage.setItem(storageKeys[method], typeof value === 'string' ? value : JSON.stringify(value ?? null));

export interface BridgeSettings {
  /** Starts the question player. */
  init?: (chapter: { chapterName?: string }) => unknown;
}

const settings: BridgeSettings = {};

/** Passes the phone's back key to the topmost screen that handles it. */
function back(): boolean {
  const top = platform.views().findLast((view) => view.onBack);
  return !!top && top.onBack?.() !== false;
}

const bridge = new Bridge<ShellMethods, PageMethods>({
  name: 'Game.GApi',
  origin: globalThis.location?.origin ?? '',
  handlers: {
    back,
    /** Pauses the page's clock, and with it all timers, movements, sounds and the countdown. */
    pause() {
      if (!platform.views().some((view) => view.isLive)) clock.pause('away');
      for (const view of platform.views()) view.onPause?.();
      SoundManager.shellPause();
    },
    resume() {
      clock.resume('away');
      for (const view of platform.views()) view.onResume?.();
      SoundManager.shellResume();
    },
    init: async (chapter) => void (await settings.init?.(chapter ?? {})),
    doAgain() {
      for (const view of platform.views()) view.doAgainBtnClickHandle?.();
    },
    setPeloraQuestions: keep('setPeloraQuestions'),
    setPeloraChapterSetting: keep('setPeloraChapterSetting'),
    setQuestions: keep('setQuestions'),
    setTemplates: keep('setTemplates'),
    setReplies: keep('setReplies'),
    setTeacherExamQuestions: keep('setTeacherExamQuestions'),
    setTeacherExamTemplates: keep('setTeacherExamTemplates'),
  },
});
bridge.partner = findShell();

function comeBack(): void {
  clock.resume('away');
  SoundManager.shellResume();
}

let listening = false;

/** Communication between the page and the shell. */
export const GApi = {
  /** Starts listening for messages. Replies to earlier requests would be lost. */
  init(given: Partial<BridgeSettings> = {}): void {
    Object.assign(settings, given);
    if (!listening) {
      // A touch shows that the pupil is back, even if the 'resume' message got lost. Otherwise the page would stay
      // frozen.
      addEventListener('pointerdown', comeBack, true);
      addEventListener('message', bridge.receive);
    }
    listening = true;
  },

  /**
   * Sends a message to the shell. Resolves with its answer and never rejects. Without a shell, the page gets its own
   * arguments back, so a question without arguments resolves to nothing.
   */
  post: ((method, ...param) => bridge.post(method, ...param)) as typeof bridge.post,

  /** Sets the style of the shell's back button. */
  styleBack(style: BackButtonStyle): void {
    void bridge.post('setBtnBackStyle', JSON.stringify(style));
  },

  /** Whether the page was opened by itself, without a shell. */
  get alone(): boolean {
    return !globalThis.window || bridge.partner === window;
  },

  /** Shows a message in the shell's alert box. Pages that can be opened alone may show their own. */
  alert(text: string): void {
    if (GApi.alone) window.GameApi?.alert(text);
    else void GApi.post('alert', text);
  },

  /** Leaves the page. Without a shell, the browser goes back in its history. */
  leave(): void {
    if (GApi.alone) history.back();
    else void GApi.post('back');
  },

  /** Handles the page's own back button. If no screen handles it, the page is left. */
  back(): void {
    if (!back()) GApi.leave();
  },

  /**
   * Whether the page must show its own close button: it has no shell, or it runs in an app whose pages bring their own.
   */
  get closesItself(): boolean {
    return GApi.alone || $_GET.runEnv === 'ketang' || $_GET.back === 'true';
  },
};
