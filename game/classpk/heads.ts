import { Box, Image, timers, tween } from '../../engine';
import { teamOf } from '../../art/games/contest';
import { tokens } from '../../art/tokens';
import type { StudentRankRow } from '../../protocol/contest/events';
import { isCalm, Text } from '../ui';
import { Avatar } from '../play/contest/player';
import { $_RANK, $_USER } from '../play/contest/records';
import { isWall } from './place';

const { color } = tokens;
export const PITCH = 124;
const HEAD = 92;
const STAY = 1000;

/** The last answer of a player: {slot, points}. What others send may be of any form. */
export function lastAnswer(lastU: string): { qi: number; score: number } | undefined {
  try {
    const [last] = JSON.parse(lastU) as { qi: number; score: number }[];
    return Number.isInteger(last?.qi) && last!.score > 0 ? last : undefined;
  } catch {
    return undefined;
  }
}

/** A player's head in the ring of the team, the points below. On the wall the class reads whose it is. */
class Head extends Box {
  private readonly ring = new Image();
  private readonly avatar = new Avatar(HEAD);
  private readonly ground = new Image();
  private readonly score = new Text();
  private readonly nameLabel?: Text;
  private told = '';
  private player = 0;

  constructor() {
    super();
    this.ring.set({ width: HEAD + 16, height: HEAD + 22 });
    this.avatar.set({ x: 8, y: 8 });
    this.ground.set({ skin: 'common/pill-paper', x: -2, y: 96, width: 112, height: 52 });
    this.score.set({ name: 'score', font: 'title', size: 36, color: color.ink, x: 4, y: 96, width: 100, height: 44 });
    this.score.set({ align: 'center', valign: 'middle' });
    this.add(this.ring, this.avatar, this.ground, this.score);
    if (isWall()) {
      const ground = new Image();
      ground.set({ skin: 'common/pill-paper', x: -6, y: 74, width: 120, height: 48 });
      this.nameLabel = new Text();
      this.nameLabel.set({ name: 'headName', font: 'title', size: 36, color: color.ink, x: 2, y: 74, width: 104 });
      this.nameLabel.set({ height: 42, align: 'center', valign: 'middle' });
      for (const below of [this.ground, this.score]) below.y = 114;
      this.add(ground, this.nameLabel);
    }
    this.set({ width: HEAD + 16, height: 148, mouseEnabled: false });
  }

  show(row: StudentRankRow): void {
    const isOwn = row.id === $_USER.id;
    const hasTeam = row.group && $_RANK.pkType !== 1;
    this.ring.skin = `classpk/ring-${isOwn ? 'own' : hasTeam ? teamOf(row.group) : 'paper'}`;
    this.avatar.show(row, !row.ready && !row.robot);
    this.score.words = row.score;
    if (this.nameLabel) this.nameLabel.words = row.name;
    const last = lastAnswer(row.lastU);
    const news = last ? `${row.id}:${last.qi}` : '';
    // Who has just come into view has answered long ago.
    if (last && news !== this.told && row.id === this.player) this.showScoreMsg(last.score);
    this.told = news;
    this.player = row.id;
  }

  /** "+10" rises beside the head. */
  private showScoreMsg(points: number): void {
    const label = new Text();
    label.set({ name: 'gain', font: 'title', size: 38, color: color.white, width: 84, height: 48, align: 'center' });
    label.set({ words: `+${points}`, valign: 'middle', y: 4 });
    const ground = new Image();
    ground.set({ skin: 'classpk/gain', width: 84, height: 52 });
    const msg = new Box();
    msg.add(ground, label).set({ x: 66, y: isCalm() ? -8 : 16, mouseEnabled: false });
    this.add(msg);
    if (!isCalm()) tween(msg, { y: -8 }, 200, 'backOut');
    timers.once(STAY, msg, msg.destroy);
  }
}

/** Players side by side; the first place is one's own. `pre` is "l_", "r_" or nothing. */
export class Heads extends Box {
  private readonly heads: Head[] = [];

  constructor(private readonly pre: '' | 'l_' | 'r_') {
    super();
    this.mouseEnabled = false;
  }

  show(rows: readonly StudentRankRow[]): void {
    const { heads } = this;
    while (heads.length > rows.length) heads.pop()!.destroy();
    rows.forEach((row, i) => {
      if (!heads[i]) {
        const head = new Head();
        heads.push(head);
        this.add(head.set({ name: `${this.pre}rank${i}`, x: i * PITCH }));
      }
      heads[i]!.show(row);
    });
    this.set({ width: rows.length * PITCH - (PITCH - HEAD - 16), height: 148 });
  }
}
