/*
 * Turns the answers stored in papers and results into counts of right and wrong per pupil, date
 * and point, and adds them to the table practised. Rows are read from the highest id down; the
 * text of a question decides its points, and plain sums are worked through digit by digit as on an
 * abacus. Both tables add to the same rows, so days beyond the limit are deleted after both have
 * been read.
 */
import { familyOf, listIn, recordIn, textOf, type Data, type Sent } from './data';

const DAYS = 10;
/**
 * A list with more answers than the first limit is skipped whole; a question with more characters
 * than the second is skipped alone. Once the questions of a list exceed the third together, the
 * rest count for the day ('') but get no points.
 */
const [MOST_QUESTIONS, LONGEST_QUESTION, MOST_ASKED] = [1000, 20_000, 300_000];

/** How the newest days of every pupil went: all questions of a day together (''), and those of each thing they practise. */
export function practised(data: Data): void {
  fill(data, 'papers', (id) => {
    const sql = `select questionsJson, templatesJson, resultJson from papers where id = ? and mode <> 'redo'`;
    const [paper] = data.all<Sent>(sql, id);
    const [slots, replies] = [listIn(paper?.templatesJson), listIn(paper?.resultJson)];
    // Question, reply and slot belong together by position. A question without a reply gets no r,
    // and count leaves it out.
    return listIn(paper?.questionsJson).map(({ t, q }, i) => ({ t, q, r: replies[i]?.r, group: slots[i]?.group }));
  });
  fill(data, 'results', (id) => {
    const [result] = data.all<Sent>('select record from results where id = ?', id);
    const { resultJson, questionsJson } = recordIn(result?.record);
    return listIn(resultJson || questionsJson);
  });
  // The two tables can give ten different dates each. Offset 10 finds the eleventh newest: with 1
  // to 12 May it is 2 May, and the first two days go. With ten or fewer the subquery is null and
  // nothing is deleted.
  for (const { userId } of data.all<{ userId: number }>('select distinct userId from practised'))
    data.run(
      `delete from practised where userId = ?1 and date <=
        (select date from practised where userId = ?1 and point = '' order by date desc limit 1 offset ?2)`,
      ...[userId, DAYS],
    );
}

function fill(data: Data, table: string, answersOf: (id: number) => Sent[]): void {
  const days = new Map<number, Set<string>>();
  const some = `select id, userId, createdate from ${table} where id < ? order by id desc limit 500`;
  for (let last = Number.MAX_SAFE_INTEGER; ;) {
    const rows = data.all<{ id: number; userId: number; createdate: string }>(some, last);
    if (!rows.length) return;
    for (const { id, userId, createdate } of rows) {
      const [own, date] = [days.get(userId) ?? new Set<string>(), createdate.slice(0, 10)];
      // Ids descend, so the first ten dates met are kept as the newest. A date without counted
      // answers takes no place among them.
      if (own.size >= DAYS && !own.has(date)) continue;
      const counts = count(answersOf(id));
      if (counts.size) days.set(userId, own.add(date));
      // Adds to what is there, since several rows can share a date. Running it again over the same
      // rows would count them twice.
      for (const [point, { right, wrong }] of counts)
        data.run(
          `insert into practised values (?, ?, ?, ?, ?) on conflict do update set
            qright = qright + excluded.qright, qwrong = qwrong + excluded.qwrong`,
          ...[userId, date, point, right, wrong],
        );
    }
    last = rows.at(-1)!.id;
  }
}

/** Right and wrong answers of each thing that was practised. */
function count(answers: Sent[]) {
  const counts = new Map<string, { right: number; wrong: number }>();
  let left = MOST_ASKED;
  for (const { t, q, r, group } of answers.length > MOST_QUESTIONS ? [] : answers) {
    if (typeof q !== 'string' || q.length > LONGEST_QUESTION || !r) continue;
    left -= q.length;
    for (const point of ['', ...(left < 0 ? [] : pointsOf(textOf(t), q, textOf(group)))]) {
      const { right, wrong } = counts.get(point) ?? { right: 0, wrong: 0 };
      counts.set(point, r === 'T' ? { right: right + 1, wrong } : { right, wrong: wrong + 1 });
    }
  }
  return counts;
}

/** Kinds of question that ask no calculation are practised by themselves. */
const kinds = [
  ...['memory', 'beadToDigit', 'listenBeadToDigit', 'digitDrawBead', 'digitChoiceBead'],
  ...['listenDrawBead', 'listenPluckBead', 'formulaOpt', 'tabulation'],
];

function pointsOf(t: string, q: string, group: string): Iterable<string> {
  const family = /[*×]/.test(q) ? 'multiply' : /[/÷]/.test(q) ? 'divide' : familyOf(t);
  if (family && family !== 'plus') return [family];
  const terms = q.split(',').map((term) => term.trim());
  if (terms.length < 2 || !terms.every((term) => /^[+-]?\d{1,40}(\.\d{1,9})?$/.test(term)))
    return kinds.includes(group) ? [group] : [];
  // Decimals become whole numbers of one scale: '1.5,2.25' has two places and gives 150n and 225n,
  // so the digits stay exact.
  const places = Math.max(...terms.map((term) => term.split('.')[1]?.length ?? 0));
  const [first = 0n, ...others] = terms.map((term) => {
    const [digits = '', decimals = ''] = term.split('.');
    return BigInt(digits + decimals.padEnd(places, '0'));
  });
  const [rhymes, groups] = [new Set<string>(), new Set<string>()];
  let total = first;
  for (const term of others) {
    // Below zero an abacus has no rhymes.
    if (total >= 0n && total + term >= 0n) addRhymes(total, term, places, rhymes, groups);
    total += term;
  }
  // One longer rhyme makes the whole sum indirect and drops its groups. '1,2' is direct and gives
  // '+', '+-:0-4' and '+-:1-5'.
  const isDirect = [...rhymes].every((rhyme) => rhyme.length === 1);
  return isDirect ? [...rhymes, ...groups] : rhymes;
}

/** The rhymes by which `term` is set on a board that shows `total`, and the groups that direct ones belong to. */
function addRhymes(total: bigint, term: bigint, places: number, rhymes: Set<string>, groups: Set<string>): void {
  const isPlus = term >= 0n;
  const digits = String(isPlus ? term : -term);
  let board = total;
  // Digits are set from the left, and board changes after each, so the next one meets any carry.
  // For 45 + 7 the digit is 5 and the tens are 4, which gives '6-9:+7' and the 40-50 point.
  for (const [i, text] of [...digits].entries()) {
    const n = Number(text);
    if (!n) continue;
    const step = isPlus ? n : -n;
    const rod = digits.length - 1 - i;
    const unit = 10n ** BigInt(rod);
    const digit = Number((board / unit) % 10n);
    const rhyme = rhymeOf(digit, step);
    rhymes.add(rhyme);
    if (rhyme.length === 1) {
      if (digit < 5 && digit + step < 5) groups.add('+-:0-4');
      groups.add(n < 6 ? '+-:1-5' : '+-:6-9');
    }
    // A carry from the ones that turns the tens past 50 or 100 was practised by itself.
    const tens = Number((board / unit / 10n) % 10n);
    const isCarried = digit + step > 9 || digit + step < 0;
    if (isCarried && rod === places && (isPlus ? [4, 9] : [5, 0]).includes(tens)) {
      const what = rhyme.startsWith('6-9') ? (isPlus ? '6-9:+' : '6-9:-') : isPlus ? '+10' : '-10';
      rhymes.add(isPlus ? `40-50:${what},90-100:${what}` : `50-40:${what},100-90:${what}`);
    }
    board += BigInt(step) * unit;
  }
}

function rhymeOf(digit: number, step: number): string {
  const [sign, back] = step > 0 ? '+-' : '-+';
  const n = Math.abs(step);
  // Taking away mirrors adding.
  const from = step > 0 ? digit : 9 - digit;
  if (from + n > 9) {
    // 5 + 7 gives '6-9:+7', because 3 can't be taken from the lower beads alone; 8 + 7 gives
    // '+7=+10-3'.
    const both = n > 5 && from > 4 && from % 5 < 10 - n;
    return both ? `6-9:${sign}${n}` : `${sign}${n}=${sign}10${back}${10 - n}`;
  }
  // 4 + 3 gives '+3=+5-2', while 1 + 2 needs no exchange and gives the sign alone.
  return from < 5 && n < 5 && from + n > 4 ? `${sign}${n}=${sign}5${back}${5 - n}` : sign!;
}
