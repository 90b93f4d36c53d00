import { Box, Drawing, Image, List, nth, stage, tween, View, type Node } from '../../../engine';
import { tokens } from '../../../art/tokens';
import type { RequestOf } from '../../../protocol/operations';
import type { GameRank } from '../../../protocol/records';
import { FONT_TYPE } from '../../kit/records';
import { reasonOf } from '../../kit/http';
import { SApi } from '../../kit/SApi';
import { SoundManager } from '../../kit/SoundManager';
import { dropIn, evenTiles, fitMiddle, RoundButton, say, Shade, Text, Tile } from '../../ui';

const { color, motion } = tokens;
type Period = NonNullable<RequestOf<'gameRankList'>['period']>;
type Kind = 1 | 2;

/** The rankings, by points (1) or by rounds played (2). */
const boards = [
  ['today', 1, '今日得分榜', '今日最高分:'],
  ['today', 2, '今日毅力榜', '今日毅力值:'],
  ['week', 1, '本周得分榜', '本周最高分:'],
  ['week', 2, '本周毅力榜', '本周毅力值:'],
  ['total', 1, '总得分榜', '最高得分:'],
  ['total', 2, '总毅力榜', '毅力值:'],
] as const satisfies readonly (readonly [Period, Kind, string, string])[];
type Board = (typeof boards)[number];

const WIDTH = 1560;
const HEIGHT = 900;
const SIDE = 440;
const ROW = { width: WIDTH - SIDE - 110, height: 112, gap: 14 };
const ROWS = 5;

const valueOf = ({ score, times }: GameRank, kind: Kind) => (kind === 1 ? score : times);

/** One row of the ranking: a medal or a number, the name, and the result. */
class RankRow extends Box {
  private readonly medal = new Image();
  private readonly ranking = new Text();
  private readonly realname = new Text();
  private readonly result = new Text();

  constructor() {
    super();
    const { width, height } = ROW;
    const sheet = new Drawing();
    sheet.rect(0, 6, width, height - 6, { fill: color.paperLine, radius: 30 });
    sheet.rect(0, 0, width, height - 6, { fill: color.white, radius: 30 });
    this.medal.set({ name: 'medal', x: 22, y: 10 });
    this.ranking.set({ name: 'ranking', font: 'tvhand', size: 56, x: 14, width: 100, align: 'center' });
    this.realname.set({ name: 'realname', font: 'title', size: 46, x: 130, width: 330 });
    this.result.set({ name: 'result', font: 'title', size: 40, x: 470, width: width - 500, align: 'right' });
    for (const text of [this.ranking, this.realname, this.result]) text.set({ height: height - 6, valign: 'middle' });
    this.add(sheet, this.medal, this.ranking, this.realname, this.result);
  }

  show(rank: GameRank, [, kind, , caption]: Board): void {
    const place = Number(rank.ranking);
    const hasMedal = place >= 1 && place <= 3;
    this.medal.set({ visible: hasMedal, skin: hasMedal ? nth('common/rank', place) : '' });
    this.ranking.words = hasMedal ? '' : place;
    this.realname.words = rank.realname;
    this.result.words = `${say(caption)}${FONT_TYPE === 'CN' ? '' : ' '}${valueOf(rank, kind)}`;
  }
}

/** Ranks the class by points and by perseverance, for today, this week and all time. */
class Ranking extends View {
  private readonly card = new Box();
  private readonly tiles: readonly Tile[];
  private readonly myRanking = new Text();
  private readonly myTop = new Text();
  private readonly myTopImage = new Image();
  private readonly list = new List();
  private readonly empty = new Text();
  private readonly again = new Tile({ name: 'rankingAgainBtn', words: '重试', icon: 'replay', width: 340 });
  private board: Board = boards[0];
  private isLeaving = false;

  constructor() {
    super();
    const ground = new Image();
    ground.set({ skin: 'common/card-on-night', width: WIDTH, height: HEIGHT });
    this.card.set({ name: 'rankingImage', width: WIDTH, height: HEIGHT });
    this.tiles = boards.map((board, i) => {
      const [period, kind, words] = board;
      const icon = kind === 1 ? 'common/trophy' : 'common/patience';
      const tile = new Tile({ name: `${period}_${kind}`, words, icon, size: 42, width: SIDE - 60, height: 112 });
      return tile.set({ x: 50, y: 50 + i * 134 }).on('click', this, this.choose, board);
    });
    const close = new RoundButton({ name: 'rankingCloseBtn', icon: 'close', x: WIDTH - 140, y: 40 });
    close.on('click', this, this.onBack);
    this.card.add(ground, ...this.tiles, ...this.facts(), this.list, this.empty, this.again, close);
    this.list.set({ name: 'rankingList', x: SIDE + 50, y: 186, gap: ROW.gap, scrollBar: false });
    this.list.set({ width: ROW.width, height: ROWS * (ROW.height + ROW.gap) });
    this.list.renderItem = (cell, index) => {
      if (!cell.children.length) cell.add(new RankRow());
      (cell.children[0] as RankRow).show(this.list.data[index], this.board);
    };
    this.list.render = { type: 'Box', props: { width: ROW.width, height: ROW.height } };
    this.empty.set({ name: 'empty', flows: true, size: 48, align: 'center', valign: 'middle', color: color.inkSoft });
    this.empty.set({ x: SIDE + 90, y: 300, width: ROW.width - 80, height: 260 });
    this.again.set({ x: SIDE + 50 + (ROW.width - 340) / 2, y: 580, visible: false });
    this.again.on('click', this, () => this.choose(this.board));
    this.add(new Shade(), this.card);
    this.on('resize', this, this.fit);
    this.on('added', this, this.open);
  }

  override onBack(): void {
    if (this.isLeaving) return;
    this.isLeaving = true;
    this.mouseEnabled = false;
    SoundManager.playSound('common/panel-out');
    tween<View>(this, { alpha: 0 }, motion.panelOut, 'linear', () => this.destroy());
  }

  /** Returns the nodes above the list, with the pupil's own place and best result. */
  private facts(): Node[] {
    const { myRanking, myTop, myTopImage } = this;
    const [place, top] = [new Text(), new Text()];
    const left = SIDE + 60;
    place.set({ words: '我的名次', x: left });
    top.set({ words: '我的成绩', x: left + 400 });
    for (const one of [place, top]) one.set({ font: 'title', size: 32, color: color.inkSoft, width: 300, y: 44 });
    myRanking.set({ name: 'myRanking', x: left, width: 320 });
    myTop.set({ name: 'myTop', x: left + 476, width: 320 });
    for (const one of [myRanking, myTop]) one.set({ font: 'title', size: 60, y: 90, height: 76, valign: 'middle' });
    myTopImage.set({ x: left + 400, y: 92, width: 64, height: 64 });
    return [place, top, myRanking, myTop, myTopImage];
  }

  private fit(): void {
    fitMiddle(this.card, this, { top: 70, bottom: 50, side: 30 });
  }

  private open(): void {
    this.fit();
    dropIn(this.card);
    SoundManager.playSound('common/panel');
    this.choose(this.board);
  }

  /** Loads a ranking. The reply is ignored if the pupil has chosen another one meanwhile. */
  private choose(board: Board): void {
    this.board = board;
    const [period, kind] = board;
    this.tiles.forEach((tile, i) => (tile.look = boards[i] === board ? 'chosen' : 'paper'));
    evenTiles(this.tiles);
    this.show({}, '');
    const isWanted = () => this.board === board && !this.destroyed;
    SApi.game_rank_list({ kind, period }).then(
      (reply) => isWanted() && this.show(reply, '还没有人上榜，快来当第一名！'),
      (error: unknown) => isWanted() && this.show({}, reasonOf(error), true),
    );
  }

  private show(
    reply: { myGameRank?: GameRank; gameRankList?: readonly GameRank[] },
    empty: string,
    hasFailed = false,
  ): void {
    const { board, list } = this;
    const { myGameRank: own, gameRankList = [] } = reply;
    this.myRanking.words = own?.ranking || '暂无';
    this.myTop.words = (own && valueOf(own, board[1])) || '暂无';
    this.myTopImage.skin = board[1] === 1 ? 'common/trophy' : 'common/patience';
    list.data = gameRankList;
    this.empty.words = gameRankList.length ? '' : empty;
    this.again.visible = hasFailed;
  }
}

export const showRanking = (): void => void stage.views.add(new Ranking());

/** Returns a button that opens the ranking, for the title or the end of a round. */
export function rankingTile(): Tile {
  const tile = new Tile({
    name: 'rankingBtn',
    words: '排行榜',
    icon: 'common/trophy',
    size: 44,
    width: 300,
    height: 108,
  });
  return tile.on('click', tile, showRanking);
}
