import { vi } from 'vitest';
import type { Image } from '../../engine';
import type { PageHooks } from '../../engine/testing';
import type { PageMethods, ShellMethods } from '../../protocol/messages';
import { mostStars } from '../../server/gains';
import { readRound } from '../../server/records';
import { starsOfRound } from '../../server/stars';
import { note } from './absent';
import { browser } from './browser';
import type { Server } from './server';

/** The name or text of a node, or a position on the stage. */
export type Place = string | { x: number; y: number };

/** Names of the nodes that show the stars at the end of a round. */
const ENDS = ['endCard/stars', 'gameOverView/stars', 'winBox/stars'];

const settle = () => new Promise<void>((resolve) => setImmediate(resolve));

/** A finger on the screen. */
export class Finger {
  static #count = 0;
  readonly #id = ++Finger.#count;

  constructor(
    private readonly game: Game,
    private at: { x: number; y: number },
  ) {
    this.#tell('pointerdown');
  }

  /** Moves the finger at a constant speed, within this many milliseconds. */
  async move(to: Place, ms = 100): Promise<this> {
    const { x, y } = this.at;
    const end = this.game.place(to);
    const steps = Math.max(1, Math.round(ms / 16));
    for (let step = 1; step <= steps; step++) {
      this.at = { x: x + ((end.x - x) * step) / steps, y: y + ((end.y - y) * step) / steps };
      this.#tell('pointermove');
      await this.game.run(ms / steps);
    }
    return this;
  }

  async release(): Promise<void> {
    this.#tell('pointerup');
    await settle();
  }

  #tell(event: string): void {
    browser.emit(event, { pointerId: this.#id, clientX: this.at.x, clientY: this.at.y });
  }
}

/** A game on the screen. Its methods have the same names as in the browser tests. */
export class Game {
  /** Number of results whose stars were already compared with the screen. */
  private compared = 0;

  private constructor(
    readonly server: Server,
    private readonly hooks: PageHooks,
  ) {}

  /** Waits until the first screen is ready. */
  static async start(server: Server): Promise<Game> {
    const end = Date.now() + 200_000;
    while (!globalThis.__page?.ready()) {
      if (Date.now() > end) throw new Error('No game has started.');
      await settle();
    }
    const game = new Game(server, globalThis.__page);
    await game.run(0);
    // Pages load the code of later screens in the background.
    await vi.dynamicImportSettled();
    return game;
  }

  async call<K extends keyof PageHooks>(
    name: K,
    ...args: Parameters<PageHooks[K]>
  ): Promise<Awaited<ReturnType<PageHooks[K]>>> {
    const result = (this.hooks[name] as (...args: unknown[]) => Awaited<ReturnType<PageHooks[K]>>)(...args);
    if (name === 'find') note(args[0] as string, Boolean(result));
    return result;
  }

  /** Advances the clock frame by frame. Promises can settle between the frames. */
  async run(ms: number): Promise<void> {
    await this.hooks.run(ms);
    this.compareStars();
  }

  /** Checks that the stored stars equal those on the result screen. */
  private compareStars(): void {
    const { hooks, server } = this;
    const { length } = server.results;
    if (length === this.compared) return;
    const end = ENDS.find((one) => hooks.sees(one));
    const sent = server.results.at(-1)!;
    let shown = 0;
    if (end === 'endCard/stars') shown = Number(String(hooks.value(end, 'source')).at(-1));
    else if (end)
      shown = (hooks.value(end, 'children') as Image[]).filter(({ skin }) => skin === 'common/large-star-on').length;
    // In a game with stars, an end card without any shows zero stars.
    else if (!hooks.sees('endCard') || !mostStars(sent.gameName!)) return;
    this.compared = length;
    const brought = starsOfRound(readRound(sent), sent.stars);
    if (shown !== brought) console.error(`The end shows ${shown} stars, and the round brings ${brought}.`);
  }

  text(what: string): string {
    const text = this.hooks.text(what);
    note(what, true);
    return text;
  }

  texts(): string[] {
    const texts = this.hooks.texts();
    for (const text of texts) note(text, true);
    return texts;
  }

  /** Whether a node is visible. Use this for nodes that may be absent. */
  sees(what: string): boolean {
    const isThere = this.hooks.sees(what);
    note(what, isThere);
    return isThere;
  }

  /** Returns a field of a visible node. */
  value<T = unknown>(what: string, property: string): T {
    const value = this.hooks.value(what, property) as T;
    note(what, true);
    return value;
  }

  /** Returns the position at which a finger reaches the node. */
  place(what: Place): { x: number; y: number } {
    if (typeof what !== 'string') return what;
    const found = this.hooks.find(what);
    if (!found) {
      const why = this.hooks.sees(what)
        ? 'is shown, but no finger reaches it (value() reads its fields)'
        : "isn't shown by this name, text or field";
      throw new Error(`"${what}" ${why}; on the screen: ${this.texts().join(' | ')}`);
    }
    note(what, true);
    return found;
  }

  /** Waits until a tap would be accepted at this place, because children also look before they tap. */
  async look(what: Place): Promise<void> {
    for (let tries = 0; tries < 50 && !this.hooks.takes(this.place(what)); tries++) await this.run(20);
  }

  async tap(...places: Place[]): Promise<void> {
    for (const place of places) {
      await this.look(place);
      await this.press(place).release();
    }
  }

  /** Taps twice on the same position, as impatient children do, even if something else is there by then. */
  async tapTwice(what: Place, between = 120): Promise<void> {
    await this.look(what);
    const place = this.place(what);
    await new Finger(this, place).release();
    await this.run(between);
    await new Finger(this, place).release();
  }

  /** Taps with two thumbs in turn, each of which goes down before the other one is lifted. */
  async tapWithThumbs(...places: Place[]): Promise<void> {
    let last: Finger | undefined;
    for (const place of places) {
      const finger = new Finger(this, this.place(place));
      await this.run(40);
      await last?.release();
      await this.run(80);
      last = finger;
    }
    await last?.release();
  }

  /**
   * Presses the back key, and confirms if the round asks. Then it waits, because the screen below ignores taps for a
   * moment.
   */
  async leave(): Promise<void> {
    await this.tell('back');
    if (this.hooks.find('dialog/leave')) await this.tap('dialog/leave');
    await this.run(300);
  }

  /** Puts a finger on the screen. There can be several at the same time. */
  press(what: Place): Finger {
    const place = this.place(what);
    if (!this.hooks.takes(place)) throw new Error('That has only just come and takes no finger yet: look() first.');
    return new Finger(this, place);
  }

  async drag(from: Place, to: Place, ms?: number): Promise<void> {
    await this.look(from);
    await (await this.press(from).move(to, ms)).release();
  }

  /** Turns the phone. */
  async turn(width: number, height: number): Promise<void> {
    Object.assign(globalThis, { innerWidth: width, innerHeight: height });
    browser.emit('resize');
    await this.run(20);
  }

  /** Presses keys of a computer's keyboard. `how` can hold one of them, or add "ctrlKey". */
  async key(names: readonly string[], how: Partial<KeyboardEvent> = {}): Promise<void> {
    for (const key of names) {
      browser.emit('keydown', { key, code: '', ...how });
      browser.emit('keyup', { key });
      await settle();
    }
  }

  /** Types a text into a field. */
  async type(field: string, text: string): Promise<void> {
    await this.tap(field);
    browser.field.value = text;
    browser.emit('input', {}, browser.field);
  }

  /** Advances the time until the condition is true. The condition may use nodes that don't exist yet. */
  async until<T>(
    test: () => T | undefined | null | false | Promise<T | undefined | null | false>,
    what = 'the condition',
    step = 50,
  ): Promise<T> {
    let cause: unknown;
    for (let tries = 0; tries < 600; tries++) {
      try {
        const result = await test();
        if (result) return result;
        cause = undefined;
      } catch (error) {
        cause = error;
      }
      await this.run(step);
    }
    throw new Error(`Waited in vain for ${what}; on the screen: ${this.texts().join(' | ')}`, { cause });
  }

  /** Returns the parameters of all messages that the page has sent with this method. */
  told(method: keyof ShellMethods): unknown[] {
    return browser.posted.filter((message) => message.method === method).map(({ param }) => param);
  }

  /** Sends a message to the page like the app does: "back", "pause", "init" ... */
  tell(method: keyof PageMethods, param?: unknown): Promise<unknown> {
    return browser.tell(method, param);
  }
}
