import { hashPassword } from '../passwords';
import { pupilsPassword } from '../pupils-password';
import type { Store } from '../store';
import { rooms } from './settings';

// not translated: a name
/** Account, name, sex, picture. */
const teacher = ['wang', '王老师', 'girl', 'girl'] as const;

/** Brings a school that began without contests up to date: a teacher, a room for each game, and a large class. */
export async function seedContests(store: Store, pupils = 0): Promise<void> {
  const school = store.one<{ id: number }>('select id from schools order by id limit 1')!;
  const rows = [
    { identity: 'teacher', name: teacher[0], realname: teacher[1], sex: teacher[2], avatar: teacher[3] },
    ...Array.from({ length: Math.max(0, pupils - 12) }, (_, i) => ({
      identity: 'student',
      name: `pupil${i + 13}`,
      realname: `同学${i + 13}`,
      sex: '',
      avatar: '',
    })),
  ].filter(({ name }) => !store.one('select id from users where name = ?', name));
  const hash = rows.some(({ identity }) => identity === 'student')
    ? await hashPassword(await pupilsPassword(store))
    : '';
  store.together(() => {
    // The ids of accounts that a school has deleted by hand may still have homework, and are used by nobody else.
    const { last } = store.one<{ last: number }>(
      'select max(ifnull(max(id), 0), (select ifnull(max(userId), 0) from userHomeworks)) as last from users',
    )!;
    for (const [i, row] of rows.entries()) {
      // Nobody can log in as the teacher until that account has a password of its own.
      const own = row.identity === 'teacher' ? '' : hash;
      const userId = store.add('users', { id: last + 1 + i, schoolId: school.id, password: own, ...row })!;
      if (row.identity === 'student')
        store.run('insert into userHomeworks (userId, hwId) select ?, id from homeworks', userId);
    }
    for (const { id } of rooms) store.add('pkRooms', { id, schoolId: school.id });
  });
}
