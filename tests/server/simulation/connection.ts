import { EventEmitter } from 'node:events';
import type { School } from './school';

type Word = () => void;

/** A simulated connection between a page and the school. Messages wait until `deliver`, and arrive in order. */
export class Connection {
  onopen = () => {};
  onmessage = (_: { data: string }) => {};
  onclose = (_: { code: number }) => {};
  private toServer: Word[] = [];
  private toPage: Word[] = [];
  private isOpen = false;

  /** The server's end, with the interface of its WebSocket library. */
  readonly end = Object.assign(new EventEmitter(), {
    OPEN: 1,
    readyState: 1,
    bufferedAmount: 0,
    send: (text: string) => {
      this.end.bufferedAmount += text.length;
      this.toPage.push(() => this.onmessage({ data: text }));
    },
    // Browsers answer pings automatically.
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

  /** The page closes the connection. Earlier messages still arrive. */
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

  /** Whether both ends know that the connection is closed. */
  get isOver(): boolean {
    return this.isClosed && !this.toPage.length;
  }

  /** The phone notices that its network is gone. The server doesn't. */
  lose(): void {
    this.onclose({ code: 1006 });
  }

  /** Delivers all waiting messages. Returns whether the server has received any. */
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
