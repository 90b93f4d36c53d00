// The little of a browser that game pages need in plain Node: nothing is drawn, and nothing comes from outside.
import type { Renderer } from 'pixi.js';
import type { BridgeMessage } from '../../protocol/messages';

const nothing = () => {};

/** Texts are as wide as their signs usually are. */
function drawingContext(canvas: object) {
  const known: Record<string, unknown> = {
    canvas,
    font: '',
    measureText(text: string) {
      const font = String(known.font);
      const size = Number(/([\d.]+)px/.exec(font)?.[1]);
      // Those of numbers are as wide as in their font.
      const usual = font.includes('tvhand') ? 0.6 : 0.5;
      let width = 0;
      for (const sign of text) {
        const isWide = /[\u2e80-\ud7ff\uf900-\ufaff\uff00-\uffef]/.test(sign);
        width += size * (isWide ? 1 : usual > 0.5 && /[.,]/.test(sign) ? 0.28 : usual);
      }
      return { width, actualBoundingBoxAscent: size * 0.7, actualBoundingBoxDescent: 0 };
    },
    createLinearGradient: () => ({ addColorStop: nothing }),
  };
  return new Proxy(known, { get: (_, name) => (name in known ? known[name as string] : nothing) });
}

class Element extends EventTarget {
  width = 0;
  height = 0;
  value = '';
  style = {};
  #context?: object;
  append = nothing;
  remove = nothing;
  focus = nothing;
  select = nothing;
  getContext = (kind: string) => (kind === '2d' ? (this.#context ??= drawingContext(this)) : null);
}

/** Its size stands in the art index. */
class Picture {
  width = 1;
  height = 1;
  decode = () => browser.line;
}

/** Spoken clips last half a second. How long other sounds last stands in the art index. */
class Decoder {
  decodeAudioData = () =>
    Promise.resolve({ duration: 0.5, sampleRate: 1000, getChannelData: () => new Float32Array([1]) });
}

/** As in a browser, its keys are what is stored. */
class Storage {
  [key: string]: unknown;
  getItem(key: string): string | null {
    return Object.hasOwn(this, key) ? (this[key] as string) : null;
  }
  setItem(key: string, value: string): void {
    this[key] = String(value);
  }
  removeItem(key: string): void {
    delete this[key];
  }
  clear(): void {
    for (const key of Object.keys(this)) delete this[key];
  }
}

/** Who listens to the page that is open: to its window, its document and its canvas, whose events have different names. */
let page = new EventTarget();
const listening = {
  addEventListener: (...listener: Parameters<EventTarget['addEventListener']>) => page.addEventListener(...listener),
  removeEventListener: (...listener: Parameters<EventTarget['removeEventListener']>) =>
    page.removeEventListener(...listener),
};

const origin = 'http://game.test';

export const browser = {
  renderer: { canvas: { ...listening, style: {} }, resize: nothing, render: nothing } as unknown as Renderer,
  /** What pages have told the shell. */
  posted: [] as BridgeMessage[],
  /** The page's row of the registry, as its HTML has it. */
  row: '',
  /** What the page that opened this one handed over. */
  param: undefined as unknown,
  /** What pictures wait for; a test may bring a slow or a dead line. */
  line: Promise.resolve(),
  /** The field that was opened last. */
  field: new Element(),

  get page(): EventTarget {
    return page;
  },
  set page(listeners: EventTarget) {
    page = listeners;
  },

  /** In the shell, or by itself. */
  goTo(address: string, isAlone = false): void {
    Object.assign(globalThis, { location: new URL(address, origin), parent: isAlone ? globalThis : shell });
  },

  /** Speaks to the page as the shell does. */
  tell: (method: string, param?: unknown): Promise<unknown> =>
    new Promise((resolve) => {
      asked.set(method, resolve);
      tell({ method, param, id: method });
    }),

  emit(event: string, detail: object = {}, target = page): void {
    target.dispatchEvent(Object.assign(new Event(event), detail));
  },
};

/** Who waits for the page's answer. */
const asked = new Map<string, (answer: unknown) => void>();
const tell = (data: BridgeMessage) =>
  browser.emit('message', { source: globalThis.parent, origin, data: structuredClone(data) });

/** The shell around the page. It answers everything, but knows only what the page was opened with. */
const shell = {
  location: { origin },
  postMessage({ method, param, id }: BridgeMessage) {
    if (!method) return asked.get(id)?.(param);
    browser.posted.push({ method, param, id });
    const answer = { method: '', param: method === 'getParam' ? browser.param : undefined, id };
    // Players of papers start when they have loaded.
    void Promise.resolve().then(() => (tell(answer), method === 'loaded' && browser.tell('init', {})));
  },
};

Object.assign(globalThis, {
  ...listening,
  // Node.js 20 has none; that of later ones can't be replaced.
  ...('navigator' in globalThis ? {} : { navigator: { userAgent: '' } }),
  window: globalThis,
  postMessage: shell.postMessage,
  innerWidth: 1920,
  innerHeight: 1080,
  devicePixelRatio: 2,
  // The stage's own frames come when a test lets time go by.
  requestAnimationFrame: (run: () => void) => void (run.name !== 'frame' && setImmediate(run)),
  history: { back: nothing },
  localStorage: new Storage(),
  sessionStorage: new Storage(),
  Image: Picture,
  OfflineAudioContext: Decoder,
  document: {
    ...listening,
    hidden: false,
    body: new Element(),
    documentElement: { ...listening },
    fonts: { ...listening, load: async () => [], check: () => true },
    getElementById: () => (browser.row ? { textContent: browser.row } : null),
    createElement: (kind: string) => (kind === 'input' ? (browser.field = new Element()) : new Element()),
  },
});
browser.goTo('/', true);
