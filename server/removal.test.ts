/*
 * Checks that removing a pupil erases that pupil's data and nobody else's, and that the emptied
 * account neither returns nor passes on its id. Both tests start from a seeded school with contest
 * pupils, opened by one helper. The first keeps its store in a folder, so that the bytes of the
 * file can be searched after closing. The second stays in memory and seeds the contests again to
 * imitate a restart.
 */
import { mkdtempSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, test } from 'vitest';
import { seedContests } from './contest/seed';
import { messagesIn } from './messages';
import { removePupil } from './removal';
import { seed } from './seed';
import { IN_MEMORY, Store } from './store';
import { resetPassword } from './teachers';

async function openSchool(folder = IN_MEMORY, pupils = 14) {
  const store = new Store(folder);
  await seed(store);
  await seedContests(store, pupils);
  const idOf = (name: string) => store.one<{ id: number }>('select id from users where name = ?', name)?.id;
  return { store, idOf };
}

test('removing a pupil deletes all their data from the file and keeps the data of classmates', async () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'removal-'));
  const { store, idOf } = await openSchool(folder);
  const [gone, stays] = [idOf('xiaoyu')!, idOf('yiming')!];
  const players = [
    { id: gone, name: '陈小雨', avatar: 'a', group: 1 },
    { id: stays, name: '王一鸣', avatar: 'b', group: 1 },
  ];
  const finish = players.map(({ id }) => ({ userId: id, score: id }));
  const record = JSON.stringify({ players, reached: { [gone]: 5, [stays]: 6 } });
  const roundId = store.add('pkRounds', { roomId: 3, record, finish: JSON.stringify(finish), createdate: '' })!;
  // Both pupils get the same rows, apart from the mark, so a delete that reaches too far or not
  // far enough shows up below.
  for (const userId of [gone, stays]) {
    const mark = `secret of ${userId}`;
    const letter = { title: mark, content: 'a\u001B[2Jb\nc', mobile: '1', realname: 'd', createdate: '2026' };
    store.add('complaints', { userId, ...letter });
    store.add('results', { userId, gameName: 'a', timestamp: '1', record: JSON.stringify({ mark }), createdate: '' });
    store.add('pkAnswers', { roundId, userId, slot: 0, ua: mark, r: 'T', score: 1, m: 1, at: 1, seen: 1 });
  }
  // The classmate threw this, so a delete by `userId` misses it. It goes only because `playerId`
  // is checked too.
  store.add('thrownProps', { roundId, userId: stays, playerId: gone, itemId: 1, createdate: '' });

  expect(removePupil(store, 'XiaoYu')).toBe('陈小雨');
  const round = store.one<{ record: string; finish: string }>('select record, finish from pkRounds');
  expect(JSON.parse(round!.record)).toEqual({
    players: [{ ...players[0], name: '', avatar: '' }, players[1]],
    reached: { [stays]: 6 },
  });
  expect(JSON.parse(round!.finish)).toEqual([finish[1]]);
  expect(store.all('select * from thrownProps')).toEqual([]);
  // A message can't change what the operator's terminal shows.
  expect(messagesIn(store)).toEqual([`2026, account "yiming", from d, phone 1\n  secret of ${stays}\n  a[2Jb\n  c`]);
  // The emptied account still has a row under its `removed` name, but its empty identity makes it
  // count as no pupil.
  for (const name of ['xiaoyu', 'nobody', '', `removed ${gone}`, 'wang', `' or 1 --`])
    expect(() => removePupil(store, name)).toThrow(name === 'wang' ? 'is a teacher' : 'no pupil');
  store.close();
  const file = readFileSync(path.join(folder, 'school.db'));
  const isThere = (text: string) => file.includes(text);
  expect(['陈小雨', 'xiaoyu', `secret of ${gone}`].filter(isThere)).toEqual([]);
  // Finding the classmate's texts proves that the search works, so that the empty result above
  // means something.
  expect(['王一鸣', 'yiming', `secret of ${stays}`].every(isThere)).toBe(true);
});

test('a restart doesn’t create a removed account again or give its id to another pupil', async () => {
  const { store, idOf } = await openSchool();
  const last = idOf('pupil14')!;
  removePupil(store, 'pupil14');
  await expect(resetPassword(store, 'pupil14')).rejects.toThrow('no account');
  // Asks for one pupil more than before, so seeding has a reason to add accounts and could make
  // `pupil14` again.
  await seedContests(store, 15);
  expect(store.one('select identity from users where name = ?', 'pupil14')).toEqual({ identity: '' });
  expect(idOf('pupil15')).toBeGreaterThan(last);
  // Schools have deleted accounts by hand, and left the rest.
  store.run('delete from users where name = ?', 'pupil15');
  await seedContests(store, 15);
  // The deleted row had at least the id `last + 1`, so a greater one shows that it wasn't used
  // twice.
  expect(idOf('pupil15')).toBeGreaterThan(last + 1);
  store.close();
});
