import { $_configs } from '../../kit/records';
import { modeOf, type Choice } from './records';

const keyOf = (choice: Choice) => `${$_configs.userId ?? ''}_${$_configs.name}_board:${modeOf(choice)}_${choice.level}`;

/** Stores the state of a round on the phone, so that the pupil can continue it on another day. */
export function keepRound(choice: Choice, state: object): void {
  try {
    localStorage.setItem(keyOf(choice), JSON.stringify(state));
  } catch (error) {
    console.warn('[keepRound]', error);
  }
}

export function dropRound(choice: Choice): void {
  try {
    localStorage.removeItem(keyOf(choice));
  } catch (error) {
    console.warn('[dropRound]', error);
  }
}

/** Returns the stored state if `isWhole` accepts it. It may come from an older version. */
export function keptRound<T extends object>(choice: Choice, isWhole: (state: T) => boolean): T | undefined {
  try {
    const state = JSON.parse(localStorage.getItem(keyOf(choice)) ?? 'null') as T | null;
    return state && isWhole(state) ? state : undefined;
  } catch {
    // Unreadable data counts as none.
    return undefined;
  }
}
