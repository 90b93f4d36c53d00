// A process of its own: speaks texts with the speech engine and gives them back as MP3.
import ESpeakNg, { type Speaker } from 'espeak-ng';
import kuromoji, { type IpadicFeatures, type Tokenizer } from 'kuromoji';
import { readFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import path from 'node:path';
import { createMp3Encoder } from 'wasm-media-encoders';

export interface Order {
  id: number;
  voice: string;
  /** Words a minute. */
  rate: number;
  text: string;
}
export interface Delivery {
  id: number;
  /** Nothing when the text couldn't be spoken. */
  mp3?: Uint8Array;
}

// The engine's file system throws thousands of errors at itself; their stack traces would take most of the time.
Error.stackTraceLimit = 0;

const find = createRequire(import.meta.url).resolve;
const SAMPLE_RATE = 22050;
const output = '/clip.wav';

interface Engine {
  memory: WebAssembly.Memory;
  stackAlloc(size: number): number;
  stackSave(): number;
  stackRestore(pointer: number): void;
  __main_argc_argv(count: number, pointer: number): number;
}

/**
 * The engine is a command that runs once. Starting it again takes ten times as long as speaking, so its memory is put
 * back to where it was before the first run instead.
 */
async function startEngine(): Promise<(args: string[]) => Uint8Array> {
  const module = await WebAssembly.compile(await readFile(find('espeak-ng').replace(/js$/, 'wasm')));
  let engine!: Engine;
  const { FS }: Speaker = await ESpeakNg({
    noInitialRun: true,
    print() {},
    printErr() {},
    instantiateWasm(imports, done) {
      void WebAssembly.instantiate(module, imports).then((instance) => {
        engine = instance.exports as unknown as Engine;
        done(instance, module);
      });
      return {};
    },
  });
  const before = new Uint8Array(engine.memory.buffer).slice();
  const stack = engine.stackSave();

  return (args) => {
    const put = (bytes: Uint8Array) => {
      const pointer = engine.stackAlloc(bytes.length);
      new Uint8Array(engine.memory.buffer).set(bytes, pointer);
      return pointer;
    };
    const memory = new Uint8Array(engine.memory.buffer);
    memory.set(before);
    memory.fill(0, before.length);
    engine.stackRestore(stack);
    const pointers = ['espeak-ng', ...args].map((arg) => put(new TextEncoder().encode(`${arg}\0`)));
    engine.__main_argc_argv(pointers.length, put(new Uint8Array(Uint32Array.from([...pointers, 0]).buffer)));
    const wav = FS.readFile(output);
    FS.unlink(output);
    return wav;
  };
}

/** Sound of a WAV file without the silence around it, at an even loudness. */
function trim(wav: Uint8Array): Float32Array {
  const samples = new Int16Array(wav.slice(44, wav.length - (wav.length % 2)).buffer);
  const peak = samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 1);
  const isLoud = (sample: number) => Math.abs(sample) > peak / 100;
  const margin = SAMPLE_RATE * 0.03;
  const start = Math.max(0, samples.findIndex(isLoud) - margin);
  const end = samples.findLastIndex(isLoud) + margin;
  return new Float32Array(samples.subarray(start, end)).map((sample) => (sample / peak) * 0.9);
}

let reader: Promise<Tokenizer<IpadicFeatures>> | undefined;

/** The engine knows no Chinese characters in Japanese texts; the dictionary is large and loaded when one comes. */
async function kana(text: string): Promise<string> {
  if (!/\p{Script=Han}/u.test(text)) return text;
  reader ??= new Promise((resolve, reject) =>
    kuromoji
      .builder({ dicPath: path.join(find('kuromoji'), '../../dict') })
      .build((error, tokenizer) => (tokenizer ? resolve(tokenizer) : reject(error))),
  );
  return (await reader)
    .tokenize(text)
    .map((word) => word.pronunciation || word.surface_form)
    .join(' ');
}

const encoder = await createMp3Encoder();
const speak = await startEngine();

async function make({ voice, rate, text }: Order): Promise<Uint8Array> {
  const words = voice === 'jpx/ja' ? await kana(text) : text;
  // "--" would still let a text be taken for an option.
  const wav = speak(['-v', voice, '-s', String(rate), '-w', output, ` ${words}`]);
  encoder.configure({ sampleRate: SAMPLE_RATE, channels: 1, bitrate: 48 });
  const sound = wav.length > 44 ? trim(wav) : new Float32Array(SAMPLE_RATE / 10);
  return Buffer.concat([encoder.encode([sound]).slice(), encoder.finalize().slice()]);
}

// The first word takes much longer than the next ones.
let last: Promise<unknown> = make({ id: 0, voice: 'sit/cmn', rate: 180, text: '一' }).catch(() => {});
process.on('message', (order: Order) => {
  last = last.then(async () => {
    const delivery: Delivery = { id: order.id };
    try {
      delivery.mp3 = await make(order);
    } catch (error) {
      console.error('[speech]', error);
    }
    process.send?.(delivery);
  });
});
process.on('disconnect', () => process.exit());
