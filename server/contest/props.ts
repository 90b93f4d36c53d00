import { props } from '../../protocol/contest/props';
import { now } from '../operation';
import { Refusal } from '../refusal';
import type { Store } from '../store';

/** Each player starts a contest with at least this many of each prop. */
const STOCK = 2;

/** Milliseconds for which a player who was hit is safe, so that a class can't bury one blackboard. */
export const SAFE = 10_000;

export const stockOf = (store: Store, userId: number): { itemId: number; balance: number }[] =>
  store.all('select itemId, balance from props where userId = ? order by itemId', userId);

export function fillProps(store: Store, userIds: readonly number[]): void {
  store.together(() => {
    for (const userId of userIds)
      for (const { id } of props)
        store.run(
          'insert into props values (?, ?, ?) on conflict do update set balance = max(balance, excluded.balance)',
          ...[userId, id, STOCK],
        );
  });
}

/** Takes a prop from the stock and stores whom it was thrown at. Returns how many are left. */
export function throwProp(store: Store, userId: number, target: { id: number; roundId: number }, itemId: number) {
  return store.together((): number => {
    const { changes } = store.run(
      'update props set balance = balance - 1 where userId = ? and itemId = ? and balance > 0',
      userId,
      itemId,
    );
    if (!changes) throw new Refusal('这个道具用完了');
    store.add('thrownProps', { roundId: target.roundId, userId, playerId: target.id, itemId, createdate: now() });
    return stockOf(store, userId).find((prop) => prop.itemId === itemId)!.balance;
  });
}

/** Returns the props thrown at a player, but not who threw them. */
export const thrownAt = (store: Store, userId: number, roundId: number): { id: number; itemId: number }[] =>
  store.all('select id, itemId from thrownProps where roundId = ? and playerId = ? order by id', roundId, userId);
