import { Turns } from './turns';

/** Milliseconds of work after which everybody who has come meanwhile is heard. */
const PIECE = 4;
/** Requests of each pupil that may wait; all who haven't logged in are one (0). No phone sends so many at once. */
const MOST_WAITING = 30;

let pieceEnd = 0;
async function hearOthers(): Promise<void> {
  if (performance.now() < pieceEnd) return;
  await new Promise((resolve) => setImmediate(resolve));
  pieceEnd = performance.now() + PIECE;
}

const pupils = new Turns<number>(MOST_WAITING, 1, hearOthers);

/** Something that a pupil has sent hasn't had its turn yet. */
export const isWaiting = pupils.isWaiting;

/** Does a pupil's work when it's their turn. What it waits for itself holds up nobody. */
export async function inTurn<Result>(
  pupil: number,
  work: () => Result,
  isGone?: () => boolean,
): Promise<Awaited<Result>> {
  const [result] = await pupils.take(pupil, () => [work()], { isGone });
  return await result!;
}

/** Makes a long list piece by piece, the first one at once: most have no more. */
export async function inPieces<Entry>(pupil: number, entries: Iterable<Entry>): Promise<Entry[]> {
  const made: Entry[] = [];
  const iterator = entries[Symbol.iterator]();
  const piece = (): boolean => {
    for (const end = performance.now() + PIECE; performance.now() < end;) {
      const { done, value } = iterator.next();
      if (done) return true;
      made.push(value);
    }
    return false;
  };
  for (let isDone = piece(); !isDone;) isDone = await pupils.take(pupil, piece, { isPart: true });
  return made;
}

/**
 * A pupil's share of the disk, in bytes: ten thousand rounds at once, and thousands more every day. A child that plays
 * from morning to evening needs a tenth of it. All who haven't logged in have one together (0).
 */
const ROOM = { most: 30e6, perMs: 15e6 / 86_400_000 };
/** When each one's is whole again, by a clock that nobody sets. Who isn't here has all of it. */
const wholeAt = new Map<number, number>();

export const hasRoom = (pupil: number): boolean =>
  (wholeAt.get(pupil) ?? 0) - performance.now() <= ROOM.most / ROOM.perMs;

/** Whoever writes asks for room first, except for what is written anyway. */
export const chargeRoom = (pupil: number, length: number): void =>
  void wholeAt.set(pupil, Math.max(performance.now(), wholeAt.get(pupil) ?? 0) + length / ROOM.perMs);
