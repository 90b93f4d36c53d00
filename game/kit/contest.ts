import { timers } from '../../engine/timers';
import { Refusal } from './http';
import { $_configs } from './records';
import { SApi } from './SApi';

declare module './records' {
  interface Configs {
    /** Number of the colour scheme: 0 = dark, 1 = light. */
    bgcolorType?: number;
  }
}

const schemes = [
  {
    bgColor: '#0a1f34',
    digitBlod: false,
    digitColor: '#ffffff',
    digitFont: 'Arial',
    textColor: '#ffffff',
    drawLineColor: '#ffffff',
    baseLabelColor: '#ffffff',
  },
  {
    bgColor: '#F1EBD8',
    digitBlod: true,
    digitColor: '#000',
    digitFont: 'Arial',
    textColor: '#000',
    drawLineColor: '#000',
    baseLabelColor: '#000',
  },
];

/** What questions are written with where no plate lies below them. Live contests change it for a round. */
export let $_color = schemes[0]!;

/** Any number without a scheme changes nothing. */
export function setGlobalColorType(type: number): void {
  const scheme = schemes[type];
  if (!scheme) return;
  $_color = scheme;
  $_configs.bgcolorType = type;
}

/** The scheme that goes with a ground that the pupil has chosen, "#FDF8F2": dark without one. */
export function schemeFor(ground = ''): number {
  const [red = 0, green = 0, blue = 0] = (ground.match(/[\da-f]{2}/gi) ?? []).map((part) => parseInt(part, 16));
  return Number(0.299 * red + 0.587 * green + 0.114 * blue > 128);
}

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
