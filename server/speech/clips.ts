import { fork, type ChildProcess } from 'node:child_process';
import { createHash, createHmac, timingSafeEqual } from 'node:crypto';
import { mkdirSync, readdirSync, statSync } from 'node:fs';
import { readFile, rename, rm, writeFile } from 'node:fs/promises';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import type { LangCode } from '../../protocol/records';
import { Turns } from '../turns';
import type { Delivery, Order } from './speaker';

/** Words a minute: above 250 hardly anybody understands a number. */
export const rates = { slow: 130, medium: 170, fast: 210, 'x-fast': 250 } as const;
export type Rate = keyof typeof rates;

/** By their files: the engine would look through all of its voices for a name. The English one is another engine's. */
const voices: Record<LangCode, string> = { CN: 'sit/cmn', EN: 'slt', KOR: 'ko', RUS: 'zle/ru', JA: 'jpx/ja' };
/** Raise it when clips sound otherwise than before: neither the cache nor a phone plays an old one then. */
const EDITION = 3;
/** Only an engine that hangs is ended: its start, or a busy machine, may take many seconds for a word. */
const TIME_LIMIT = 60_000;

const ending = `.${EDITION}.mp3`;

export const clipRoute = '/tvabacus/clips/';

const remove = (file: string) => rm(file, { force: true }).catch((error) => console.error('[clips]', error));

export interface ClipsOptions {
  folder: string;
  /** Signs the addresses, so that only texts that a pupil asked for are spoken. */
  secret: string;
  /** Bytes that the cache may take. */
  limit?: number;
}

/** Spoken texts as MP3 files: made when their address is first asked for, then kept, the oldest making way. */
export class Clips {
  /** File sizes, the longest unused first. */
  private readonly files = new Map<string, number>();
  private size = 0;
  /** The speaker has one text at a time. What nobody waits for any more isn't spoken. */
  private readonly turns = new Turns<string>();
  private speaker?: ChildProcess;
  private answer?: (mp3?: Uint8Array) => void;

  constructor(private readonly options: ClipsOptions) {
    mkdirSync(options.folder, { recursive: true });
    readdirSync(options.folder)
      .map((name) => ({ name, stat: statSync(path.join(options.folder, name)) }))
      .sort((a, b) => a.stat.mtimeMs - b.stat.mtimeMs)
      .forEach(({ name, stat }) => {
        // A power cut or a full disk leaves empty and half-written ones, an update old ones.
        if (stat.size && name.endsWith(ending)) this.remember(name, stat.size);
        else void remove(path.join(options.folder, name));
      });
  }

  private sign(clip: string): string {
    return createHmac('sha256', this.options.secret).update(clip).digest('base64url').slice(0, 16);
  }

  /** `pupil` is who will wait for it: pupils take turns at the speaker. */
  address(lang: LangCode, rate: Rate, text: string, pupil = 0): string {
    const clip = `${Buffer.from(`${voices[lang]} ${rates[rate]} ${text}`).toString('base64url')}.${pupil}`;
    return `${clipRoute}${clip}.${this.sign(clip)}${ending}`;
  }

  /** The clip of an address; nothing when the address isn't ours or the text can't be spoken. */
  async get(name: string, isGone?: () => boolean): Promise<Uint8Array | undefined> {
    const [clip = '', pupil = '', signature = ''] = name.split('.');
    const expected = Buffer.from(this.sign(`${clip}.${pupil}`));
    const given = Buffer.from(signature);
    if (given.length !== expected.length || !timingSafeEqual(given, expected)) return undefined;
    const file = `${createHash('sha256').update(clip).digest('hex').slice(0, 32)}${ending}`;
    const make = async () =>
      // Somebody else's turn may have brought it.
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
      console.error('[clips] not kept:', error);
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
    const timer = setTimeout(() => speaker.kill('SIGKILL'), TIME_LIMIT);
    const spoken = new Promise<Uint8Array | undefined>((resolve) => (this.answer = resolve));
    speaker.send(order);
    return spoken.finally(() => clearTimeout(timer));
  }

  /** Starts the speaker, so that the first clip doesn't wait for it. */
  start(): ChildProcess {
    if (this.speaker) return this.speaker;
    const speaker = fork(fileURLToPath(new URL('./speaker.ts', import.meta.url)), {
      // The system that an engine runs on is called experimental, and says so at each start.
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
