import { badRequest, now, type Context, type Handlers } from '../operation';
import { Refusal } from '../refusal';

const LONGEST_VALUE = 100_000;
/** Characters of all values of a pupil: those of a child that has set everything are a hundredth of it. */
const MOST_TEXT = 5e6;
const LONGEST_VISIT = 10_000;
/** The latest visits are kept. */
const MOST_VISITS = 50_000;

function visit(request: Record<string, string | undefined>, { store, user }: Context) {
  const { gameName = '', ...record } = request;
  const text = JSON.stringify(record);
  if (text.length > LONGEST_VISIT) throw badRequest();
  const id = store.add('visits', { userId: user.id || null, gameName, record: text, createdate: now() })!;
  if (id % 1000 === 0) store.run('delete from visits where id <= ?', id - MOST_VISITS);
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
