import { timers } from '../../engine/timers';
import { Refusal } from './http';
import { $_configs } from './records';
import { SApi } from './SApi';

declare module './records' {
  interface Configs {
    /** Index of the colour scheme: 0 = dark, 1 = light. */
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

/**
 * Colours and fonts for questions that are written directly on the background. Live contests change them for a round.
 */
export let $_color = schemes[0]!;

/** Sets the colour scheme. An unknown index changes nothing. */
export function setGlobalColorType(type: number): void {
  const scheme = schemes[type];
  if (!scheme) return;
  $_color = scheme;
  $_configs.bgcolorType = type;
}

/** Returns the scheme for a background colour that the pupil has chosen, such as "#FDF8F2". Without a colour: dark. */
export function schemeFor(ground = ''): number {
  const [red = 0, green = 0, blue = 0] = (ground.match(/[\da-f]{2}/gi) ?? []).map((part) => parseInt(part, 16));
  return Number(0.299 * red + 0.587 * green + 0.114 * blue > 128);
}

export type ErrorReport = Record<string, string | number>;

/** Error reports that couldn't be sent, oldest first. */
export const $__pendingErrorReports: ErrorReport[] = [];
const MAX_PENDING = 50;

async function upload(report: ErrorReport): Promise<void> {
  try {
    await SApi.clientLogAdd(report);
  } catch (error) {
    // A report that the server refused isn't sent again.
    const isLost = !(error instanceof Refusal);
    if (isLost && $__pendingErrorReports.length < MAX_PENDING) $__pendingErrorReports.push(report);
    throw error;
  }
}

const told = new Set<string>();

/**
 * Reports an error to the server's client log. `method` names the class and the step. Never throws. Each error is
 * reported only once, because an error in every frame would flood the server.
 */
export function catchAndSendError(error: unknown, { method = '' } = {}): void {
  const { message = String(error), stack = '' } = (error ?? {}) as Partial<Error>;
  console.error(method, error);
  if (told.has(method + message)) return;
  told.add(method + message);
  upload({ method, message, stack, time: Date.now() }).catch(() => {});
}

/** Sends the stored reports once the connection is back, one every half second. */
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
