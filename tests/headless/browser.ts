// The browser features that game pages need in plain Node. Nothing is drawn, and there is no network.
import type { Renderer } from 'pixi.js';
import type { BridgeMessage } from '../../protocol/messages';

const nothing = () => {};

/** Measures texts by the typical width of their characters. */
function drawingContext(canvas: object) {
  const known: Record<string, unknown> = {
    canvas,
    font: '',
    measureText(text: string) {
      const font = String(known.font);
      const size = Number(/([\d.]+)px/.exec(font)?.[1]);
      // The digits' font is wider than the others.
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

/** An image. Its real size comes from the art index. */
class Picture {
  width = 1;
  height = 1;
  decode = () => browser.line;
}

/** Decodes speech as half a second of sound. The durations of other sounds come from the art index. */
class Decoder {
  decodeAudioData = () =>
    Promise.resolve({ duration: 0.5, sampleRate: 1000, getChannelData: () => new Float32Array([1]) });
}

/** Stored keys are also properties, as in a browser. */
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

/**
 * Event listeners of the current page. Its window, document and canvas share one target, because their events have
 * different names.
 */
let page = new EventTarget();
const listening = {
  addEventListener: (...listener: Parameters<EventTarget['addEventListener']>) => page.addEventListener(...listener),
  removeEventListener: (...listener: Parameters<EventTarget['removeEventListener']>) =>
    page.removeEventListener(...listener),
};

const origin = 'http://game.test';

export const browser = {
  renderer: { canvas: { ...listening, style: {} }, resize: nothing, render: nothing } as unknown as Renderer,
  /** Messages that pages have sent to the app. */
  posted: [] as BridgeMessage[],
  /** The page's registry entry, as in its HTML. */
  row: '',
  /** The parameter from the page that opened this one. */
  param: undefined as unknown,
  /** Pictures wait for this promise, so that a test can simulate a slow or broken network. */
  line: Promise.resolve(),
  /** The text field that was last focused. */
  field: new Element(),

  get page(): EventTarget {
    return page;
  },
  set page(listeners: EventTarget) {
    page = listeners;
  },

  /** Opens an address, inside the app or without it. */
  goTo(address: string, isAlone = false): void {
    Object.assign(globalThis, { location: new URL(address, origin), parent: isAlone ? globalThis : shell });
  },

  /** Sends a message to the page like the app does, and returns the answer. */
  tell: (method: string, param?: unknown): Promise<unknown> =>
    new Promise((resolve) => {
      asked.set(method, resolve);
      tell({ method, param, id: method });
    }),

  emit(event: string, detail: object = {}, target = page): void {
    target.dispatchEvent(Object.assign(new Event(event, { cancelable: true }), detail));
  },
};

/** Callbacks for the page's answers, by method. */
const asked = new Map<string, (answer: unknown) => void>();
const tell = (data: BridgeMessage) =>
  browser.emit('message', { source: globalThis.parent, origin, data: structuredClone(data) });

/** The app around the page. It answers every message, but only `getParam` gets a value. */
const shell = {
  location: { origin },
  postMessage({ method, param, id }: BridgeMessage) {
    if (!method) return asked.get(id)?.(param);
    browser.posted.push({ method, param, id });
    const answer = { method: '', param: method === 'getParam' ? browser.param : undefined, id };
    // Pages that play papers start after they have loaded.
    void Promise.resolve().then(() => (tell(answer), method === 'loaded' && browser.tell('init', {})));
  },
};

Object.assign(globalThis, {
  ...listening,
  // Node.js 20 has no `navigator`. In later versions it exists and can't be replaced.
  ...('navigator' in globalThis ? {} : { navigator: { userAgent: '' } }),
  window: globalThis,
  postMessage: shell.postMessage,
  innerWidth: 1920,
  innerHeight: 1080,
  devicePixelRatio: 2,
  // The stage's own frames run only when a test advances the time.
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
