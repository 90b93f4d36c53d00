import type { RankChange, ServerEvents, StudentRankRow } from '../../protocol/contest/events';
import { SILENCE } from '../../protocol/contest/line';
import type { Presence } from './seats';

/** A phone's connection. */
export interface Line {
  send(text: string): void;
  /** Bytes that haven't been sent yet. */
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
  /** Times when the phone connected, when its last frame came, and when the connection was lost. */
  cameAt: number;
  heard: number;
  lostAt: number;
  /** True after a tap on the start button. */
  tapped: boolean;
  group: number;
  total: number;
  /**
   * True if the connection is too slow for rankings and strikes. The phone gets the whole state when it has caught up.
   */
  behind: boolean;
}

/** A phone with more unsent bytes than this is slow. */
export const SLOW = 64_000;

/** Everybody in a room, by id. Sends messages to their phones. */
export class Members extends Map<number, Member> {
  /** The ranking that was last sent to everybody. */
  private readonly sent = new Map<number, StudentRankRow>();
  /** When the last round was announced. */
  private announcedAt = 0;

  constructor(private readonly now: () => number) {
    super();
  }

  get connected(): Member[] {
    return [...this.values()].filter(({ line }) => line);
  }

  get children(): Member[] {
    return [...this.values()].filter(({ viewPoint }) => viewPoint === 'student');
  }

  /** Ids of teachers, and of children who are connected and not reading an earlier result. */
  get lookers(): number[] {
    const looks = ({ viewPoint, presence }: Member) => viewPoint === 'teacher' || presence === 'here';
    return [...this.values()].filter(looks).map(({ id }) => id);
  }

  readonly isReady = (id: number): boolean => {
    const member = this.get(id);
    return Boolean(member?.line) && this.now() - member!.heard < SILENCE;
  };

  /**
   * Returns how long a player has been away, in milliseconds. 0 for robots. `Infinity` for pupils who didn't hear of
   * the round or still read the last result, because nobody waits for them.
   */
  readonly awayFor = (id: number): number => {
    const { presence = 'gone', lostAt = 0 } = this.get(id) ?? {};
    if (id < 0 || presence === 'here') return 0;
    return presence === 'offline' ? this.now() - lostAt : Infinity;
  };

  /**
   * Returns whether a phone has said something since the last round was announced. Otherwise its screen was already
   * dark, although the connection may have been lost only later.
   */
  readonly hasHeard = ({ heard }: Member): boolean => heard >= this.announcedAt;

  /** Returns whether a phone lost its connection only after the last round was announced. */
  readonly mayHaveHeard = ({ lostAt }: Member): boolean => lostAt >= this.announcedAt;

  /** Called when a round is announced. Phones without a connection don't hear of it. */
  announce(): void {
    this.announcedAt = this.now();
    for (const member of this.values()) if (!member.line && member.presence !== 'gone') member.presence = 'dark';
  }

  /** Also true if a teacher's connection was lost a moment ago, because the class shouldn't start without them. */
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
      // Slow phones can skip these messages, because they get the whole state later.
      const canWait = event === 'SERVER_RANK' || event === 'SERVER_CASTLE';
      if (canWait && (member.behind || member.line!.waiting > SLOW)) member.behind = true;
      else member.line!.send(text);
    }
  }

  /** Sends the ranking, or without `full` only its changes. */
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
