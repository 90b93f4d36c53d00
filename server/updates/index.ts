import type { Data } from './data';
import { practised } from './practised';
import { starsWon, tileStars } from './stars';

const today = `date('now', 'localtime')`;
const monday = `date('now', 'localtime', '-6 days', 'weekday 1')`;
/** Returns SQL that fills the rankings of a period with earlier rounds. */
const played = (period: string, since: string) => `
  insert into ranks select 'game ' || gameName, '${period}', userId, ${since}, max(score), count(*) from results
    where gameName <> '' and createdate > ${since} group by userId, gameName;
`;
const checkedIn = (period: string, since: string) => `
  insert into ranks select 'checkIn ', '${period}', userId, ${since}, null, count(*) from userHomeworks
    where shareTime <> '' and shareTime > ${since} group by userId;
`;

/**
 * Steps that each bring a data file to the next version. A change of the tables is a new step at the end, and a
 * released step never changes. Steps use only their own SQL and functions, because the server's other code may change.
 */
export const updates: readonly (string | ((data: Data) => void))[] = [
  `
  create table settings (key text primary key, val text not null) without rowid;
  create table schools (
    id integer primary key, name text not null, logo text not null default '',
    bans text not null default '', columns text not null default '{}', switches text not null default '{}'
  );
  create table users (
    id integer primary key, schoolId integer not null references schools, identity text not null,
    name text not null unique collate nocase, mobile text unique, password text not null, realname text not null,
    sex text not null default '', birthday text not null default '', avatar text not null default ''
  );
  create table sessions (
    token text primary key, userId integer not null references users, deviceUuid text not null, createdate text not null
  ) without rowid;
  create index sessionsOfUser on sessions (userId);
  create table pictures (name text primary key, svg text not null) without rowid;
  create table sharedValues (
    userId integer not null, key text not null, val text not null, primary key (userId, key)
  ) without rowid;
  create table visits (
    id integer primary key, userId integer, gameName text not null, record text not null, createdate text not null
  );
  create table complaints (
    id integer primary key, userId integer not null, title text not null, content text not null,
    mobile text not null, realname text not null, createdate text not null
  );
  create table notices (
    id integer primary key, schoolId integer not null, title text not null, content text not null, createdate text not null
  );
  create table noticesRead (
    userId integer not null, noticeId integer not null, primary key (userId, noticeId)
  ) without rowid;
  create table homeworks (
    id integer primary key, name text not null, teacherName text not null, remark text not null,
    deadline text not null, parts text not null, createdate text not null
  );
  create table userHomeworks (
    userId integer not null, hwId integer not null references homeworks, isArchive integer not null default 0,
    shareTime text not null default '', primary key (userId, hwId)
  ) without rowid;
  create table papers (
    id integer primary key, userId integer not null, kind text not null, refId text not null, partId integer not null,
    name text not null, qright integer not null, qwrong integer not null, rate integer not null, usetime integer not null,
    mode text not null, createdate text not null, timestamp text not null,
    templatesJson text not null, questionsJson text not null, resultJson text not null, otherJson text not null,
    unique (userId, kind, refId, partId, timestamp)
  );
  create table credits (
    id integer primary key, userId integer not null, credit integer not null, sourceFrom text not null,
    type text not null, note text not null, createdate text not null
  );
  create table results (
    id integer primary key, userId integer not null, gameName text not null, timestamp text not null,
    record text not null, createdate text not null, unique (userId, gameName, timestamp)
  );
  create table bests (
    userId integer not null, gameName text not null, mode text not null, levelId text not null,
    resultId integer not null, isSuccess text not null, usetime real not null, stars integer not null,
    primary key (userId, gameName, mode, levelId)
  ) without rowid;
  `,
  `
  create table tests (
    id integer primary key, schoolId integer not null references schools, name text not null, teacherName text not null,
    templatesJson text not null, questionsJson text not null, createdate text not null
  );
  `,
  `
  create table mistakes (
    id integer primary key, userId integer not null, t text not null, q text not null, a text not null, u text not null,
    times integer not null, createdate text not null, unique (userId, q, t)
  );
  `,
  `
  create table pkRooms (
    id integer primary key, schoolId integer not null references schools, name text not null, settings text not null,
    strength real not null default 0.2
  );
  create table pkRounds (
    id integer primary key, roomId integer not null references pkRooms, record text not null,
    finish text not null default '', endedAt integer not null default 0, createdate text not null
  );
  create index openRounds on pkRounds (roomId) where finish = '';
  create table pkAnswers (
    id integer primary key, roundId integer not null references pkRounds, userId integer not null, slot integer not null,
    ua text not null, r text not null, score integer not null, m integer not null, at integer not null,
    seen integer not null, unique (roundId, userId, slot)
  );
  create index answersOfUser on pkAnswers (userId, roundId);
  create table accounts (
    userId integer primary key, b1 integer not null default 0, b2 integer not null default 0,
    b3 integer not null default 0, b4 integer not null default 0, total integer not null default 0
  );
  create table accountRecords (
    id integer primary key, userId integer not null, revAccountId integer not null, expAccountId integer not null,
    amount integer not null, tradeType integer not null, ref text not null, createdate text not null,
    unique (userId, tradeType, ref)
  );
  create table clientLogs (id integer primary key, userId integer, report text not null, createdate text not null);
  `,
  `
  create table pkMoves (
    id integer primary key, roundId integer not null references pkRounds, userId integer not null, kind text not null,
    data text not null, seen integer not null
  );
  create index movesOfRound on pkMoves (roundId);
  `,
  `
  create table props (
    userId integer not null, itemId integer not null, balance integer not null, primary key (userId, itemId)
  ) without rowid;
  create table thrownProps (
    id integer primary key, roundId integer not null references pkRounds, userId integer not null,
    playerId integer not null, itemId integer not null, createdate text not null
  );
  create index propsAtPlayer on thrownProps (roundId, playerId);
  `,
  `create index roundsOfRoom on pkRounds (roomId);`,
  `
  alter table credits add column timestamp text not null default '';
  create unique index creditsOnce on credits (userId, timestamp) where timestamp <> '';
  `,
  `create index answersInTime on pkAnswers (userId, at);`,
  // Finds the newest and the best rounds without reading the others. A child who plays all day has a hundred thousand
  // rounds a year.
  `
  alter table results add column score integer
    generated always as (cast(json_extract(record, '$.score') as integer)) virtual;
  create index resultsOfUser on results (userId);
  create index scoresOfUser on results (userId, gameName, createdate, score);
  create index papersOfUser on papers (userId);
  `,
  `
  create table devices (
    id integer primary key, userId integer not null references users, device text not null, unique (userId, device)
  );
  insert into devices (userId, device) select userId, deviceUuid from sessions where trim(deviceUuid, 'f') <> '';
  `,
  `
  create table tileStars (
    userId integer not null, tile text not null, stars integer not null, primary key (userId, tile)
  ) without rowid;
  `,
  tileStars,
  // Stores the settings that a room was given. As long as nobody changes them, the room follows the app.
  `alter table pkRooms add column dealt text not null default ''; update pkRooms set dealt = settings;`,
  `create table castleStrengths (userId integer primary key, strength real not null);`,
  // The app itself now says what a room plays, so that a correction reaches every school.
  `
  alter table pkRooms drop column name;
  alter table pkRooms drop column settings;
  alter table pkRooms drop column dealt;
  alter table pkRooms drop column strength;
  `,
  // Tables with a few rows that sum up years, so that screens needn't read everything.
  `
  create table sittings (
    userId integer not null, kind text not null, refId text not null, partId integer not null,
    rate integer not null, times integer not null, passTime text not null, paperId integer not null,
    qright integer not null, qwrong integer not null, usetime integer not null, createdate text not null,
    primary key (userId, kind, refId, partId)
  ) without rowid;
  create table ranks (
    board text not null, period text not null, userId integer not null, since text not null, score integer,
    times integer not null, primary key (board, period, userId)
  ) without rowid;
  alter table userHomeworks add column isDone integer not null default 0;
  create index homeworksOfUser on userHomeworks (userId, isArchive, isDone, hwId desc);
  create index deadlines on homeworks (id, deadline);
  create index mistakesInTime on mistakes (userId, createdate);
  create index recordsOfUser on accountRecords (userId, tradeType);
  `,
  // Sums up how each paper went, with its best rate and its latest result. Reads the papers in the order of the file,
  // because any other order takes hours on a hard disk.
  `
  insert into sittings select userId, kind, refId, partId, rate, 1, iif(rate >= 60, createdate, ''), id, qright, qwrong,
      usetime, createdate from papers not indexed where mode <> 'redo' or kind in ('homework', 'chapter') order by id
    on conflict do update set rate = max(rate, excluded.rate), times = times + 1,
      passTime = iif(passTime = '', excluded.passTime, passTime),
      paperId = iif(excluded.createdate >= createdate, excluded.paperId, paperId),
      qright = iif(excluded.createdate >= createdate, excluded.qright, qright),
      qwrong = iif(excluded.createdate >= createdate, excluded.qwrong, qwrong),
      usetime = iif(excluded.createdate >= createdate, excluded.usetime, usetime),
      createdate = max(createdate, excluded.createdate);
  `,
  [
    played('today', today),
    played('week', monday),
    played('all', `''`),
    checkedIn('week', monday),
    checkedIn('month', `strftime('%Y-%m-01', 'now', 'localtime')`),
    checkedIn('year', `strftime('%Y-01-01', 'now', 'localtime')`),
    checkedIn('all', `''`),
  ].join(''),
  // Marks homework as done if each of its parts has a result.
  `
  update userHomeworks as u set isDone = 1 where isDone = 0 and not exists (
    select 1 from homeworks h, json_each(h.parts) p where h.id = hwId and not exists (
      select 1 from sittings s where s.userId = u.userId and kind = 'homework' and refId = cast(hwId as text)
        and partId = json_extract(p.value, '$.id')));
  `,
  // not translated: it moves to the right, and was called after the other way
  `
  update homeworks set parts = replace(parts, '从右往左的方阵', '从左往右的方阵');
  update papers set name = '从左往右的方阵' where name = '从右往左的方阵';
  `,
  // Orders papers by when they were done, because some arrive late.
  `drop index papersOfUser; create index papersInTime on papers (userId, createdate, kind);`,
  `
  create table starsWon (
    userId integer not null, tile text not null, gameName text not null, mode text not null, levelId text not null,
    stars integer not null, primary key (userId, tile, gameName, mode, levelId)
  ) without rowid;
  `,
  starsWon,
  `drop table tileStars;`,
  // Deletes mistakes that aren't any: the size of a grid, such as "2,3", was taken for a sum. The new index has
  // everything that is read of a pupil's mistakes.
  `
  delete from mistakes where length(q) < 7 and q glob '[0-9]*,[-0-9]*' and q not glob '*[^-0-9,]*' and q not glob '*,*,*'
    and substr(q, 1, instr(q, ',') - 1) + substr(q, instr(q, ',') + 1) <> a + 0;
  drop index mistakesInTime;
  create index mistakesInTime on mistakes (userId, createdate, t, q, a);
  `,
  `
  create table practised (
    userId integer not null, date text not null, point text not null, qright integer not null, qwrong integer not null,
    primary key (userId, date, point)
  ) without rowid;
  `,
  practised,
  // Adds an index that is enough to see how well the children of a contest did.
  `
  create index lastAnswersOfUser on pkAnswers (userId, roundId, id, slot, r, m, at);
  drop index answersOfUser;
  `,
  // From this version on, corrected mistakes stay in the table without an answer. The empty step keeps earlier versions
  // from opening the file, because they would ask such mistakes again.
  ``,
  // Contest rounds list each player once. Players who came back or gave up their seats were added to the list again.
  `
  update pkRounds as r set record = (
    with p as (
      select key, value, value ->> 'id' as id, value ->> 'group' as team, value ->> 'since' as since,
        value ->> 'relieves' as relieves from json_each(r.record, '$.players')
    )
    select json_set(r.record,
      '$.players', (select json_group_array(json(player)) from (
        select json_set(json_remove(value, '$.relieves'), '$.group',
          (select team from p as last where last.id = p.id order by key desc limit 1)) as player
        from p where not exists (select 1 from p as first where first.id = p.id and first.key < p.key) order by key)),
      '$.seats', (select json_group_array(json_array(since, id)) from (
        select key, since, relieves as id from p where relieves is not null
        union all
        select key, since, id from p where exists (select 1 from p as first where first.id = p.id and first.key < p.key)
        order by key)))
  ) where record like '%"relieves":%';
  `,
  // From this version on, `practised` has rows without a date, which sum up older days. The empty step keeps earlier
  // versions from opening the file, because they would delete these rows.
  ``,
  // Lists rounds of calculations among the finished practice. `unRead` is missing for all other rounds.
  `
  alter table results add column earned integer;
  alter table results add column unRead integer;
  update results set unRead = 0 where gameName in ('zoro-redidirid', 'practice', 'tabulation', 'obdc', 'remember',
    'dabaizi', 'level', 'expert', 'rank') and coalesce(json_extract(record, '$.tile'), '') not like 'find/game%';
  create index practiceInTime on results (userId, createdate) where unRead is not null;
  `,
  `
  alter table bests add column tile text;
  update bests set tile = (select json_extract(record, '$.tile') from results where id = resultId);
  `,
  // Stores the best time of each tile, or null if no round was won. Several tiles may lead to the same game.
  `
  create table bestTimes (
    userId integer not null, tile text not null, usetime integer, primary key (userId, tile)
  ) without rowid;
  insert into bestTimes
    select userId, json_extract(record, '$.tile'),
        iif(json_extract(record, '$.isSuccess') = 'F', null, cast(json_extract(record, '$.usetime') as integer))
      from results where gameName <> '' and json_extract(record, '$.tile') <> ''
        and json_extract(record, '$.isPart') is not 'T'
    on conflict do update set
      usetime = min(coalesce(usetime, excluded.usetime), coalesce(excluded.usetime, usetime));
  alter table bests drop column tile;
  `,
];
