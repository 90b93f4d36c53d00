import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { listBelow, root } from '../run.ts';

export { root };
export const publicFolder = path.join(root, '.cache/public');

export const hash = (...contents: (string | Buffer)[]) => {
  const sum = createHash('sha256');
  for (const content of contents) sum.update(content).update('\0');
  return sum.digest('hex').slice(0, 10);
};

/** Writes a file in one step, so that parallel builds never read a half-written one. */
export function write(file: string, content: string | Buffer) {
  mkdirSync(path.dirname(file), { recursive: true });
  const draft = `${file}.${process.pid}.tmp`;
  writeFileSync(draft, content);
  renameSync(draft, file);
}

/** Returns the address of a file whose name contains the hash of its sources. */
export function named(address: string, sources: string): string {
  const dot = address.lastIndexOf('.');
  return `${address.slice(0, dot)}.${sources}${address.slice(dot)}`;
}

/** Files that are being made, because several pages may ask for the same one at the same time. */
const making = new Map<string, Promise<void>>();

/** Makes a file whose name contains the hash of its sources, unless it already exists. Returns its address. */
export async function hashed(
  address: string,
  sources: string,
  make: () => Promise<string | Buffer>,
  folder = publicFolder,
): Promise<string> {
  const name = named(address, sources);
  const file = path.join(folder, name);
  if (!making.has(file) && !existsSync(file)) {
    const made = make().then((content) => write(file, content));
    making.set(
      file,
      made.finally(() => making.delete(file)),
    );
  }
  await making.get(file);
  return name;
}

/**
 * Deletes files that are no longer used. Files newer than `age` milliseconds are kept, because another build may be
 * running.
 */
export function sweep(folder: string, used: Set<string>, base = publicFolder, age = 600_000) {
  const whole = path.join(base, folder);
  if (!existsSync(whole)) return;
  for (const name of listBelow(whole)) {
    const file = path.join(whole, name);
    const stat = statSync(file, { throwIfNoEntry: false });
    if (stat?.isFile() && !used.has(`${folder}/${name}`) && Date.now() - stat.mtimeMs > age)
      rmSync(file, { force: true });
  }
}
