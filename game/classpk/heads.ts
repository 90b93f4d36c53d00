import { Box, Image, timers, tween } from '../../engine';
import { teamOf } from '../../art/games/contest';
import { tokens } from '../../art/tokens';
import type { StudentRankRow } from '../../protocol/contest/events';
import { isCalm, Text } from '../ui';
import { Avatar, nameIn } from '../play/contest/player';
import { $_RANK, $_USER, lastGiven, type LastAnswer } from '../play/contest/records';
import { isWall } from './place';

const { color } = tokens;
/** Distance in px from one head to the next. A teacher's page has names there, which need more room. */
export const headPitch = (): number => (isWall() ? 166 : 124);
const HEAD = 92;
/** Free px between two heads. */
const GAP = 16;
/** Places on a teacher's page, where the name is between head and points. */
const WALL = { head: 66, name: 76, line: 116 };
const LINE = 96;
const STAY = 1000;

/** Returns a player's last answer if it earned points. */
export function lastAnswer(lastU: string): LastAnswer | undefined {
  const last = lastGiven(lastU);
  return last && last.score > 0 ? last : undefined;
}

/** A player's head in a ring of the team's colour, with the points below. A teacher's page also shows the name. */
class Head extends Box {
  private readonly ring = new Image();
  private readonly avatar: Avatar;
  private readonly score = new Text();
  /** y of the points. */
  private readonly line = isWall() ? WALL.line : LINE;
  private readonly wide = headPitch() - GAP;
  private readonly nameLabel?: Text;
  private told = '';
  private player = 0;

  constructor() {
    super();
    const { ring, score, line } = this;
    const size = isWall() ? WALL.head : HEAD;
    const x = (this.wide - size) / 2;
    this.avatar = new Avatar(size).set({ x, y: 8 });
    ring.set({ x: x - 8, width: size + 16, height: size + 22 });
    this.add(ring, this.avatar);
    if (isWall()) {
      this.nameLabel = new Text().set({ name: 'headName' });
      this.write(this.nameLabel, WALL.name);
    }
    this.write(score.set({ name: 'score' }), line);
    this.set({ width: this.wide, height: line + 52, mouseEnabled: false });
  }

  /** Adds a line of text on a paper strip. */
  private write(text: Text, y: number): void {
    const ground = new Image();
    const width = this.wide + 12;
    ground.set({ skin: 'common/pill-paper', x: -6, y, width, height: 50 });
    text.set({ font: 'title', size: 36, color: color.ink, x: -5, y, width: width - 2, height: 42 });
    this.add(ground, text.set({ align: 'center', valign: 'middle' }));
  }

  show(row: StudentRankRow): void {
    const isOwn = row.id === $_USER.id;
    const hasTeam = row.group && $_RANK.pkType !== 1;
    this.ring.skin = `classpk/ring-${isOwn ? 'own' : hasTeam ? teamOf(row.group) : 'paper'}`;
    this.avatar.show(row, !row.ready && !row.robot);
    this.score.words = row.score;
    if (this.nameLabel) this.nameLabel.words = nameIn(this.wide + 10, row.name);
    const last = lastAnswer(row.lastU);
    const news = last ? `${row.id}:${last.qi}` : '';
    // A player who has just come into view may have answered long ago, so their points aren't news.
    if (last && news !== this.told && row.id === this.player) this.showScoreMsg(last.score);
    this.told = news;
    this.player = row.id;
  }

  /** Shows "+10" for a moment in the place of the points, where it covers no face. */
  private showScoreMsg(points: number): void {
    const label = new Text();
    label.set({
      name: 'gain',
      font: 'title',
      size: 38,
      color: color.white,
      width: this.wide + 12,
      height: 48,
      align: 'center',
    });
    label.set({ words: `+${points}`, valign: 'middle' });
    const ground = new Image();
    ground.set({ skin: 'classpk/gain', width: this.wide + 12, height: 52 });
    const msg = new Box();
    msg.add(ground, label).set({ x: -6, y: this.line + (isCalm() ? 0 : 16), mouseEnabled: false });
    this.add(msg);
    if (!isCalm()) tween(msg, { y: this.line }, 200, 'backOut');
    timers.once(STAY, msg, msg.destroy);
  }
}

/** Players side by side. The child at the screen comes first. `pre`: prefix for the names of the nodes. */
export class Heads extends Box {
  private readonly heads: Head[] = [];

  constructor(private readonly pre: '' | 'l_' | 'r_') {
    super();
    this.mouseEnabled = false;
  }

  show(rows: readonly StudentRankRow[]): void {
    const { heads } = this;
    const pitch = headPitch();
    while (heads.length > rows.length) heads.pop()!.destroy();
    rows.forEach((row, i) => {
      if (!heads[i]) {
        const head = new Head();
        heads.push(head);
        this.add(head.set({ name: `${this.pre}rank${i}`, x: i * pitch }));
      }
      heads[i]!.show(row);
    });
    this.set({ width: rows.length * pitch - GAP, height: 148 });
  }
}
