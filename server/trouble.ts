/** The low byte of SQLite's code is the kind of error. */
export const kindOf = (error: unknown): number => ((error as { rawCode?: number } | null)?.rawCode ?? 0) & 255;

/** There is no room for anything new. */
export const isFull = (error: unknown): boolean =>
  [10, 13].includes(kindOf(error)) || (error as { code?: string } | null)?.code === 'ENOSPC';

/** Another program has the data file right now. */
export const isHeld = (error: unknown): boolean => kindOf(error) === 5;

/** Its head, or a page that shows only when it is read. */
export const isDamaged = (error: unknown): boolean => [11, 26].includes(kindOf(error));
export const damageAdvice =
  'Put a backup in its place and delete school.db-wal and school.db-shm beside it, or move them all away to start with a new one.';

/** So long it is waited for. */
export const LONGEST_HOLD = 15_000;
const AGAIN = 50;

/** Tries again what another program has held up. Meanwhile everything else goes on. */
export async function patiently<Result>(work: () => Result | Promise<Result>): Promise<Result> {
  for (const end = performance.now() + LONGEST_HOLD; ;)
    try {
      return await work();
    } catch (error) {
      if (!isHeld(error) || performance.now() > end) throw error;
      await new Promise((resolve) => setTimeout(resolve, AGAIN));
    }
}

/** What pupils hear of it. */
export const wordsFor = (error: unknown): string =>
  isFull(error) ? '服务器的硬盘满了，请告诉老师' : '服务器出错了，请稍后重试或联系管理员';

/** The same trouble is written down once in this time: a hundred phones try again, and the log is on a disk too. */
const PAUSE = 60_000;
const last = new Map<string, number>();

/** Tells the operator what went wrong, and where. */
export function noteTrouble(place: string, error: unknown): void {
  const text = error instanceof Error ? error.message : typeof error === 'string' ? error : typeof error;
  const key = `${place} ${text}`;
  const now = performance.now();
  if (now - (last.get(key) ?? -Infinity) < PAUSE) return;
  if (last.size >= 1000) last.clear();
  last.set(key, now);
  if (isFull(error)) console.error(`[${place}] The disk is full: make room. The app goes on, but keeps nothing new.`);
  else console.error(`[${place}]`, error, ...(isDamaged(error) ? [`\nThe data file is damaged. ${damageAdvice}`] : []));
}
