/*
 * Answers requests about the user's own school: its settings, notices and the messages sent to it.
 * Handlers take the school from `user.schoolId` and not from the request, so a client can't name
 * another one. Settings are read from the database for each request, so a change counts at once.
 */
import { columnKeys } from '../../protocol/columns';
import { messageLimits } from '../../protocol/limits';
import type { Notice } from '../../protocol/records';
import { flag, now, numbersIn, type Handlers } from '../operation';
import { Refusal } from '../refusal';
import type { Store } from '../store';
import { pictureUrl } from './accounts';

interface School {
  id: number;
  name: string;
  logo: string;
  /** Keys of the columns that are switched off, joined by commas. */
  bans: string;
  /** JSON text with the status of each column that isn't open, by column key. */
  columns: string;
  /**
   * JSON text: `disableFn`, `disableNote`, and the feature flags. The home screen says when somebody is in a contest,
   * unless `show` is "F".
   */
  switches: string;
}

const school = (store: Store, id: number) => store.one<School>('select * from schools where id = ?', id)!;

export const schools = {
  checkOpen(_request, { store, user }) {
    const switches = JSON.parse(school(store, user.schoolId).switches) as Record<string, string | undefined>;
    // A missing `show` counts as on, but a missing `show2` or `show3` as off. So "{}" turns on
    // only the first.
    const { show, show2, show3, disableFn = '', disableNote = '' } = switches;
    return { show: flag(show !== 'F'), show2: flag(show2 === 'T'), show3: flag(show3 === 'T'), disableFn, disableNote };
  },

  accessConfig(_request, { store, user }) {
    // Goes by `columnKeys`, so a stored key that isn't among them is ignored, and a column without
    // an entry gets 1.
    const set = JSON.parse(school(store, user.schoolId).columns) as Record<string, 1 | 2>;
    return {
      accessConfig: {
        findApps: columnKeys.map((id) => ({ id, status: set[id] ?? 1 })),
      },
    };
  },

  banUserPermissionListAll: (_request, { store, user }) => ({
    payload: [{ permissionJson: school(store, user.schoolId).bans }],
  }),

  school(_request, { store, user }) {
    const { id, name, logo } = school(store, user.schoolId);
    return { school: { id, name, logoUrl: pictureUrl(logo) } };
  },

  addComplaint({ title = '', content = '', mobile = '', realname = '' }, { store, user }) {
    // These names are also the keys of `messageLimits`. Other fields of the request are dropped
    // here.
    const fields = { title, content, mobile, realname };
    for (const [field, text] of Object.entries(fields)) {
      // A missing field has become "" and is refused like one with only spaces. Nothing is stored
      // unless all four pass.
      if (!text.trim()) throw new Refusal('请把内容填写完整');
      if (text.length > messageLimits[field as keyof typeof fields]) throw new Refusal('内容太长了');
    }
    store.addOwn('complaints', { userId: user.id, ...fields, createdate: now() });
    // Without its text, because logs would keep children's names.
    console.log('There is a new message to the school. To read it, run "npm run messages".');
    return {};
  },

  // The user is compared in the join, because a `where` would drop the notices that they haven't
  // read.
  notices: (_request, { store, user }) => ({
    payload: store.all<Notice>(
      `select id, title, content, createdate, r.userId is not null as isRead from notices
        left join noticesRead r on r.noticeId = id and r.userId = ? where schoolId = ? order by id desc limit 50`,
      user.id,
      user.schoolId,
    ),
  }),

  readNotices({ ids }, { store, user }) {
    for (const id of numbersIn(ids)) {
      // Selecting from `notices` means that an id of another school adds nothing. An id that was
      // read before changes nothing.
      store.run(
        'insert into noticesRead select ?, id from notices where id = ? and schoolId = ? on conflict do nothing',
        user.id,
        id,
        user.schoolId,
      );
    }
    return {};
  },
} satisfies Partial<Handlers>;
