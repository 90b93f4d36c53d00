/** Milliseconds from heartbeat to heartbeat. */
export const BEAT = 10_000;
/** So long its answer may take. */
export const ANSWER_TIME = 5000;
/** Who is silent for so long isn't there: both ends give such a line up. */
export const SILENCE = BEAT + ANSWER_TIME;
/** Until a phone whose line was cut connects again. */
export const AGAIN = 3000;

/** `address`: that of `socketPath`. Without id and role the login says who it is. */
export function lineTo(
  address: string,
  { userId, role, roomId }: { userId: number | string; role: string; roomId: number | string },
): string {
  const query = new URLSearchParams({ userId: String(userId), role, roomId: String(roomId) });
  return `${address.replace(/^http/, 'ws')}?${query}`;
}
