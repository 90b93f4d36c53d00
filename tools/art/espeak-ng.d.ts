/**
 * Types the module's start function, whose engine gives files back as bytes.
 */
declare module 'espeak-ng' {
  interface Engine {
    FS: { readFile(file: string): Uint8Array };
  }
  export default function start(options: { arguments: string[] }): Promise<Engine>;
}
