import ESpeakNg, { type Speaker } from 'espeak-ng';
import { readFile } from 'node:fs/promises';
import { find, freshMemory } from './wasm';

// The engine's file system throws thousands of errors internally. Their stack traces would take most of the time.
Error.stackTraceLimit = 0;

const output = '/clip.wav';

interface Engine {
  memory: WebAssembly.Memory;
  stackAlloc(size: number): number;
  stackSave(): number;
  stackRestore(pointer: number): void;
  __main_argc_argv(count: number, pointer: number): number;
}

/** Starts the engine. Returns a function that takes the options of the engine's command and returns a WAV file. */
export async function startEspeak(): Promise<(...options: string[]) => Uint8Array> {
  const module = await WebAssembly.compile(await readFile(find('espeak-ng').replace(/js$/, 'wasm')));
  let engine!: Engine;
  const { FS }: Speaker = await ESpeakNg({
    noInitialRun: true,
    // By default this is the script's own path, and the engine fails if that has letters that aren't Latin.
    thisProgram: 'espeak-ng',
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
  const putBack = freshMemory(engine.memory);
  const stack = engine.stackSave();

  return (...options) => {
    const put = (bytes: Uint8Array) => {
      const pointer = engine.stackAlloc(bytes.length);
      new Uint8Array(engine.memory.buffer).set(bytes, pointer);
      return pointer;
    };
    putBack();
    engine.stackRestore(stack);
    const pointers = ['espeak-ng', '-w', output, ...options].map((arg) => put(new TextEncoder().encode(`${arg}\0`)));
    engine.__main_argc_argv(pointers.length, put(new Uint8Array(Uint32Array.from([...pointers, 0]).buffer)));
    const wav = FS.readFile(output);
    FS.unlink(output);
    return wav;
  };
}
