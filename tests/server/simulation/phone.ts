import { compileFunction } from 'node:vm';
import { build, type Rolldown } from 'vite';
import { SILENCE } from '../../../protocol/contest/line';
import { pupilKey } from '../../../protocol/outbox';
import { languages } from '../../../tools/lang';
import { Connection } from './connection';
import type { School } from './school';

/** Globals that each page gets separately. */
const own = ['WebSocket', 'fetch', 'localStorage', 'sessionStorage', 'console'];

/** Compiles a page once. Each call of the returned function creates separate copies of its modules. */
export async function compilePage<Page>(entry: string): Promise<(...own: unknown[]) => Page> {
  const built = await build({
    configFile: false,
    publicDir: false,
    logLevel: 'warn',
    mode: 'test',
    plugins: [languages()],
    build: {
      write: false,
      minify: false,
      target: 'es2022',
      lib: { entry: `${import.meta.dirname}/${entry}.ts`, formats: ['iife'], name: 'page' },
    },
  });
  const [{ output }] = built as [Rolldown.RolldownOutput];
  return compileFunction(`${output[0].code}; return page;`, own) as never;
}
const openPage = await compilePage<typeof import('./page')>('page');

/** Disables the console, because pages report their errors to the school. */
const silent = Object.fromEntries(['debug', 'info', 'log', 'warn', 'error'].map((name) => [name, () => {}]));

class Storage {
  private readonly items = new Map<string, string>();
  getItem = (key: string) => this.items.get(key) ?? null;
  setItem = (key: string, value: string) => void this.items.set(key, value);
  removeItem = (key: string) => void this.items.delete(key);
}

export interface Owner {
  id: number;
  role: 'student' | 'teacher';
  token: string;
}

/** A phone in a contest room. Its stored data survives a reload of the page. */
export class Phone {
  page!: typeof import('./page');
  protected readonly openPage = openPage;
  /** Shortest time between two frames, in milliseconds. */
  protected readonly frame: number = 0;
  opensAt = 0;
  /** The phone sleeps until this time, and its page stands still. */
  darkUntil = 0;
  private cutUntil = 0;
  /** When the school began to hear the phone again, and when it last did. */
  backAt = 0;
  heardAt = 0;
  /** When the page has told the school that its pupil leaves. */
  leftAt = Infinity;
  private steppedAt = 0;
  private connections: Connection[] = [];
  private readonly storages = [new Storage(), new Storage()] as const;

  constructor(
    protected readonly school: School,
    readonly owner: Owner,
    protected readonly roomId: number,
  ) {
    this.storages[1].setItem(pupilKey, String(owner.id));
  }

  get isOpen(): boolean {
    return Boolean(this.page);
  }

  get isOnline(): boolean {
    return Date.now() >= Math.max(this.cutUntil, this.darkUntil);
  }

  /** Opens or reloads the page. */
  open(): void {
    const { school, owner, roomId, connections } = this;
    for (const connection of connections) connection.close();
    this.darkUntil = 0;
    this.steppedAt = Date.now();
    class WebSocket extends Connection {
      constructor(address: string) {
        super(school, address);
        connections.push(this);
      }
    }
    const fetch = async (address: string, request: RequestInit) => {
      if (!this.isOnline) throw new Error('There is no network.');
      const reply = await school.answer(new URL(address).pathname, request);
      return { ok: true, json: () => reply };
    };
    this.page = this.openPage(WebSocket, fetch, ...this.storages, silent);
    const { $_configs, contest, outbox, wsManager } = this.page;
    $_configs.token = owner.token;
    void outbox.flush();
    wsManager.onLine = (isThere) => contest.emit('line', isThere);
    this.listen();
    wsManager.init({ roomId, userId: owner.id, role: owner.role, token: owner.token });
  }

  /** Called when the page has loaded, so that subclasses can add listeners. */
  protected listen(): void {}

  /**
   * Interrupts the network for a while. With `isNoticed` the phone notices immediately, otherwise messages are only
   * delayed.
   */
  cut(ms: number, isNoticed: boolean): void {
    this.cutUntil = Date.now() + ms;
    if (isNoticed) for (const connection of this.connections.splice(0)) connection.lose();
  }

  /** The pupil leaves, and doesn't return on this day. */
  leave(): void {
    // Without a network, the school doesn't learn that the pupil has left.
    const { isOnline } = this;
    const isHeard = isOnline && Date.now() - this.heardAt < SILENCE && this.page.wsManager.isConnected;
    if (isHeard) this.leftAt = Date.now();
    this.darkUntil = Infinity;
    this.page.wsManager.close();
    for (const connection of this.connections.splice(0)) if (isOnline) connection.deliver();
    this.page = undefined!;
  }

  /** Advances the phone to the current time. */
  step(): void {
    const now = Date.now();
    if (now < Math.max(this.opensAt, this.darkUntil)) return;
    if (!this.isOpen) this.open();
    const passed = now - this.steppedAt;
    if (passed >= this.frame) {
      this.steppedAt = now;
      this.page.advance(passed, passed);
    }
    // Pages reconnect when they become visible again.
    if (this.darkUntil) this.page.wsManager.reconnect();
    this.darkUntil = 0;
    if (!this.isOnline) return;
    for (const connection of [...this.connections]) {
      if (connection.deliver()) this.hear(now);
      if (connection.isOver) this.connections.splice(this.connections.indexOf(connection), 1);
    }
  }

  private hear(now: number): void {
    if (now - this.heardAt >= SILENCE) this.backAt = now;
    this.heardAt = now;
  }
}
