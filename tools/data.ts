import { existsSync } from 'node:fs';
import path from 'node:path';
import { claim, Store } from '../server/store';
import { root } from './run';

/** Folder of the school that a command works on. Commands name it, because several schools may share one code folder. */
export const data = path.resolve(process.env.DATA_DIR ?? path.join(root, 'data'));

interface Options {
  /** Beginning of the error message. */
  failure: string;
  /** The app must be stopped, because the server keeps some of the data in memory. */
  needsStop?: boolean;
}

/** Does some work on the school's data and prints the text that it returns, or why it failed. */
export async function workOnData(
  { failure, needsStop }: Options,
  work: (store: Store) => string | Promise<string>,
): Promise<void> {
  let claimed: { free(): void } | undefined;
  let store: Store | undefined;
  try {
    if (!existsSync(path.join(data, 'school.db'))) throw new Error(`there is no data in ${data}`);
    if (needsStop) claimed = claim(data, 'Stop it first.');
    // Opened as a guest, so that the data isn't updated: an older version of the server may still be using it.
    store = new Store(data, { isGuest: !needsStop });
    console.log(await work(store));
  } catch (error) {
    console.error(`${failure}: ${(error as Error).message}`);
    process.exitCode = 1;
  } finally {
    store?.close();
    claimed?.free();
  }
}
