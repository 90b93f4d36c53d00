import { clock, Panel, type Touch } from '../../../engine';
import type { StudentRankRow, TeamBatonStatus } from '../../../protocol/contest/events';
import { raced, racePlaces } from '../../../protocol/contest/relay';
import { LOOK } from '../../play/contest/rank';
import { head, lines, RankLine, teamStripe, written, type Column } from '../../play/contest/rank-line';
import { nameIn } from '../../play/contest/player';
import { StudentRankList } from '../../play/contest/records';
import { teamWords } from '../../play/contest/team-results';
import type { Words } from '../../ui';
import { legNames } from './names';

/** Width in px, the same as that of the time above. */
const WIDE = 400;
const ROW = 96;
const PITCH = 106;
/** Room in px for the runner's name, behind that of the leg. */
const NAME = 130;

/** A team, represented by its runner. */
type Running = StudentRankRow & { note: Words };

/** Returns the columns: the place, the runner's head, and the team's name above its leg. */
function columnsFor(wide: number): Column<Running>[] {
  const rest = wide - 12 - 50 - 82;
  return [
    teamStripe,
    written({ name: 'rank', size: 40, width: 50, align: 'center', words: (_, { place }) => place + 1 }),
    head(70, true),
    lines<Running>(
      rest,
      [written({ name: 'classLabel', size: 34, width: rest, words: ({ groupName }) => teamWords(groupName) })],
      [written({ name: 'nameLabel', size: 28, width: rest, words: ({ note }) => note })],
    ),
  ];
}

/** The teams in their order, for a teacher's page. Emits 'select' (team). */
export class RelayRank extends Panel {
  private readonly look = { columns: columnsFor(WIDE), width: WIDE, height: ROW, ground: 'night' } as const;
  private readonly items: RankLine<Running>[] = [];
  private touched = -LOOK;

  constructor() {
    super();
    this.set({ name: 'rank', width: WIDE });
    // Stops the touch here, so that it doesn't drag the map.
    this.on('press', this, (touch: Touch) => {
      touch.stop();
      this.touched = clock.now();
    });
  }

  show(teams: Iterable<TeamBatonStatus>, chosen?: number): void {
    const order = raced(teams);
    const places = racePlaces(order);
    while (this.items.length > order.length) this.items.pop()!.destroy();
    order.forEach((status, i) => {
      const item = (this.items[i] ??= new RankLine<Running>().set({ look: this.look }));
      item.set({ name: `rank-${status.group}`, y: i * PITCH });
      item.offAll(this).on('click', this, () => this.emit('select', status.group));
      const leg = status.baton.findIndex(({ status }) => status === 'run');
      const runner = StudentRankList.find(({ id }) => id === status.baton.at(leg)?.userId);
      let note: Words = { text: '【-x1-】：【-x2-】', values: [legNames[leg] ?? '', nameIn(NAME, runner?.name)] };
      if (leg < 0) note = '到终点啦！';
      else if (!status.until) note = '生命值耗尽';
      if (runner) item.show({ ...runner, note }, places[i]!, status.group === chosen);
      this.add(item);
    });
    const top = PITCH * order.findIndex(({ group }) => group === chosen);
    const isSeen = top >= this.offset && top + ROW <= this.offset + this.height;
    // The chosen team stays in view, unless the teacher has just looked at others.
    if (top >= 0 && !isSeen && clock.now() - this.touched >= LOOK)
      this.scrollTo(Math.min(this.reach, Math.max(0, top - (this.height - ROW) / 2)));
  }
}
