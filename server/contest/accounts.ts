import { replaceRatio } from '../../protocol/contest/events';
import { now } from '../operation';
import { Refusal } from '../refusal';
import type { Store } from '../store';

/** Values of `tradeType`: the reason why an account changed. */
export const trade = { round: 10, exchange: 30 } as const;

export interface Accounts {
  b1: number;
  b2: number;
  b3: number;
  b4: number;
  /** All points ever earned. */
  total: number;
}

export const accountsOf = (store: Store, userId: number): Accounts =>
  store.one<Accounts>('select b1, b2, b3, b4, total from accounts where userId = ?', userId) ?? {
    b1: 0,
    b2: 0,
    b3: 0,
    b4: 0,
    total: 0,
  };

/**
 * Adds a round's points to a player's account. Points that come after the round's end join the same record. Call it
 * only in the transaction that stores the answers or the ranking.
 */
export function bookRound(store: Store, userId: number, roundId: number, points: number): void {
  if (!points) return;
  store.run(
    `insert into accountRecords (userId, revAccountId, expAccountId, amount, tradeType, ref, createdate)
      values (?, 1, 0, ?, ?, ?, ?) on conflict do update set amount = amount + excluded.amount`,
    ...[userId, points, trade.round, String(roundId), now()],
  );
  store.run(
    `insert into accounts (userId, b1, total) values (?1, ?2, ?2)
      on conflict do update set b1 = b1 + excluded.b1, total = total + excluded.total`,
    userId,
    points,
  );
}

/** Returns the points that a player earned in a round. */
export const pointsOf = (store: Store, userId: number, roundId: number): number =>
  store.one<{ amount: number }>(
    'select amount from accountRecords where userId = ? and tradeType = ? and ref = ?',
    ...[userId, trade.round, String(roundId)],
  )?.amount ?? 0;

/**
 * Exchanges `amount` points of the account below for one point in account `into`. A repeated request with the same
 * `ref` changes nothing.
 */
export function exchange(store: Store, userId: number, into: number, amount: number, ref: string): void {
  if (!(into >= 2 && into <= 4) || amount !== replaceRatio[into - 1]) throw new Refusal('不能这样兑换');
  store.together(() => {
    const row = { userId, revAccountId: into, expAccountId: into - 1, amount, tradeType: trade.exchange, ref };
    if (store.addOwn('accountRecords', { ...row, createdate: now() }) === undefined) return;
    const [from, to] = [`b${into - 1}`, `b${into}`];
    const { changes } = store.run(
      `update accounts set ${from} = ${from} - ?2, ${to} = ${to} + 1 where userId = ?1 and ${from} >= ?2`,
      userId,
      amount,
    );
    if (!changes) throw new Refusal('积分不够，再去比一场吧！');
  });
}
