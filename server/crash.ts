import { appendFileSync, statSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { inspect } from 'node:util';

const LARGEST = 1e6;

/** Whoever read the output may be gone, by a closed terminal or an ended log: that ends nothing. */
export function outliveReaders(): void {
  for (const stream of [process.stdout, process.stderr]) stream.on('error', () => {});
}

/** Writes an error that nobody caught down with its place, also where no console is looked at, and ends the process. */
export function endOnCrash(folder: string): void {
  const file = path.join(folder, 'errors.log');
  process.on('uncaughtException', (error, origin) => {
    const text = `${new Date().toISOString()} ${origin}\n${inspect(error)}\n\n`;
    console.error(text);
    try {
      const write = (statSync(file, { throwIfNoEntry: false })?.size ?? 0) > LARGEST ? writeFileSync : appendFileSync;
      write(file, text);
    } catch {
      // A full disk: the console has it.
    }
    process.exit(1);
  });
  outliveReaders();
}
