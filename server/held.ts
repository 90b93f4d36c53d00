import type { ServerResponse } from 'node:http';
import type { Socket } from 'node:net';

/** Something of somebody's that needs a part of what there is for all. */
export interface Part<Owner> {
  owner: Owner;
  drop(): void;
}

/** What all hold together has a limit: beyond it whoever has most loses what has been still for longest. */
export class Held<Owner extends string | number> {
  private readonly sizes = new Map<Part<Owner>, number>();
  private readonly sums = new Map<Owner, number>();
  private sum = 0;

  constructor(private readonly limit: number) {}

  has = (part: Part<Owner>): boolean => this.sizes.has(part);

  /** Also when it has moved or changed its size. */
  hold(part: Part<Owner>, size: number): void {
    this.release(part);
    this.sizes.set(part, size);
    this.count(part.owner, size);
    while (this.sum > this.limit) this.makeRoom();
  }

  release(part: Part<Owner>): void {
    const size = this.sizes.get(part);
    if (size === undefined) return;
    this.sizes.delete(part);
    this.count(part.owner, -size);
  }

  private count(owner: Owner, size: number): void {
    this.sum += size;
    const sum = (this.sums.get(owner) ?? 0) + size;
    if (sum) this.sums.set(owner, sum);
    else this.sums.delete(owner);
  }

  private makeRoom(): void {
    const [most] = [...this.sums].reduce((a, b) => (b[1] > a[1] ? b : a));
    for (const part of this.sizes.keys())
      if (part.owner === most) {
        this.release(part);
        return part.drop();
      }
  }
}

/** Bytes of requests and answers on their way, by pupil; 0 while nobody is known. */
export const memory = new Held<number>(100e6);

/** Shorter answers need no counting: there are few on each line. */
const SHORT = 4000;

/** Until the phone has taken it. Who asks for much and reads nothing would fill the server. */
export function holdAnswer(line: Socket, answer: ServerResponse, payload: unknown, ownerOf: () => number): void {
  const length = typeof payload === 'string' || Buffer.isBuffer(payload) ? payload.length : 0;
  if (length < SHORT || line.destroyed) return;
  const part = { owner: ownerOf(), drop: () => void line.destroy() };
  const end = () => {
    memory.release(part);
    for (const one of [line, answer]) one.off('close', end);
  };
  // An answer that waits behind another one doesn't hear when the line is cut.
  for (const one of [line, answer]) one.once('close', end);
  memory.hold(part, length);
}
