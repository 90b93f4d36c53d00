import { timers } from '../../engine/timers';
import { Refusal } from './http';
import { SApi } from './SApi';

export type ErrorReport = Record<string, string | number>;

/** Reports that didn't get through, oldest first. */
export const $__pendingErrorReports: ErrorReport[] = [];
const MAX_PENDING = 50;

async function upload(report: ErrorReport): Promise<void> {
  try {
    await SApi.clientLogAdd(report);
  } catch (error) {
    // What the server doesn't want isn't sent again.
    const isLost = !(error instanceof Refusal);
    if (isLost && $__pendingErrorReports.length < MAX_PENDING) $__pendingErrorReports.push(report);
    throw error;
  }
}

const told = new Set<string>();

/**
 * Tells the server's client log of an error; `method` names the class and the step. Never throws. Each fault is told
 * once: one that comes with every frame must not flood the server.
 */
export function catchAndSendError(error: unknown, { method = '' } = {}): void {
  const { message = String(error), stack = '' } = (error ?? {}) as Partial<Error>;
  console.error(method, error);
  if (told.has(method + message)) return;
  told.add(method + message);
  upload({ method, message, stack, time: Date.now() }).catch(() => {});
}

/** After the connection is back: one report every half second. */
export function flushPendingErrorReports(): void {
  const reports = $__pendingErrorReports.splice(0);
  if (!reports.length) return;
  console.info(`🔄 重连成功，开始补发 ${reports.length} 条缓存错误...`);
  reports.forEach((report, i) => {
    const count = `(${i + 1}/${reports.length})`;
    timers.once(500 * i, reports, () => {
      upload(report).then(
        () => console.info(`✅ 缓存错误补发成功 ${count}`),
        (error: unknown) => console.warn(`❌ 缓存错误补发仍然失败 ${count}:`, error),
      );
    });
  });
}
