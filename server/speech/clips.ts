import { fork, type ChildProcess } from 'node:child_process';
import { createHash, createHmac, timingSafeEqual } from 'node:crypto';
import { mkdirSync, readdirSync, statSync } from 'node:fs';
import { readFile, rename, rm, writeFile } from 'node:fs/promises';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import type { LangCode } from '../../protocol/records';
import { Turns } from '../turns';
import type { Delivery, Order } from './speaker';

/** Words per minute. Above 250 hardly anybody understands a number. */
export const rates = { slow: 130, medium: 170, fast: 210, 'x-fast': 250 } as const;
export type Rate = keyof typeof rates;

/**
 * File names of the voices, because the engine would search all its voices for a name. The English one belongs to
 * another engine.
 */
const voices: Record<LangCode, string> = { CN: 'sit/cmn', EN: 'slt', KOR: 'ko', RUS: 'zle/ru', JA: 'jpx/ja' };
/**
 * Version of the clips. Increase it when they sound different, so that neither the cache nor a phone plays old ones.
 */
const EDITION = 3;
/**
 * Milliseconds before an engine that hangs is killed, by default. The limit is long, because a start or a busy machine
 * may need many seconds for a word.
 */
const TIME_LIMIT = 60_000;

const ending = `.${EDITION}.mp3`;

export const clipRoute = '/tvabacus/clips/';

const remove = (file: string) => rm(file, { force: true }).catch((error) => console.error('[clips]', error));

export interface ClipsOptions {
  folder: string;
  /** Key that signs the addresses, so that only texts that a pupil has requested are spoken. */
  secret: string;
  /** Most bytes that the cache may use. */
  limit?: number;
  /** Milliseconds before an engine that hangs is killed. */
  timeLimit?: number;
}

/**
 * Spoken texts as MP3 files. Each is made when its address is first requested, and then cached. When there is no room
 * left, those that were unused for longest are deleted.
 */
export class Clips {
  /** File sizes, with the file that was unused for longest first. */
  private readonly files = new Map<string, number>();
  private size = 0;
  /**
   * Pupils take turns, because the speaker handles one text at a time. Texts that nobody waits for any more are
   * skipped.
   */
  private readonly turns = new Turns<string>();
  private speaker?: ChildProcess;
  private answer?: (mp3?: Uint8Array) => void;

  constructor(private readonly options: ClipsOptions) {
    mkdirSync(options.folder, { recursive: true });
    readdirSync(options.folder)
      .map((name) => ({ name, stat: statSync(path.join(options.folder, name)) }))
      .sort((a, b) => a.stat.mtimeMs - b.stat.mtimeMs)
      .forEach(({ name, stat }) => {
        // A power cut or a full disk leaves empty or incomplete files, and an update leaves old ones.
        if (stat.size && name.endsWith(ending)) this.remember(name, stat.size);
        else void remove(path.join(options.folder, name));
      });
  }

  private sign(clip: string): string {
    return createHmac('sha256', this.options.secret).update(clip).digest('base64url').slice(0, 16);
  }

  /**
   * Returns the address of a clip. `pupil` is the one who will wait for it, because pupils take turns at the speaker.
   */
  address(lang: LangCode, rate: Rate, text: string, pupil = 0): string {
    const clip = `${Buffer.from(`${voices[lang]} ${rates[rate]} ${text}`).toString('base64url')}.${pupil}`;
    return `${clipRoute}${clip}.${this.sign(clip)}${ending}`;
  }

  /** Returns the clip of an address, or `undefined` if the address isn't ours or the text can't be spoken. */
  async get(name: string, isGone?: () => boolean): Promise<Uint8Array | undefined> {
    const [clip = '', pupil = '', signature = ''] = name.split('.');
    const expected = Buffer.from(this.sign(`${clip}.${pupil}`));
    const given = Buffer.from(signature);
    if (given.length !== expected.length || !timingSafeEqual(given, expected)) return undefined;
    const file = `${createHash('sha256').update(clip).digest('hex').slice(0, 32)}${ending}`;
    const make = async () =>
      // Another pupil's request may have made it meanwhile.
      (await this.read(file)) ?? this.keep(file, await this.speak(Buffer.from(clip, 'base64url').toString()));
    return (await this.read(file)) ?? this.turns.take(pupil, make, { isGone });
  }

  private async read(file: string): Promise<Uint8Array | undefined> {
    const size = this.files.get(file);
    if (size === undefined) return undefined;
    this.files.delete(file);
    this.files.set(file, size);
    return readFile(path.join(this.options.folder, file)).catch(() => undefined);
  }

  private async keep(file: string, mp3: Uint8Array | undefined): Promise<Uint8Array | undefined> {
    if (!mp3) return undefined;
    const target = path.join(this.options.folder, file);
    try {
      await writeFile(`${target}.new`, mp3);
      await rename(`${target}.new`, target);
      this.remember(file, mp3.length);
    } catch (error) {
      console.error('[clips] could not store a clip:', error);
      await remove(`${target}.new`);
    }
    return mp3;
  }

  private remember(file: string, size: number) {
    this.size += size - (this.files.get(file) ?? 0);
    this.files.set(file, size);
    for (const [old, bytes] of this.files) {
      if (this.size <= (this.options.limit ?? 200e6) || old === file) break;
      this.files.delete(old);
      this.size -= bytes;
      void remove(path.join(this.options.folder, old));
    }
  }

  private speak(clip: string): Promise<Uint8Array | undefined> {
    const [voice = '', rate, ...text] = clip.split(' ');
    const order: Order = { voice, rate: Number(rate), text: text.join(' ') };
    const speaker = this.start();
    const timer = setTimeout(() => speaker.kill('SIGKILL'), this.options.timeLimit ?? TIME_LIMIT);
    const spoken = new Promise<Uint8Array | undefined>((resolve) => (this.answer = resolve));
    speaker.send(order);
    return spoken.finally(() => clearTimeout(timer));
  }

  /** Starts the speaker, so that the first clip doesn't wait for it. */
  start(): ChildProcess {
    if (this.speaker) return this.speaker;
    const speaker = fork(fileURLToPath(new URL('./speaker.ts', import.meta.url)), {
      // One engine uses an experimental part of Node.js, which would print a warning at each start.
      execArgv: ['--import', 'tsx', '--disable-warning=ExperimentalWarning'],
      serialization: 'advanced',
    });
    this.speaker = speaker;
    speaker.on('message', ({ mp3 }: Delivery) => {
      if (this.speaker === speaker) this.answer?.(mp3);
    });
    const gone = () => {
      if (this.speaker !== speaker) return;
      this.speaker = undefined;
      this.answer?.();
    };
    speaker.on('error', gone);
    speaker.on('exit', gone);
    return speaker;
  }

  close() {
    this.speaker?.kill();
  }
}
