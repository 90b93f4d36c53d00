import { EventEmitter } from 'node:events';
import type { School } from './school';

type Word = () => void;

/** A page's line to the school. What one end says waits until the network takes it, and comes in its order. */
export class Connection {
  onopen = () => {};
  onmessage = (_: { data: string }) => {};
  onclose = (_: { code: number }) => {};
  private toServer: Word[] = [];
  private toPage: Word[] = [];
  private isOpen = false;

  /** The server's end, as its library shows it. */
  readonly end = Object.assign(new EventEmitter(), {
    OPEN: 1,
    readyState: 1,
    bufferedAmount: 0,
    send: (text: string) => {
      this.end.bufferedAmount += text.length;
      this.toPage.push(() => this.onmessage({ data: text }));
    },
    // Browsers answer by themselves.
    ping: () => void this.toPage.push(() => this.toServer.push(() => this.end.emit('pong'))),
    close: (code: number) => this.closeEnd(code),
    terminate: () => this.closeEnd(1006),
  });

  constructor(school: School, address: string) {
    this.toServer.push(() => {
      this.isOpen = school.connect(this.end, address);
      this.toPage.push(() => (this.isOpen ? this.onopen() : this.onclose({ code: 1006 })));
    });
  }

  send = (text: string): void => void this.toServer.push(() => this.end.emit('message', text, false));

  /** The page gives it up. What it has said before still comes. */
  close(code = 1005): void {
    this.onopen = this.onmessage = this.onclose = () => {};
    this.toServer.push(() => this.closeEnd(code));
  }

  private closeEnd(code: number): void {
    if (this.isClosed) return;
    this.end.readyState = 3;
    this.toPage.push(() => this.onclose({ code }));
    setImmediate(() => this.end.emit('close', code));
  }

  private get isClosed(): boolean {
    return this.end.readyState !== 1;
  }

  /** Both ends know that it is closed. */
  get isOver(): boolean {
    return this.isClosed && !this.toPage.length;
  }

  /** The phone has no network any more, and knows it. The server doesn't. */
  lose(): void {
    this.onclose({ code: 1006 });
  }

  /** The network takes what waits. Tells whether the server has heard the page. */
  deliver(): boolean {
    const { isOpen, toServer, toPage } = this;
    this.toServer = [];
    this.toPage = [];
    this.end.bufferedAmount = 0;
    for (const say of toServer) if (!this.isClosed) say();
    for (const say of toPage) say();
    return isOpen && toServer.length > 0 && !this.isClosed;
  }
}
