import type { RankChange, ServerEvents, StudentRankRow } from '../../protocol/contest/events';
import { SILENCE } from '../../protocol/contest/line';
import type { Presence } from './seats';

/** A phone's connection. */
export interface Line {
  send(text: string): void;
  /** Bytes that haven't gone out yet. */
  readonly waiting: number;
  close(code?: number): void;
}

export interface Person {
  id: number;
  name: string;
  avatar: string;
  viewPoint: 'student' | 'teacher';
}

export interface Member extends Person {
  line?: Line;
  presence: Presence;
  /** When the connection came and the last frame, and since when there is none. */
  cameAt: number;
  heard: number;
  lostAt: number;
  /** Has tapped the start button. */
  tapped: boolean;
  group: number;
  total: number;
  /** Too slow for ranking and strikes: gets the whole state when there is room. */
  behind: boolean;
}

/** Bytes that wait for a slow phone. */
export const SLOW = 64_000;

/** Who is in a room by their ids, and what their phones hear. */
export class Members extends Map<number, Member> {
  /** The ranking as everybody knows it. */
  private readonly sent = new Map<number, StudentRankRow>();

  constructor(private readonly now: () => number) {
    super();
  }

  get connected(): Member[] {
    return [...this.values()].filter(({ line }) => line);
  }

  get children(): Member[] {
    return [...this.values()].filter(({ viewPoint }) => viewPoint === 'student');
  }

  /** Teachers, and children who have come too late to play. */
  get lookers(): number[] {
    const looks = ({ viewPoint, presence }: Member) => viewPoint === 'teacher' || presence === 'here';
    return [...this.values()].filter(looks).map(({ id }) => id);
  }

  readonly isReady = (id: number): boolean => {
    const member = this.get(id);
    return Boolean(member?.line) && this.now() - member!.heard < SILENCE;
  };

  /**
   * How long a player has been away, in milliseconds. Robots never are. Nobody waits for pupils who didn't hear of the
   * round, or still read the last result.
   */
  readonly awayFor = (id: number): number => {
    const { presence = 'gone', lostAt = 0 } = this.get(id) ?? {};
    if (id < 0 || presence === 'here') return 0;
    return presence === 'offline' ? this.now() - lostAt : Infinity;
  };

  /** A round is announced: phones without a connection don't hear of it. */
  announce(): void {
    for (const member of this.values()) if (member.presence === 'offline') member.presence = 'dark';
  }

  /** Also one whose line is cut for a moment: the class doesn't start without them. */
  get hasTeacher(): boolean {
    return [...this.values()].some(
      ({ viewPoint, line, presence, lostAt }) =>
        viewPoint === 'teacher' && (line || (presence !== 'gone' && this.now() - lostAt < SILENCE)),
    );
  }

  private text<Event extends keyof ServerEvents>(event: Event, data: ServerEvents[Event]): string {
    return JSON.stringify({ event, data, times: this.now() });
  }

  tell<Event extends keyof ServerEvents>(member: Member, event: Event, data: ServerEvents[Event]): void {
    member.line?.send(this.text(event, data));
  }

  tellAll<Event extends keyof ServerEvents>(event: Event, data: ServerEvents[Event]): void {
    const text = this.text(event, data);
    for (const member of this.connected) {
      // What comes again whole can wait for who is slow.
      const canWait = event === 'SERVER_RANK' || event === 'SERVER_CASTLE';
      if (canWait && (member.behind || member.line!.waiting > SLOW)) member.behind = true;
      else member.line!.send(text);
    }
  }

  /** Tells the ranking; without `full` only what has changed in it. */
  tellRank(rows: StudentRankRow[], full: boolean): void {
    const ids = new Set(rows.map(({ id }) => id));
    const changes: RankChange[] = [...this.sent.keys()]
      .filter((id) => !ids.has(id))
      .map((id) => ({ id, gone: true as const }));
    for (const row of rows) {
      const known = full ? undefined : this.sent.get(row.id);
      const fields = Object.entries(row).filter(([field, value]) => known?.[field as keyof typeof known] !== value);
      if (fields.length) changes.push({ ...Object.fromEntries(fields), id: row.id });
    }
    this.sent.clear();
    for (const row of rows) this.sent.set(row.id, row);
    if (full) this.tellAll('SERVER_RANK', { full, rows });
    else if (changes.length) this.tellAll('SERVER_RANK', { rows: changes });
  }
}
