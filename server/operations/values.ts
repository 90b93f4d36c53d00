import { badRequest, now, type Context, type Handlers } from '../operation';
import { Refusal } from '../refusal';
import { logError } from '../errors';
import { Later } from '../turns';

const LONGEST_VALUE = 100_000;
/** Most characters in all values of a pupil. A child who has changed every setting needs a hundredth of it. */
const MOST_TEXT = 5e6;
/** Most characters in an event that the app reports. Without a login, a few hundred are enough. */
const longestVisit = { pupil: 10_000, stranger: 1000 };
/** Number of visits that are kept. Older ones are deleted. */
const MOST_VISITS = 50_000;
/** Milliseconds for which visits are collected before they are written together. No game waits for them. */
const TOGETHER = 200;

function visit(request: Record<string, string | undefined>, { store, user }: Context): void {
  const { gameName = '', ...record } = request;
  const text = JSON.stringify(record);
  if (gameName.length + text.length > longestVisit[user.id ? 'pupil' : 'stranger']) throw badRequest();
  const keep = () => {
    const id = store.addOwn('visits', { userId: user.id || null, gameName, record: text, createdate: now() })!;
    if (id % 1000 === 0) store.run('delete from visits where id <= ?', id - MOST_VISITS);
  };
  store.grouped(keep, TOGETHER).catch((error) => error instanceof Later || logError('server visits', error));
}

export const values = {
  getSharedVal({ key = '' }, { store, user }) {
    const row = store.one<{ val: string }>('select val from sharedValues where userId = ? and key = ?', user.id, key);
    return { val: row?.val ?? '' };
  },

  setSharedVal({ key, val = '' }, { store, user }) {
    if (!key || key.length > 100) throw badRequest();
    if (val.length > LONGEST_VALUE) throw new Refusal('内容太长了');
    const others = store.one<{ length: number | null }>(
      'select sum(length(key) + length(val)) as length from sharedValues where userId = ? and key <> ?',
      ...[user.id, key],
    );
    if ((others?.length ?? 0) + val.length > MOST_TEXT) throw new Refusal('内容太长了');
    store.run(
      'insert into sharedValues values (?, ?, ?) on conflict do update set val = excluded.val',
      user.id,
      key,
      val,
    );
    return {};
  },

  recordAccess(request, context) {
    visit(request, context);
    return {};
  },

  addGameAccess(request, context) {
    visit(request, context);
    return { data: context.user.id };
  },
} satisfies Partial<Handlers>;
