import { ranked } from '../../../protocol/contest/order';
import type { Words } from '../../ui';
import { OwnLine } from './own-line';
import { counts, placed, written, type Column } from './rank-line';
import { RankingView, ROW } from './ranking-view';
import { $_USER } from './records';
import { isDraw, type TeamResult } from './team-results';
import { TeamPlate } from './user-list2';

/** Column with a team's name on its colour. */
const plated: Column<TeamResult> = {
  width: 328,
  build(cell) {
    let plate: TeamPlate | undefined;
    return ({ group, name }) => {
      plate?.destroy();
      plate = new TeamPlate(group, 380);
      plate.words = name;
      cell.add(plate.set({ x: 8, y: 8, scale: 0.78 }));
    };
  },
};

/** Columns: place, team, right and wrong answers, and the result that decides. */
const columns: readonly Column<TeamResult>[] = [
  placed,
  plated,
  ...counts(104),
  written({ name: 'score', size: 48, align: 'right', width: 272, words: ({ finish, score }) => finish ?? score }),
];

/** The result of several teams, which are in their final order. `heading`: what has decided it. */
export class RankEnd3 extends RankingView<TeamResult> {
  constructor(teams: readonly TeamResult[], heading: Words = '总分') {
    const own = teams.findIndex(({ group }) => group === $_USER.group);
    const place = teams[own]?.place;
    const title: Words =
      place === 0 && isDraw(teams) ? '平局！' : { text: '第【-x1-】名！', values: [(place ?? 0) + 1] };
    super({
      title: place === undefined ? '比赛结束！' : title,
      note: place === 0 ? '胜利属于我们！' : own < 0 ? '' : '下次一定行！加油！',
      // Each team is represented by its best player.
      figures: teams.map(({ players }) => ranked(players)[0]!),
      own,
      places: teams.map(({ place }) => place),
      // Other teams read that they have lost.
      celebrated: 1,
      foot: OwnLine.of(
        teams.flatMap(({ players }) => players),
        ROW.width,
      ),
      rows: teams,
      heading,
      columns,
    });
  }
}
