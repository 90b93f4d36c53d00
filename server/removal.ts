import type { RankFinishRow } from '../protocol/contest/events';
import type { SavedRound } from './contest/round';
import type { Store } from './store';

/** Tables whose rows belong to one pupil each. */
const ownTables = (store: Store) =>
  store.all<{ name: string }>(
    `select t.name from sqlite_schema t join pragma_table_info(t.name) c on c.name = 'userId' where t.type = 'table'`,
  );

/** Removes a pupil from contests that others have played, too. The others' answers and points stay. */
function leaveRounds(store: Store, id: number): void {
  const rounds = store.all<{ id: number }>(
    `select id from pkRounds where exists
      (select 1 from json_each(record, '$.players') where json_extract(value, '$.id') = ?)`,
    id,
  );
  for (const round of rounds) {
    const row = store.one<{ record: string; finish: string }>(
      'select record, finish from pkRounds where id = ?',
      round.id,
    )!;
    const record = JSON.parse(row.record) as SavedRound;
    // The place in the team stays, without a name, because the round can be played again from its record.
    for (const player of record.players) if (player.id === id) player.name = player.avatar = '';
    delete record.reached?.[id];
    const list = (JSON.parse(row.finish || '[]') as RankFinishRow[]).filter(({ userId }) => userId !== id);
    store.run(
      'update pkRounds set record = ?, finish = ? where id = ?',
      ...[JSON.stringify(record), row.finish && JSON.stringify(list), round.id],
    );
  }
}

/** Deletes everything that is stored about a pupil and returns the pupil's name. */
export function removePupil(store: Store, account: string): string {
  const pupil = store.one<{ id: number; name: string; realname: string; identity: string }>(
    'select id, name, realname, identity from users where name = ?',
    account,
  );
  if (!pupil?.identity) throw new Error(`there is no pupil "${account}"`);
  const { id, name, realname, identity } = pupil;
  if (identity !== 'student') throw new Error(`"${account}" is a teacher`);
  // Overwrites what is deleted, because it could otherwise still be found in the file.
  store.one('pragma secure_delete = on');
  store.together(() => {
    for (const table of ownTables(store)) store.run(`delete from "${table.name}" where userId = ?`, id);
    store.run('delete from thrownProps where playerId = ?', id);
    leaveRounds(store, id);
    // An empty account stays, so that no other pupil gets its id, and `PUPILS` doesn't make the same one again.
    store.run(
      `update users set identity = '', name = ?, mobile = null, password = '', realname = '', sex = '', birthday = '',
        avatar = '' where id = ?`,
      ...[/^pupil\d+$/.test(name) ? name : `removed ${id}`, id],
    );
  });
  return realname;
}
