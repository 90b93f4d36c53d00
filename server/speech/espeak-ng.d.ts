/**
 * Types the parts of the engine that `startEspeak` uses: its start options, the hook that supplies
 * the WebAssembly instance, and its file system.
 */
declare module 'espeak-ng' {
  export interface Speaker {
    FS: { readFile(path: string): Uint8Array; unlink(path: string): void };
  }
  export default function start(options: {
    noInitialRun: boolean;
    thisProgram: string;
    print(line: string): void;
    printErr(line: string): void;
    instantiateWasm(
      imports: WebAssembly.Imports,
      done: (instance: WebAssembly.Instance, module: WebAssembly.Module) => void,
    ): object;
  }): Promise<Speaker>;
}
