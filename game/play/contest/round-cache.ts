import { $_RANK, $_USER } from './records';

const owner = () => `${$_RANK.roundId}_${$_USER.id}`;

/**
 * Stores values of a running round on the phone, so that a reload restores them. They are only restored for the same
 * child and round. Practice rounds store nothing.
 */
export class RoundCache<Values extends object> {
  constructor(
    private readonly name: string,
    private readonly keys: readonly (keyof Values & string)[],
  ) {}

  keep(values: Values): void {
    if ($_RANK.mode === 'test') return;
    try {
      for (const [key, value] of Object.entries({ ...values, Owner: owner() }))
        localStorage.setItem(this.name + key, JSON.stringify(value));
    } catch (error) {
      console.warn(`[${this.name}]`, error);
    }
  }

  kept(): Values | undefined {
    const read = (key: string): unknown => JSON.parse(localStorage.getItem(this.name + key) ?? 'null');
    try {
      if (read('Owner') !== owner()) return undefined;
      return Object.fromEntries(this.keys.map((key) => [key, read(key)])) as Values;
    } catch {
      return undefined;
    }
  }

  drop(): void {
    for (const key of [...this.keys, 'Owner']) localStorage.removeItem(this.name + key);
  }
}
