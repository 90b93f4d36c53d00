import { Box, Drawing, Image, tween } from '../../../engine';
import { teamOf } from '../../../art/games/contest';
import { tokens } from '../../../art/tokens';
import type { TeamBatonStatus } from '../../../protocol/contest/events';
import { legsRun, raced, racePlaces } from '../../../protocol/contest/relay';
import { Avatar } from '../../play/contest/player';
import { $_USER, StudentRankList } from '../../play/contest/records';
import { Text } from '../../ui';
import { legNames } from './names';

const { color } = tokens;
const HEIGHT = 150;
const SIDE = 34;
const BAR = { y: 52, height: 38 };
const PIN = { width: 76, height: 90 };
const FLAG = 76;
/** Legs narrower than this many px have no room for their names. */
const NARROW = 100;

/** A team's pin above the bar, with the head of its runner. */
class UserTarget extends Box {
  private readonly bg = new Image();
  private readonly headerImg = new Avatar(62);
  place = -1;

  constructor() {
    super();
    this.headerImg.set({ x: 7, y: 7 });
    this.add(this.bg, this.headerImg);
    this.set({ ...PIN, anchorX: 0.5, anchorY: 1, y: BAR.y + 6 });
  }

  show(group: number, runner: number): void {
    this.bg.skin = `relay/pin-${teamOf(group)}`;
    const row = StudentRankList.find(({ id }) => id === runner);
    if (row) this.headerImg.show(row);
    this.scale = group === $_USER.group ? 0.8 : 0.66;
    this.zOrder = group === $_USER.group ? 1 : 0;
  }
}

/** Shows the race: a bar with all legs, the teams above it, and the child's own place below. */
export class RelayProgress extends Box {
  private readonly bg = new Image();
  private readonly progressbg = new Drawing();
  private readonly flag = new Image();
  private readonly label01 = new Text();
  private readonly label02 = new Text();
  private readonly labels = legNames.map((words) => {
    const label = new Text();
    return label.set({ words, font: 'title', size: 30, color: '#8A3A1E', ...BAR, align: 'center', valign: 'middle' });
  });
  private readonly targetBox = new Box();
  private readonly targets = new Map<number, UserTarget>();
  private teams: readonly TeamBatonStatus[] = [];
  /** Legs that the child has run or still has to run. They are golden. */
  private ownLegs: readonly number[] = [];

  constructor() {
    super();
    const { bg, progressbg, flag, label01, label02, labels, targetBox } = this;
    bg.set({ skin: 'common/plate-paper-normal', height: HEIGHT });
    flag.set({ name: 'flag', skin: 'relay/flag', y: 20 });
    const line = { font: 'title', size: 32, y: 92, height: 40, valign: 'middle' } as const;
    label01.set({ ...line, name: 'label01', align: 'right' });
    label02.set({ ...line, name: 'label02', x: SIDE });
    this.add(bg, progressbg, ...labels, flag, label01, label02, targetBox);
    this.set({ name: 'progressBox', height: HEIGHT, mouseEnabled: false });
    this.on('resize', this, this.lay);
  }

  private get length(): number {
    return this.width - 2 * SIDE - FLAG;
  }

  private lay(): void {
    const { width, length, bg, progressbg, flag, label01, label02, labels } = this;
    const leg = length / labels.length;
    bg.width = width;
    progressbg.clear().rect(SIDE, BAR.y, length, BAR.height, { fill: '#FBD9C8', radius: 18 });
    labels.forEach((label, i) => {
      if (this.ownLegs.includes(i))
        progressbg.rect(SIDE + i * leg, BAR.y, leg, BAR.height, { fill: color.gold, radius: 18 });
      label.set({ x: SIDE + i * leg + 6, width: leg - 12, visible: leg >= NARROW });
      if (i) progressbg.rect(SIDE + i * leg - 3, BAR.y - 5, 6, BAR.height + 10, { fill: color.coral, radius: 3 });
    });
    flag.x = width - SIDE - FLAG + 10;
    label02.width = label01.width = (width - 2 * SIDE) / 2 - 10;
    label01.x = width / 2 + 10;
    for (const target of this.targets.values()) target.place = -1;
    this.show(this.teams);
  }

  /** Shows how far these teams have come. */
  show(teams: readonly TeamBatonStatus[]): void {
    this.teams = teams;
    if (!this.width) return;
    const legs = teams.flatMap(({ baton, until }) =>
      baton.flatMap(({ userId, status }, i) => (userId === $_USER.id && (until || status === 'finish') ? [i] : [])),
    );
    if (legs.join() !== this.ownLegs.join()) {
      this.ownLegs = legs;
      return this.lay();
    }
    for (const status of teams) {
      const { group, baton } = status;
      let target = this.targets.get(group);
      if (!target) {
        this.targets.set(group, (target = new UserTarget()));
        this.targetBox.add(target);
      }
      const legs = legsRun(status);
      target.show(group, (baton.find(({ status }) => status === 'run') ?? baton.at(-1))?.userId ?? 0);
      const x = SIDE + (legs / baton.length) * this.length;
      if (target.place < 0) target.x = x;
      else if (target.place !== legs) tween(target, { x }, 900, 'sineInOut');
      target.place = legs;
    }
    const order = raced(teams);
    const own = order.findIndex(({ group }) => group === $_USER.group);
    this.label01.visible = this.label02.visible = own >= 0;
    if (own < 0) return;
    this.label02.words = { text: '当前排名：【-x1-】', values: [racePlaces(order)[own]! + 1] };
    const left = Math.round((order[own]!.baton.length - legsRun(order[own]!)) * 100);
    this.label01.words = left ? { text: '距终点还剩：【-x1-】米', values: [left] } : '到终点啦！';
  }
}
