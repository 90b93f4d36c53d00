/** Returns the kind of an SQLite error, which is the low byte of its code. */
export const kindOf = (error: unknown): number => ((error as { rawCode?: number } | null)?.rawCode ?? 0) & 255;

/** Returns whether an error means that the disk is full. */
export const isFull = (error: unknown): boolean =>
  [10, 13].includes(kindOf(error)) || (error as { code?: string } | null)?.code === 'ENOSPC';

/** Returns whether an error means that another program has locked the data file. */
export const isHeld = (error: unknown): boolean => kindOf(error) === 5;

/** Returns whether the data file is damaged: a bad header, or a bad page, which is only noticed when it is read. */
export const isDamaged = (error: unknown): boolean => [11, 26].includes(kindOf(error));
export const damageAdvice =
  'Replace it with a backup and delete school.db-wal and school.db-shm next to it. To start with a new school instead, move all three files away.';

/** Most milliseconds to wait for another program that has locked the data file. */
export const LONGEST_HOLD = 15_000;
const AGAIN = 50;

/** Tries again while another program has locked the data file. Everything else goes on meanwhile. */
export async function patiently<Result>(work: () => Result | Promise<Result>): Promise<Result> {
  for (const end = performance.now() + LONGEST_HOLD; ;)
    try {
      return await work();
    } catch (error) {
      if (!isHeld(error) || performance.now() > end) throw error;
      await new Promise((resolve) => setTimeout(resolve, AGAIN));
    }
}

/** Returns the message that pupils get. */
export const messageFor = (error: unknown): string =>
  isFull(error) ? '服务器的硬盘满了，请告诉老师' : '服务器出错了，请稍后重试或联系管理员';

/**
 * Milliseconds in which the same error is logged only once. A hundred phones may try again, and the log needs disk
 * space, too.
 */
const PAUSE = 60_000;
const last = new Map<string, number>();

/** Logs for the operator what went wrong, and where. */
export function logError(place: string, error: unknown): void {
  const text = error instanceof Error ? error.message : typeof error === 'string' ? error : typeof error;
  const key = `${place} ${text}`;
  const now = performance.now();
  if (now - (last.get(key) ?? -Infinity) < PAUSE) return;
  if (last.size >= 1000) last.clear();
  last.set(key, now);
  if (isFull(error))
    console.error(
      `[${place}] The disk is full, so new data isn't stored. Free some disk space. The app keeps running.`,
    );
  else console.error(`[${place}]`, error, ...(isDamaged(error) ? [`\nThe data file is damaged. ${damageAdvice}`] : []));
}
