/** Milliseconds between two heartbeats. */
export const BEAT = 10_000;
/** Longest time for the reply to a heartbeat, in milliseconds. */
export const ANSWER_TIME = 5000;
/** Both ends close a connection that has been silent for this many milliseconds. */
export const SILENCE = BEAT + ANSWER_TIME;
/** Milliseconds after which a phone connects again when its connection was lost. */
export const AGAIN = 3000;

/**
 * Returns the socket's URL. `address` is the URL of `socketPath`. If id and role are empty, the server takes them from
 * the login.
 */
export function lineTo(
  address: string,
  { userId, role, roomId }: { userId: number | string; role: string; roomId: number | string },
): string {
  const query = new URLSearchParams({ userId: String(userId), role, roomId: String(roomId) });
  return `${address.replace(/^http/, 'ws')}?${query}`;
}
