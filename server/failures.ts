import type { OperationName } from '../protocol/operations';

/**
 * What happens instead of an answer. `fail`: the connection breaks. `hang`: no answer comes. `refuse`: `err` is 1, with
 * a message.
 */
export type Failure = 'fail' | 'hang' | 'refuse';

/** For tests: plans failures for the next requests of an operation. */
export class Failures {
  private readonly next = new Map<OperationName, { failure: Failure; times: number }>();

  set(name: OperationName, failure: Failure, times = 1): void {
    this.next.set(name, { failure, times });
  }

  take(name: OperationName): Failure | undefined {
    const planned = this.next.get(name);
    if (!planned?.times) return undefined;
    planned.times--;
    return planned.failure;
  }
}
