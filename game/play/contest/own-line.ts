import { Box, Image, type Picture } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { ranked } from '../../../protocol/contest/order';
import { Text, type Words } from '../../ui';
import { Avatar } from './player';
import { $_USER } from './records';
import type { FinishedRow } from './session';
import { accuracyOf, answersOf, quickest } from './team-results';

const { color } = tokens;
const HEIGHT = 104;

export interface Joy {
  icon: Picture;
  words: Words;
}

/** Something true to be glad of for each of them. */
export function joysOf(rows: readonly FinishedRow[]): Joy[] {
  const fast = quickest(rows.filter((row) => answersOf(row) >= 5));
  const counts = rows.map(answersOf).sort((a, b) => b - a);
  const keen = rows.find((row) => answersOf(row) === counts[0]);
  const usual = counts[counts.length >> 1] ?? 0;
  return rows.map((row): Joy => {
    const { right, wrong } = row;
    if (right >= 3 && !wrong) return { icon: 'contest/joy-all', words: '全部答对' };
    if (row === fast) return { icon: 'contest/joy-fast', words: '速度最快' };
    if (row === keen && right) return { icon: 'contest/joy-most', words: '答得最多' };
    if (right >= 3 && accuracyOf(row) >= 0.8) return { icon: 'contest/joy-sure', words: '稳稳当当' };
    if (right && answersOf(row) >= usual) return { icon: 'contest/joy-on', words: '坚持到底' };
    if (right) return { icon: 'common/mark-right', words: { text: '答对【-x1-】题', values: [right] } };
    return { icon: 'contest/joy-on', words: '勇敢参加' };
  });
}

/** A child's own part in the team's result: place, right and wrong, the share in the points, and a good word. */
export class OwnLine extends Box {
  static readonly HEIGHT = HEIGHT;

  constructor(mates: readonly FinishedRow[], own: FinishedRow, width: number) {
    super();
    const order = ranked(mates);
    const ground = new Image();
    ground.set({ skin: 'contest/row-paper-own', width, height: HEIGHT });
    const avatar = new Avatar(76);
    avatar.show(own);
    avatar.set({ x: 14, y: 13 });
    this.add(ground, avatar);

    const [from, unit] = [104, (width - 104 - 16) / 100];
    const say = (words: Words, at: number, wide: number, size: number, ink: string = color.ink) => {
      const text = new Text();
      text.set({ words, size, font: 'title', flows: true, color: ink, x: from + at * unit, width: wide * unit - 12 });
      text.set({ y: 4, height: HEIGHT - 12, valign: 'middle' });
      this.add(text);
      return text;
    };
    const sign = (skin: Picture, at: number, size: number) =>
      this.add(new Image().set({ skin, x: from + at * unit, y: (HEIGHT - size) / 2 - 2, width: size, height: size }));
    say({ text: '队里第【-x1-】名', values: [order.indexOf(own) + 1] }, 0, 25, 40).name = 'ownPlace';
    sign('common/mark-right', 25, 34);
    say(own.right, 29, 7, 38).name = 'ownRight';
    sign('common/mark-wrong', 36, 34);
    say(own.wrong, 40, 7, 38).name = 'ownWrong';
    const points = mates.reduce((sum, { score }) => sum + score, 0);
    const share = Math.round((100 * own.score) / (points || 1));
    if (own.score) say({ text: '占全队【-x1-】%', values: [share] }, 47, 26, 34, color.inkSoft).name = 'ownShare';
    const { icon, words } = joysOf(order)[order.indexOf(own)]!;
    sign(icon, 73, 46);
    say(words, 73 + 54 / unit, 27 - 54 / unit, 34, '#35600F').name = 'ownJoy';
    this.set({ name: 'ownLine', width, height: HEIGHT, mouseEnabled: false });
  }

  /** Nothing for who only looks on. */
  static of(rows: readonly FinishedRow[], width: number): OwnLine | undefined {
    const own = rows.find(({ id }) => id === $_USER.id);
    return own?.group
      ? new OwnLine(
          rows.filter(({ group }) => group === own.group),
          own,
          width,
        )
      : undefined;
  }
}
