import { clock } from '../../engine/clock';
import { Bridge, type Partner } from '../../protocol/bridge';
import { storageKeys, type BackButtonStyle, type PageMethods, type ShellMethods } from '../../protocol/messages';
import { platform } from './platform';
import { $_GET } from './records';
import { SoundManager } from './SoundManager';

/** The shell's window. A page opened on its own, or inside a foreign site, has only itself to talk to. */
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

/** The phone's back key is for the top-most screen that takes it. */
function back(): boolean {
  const top = platform.views().findLast((view) => view.onBack);
  return !!top && top.onBack?.() !== false;
}

const bridge = new Bridge<ShellMethods, PageMethods>({
  name: 'Game.GApi',
  origin: globalThis.location?.origin ?? '',
  handlers: {
    back,
    /** Timers, movements, sounds and the countdown: everything that goes by the page's clock waits. */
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

/** The page's side of the conversation with the shell. */
export const GApi = {
  /** Starts listening; requests before that would miss their replies. */
  init(given: Partial<BridgeSettings> = {}): void {
    Object.assign(settings, given);
    if (!listening) {
      // Whoever touches the page is there: a 'resume' that got lost must not leave it frozen.
      addEventListener('pointerdown', comeBack, true);
      addEventListener('message', bridge.receive);
    }
    listening = true;
  },

  /**
   * Asks or tells the shell. Resolves with its answer and never rejects. A page on its own gets back what it sent:
   * nothing, for whatever asks for something.
   */
  post: ((method, ...param) => bridge.post(method, ...param)) as typeof bridge.post,

  /** How the shell's back button looks from now on. */
  styleBack(style: BackButtonStyle): void {
    void bridge.post('setBtnBackStyle', JSON.stringify(style));
  },

  /** No shell around: the page was opened by itself. */
  get alone(): boolean {
    return !globalThis.window || bridge.partner === window;
  },

  /** The page is done; one that was opened by itself leads to what was there before. */
  leave(): void {
    if (GApi.alone) history.back();
    else void GApi.post('back');
  },

  /** The page's own back button: what no screen takes leaves the page. */
  back(): void {
    if (!back()) GApi.leave();
  },

  /** Nobody else shows a button to leave by: no shell, or a host whose pages bring their own. */
  get closesItself(): boolean {
    return GApi.alone || $_GET.runEnv === 'ketang' || $_GET.back === 'true';
  },
};
