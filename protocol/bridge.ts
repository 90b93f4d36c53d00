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
  /** Name that begins each log line. */
  name: string;
  handlers: Handlers<In>;
  /** Answers methods without a handler. Without this function they get an empty reply. */
  otherwise?: (method: string, param: unknown) => unknown;
  /** Origin of both windows. */
  origin: string;
  now?: () => number;
  random?: () => number;
}

interface Pending {
  id: string;
  resolve(reply: unknown): void;
}

/** Methods whose replies are secret and must not be logged. */
const SECRET = new Set(['getToken', 'getUUID']);

const isMessage = (data: unknown): data is BridgeMessage => {
  const message = data as BridgeMessage | null | undefined;
  return typeof message?.id === 'string' && typeof message.method === 'string';
};

/** One end of the communication between the shell and a page. Each request gets a reply. */
export class Bridge<Out extends Methods<Out>, In extends Methods<In>> {
  /** The window that this bridge talks to. Messages from any other window are ignored. */
  partner: Partner | null = null;
  private readonly pending: Pending[] = [];

  constructor(private readonly options: BridgeOptions<In>) {}

  /** Resolves with the reply. Without a reply the promise stays pending. */
  post<K extends keyof Out & string>(method: K, ...param: Parameters<Out[K]>): Promise<Awaited<ReturnType<Out[K]>>> {
    const { partner } = this;
    if (!partner) return Promise.reject(new Error(`There is no page to send "${method}" to.`));
    return new Promise((resolve) => {
      const id = this.newId();
      this.send(partner, { method, param: param[0], id });
      this.pending.push({ id, resolve: resolve as Pending['resolve'] });
    });
  }

  /** Listener for the window's `message` events. */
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
      // Sends an empty reply after an error, because the other side is waiting.
      console.error(`[${name} ${method}]`, error);
      reply();
    }
  }

  private send(partner: Partner, message: BridgeMessage, secret = false): void {
    console.debug(`[${this.options.name} post] message:`, secret ? { ...message, param: '***' } : message);
    // Copies the message, because `postMessage` rejects reactive objects of the shell's screens.
    const plain = JSON.parse(JSON.stringify(message)) as BridgeMessage;
    // A page opened from a file has the origin "null", which isn't allowed as a target.
    partner.postMessage(plain, this.options.origin === 'null' ? '*' : this.options.origin);
  }

  /** Returns a unique id, so that two requests in the same millisecond don't get each other's reply. */
  private newId(): string {
    const { now = Date.now, random = Math.random } = this.options;
    for (;;) {
      const id = `${String(now()).slice(2)}${Math.floor(random() * 1e12)}`;
      if (!this.pending.some((entry) => entry.id === id)) return id;
    }
  }
}
