import { Bridge, type Partner } from '../../protocol/bridge';
import {
  storageKeys,
  type AiTestScore,
  type BackButtonStyle,
  type ChangeGameRequest,
  type PageMethods,
  type ShellMethods,
  type ToastRequest,
  type TypedCells,
} from '../../protocol/messages';
import { operations } from '../../protocol/operations';
import type { Reply } from '../../protocol/records';
import { languageResource } from '../../lang/load';
import { app } from './app';
import { hooks as server } from './core';
import { nameOf } from './games';
import { alert, toast } from './notice';
import { outbox } from './outbox';
import { phone } from './phone';
import { company } from './rest';
import { useAiTest } from './stores/aiTest';
import { useUser } from './stores/user';
import { langType } from './texts';

declare global {
  interface Window {
    /** What our frames' pages call without a message. */
    GameApi?: { alert(text: unknown): void };
  }
}

type PhoneEvent = 'back' | 'pause' | 'resume';

/** What we know of the page in a window. Each opening starts anew. */
interface PageState {
  loaded: boolean;
  /** Handed over by the page that asked for this one. */
  param: unknown;
  listeners: Record<PhoneEvent, string[]>;
}
const fresh = (param?: unknown): PageState => ({
  loaded: false,
  param,
  listeners: { back: [], pause: [], resume: [] },
});

/** A page that doesn't answer must not keep the pupil from leaving. */
const ANSWER_LIMIT = 1500;

const json = <T>(text: unknown): Partial<T> => {
  try {
    const value = typeof text === 'string' ? JSON.parse(text) : text;
    return value && typeof value === 'object' ? value : {};
  } catch {
    return {};
  }
};
const keep = (method: keyof typeof storageKeys) => (value: unknown) =>
  sessionStorage.setItem(storageKeys[method], JSON.stringify(value ?? null));

class ShellApi {
  /** Set by the screen that hosts the page. */
  gameLoaded: () => unknown = () => {};
  changeGame: (request: ChangeGameRequest) => void = () => {};
  backToPanel: () => void = () => {};
  reopen: () => void = () => {};
  btnBackStyleChange: (style: BackButtonStyle) => void = () => {};
  /** A runner's: the replies so far. */
  answered: (replies: (Reply | null)[]) => void = () => {};
  /** A runner's: what is typed into a table so far. */
  typed: (cells: TypedCells) => void = () => {};
  /** A runner's: the time that the paper has taken so far. */
  timeKept: (usetime: number) => void = () => {};
  /** A runner's: the page has handed back its paper. */
  goFinish: (isLate: boolean) => void = () => {};
  /** A contest's round is over. */
  pkRoundStatusChange: (status: string) => void = () => {};

  private readonly pages = new WeakMap<Partner, PageState>();
  private readonly bridge = new Bridge<PageMethods, ShellMethods>({
    name: 'PeloraGameApi',
    origin: location.origin,
    // Pages may wait for an answer to anything that they post.
    otherwise: (method) => console.info('[PeloraGameApi] no handler for', method),
    handlers: {
      loaded: () => {
        if (this.page) this.page.loaded = true;
        this.gameLoaded();
      },
      backAddEventListener: (name) => this.listen('back', name),
      pauseAddEventListener: (name) => this.listen('pause', name),
      resumeAddEventListener: (name) => this.listen('resume', name),
      getUUID: () => phone.uuid,
      getToken: () => useUser().token,
      getParam: () => this.page?.param,
      getLanguageResource: () => languageResource(langType.value),
      changeGame: (to) => this.changeGame(typeof to === 'object' && to ? to : { from: '', to: to || 'tkGame' }),
      back: () => this.backToPanel(),
      reopen: () => this.reopen(),
      setBtnBackStyle: (style) => this.btnBackStyleChange(json<BackButtonStyle>(style)),
      antiAddictionStop: () => useUser().set({ antiAddictionStopped: true }),
      antiAddictionStart: () => useUser().set({ antiAddictionStopped: false }),
      contestCompany: (told) => void Object.assign(company, told),
      login: (request) => server.logoutHandler(nameOf(String(request?.iframeRedirect ?? ''))),
      alert: (text) => void this.alert(text),
      message: (text) => {
        const { message = '', type, duration, showClose } = json<ToastRequest>(text);
        toast(String(message), {
          type: type === 'success' || type === 'warning' ? type : 'error',
          duration: Number(duration) || undefined,
          showClose: showClose === true,
        });
      },
      setPeloraReplies: (replies) => {
        keep('setPeloraReplies')(replies);
        this.answered(replies);
      },
      setPeloraQuestions: keep('setPeloraQuestions'),
      keepCells: (cells) => this.typed(cells),
      keepTime: (usetime) => this.timeKept(Number(usetime) || 0),
      setReplies: keep('setReplies'),
      setQuestions: keep('setQuestions'),
      setAiTestReplies: keep('setAiTestReplies'),
      setAiTestScoreMsg: keep('setAiTestScoreMsg'),
      goFinish: (isLate) => this.goFinish(isLate === true),
      pkRoundStatusChange: (status) => this.pkRoundStatusChange(status),
    },
  });

  constructor() {
    addEventListener('message', this.bridge.receive);
  }

  /** The window of the page that we talk to; all others are ignored. */
  get otherWindow(): Partner | null {
    return this.bridge.partner;
  }
  set otherWindow(partner: Partner | null) {
    this.bridge.partner = partner;
  }

  private get page(): PageState | undefined {
    return this.otherWindow ? this.pages.get(this.otherWindow) : undefined;
  }

  /** A page is about to load in this window: it becomes the partner before it can post. */
  opening(partner: Partner, param?: unknown) {
    this.pages.set(partner, fresh(param));
    this.otherWindow = partner;
  }

  get isLoaded(): boolean {
    return this.page?.loaded ?? false;
  }

  post: Bridge<PageMethods, ShellMethods>['post'] = (method, ...param) => {
    if (!this.otherWindow) console.error('未指定通讯对象otherWindow', method);
    return this.bridge.post(method, ...param);
  };

  private listen(event: PhoneEvent, name: string) {
    const names = this.page?.listeners[event];
    if (names && !names.includes(name)) names.push(name);
  }

  /** Asks every listener of the page; true when one of them took the event. */
  private async fan(event: PhoneEvent): Promise<boolean> {
    const names = this.page?.loaded ? this.page.listeners[event] : [];
    if (!names.length) return false;
    let timer = 0;
    const limit = new Promise<'late'>((resolve) => (timer = window.setTimeout(resolve, ANSWER_LIMIT, 'late')));
    try {
      const replies = await Promise.race([Promise.all(names.map((name) => this.post(name as PhoneEvent))), limit]);
      const taken = replies !== 'late' && replies.some((reply) => reply === true);
      console.debug(`[PeloraGameApi ${event}] returnIsPreventdefault:`, replies, 'isPreventdefault:', taken);
      return taken;
    } catch (error) {
      console.warn(`[PeloraGameApi ${event}]`, error);
      return false;
    } finally {
      clearTimeout(timer);
    }
  }

  findBackEvent = () => this.fan('back');
  findPauseEvent = () => this.fan('pause');
  findResumeEvent = () => this.fan('resume');

  /** Pages call this one directly, for errors of their own. */
  alert(text: unknown) {
    return alert(String(text ?? ''));
  }

  /**
   * Books the adaptive test's credit, once: it waits on the phone until the server has it, and the moment by which the
   * server knows it again is given here.
   */
  async saveAiTestQues() {
    try {
      const { vScore } = json<AiTestScore>(sessionStorage.getItem(storageKeys.setAiTestScoreMsg));
      const { isInit, type } = useAiTest();
      if (!isInit || !vScore) return;
      sessionStorage.removeItem(storageKeys.setAiTestScoreMsg);
      await outbox.send(operations.addCredit.path, {
        credit: Math.round(100 * vScore),
        sourceFrom: app.name,
        type,
        uUserId: useUser().userId ?? 0,
        note: '单题答题结算', // not translated: kept by the server
        timestamp: Date.now(),
      });
    } catch (error) {
      console.warn('[PeloraGameApi saveAiTestQues]', error);
    }
  }
}

export const GameApi = new ShellApi();
window.GameApi = { alert: (text) => GameApi.alert(text) };
