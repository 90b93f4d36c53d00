import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';

/**
 * The folders that tests make go together, when all have ended: Windows deletes no open file, and the database's driver
 * may keep a closed one open as long as its process lives.
 */
export default function setup(): () => void {
  const folder = mkdtempSync(path.join(tmpdir(), 'abacus-tests-'));
  // Where `tmpdir()` looks on Unix, and on Windows.
  process.env.TMPDIR = process.env.TEMP = folder;
  return () => rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
}
