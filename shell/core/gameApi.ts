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
import { alert, closeAlertsOfPage, toast } from './notice';
import { outbox } from './outbox';
import { phone } from './phone';
import { company } from './rest';
import { useAiTest } from './stores/aiTest';
import { useUser } from './stores/user';
import { langType } from './texts';

type PhoneEvent = 'back' | 'pause' | 'resume';

/** State of the page in a window. It is reset each time a page is opened. */
interface PageState {
  loaded: boolean;
  /** The value passed by the page that opened this one. */
  param: unknown;
  listeners: Record<PhoneEvent, string[]>;
}
const fresh = (param?: unknown): PageState => ({
  loaded: false,
  param,
  listeners: { back: [], pause: [], resume: [] },
});

/** Milliseconds to wait for a page's answer, so that a page that hangs can't keep the pupil from leaving. */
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
  /** These callbacks are set by the screen that shows the page. */
  gameLoaded: () => unknown = () => {};
  changeGame: (request: ChangeGameRequest) => void = () => {};
  backToPanel: () => void = () => {};
  reopen: () => void = () => {};
  btnBackStyleChange: (style: BackButtonStyle) => void = () => {};
  /** Papers only: the answers given so far. */
  answered: (replies: (Reply | null)[]) => void = () => {};
  /** Papers only: the text typed into a table so far. */
  typed: (cells: TypedCells) => void = () => {};
  /** Papers only: the time used so far, in milliseconds. */
  timeKept: (usetime: number) => void = () => {};
  /** Papers only: the page has returned the finished paper. */
  goFinish: (isLate: boolean) => void = () => {};
  /** Contests only: a round has ended. */
  pkRoundStatusChange: (status: string) => void = () => {};

  private readonly pages = new WeakMap<Partner, PageState>();
  private readonly bridge = new Bridge<PageMethods, ShellMethods>({
    name: 'PeloraGameApi',
    origin: location.origin,
    // Unknown messages get an answer too, because pages may wait for it.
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
      goFinish: (isLate) => {
        closeAlertsOfPage();
        this.goFinish(isLate === true);
      },
      pkRoundStatusChange: (status) => this.pkRoundStatusChange(status),
    },
  });

  constructor() {
    addEventListener('message', this.bridge.receive);
  }

  /** Window of the current page. Messages from other windows are ignored. */
  get otherWindow(): Partner | null {
    return this.bridge.partner;
  }
  set otherWindow(partner: Partner | null) {
    this.bridge.partner = partner;
  }

  private get page(): PageState | undefined {
    return this.otherWindow ? this.pages.get(this.otherWindow) : undefined;
  }

  /** Makes a window the partner before its page loads, so that the page's first message is accepted. */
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

  /** Sends the event to all listeners of the page. Returns whether one of them handled it. */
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

  /** Pages call this directly to show their own errors. */
  alert(text: unknown) {
    return alert(String(text ?? ''), '', 'think', true);
  }

  /**
   * Books the points earned in the adaptive test, once. The request is stored on the phone until the server has it. Its
   * timestamp lets the server recognise repeated requests.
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
