import { Box, Image, Panel, type Touch } from '../../../engine';
import { teamOf } from '../../../art/games/contest';
import { tokens } from '../../../art/tokens';
import type { TeamBatonStatus } from '../../../protocol/contest/events';
import { raced } from '../../../protocol/contest/relay';
import { Avatar } from '../../play/contest/player';
import { StudentRankList } from '../../play/contest/records';
import { teamWords } from '../../play/contest/team-results';
import { Text } from '../../ui';
import { legNames } from './names';

const { color, night } = tokens;
const ROW = 96;
const PITCH = 106;

/** A team's line: its place, who runs, and which leg. */
class RankItem2 extends Box {
  private readonly bg = new Image();
  private readonly team = new Image();
  private readonly rank = new Text();
  private readonly headImg = new Avatar(70);
  private readonly classLabel = new Text();
  private readonly nameLabel = new Text();

  constructor(wide: number) {
    super();
    const line = { font: 'title', valign: 'middle' } as const;
    this.bg.set({ width: wide, height: ROW });
    this.team.set({ x: 4, y: 28 });
    this.rank.set({ ...line, name: 'rank', size: 40, x: 12, width: 46, height: ROW, align: 'center' });
    this.headImg.set({ x: 62, y: 13 });
    this.classLabel.set({ ...line, name: 'classLabel', size: 34, x: 144, y: 8, width: wide - 156, height: 42 });
    this.nameLabel.set({ ...line, name: 'nameLabel', size: 28, x: 144, y: 50, width: wide - 156, height: 36 });
    this.add(this.bg, this.team, this.rank, this.headImg, this.classLabel, this.nameLabel);
    this.set({ width: wide, height: ROW });
  }

  show({ group, baton }: TeamBatonStatus, place: number, isChosen: boolean): void {
    const leg = baton.findIndex(({ status }) => status === 'run');
    const row = StudentRankList.find(({ id }) => id === baton.at(leg)?.userId);
    const ink = isChosen ? color.ink : night.text;
    this.bg.skin = isChosen ? 'contest/row-own' : 'contest/row';
    this.team.skin = `contest/mark-${teamOf(group)}`;
    this.rank.set({ words: place + 1, color: ink });
    if (row) this.headImg.show(row, !row.ready && !row.robot);
    this.classLabel.set({ words: teamWords(row?.groupName ?? ''), color: ink });
    const words = leg < 0 ? '到终点啦！' : { text: '【-x1-】：【-x2-】', values: [legNames[leg]!, row?.name ?? ''] };
    this.nameLabel.set({ words, color: ink });
  }
}

/** The teams in their order, for the teacher's page. Emits 'select' (team). */
export class RelayRank extends Panel {
  private items: RankItem2[] = [];

  constructor() {
    super();
    this.set({ name: 'rank', width: 380 });
    // The map stays where it is.
    this.on('press', this, (touch: Touch) => touch.stop());
  }

  show(teams: Iterable<TeamBatonStatus>, chosen?: number): void {
    const order = raced(teams);
    while (this.items.length > order.length) this.items.pop()!.destroy();
    order.forEach((status, i) => {
      const item = (this.items[i] ??= this.add(new RankItem2(this.width)).children.at(-1) as RankItem2);
      item.set({ name: `rank-${status.group}`, y: i * PITCH });
      item.offAll(this).on('click', this, () => this.emit('select', status.group));
      item.show(status, i, status.group === chosen);
    });
  }
}
