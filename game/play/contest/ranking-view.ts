import { Box, Image, nth, timers, type List } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { popIn, Text, type Words } from '../../ui';
import { rankList, type Look } from './rank-line';
import { figure } from './player';
import { ResultView } from './result-view';
import type { FinishedRow } from './session';

const { color } = tokens;
const CARD = { y: 32, width: 970, height: 788 };
export const ROW = { width: 930, height: 86 };
const GAP = 9;
const HEAD = 100;
const STAIR = { width: 118, height: 53, pitch: 124, base: 838 };

export interface Ranking<Row> {
  title: Words;
  note: Words;
  /** Players on the winners' stairs, in the order of their places. */
  figures: readonly Pick<FinishedRow, 'id' | 'group' | 'avatar' | 'robot' | 'score'>[];
  /** The child's own place from 0, or -1 if they aren't in the ranking. */
  own: number;
  /** Places from 0. `undefined` for the last ones if they have achieved nothing. They stand on the floor. */
  places: readonly (number | undefined)[];
  /** How many of the first places are celebrated. */
  celebrated: number;
  /** Shown below the list. */
  foot?: Box;
  /** Lines of the list, as wide as `ROW`. */
  rows: readonly Row[];
  columns: Look<Row>['columns'];
  /** Heading above the last column. */
  heading: Words;
}

/** Shows a result as a ranking: all places as lines, and the first ones on stairs. */
export abstract class RankingView<Row> extends ResultView {
  private readonly card = new Box();
  private readonly title = new Text();
  private readonly note = new Text();
  private readonly pList: List;
  private readonly stairs = new Box();

  constructor(private readonly ranking: Ranking<Row>) {
    super();
    const { rows, columns, own, foot } = ranking;
    const heading = { font: 'title', valign: 'middle', y: 16, height: 84 } as const;
    const caption = new Text();
    caption.set({ ...heading, words: '排行榜', size: 60, x: 40, width: 480 });
    const column = new Text();
    column.set({
      ...heading,
      words: ranking.heading,
      size: 36,
      x: 704,
      width: 220,
      align: 'right',
      color: color.inkSoft,
    });
    const look = { columns, ground: 'striped', ...ROW } as const;
    this.pList = rankList(
      look,
      (row) => rows.indexOf(row) === own,
      (i) => this.placeOf(i),
    );
    this.pList.set({ name: 'pList', gap: GAP, x: 20, y: HEAD });
    const rest = HEAD + 28 + (foot ? foot.height + 12 : 0);
    // With few rows the card is lower.
    const height = Math.min(CARD.height, rest + rows.length * (ROW.height + GAP) - GAP);
    this.pList.height = height - rest;
    this.pList.data = rows;
    const ground = new Image();
    ground.set({ skin: 'common/card', width: CARD.width, height });
    this.card.add(ground, caption, column, this.pList);
    if (foot) this.card.add(foot.set({ x: 20, y: height - 24 - foot.height }));
    this.card.set({ name: 'rankEnd', width: CARD.width, height });
    this.title.set({ name: 'place', font: 'title', size: 92, words: ranking.title, x: 188, y: 26, height: 120 });
    this.note.set({
      name: 'note',
      font: 'title',
      size: 44,
      words: ranking.note,
      x: 190,
      y: 146,
      height: 110,
      flows: true,
    });
    this.note.color = color.rightText;
    this.add(this.stairs, this.card, this.title, this.note);
    this.on('resize', this, this.lay);
    // Scrolls down if the child's own line wouldn't be visible.
    const seen = Math.floor((this.pList.height + GAP) / (ROW.height + GAP));
    if (own >= seen) this.pList.offset = Math.min(own - seen + 2, rows.length - seen) * (ROW.height + GAP);
  }

  /** Returns the place to show. All who have none share the number after the last place. */
  private placeOf(index: number): number {
    const { places } = this.ranking;
    return places[index] ?? places.indexOf(undefined);
  }

  private lay(): void {
    const { width, card, title, note } = this;
    const scale = width < 1500 ? 0.94 : 1;
    const x = width - 40 - CARD.width * scale;
    card.set({ x, y: CARD.y + ((CARD.height - card.height) * scale) / 2, scale });
    // On narrow screens the title is below the back button, because beside it there would be too little room.
    const isNarrow = x < 700;
    const left = isNarrow ? 44 : 188;
    title.set({ x: left, y: isNarrow ? 150 : 26, width: x - left - 20 });
    note.set({ x: left, y: isNarrow ? 262 : 146, width: x - left - 20, size: isNarrow ? 38 : 44 });
    this.layStairs(x);
  }

  /** Shows as many steps as fit. The child always has one of them. */
  private layStairs(room: number): void {
    const { stairs } = this;
    const { figures, own, places, celebrated } = this.ranking;
    stairs.destroyChildren();
    const count = Math.min(figures.length, 7, Math.floor((room - 34) / STAIR.pitch));
    const shown = figures.slice(0, count).map((_, i) => i);
    if (own >= count && count > 0) shown[count - 1] = own;
    // With only a few steps everything is larger.
    const scale = Math.min(1.5, (room - 100) / (count * STAIR.pitch), 640 / (count * STAIR.height + 190));
    stairs.set({ scale: Math.max(1, scale), y: STAIR.base * (1 - Math.max(1, scale)) });
    const start = (room / stairs.scale - count * STAIR.pitch) / 2;
    shown.forEach((line, i) => {
      const place = this.placeOf(line);
      const steps = places[line] === undefined ? 0 : count - shown.findIndex((one) => places[one] === place);
      const x = start + i * STAIR.pitch;
      const top = STAIR.base - steps * STAIR.height;
      for (let step = 0; step < steps; step++) {
        const bead = new Image();
        bead.set({ skin: line === own ? 'contest/stair-gold' : 'contest/stair-white', x });
        stairs.add(bead.set({ y: STAIR.base - (step + 1) * STAIR.height }));
      }
      const player = figure(figures[line]!, place);
      player.set({ x: x + STAIR.width / 2, y: top + 18, scale: line === own ? 0.8 : 0.66 });
      stairs.add(player);
      popIn(player, 150 + 90 * (count - i));
      if (!steps) return;
      // Only players with points get a medal.
      if (place > 2 || steps < 3 || !figures[line]!.score) {
        const number = new Text();
        const foot = { x, y: STAIR.base - STAIR.height, width: STAIR.width, height: STAIR.height - 10 };
        number.set({ ...foot, words: place + 1, font: 'title', size: 36, align: 'center', valign: 'middle' });
        return void stairs.add(number);
      }
      const medal = new Image();
      stairs.add(medal.set({ skin: nth('common/rank', place + 1), x: x + 17, y: STAIR.base - 140 }));
    });
    if (figures[own]?.score && places[own]! < celebrated) timers.once(900, this, this.cheer);
  }

  private cheer(): void {
    this.celebrate(this.card.x / 2, 420);
  }
}
