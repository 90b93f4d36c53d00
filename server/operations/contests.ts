/*
 * Handles a pupil's requests about contests, from the list of rooms to props and account records.
 * Stored rooms and finished rounds are read through `ContestStorage` or directly from the
 * database, while `contests` from the context takes answers and finds the room where the pupil is
 * playing now. Requests that can't be met end in a `Refusal` with a text for the pupil.
 */
import type { ContestReply, StoredAnswer } from '../../protocol/contest/events';
import { liveGameOf } from '../../protocol/contest/games';
import { recordLimits } from '../../protocol/limits';
import { accountsOf, exchange } from '../contest/accounts';
import { ContestStorage } from '../contest/storage';
import { stockOf, throwProp, thrownAt } from '../contest/props';
import { list, now, whole, type Handlers } from '../operation';
import { Refusal } from '../refusal';
import { inTurn } from '../fair-use';
import { page } from './papers';

const LONGEST_REPORT = 5000;
/**
 * Counts the reports of all pupils together, because the deletion doesn't look at the user.
 */
const MOST_REPORTS = 10_000;

export const contests = {
  // The count is one more than the number of sides: 4 for three teams, 3 for a live game without
  // teams, 1 for other rooms without teams.
  getStudentSimplePkRoomList: (_request, { contests, user }) => ({
    payload: contests.list(user).map(({ teams, ...room }) => ({
      ...room,
      // Live games without fixed teams count as two sides.
      grouopCount: (teams || (liveGameOf(room.gameType) ? 2 : 0)) + 1,
      v: '',
    })),
  }),

  getPKList: (_request, { contests, user }) => ({
    payload: contests
      .list(user, { ofClass: true })
      .map(({ roomId, name, gameType, online }) => ({ roomId, name, template: gameType, online })),
  }),

  start({ roomId }, { store, user }) {
    const room = new ContestStorage(store).room(whole(roomId, 0), user.schoolId);
    if (!room) throw new Refusal('没有这个比赛房间');
    const { time, heart, gameSettings, parts, templates } = room.settings;
    return {
      room: { id: room.id, starttime: 0, mode: '', qparams: {}, time, heart, gameSettings, parts, templates },
    };
  },

  async pkRoundRank({ roomId }, { store, user }) {
    const keep = new ContestStorage(store);
    // Finds the newest round with this pupil among the last 20 finished ones of the room. The
    // inner limit also bounds how many records have their players unpacked.
    const find = () =>
      store.one<{ roundId: number }>(
        `select r.id as roundId
          from (select * from pkRounds where roomId = ? and finish <> '' order by id desc limit 20) r,
            json_each(record, '$.players') p
          where json_extract(p.value, '$.id') = ? order by r.id desc limit 1`,
        whole(roomId, 0),
        user.id,
      );
    const last = await inTurn(user.id, find);
    if (!last) return { payload: [], answers: [], kind: '', slots: 0 };
    const { players, saved, templates } = (await inTurn(user.id, () => keep.round(last.roundId)))!;
    // A finisher who is missing from the round's players still gets a row, with a blank name and
    // group 0.
    const named = keep.finishList(last.roundId)!.map((row) => {
      const { name = '', avatar = '', group = 0 } = players.get(row.userId) ?? {};
      return { ...row, name, avatar, group };
    });
    const answers = store.all<Pick<StoredAnswer, 'slot' | 'ua' | 'r' | 'm'>>(
      'select slot, ua, r, m from pkAnswers where roundId = ? and userId = ? order by slot',
      last.roundId,
      user.id,
    );
    // The slot of an answer is its index in both the questions and the templates. An answer in
    // slot 2 gets the third question and the group of the third template.
    const asked = answers.map((answer) => {
      const { t = '', q = '', a = '', row, col } = saved.questions[answer.slot] ?? {};
      return { ...answer, t, q, a, row, col, group: templates[answer.slot]?.group ?? '' };
    });
    // `slots` counts the templates rather than the answers, so it can be higher than the number of
    // answers for a pupil who skipped some.
    return { payload: named, answers: asked, kind: templates[0]?.group ?? '', slots: templates.length };
  },

  async saveAnswerByHttp({ pkRoundId, userId, result }, { contests, user }) {
    // Another pupil's answers stay on the phone until that pupil logs in again.
    const isOwn = !userId || Number(userId) === user.id;
    const answers = list<ContestReply>(result);
    const kept = isOwn ? await contests.answer(user.id, whole(pkRoundId, 0), answers) : undefined;
    if (kept === undefined) throw new Refusal('你没有参加这场比赛');
    // Saving only a part is a refusal, too. If 10 answers were sent and 8 were kept, the phone
    // must not take all of them for saved.
    if (kept < answers.length) throw new Refusal('有些答案没能保存');
    return {};
  },

  clientLogAdd(report, { store, user }) {
    // The text is cut after it was turned into JSON, so a long report may no longer parse.
    const text = JSON.stringify(report).slice(0, LONGEST_REPORT);
    const id = store.addOwn('clientLogs', { userId: user.id, report: text, createdate: now() })!;
    // Cleans up only at every hundredth id. Report 10,300 removes those up to 300, and the table
    // then grows by at most 99 before the next deletion.
    if (id % 100 === 0) store.run('delete from clientLogs where id <= ?', id - MOST_REPORTS);
    return {};
  },

  getUserAccounts(_request, { store, user }) {
    const { b1, b2, b3, b4, total } = accountsOf(store, user.id);
    return {
      accountList: [{ accountBalance1: b1, accountBalance2: b2, accountBalance3: b3, accountBalance4: b4, total }],
    };
  },

  // Builds one object with a field for each item in stock. Five pieces of item 3 give
  // `itemBalance3: 5`.
  getUserPropNum: (_request, { store, user }) => ({
    itemList: [
      Object.fromEntries(stockOf(store, user.id).map(({ itemId, balance }) => [`itemBalance${itemId}`, balance])),
    ],
  }),

  sendProp({ relatePkRoomId, expItemId, relatePkRoomJson }, { store, contests, user }) {
    // The brackets turn the single object into a list of one, which `list` can read.
    const [target] = list<{ playerId?: number }>(`[${relatePkRoomJson}]`);
    const room = contests.playing(user, whole(relatePkRoomId, 0));
    const id = target?.playerId ?? 0;
    // A missing player becomes id 0 above. The target must be another player in the same room who
    // isn't a teammate.
    if (!room?.hasProps || !room.has(id) || id === user.id || room.areMates(user.id, id))
      throw new Refusal('现在不能丢给这位同学');
    if (room.wasHit(id)) throw new Refusal('这位同学刚被砸中，等一下再丢吧');
    const itemId = whole(expItemId, 0);
    // This comes before `tellProp`, so that a throw which fails with an error is never announced.
    const expItemBalance = throwProp(store, user.id, { id, roundId: room.roundId }, itemId);
    room.tellProp(id);
    return { record: { expItemId: itemId, expItemBalance } };
  },

  getRoomPropData({ pkRoomId }, { store, contests, user }) {
    const room = contests.playing(user, whole(pkRoomId, 0));
    const thrown = room ? thrownAt(store, user.id, room.roundId) : [];
    return {
      recordList: thrown.map(({ id, itemId }) => ({
        id,
        relatePkRoomJson: JSON.stringify({ propId: itemId, playerId: user.id }),
      })),
    };
  },

  getAccountRecords({ types, pageNum, pageSize }, { store, user }) {
    // The count and the page share this condition and its values, so both always cover the same
    // records.
    const where = `from accountRecords where userId = ? ${types ? 'and tradeType = ?' : ''}`;
    const values = types ? [user.id, whole(types, 0)] : [user.id];
    const [limit, offset] = page(pageNum, pageSize);
    const { total } = store.one<{ total: number }>(`select count(*) as total ${where}`, ...values)!;
    // The page number is worked out from the offset: 40 with a limit of 20 is page 3. An empty
    // list still has one page.
    return {
      page: { totalPages: Math.max(1, Math.ceil(total / limit)), number: offset / limit + 1 },
      recordList: store.all(
        `select id, revAccountId, expAccountId, amount, tradeType, createdate from accountRecords where id in
          (select id ${where} order by id desc limit ? offset ?) order by id desc`,
        ...[...values, limit, offset],
      ),
    };
  },

  addAccountRecord({ revAccountId, amount, timestamp }, { store, user }) {
    // Without a timestamp from the phone, the current time serves as the key. Two such requests at
    // different moments then have different keys.
    exchange(
      store,
      user.id,
      whole(revAccountId, 0),
      whole(amount, 0),
      (timestamp ?? String(Date.now())).slice(0, recordLimits.key),
    );
    return {};
  },
} satisfies Partial<Handlers>;
