import type { BridgeMessage } from './messages';

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each method has its own parameter
type Method = (...param: any[]) => unknown;
type Methods<M> = { [K in keyof M]: Method };
export type Handlers<M extends Methods<M>> = {
  [K in keyof M]?: (...param: Parameters<M[K]>) => ReturnType<M[K]> | Promise<Awaited<ReturnType<M[K]>>>;
};

/** The other side's window. */
export type Partner = Pick<Window, 'postMessage'>;

export interface BridgeOptions<In extends Methods<In>> {
  /** Tag of the log lines. */
  name: string;
  handlers: Handlers<In>;
  /** Answers methods without a handler; without it they get no reply. */
  otherwise?: (method: string, param: unknown) => unknown;
  /** Both windows are of this origin. */
  origin: string;
  now?: () => number;
  random?: () => number;
}

interface Pending {
  id: string;
  resolve(reply: unknown): void;
}

/** Replies to these are secrets. */
const SECRET = new Set(['getToken', 'getUUID']);

const isMessage = (data: unknown): data is BridgeMessage => {
  const message = data as BridgeMessage | null | undefined;
  return typeof message?.id === 'string' && typeof message.method === 'string';
};

/** One side of the conversation between the shell and a page: requests, each with its reply. */
export class Bridge<Out extends Methods<Out>, In extends Methods<In>> {
  /** Whom we talk to. Messages of any other window are ignored. */
  partner: Partner | null = null;
  private readonly pending: Pending[] = [];

  constructor(private readonly options: BridgeOptions<In>) {}

  /** Resolves with the reply, and stays pending while there is none. */
  post<K extends keyof Out & string>(method: K, ...param: Parameters<Out[K]>): Promise<Awaited<ReturnType<Out[K]>>> {
    const { partner } = this;
    if (!partner) return Promise.reject(new Error(`No page to send ${method} to.`));
    return new Promise((resolve) => {
      const id = this.newId();
      this.send(partner, { method, param: param[0], id });
      this.pending.push({ id, resolve: resolve as Pending['resolve'] });
    });
  }

  /** The window's listener for `message` events. */
  readonly receive = (event: Pick<MessageEvent, 'source' | 'origin' | 'data'>): void => {
    const { partner } = this;
    if (!partner || event.source !== partner || event.origin !== this.options.origin) return;
    if (!isMessage(event.data)) {
      console.info(`[${this.options.name} receiveMessage] 不是有效message事件`);
      return;
    }
    const { id, method, param } = event.data;
    const index = this.pending.findIndex((entry) => entry.id === id);
    if (index >= 0) this.pending.splice(index, 1)[0]?.resolve(param);
    else if (method) void this.answer(partner, method, param, id);
  };

  private async answer(partner: Partner, method: string, param: unknown, id: string): Promise<void> {
    const { handlers, otherwise, name } = this.options;
    const handler = Object.hasOwn(handlers, method) ? (handlers as Record<string, Method>)[method] : undefined;
    if (!handler && !otherwise) return;
    const reply = (result?: unknown) => this.send(partner, { method: '', param: result, id }, SECRET.has(method));
    try {
      reply(await (handler ? handler(param) : otherwise?.(method, param)));
    } catch (error) {
      // The other side waits for its reply, also when ours failed or can't be copied to its window.
      console.error(`[${name} ${method}]`, error);
      reply();
    }
  }

  private send(partner: Partner, message: BridgeMessage, secret = false): void {
    console.debug(`[${this.options.name} post] message:`, secret ? { ...message, param: '***' } : message);
    // Windows take no record that a screen watches, only a copy of what is in it.
    const plain = JSON.parse(JSON.stringify(message)) as BridgeMessage;
    // A page from a file has the opaque origin "null", which can't be named as a target.
    partner.postMessage(plain, this.options.origin === 'null' ? '*' : this.options.origin);
  }

  /** Two requests in the same millisecond must not get each other's reply. */
  private newId(): string {
    const { now = Date.now, random = Math.random } = this.options;
    for (;;) {
      const id = `${String(now()).slice(2)}${Math.floor(random() * 1e12)}`;
      if (!this.pending.some((entry) => entry.id === id)) return id;
    }
  }
}
