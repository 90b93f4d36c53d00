import { Turns } from './turns';

/** After this many milliseconds of work, requests that arrived meanwhile get a turn. */
const PIECE = 4;
/**
 * Most requests of one pupil that may wait. Everybody without a login counts as one pupil (0). No phone sends that many
 * at once.
 */
const MOST_WAITING = 30;

let pieceEnd = 0;
async function hearOthers(): Promise<void> {
  if (performance.now() < pieceEnd) return;
  await new Promise((resolve) => setImmediate(resolve));
  pieceEnd = performance.now() + PIECE;
}

const pupils = new Turns<number>(MOST_WAITING, 1, hearOthers);

/** Returns whether a request of this pupil is still waiting for its turn. */
export const isWaiting = pupils.isWaiting;

/**
 * Runs a pupil's work when it is their turn, even if the pupil has closed the app meanwhile, because it may be a result.
 * While the work itself waits for something, others go on.
 */
export async function inTurn<Result>(pupil: number, work: () => Result): Promise<Awaited<Result>> {
  const [result] = await pupils.take(pupil, () => [work()]);
  return await result!;
}

/** Makes a long list piece by piece. The first piece is made immediately, and most lists need no more. */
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
 * A pupil's share of the disk, in bytes. It is enough for ten thousand rounds at once, and thousands more every day. A
 * child who plays from morning to evening needs a tenth of it. Everybody without a login shares one (0).
 */
const ROOM = { most: 30e6, perMs: 15e6 / 86_400_000 };
/**
 * When each pupil's share is fully available again, by a clock that nobody can set. Pupils who aren't listed have all
 * of it.
 */
const wholeAt = new Map<number, number>();

export const hasRoom = (pupil: number): boolean =>
  (wholeAt.get(pupil) ?? 0) - performance.now() <= ROOM.most / ROOM.perMs;

/**
 * Counts stored bytes towards a pupil's share. Callers check `hasRoom` first, except for data that is stored anyway.
 */
export const chargeRoom = (pupil: number, length: number): void =>
  void wholeAt.set(pupil, Math.max(performance.now(), wholeAt.get(pupil) ?? 0) + length / ROOM.perMs);
