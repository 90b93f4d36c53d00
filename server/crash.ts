import { appendFileSync, statSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { inspect } from 'node:util';

const LARGEST = 1e6;

/** Keeps the server running when its output is closed, for example with the terminal. */
export function ignoreClosedOutput(): void {
  for (const stream of [process.stdout, process.stderr]) stream.on('error', () => {});
}

/**
 * Ends the process after an error that nobody caught. Writes the error to a file first, because nobody may be watching
 * the console.
 */
export function endOnCrash(folder: string): void {
  const file = path.join(folder, 'errors.log');
  process.on('uncaughtException', (error, origin) => {
    const text = `${new Date().toISOString()} ${origin}\n${inspect(error)}\n\n`;
    console.error(text);
    try {
      const write = (statSync(file, { throwIfNoEntry: false })?.size ?? 0) > LARGEST ? writeFileSync : appendFileSync;
      write(file, text);
    } catch {
      // The disk is full, but the console shows the error.
    }
    process.exit(1);
  });
  ignoreClosedOutput();
}
