import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';

/**
 * Deletes all temporary folders together after the last test. Windows can't delete open files, and the database driver
 * may keep a closed file open until its process ends.
 */
export default function setup(): () => void {
  const folder = mkdtempSync(path.join(tmpdir(), 'abacus-tests-'));
  // `tmpdir()` reads these variables on Unix and on Windows.
  process.env.TMPDIR = process.env.TEMP = folder;
  return () => rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
}
