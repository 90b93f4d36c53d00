import { Box, clock, Drawing, Image, loader, timers, View } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { ownPage } from '../../kit/page';
import { Bubble, Ground, Pill, popIn, sideEdge, Text, Tile, type Words } from '../../ui';
import { serverClock } from './clock';
import { CountBead } from './count-bead';
import { figure, readyCount } from './player';
import { $_RANK, ownRow, StudentRankList } from './records';
import { contest, room } from './session';
import { wsManager } from './socket';
import { seated, UserList, type PlayerList } from './user-list';
import { UserList2 } from './user-list2';
import { UserList3 } from './user-list3';

const { color } = tokens;
/** Room for the seats, between the two beams of the room's picture. */
const SEATS = { top: 176, bottom: 840 };
const REDRAW = 250;
const STRIP = 786;
/** Left edge of the header in px. The back button is left of it. */
const START = 180;
/** Number of players at the start line. More don't fit on the narrowest screen. */
const STARTERS = 4;
/** A second tap within this many milliseconds is ignored. */
const DOUBLE = 600;

/** Tells a teacher who is alone what pupils have to tap, from the home screen on. */
const wayIn = (): Words =>
  ownPage.path === 'classpk'
    ? { text: '请同学们在首页点“【-x1-】”，再点“【-x2-】”“【-x3-】”。', values: ['比赛', '班级比赛', room.name] }
    : { text: '请同学们点“【-x1-】”，再点“【-x2-】”。', values: ['比赛', room.name] };

/** The room in which players wait for each other. Shows who is there, who is ready, and the countdown to the round. */
export class ReadyRoom extends View {
  override readonly isLive = true;
  readonly countBox = new Box();
  readonly countTip = new Text();
  private readonly starters = new Box();
  readonly countTime = new CountBead('countTime');
  /** Name of the level, or a note that the round is for practice. */
  private readonly countNote = new Text();
  readonly readyBtn = new Tile({ name: 'readyBtn', words: '加载中', look: 'gold', size: 60, disabled: true });
  countDownTimer = 0;
  isDestroy = false;
  userList?: PlayerList;

  private readonly header = new Box();
  private readonly roomName = new Text();
  private readonly readyLabel = new Text();
  private readonly mascot = new Image();
  /** Shows the child's total points. */
  private readonly scoreBox = new Pill('', 'common/trophy');
  private bottomTip = new Bubble();
  private readonly testBtn = new Tile({ name: 'testBtn', words: '练习', size: 52, visible: false });
  private isLoaded = false;
  private tappedAt = -Infinity;

  private ground = new Ground('bg/contest-room');
  /** The kind of list that is shown now. */
  private kind = '';

  constructor() {
    super();
    this.set({ name: 'readyRoom', left: 0, right: 0, top: 0, bottom: 0 });
    this.mascot.set({ skin: 'common/mascot-happy', x: 70, bottom: -4, scale: 0.84, mouseEnabled: false });
    this.readyBtn.on('click', this, this.onReady);
    this.testBtn.on('click', this, () => !this.isDouble() && wsManager.send('START', { mode: 'test' }));
    this.makeHeader();
    this.makeCount();
    this.add(this.ground, this.header, this.scoreBox, this.mascot, this.bottomTip);
    this.add(this.testBtn, this.readyBtn, this.countBox);
    this.on('resize', this, this.lay);
    for (const news of ['room', 'rank', 'line'] as const) contest.on(news, this, this.doScheduledRedrawRoom);
    timers.loop(REDRAW, this, this.getRoomInfo);
  }

  /** Called when pictures and sounds are loaded. The player can tap the ready button from then on. */
  ready(): void {
    this.isLoaded = true;
    this.redraw();
  }

  override destroy(): void {
    this.isDestroy = true;
    super.destroy();
  }

  private makeHeader(): void {
    const strings = new Drawing();
    for (const x of [74, STRIP - 86]) strings.rect(x, -10, 12, 50, { fill: color.woodEdge });
    strings.rect(0, 14, STRIP, 114, { fill: color.woodEdge, radius: 34 });
    strings.rect(0, 14, STRIP, 104, { fill: color.wood, radius: 34 });
    strings.rect(16, 28, STRIP - 32, 74, { fill: '#FFF6E4', radius: 22 });
    const line = { font: 'title', y: 28, height: 74, valign: 'middle' } as const;
    this.roomName.set({ ...line, name: 'roomName', words: '等待中', size: 52, x: 46, width: 440 });
    this.readyLabel.set({ ...line, name: 'readyLabel', size: 40, x: 500, width: 244, color: color.rightText });
    this.readyLabel.set({ words: readyCount([]), align: 'right' });
    this.header.add(strings, this.roomName, this.readyLabel);
    this.header.set({ name: 'header', width: STRIP, height: 130, mouseEnabled: false });
  }

  private makeCount(): void {
    const rod = new Drawing();
    this.countTip.set({ name: 'countTip', font: 'title', size: 120, centerX: 0, width: 1160, y: 206, height: 190 });
    this.countTip.set({ align: 'center', valign: 'middle' });
    this.countTime.set({ centerX: 0, y: 480 });
    this.countNote.set({ name: 'countNote', font: 'title', size: 44, centerX: 0, width: 1140, y: 176, height: 52 });
    this.countNote.set({ align: 'center', valign: 'middle', color: color.rightText });
    this.countBox.set({ name: 'countBox', left: 0, right: 0, top: 0, bottom: 0, zOrder: 10, visible: false });
    this.countBox.mouseEnabled = true;
    this.countBox.on('resize', this, () => (this.starters.x = this.countBox.width / 2));
    rod.rect(-14, 0, 28, 650, { fill: color.wood }).rect(-14, 0, 8, 650, { fill: color.woodLight });
    rod.set({ centerX: 0, y: 430 });
    this.countBox.add(
      new Ground('bg/contest-start'),
      rod,
      this.countNote,
      this.countTip,
      this.starters,
      this.countTime,
    );
  }

  private lay(): void {
    const { width } = this;
    const side = sideEdge();
    const wide = width < 1700 ? 340 : 430;
    this.readyBtn.set({ width: wide, height: 146, right: side, bottom: 30 });
    this.testBtn.set({ width: 250, height: 124, right: side + wide + 30, bottom: 36 });
    this.redraw();
  }

  // ---- the room's state

  /** Chooses the list for two teams, for more teams, or for single players. */
  private chooseList(): void {
    const { teams } = room;
    const kind = teams === 2 ? 'teams' : teams ? 'bands' : 'alone';
    if (kind === this.kind) return;
    this.kind = kind;
    this.userList?.destroy();
    this.userList = kind === 'teams' ? new UserList2() : kind === 'bands' ? new UserList3() : new UserList();
    const isWhole = kind === 'teams';
    const [top, bottom] = isWhole ? [0, 1080] : [SEATS.top, SEATS.bottom];
    this.userList.set({ name: 'userList', left: 0, right: 0, top, height: bottom - top });
    // In the picture for two teams the lower beam is near the floor, so the mascot is smaller.
    this.mascot.set(isWhole ? { scale: 0.6, x: 64 } : { scale: 0.84, x: 70 });
    const picture = kind === 'teams' ? 'bg/contest-teams' : 'bg/contest-room';
    this.insert(this.userList, this.children.indexOf(this.header));
    // Keeps the last picture until the new one is loaded. Otherwise a running round could show through. The seats wait,
    // too, because they don't fit the last picture.
    this.userList.visible = this.ground.skin === picture;
    const isOpen = () => this.kind === kind && !this.isDestroy;
    void loader
      .load([picture])
      .then(() => isOpen() && this.ground.set({ skin: picture }))
      .finally(() => isOpen() && this.userList!.set({ visible: true }));
    this.lay();
  }

  /** Updates texts that depend on the time. */
  getRoomInfo(): void {
    this.redrawTip();
  }

  doScheduledRedrawRoom(): void {
    timers.later(this, this.redraw);
  }

  private redraw(): void {
    const rows = seated(StudentRankList);
    if (room.name) this.chooseList();
    this.userList?.show(StudentRankList);
    this.roomName.words = room.name || '等待中';
    this.readyLabel.words = readyCount(rows);
    const { readyBtn, testBtn, isLoaded } = this;
    const isTeacher = $_RANK.viewPoint === 'teacher';
    const isIn = isLoaded && wsManager.isConnected && !!room.name;
    const hasTapped = !!ownRow()?.linkAndReady;
    const canStart = isTeacher && rows.some(({ ready }) => ready);
    // Players who come during a round join it as soon as it is drawn. A teacher who is alone has nothing to start.
    readyBtn.visible = !room.isRunning && (!isTeacher || rows.length > 0);
    testBtn.visible = isTeacher && readyBtn.visible;
    testBtn.disabled = !isIn || !canStart;
    if (!isIn) readyBtn.set({ words: '加载中', look: 'gold', icon: '', disabled: true });
    else if (isTeacher) readyBtn.set({ words: '开始', look: 'gold', icon: '', disabled: !canStart });
    else if (hasTapped) readyBtn.set({ words: '已准备', look: 'paper', icon: 'common/mark-right', disabled: false });
    else readyBtn.set({ words: '准备', look: 'gold', icon: '', disabled: false });
    this.redrawTop();
    this.redrawTip();
  }

  /**
   * Makes room for the first team's name, or for the child's total, beside the room's name. The players' cards only
   * show points of this contest.
   */
  private redrawTop(): void {
    const { width, header, scoreBox, kind } = this;
    const own = ownRow();
    scoreBox.visible = !!own && kind !== 'teams';
    scoreBox.words = { text: '总积分:【-x1-】', values: [own?.total ?? 0] };
    scoreBox.set({ x: width - scoreBox.width - 40, y: 34 });
    const end = kind === 'teams' ? width - 420 : scoreBox.visible ? scoreBox.x - 24 : width - START;
    const scale = Math.min(1, (end - START) / STRIP);
    header.set({ scale, x: Math.min((width - STRIP * scale) / 2, end - STRIP * scale) });
  }

  private tip(): Words {
    if (!wsManager.isConnected || !room.name) return '正在连接…';
    if (room.isRunning) return '比赛进行中，马上进入…';
    if ($_RANK.viewPoint === 'teacher') return seated(StudentRankList).length ? '同学们到齐了就开始吧！' : wayIn();
    if (room.teacher) return '等待老师出题';
    const wait = Math.ceil((room.readyUntil - serverClock.getDateTimeCurrent()) / 1000);
    if (room.readyUntil && wait > 0) return { text: '还有【-x1-】秒就开始！', values: [wait] };
    return ownRow()?.linkAndReady ? '等等其他同学…' : '准备好了吗？一起来比一比！';
  }

  private redrawTip(): void {
    const words = this.tip();
    const { readyBtn, testBtn, bottomTip } = this;
    const start = this.kind === 'teams' ? 340 : 372;
    const end = testBtn.visible ? testBtn.x : readyBtn.visible ? readyBtn.x : this.width - sideEdge();
    const most = Math.min(1010, end - start - 40);
    const key = JSON.stringify([words, most, this.kind]);
    if (bottomTip.data.key === key || most < 100) return;
    const bubble = new Bubble(words, 'left', most);
    this.insert(bubble, this.children.indexOf(bottomTip));
    bottomTip.destroy();
    this.bottomTip = bubble;
    const middle = this.kind === 'teams' ? 998 : 962;
    // Several lines would reach below the screen.
    const scale = Math.min(1, (2 * (this.height - middle) - 12) / bubble.height);
    bubble.set({ name: 'bottomTip', scale, x: start, y: middle - (bubble.height * scale) / 2 });
    bubble.data.key = key;
  }

  private isDouble(): boolean {
    const isDouble = clock.now() - this.tappedAt < DOUBLE;
    this.tappedAt = clock.now();
    return isDouble;
  }

  private onReady(): void {
    if (this.isDouble()) return;
    if ($_RANK.viewPoint === 'teacher') return wsManager.send('START', { mode: '' });
    wsManager.send('READY', { ready: !ownRow()?.linkAndReady });
  }

  // ---- the countdown

  /** Covers the room with the name of the round's first kind of question and the seconds left. */
  showCountDown(tip: Words, ms: number, level: Words = ''): void {
    this.hideCountDown();
    this.countNote.words = $_RANK.mode === 'test' ? '当前为练习模式，不计入比赛成绩' : level;
    this.countTip.words = tip;
    this.lineUp();
    this.countBox.visible = true;
    this.countTime.show(Math.floor(ms / 1000));
    this.countDownTimer = 1;
    timers.loop(1000, this, this.onCountDownTick);
  }

  /** Shows the first players of the list at the start, on both sides of the countdown. */
  private lineUp(): void {
    const { starters } = this;
    starters.destroyChildren();
    for (const [i, row] of seated(StudentRankList).slice(0, STARTERS).entries()) {
      const player = figure(row, i);
      const aside = 350 + 170 * Math.floor(i / 2);
      starters.add(player.set({ x: i % 2 ? aside : -aside, y: 960 + 26 * Math.floor(i / 2) }));
      popIn(player, 80 * i);
    }
  }

  onCountDownTick(): void {
    const next = this.countTime.second - 1;
    if (next <= 0) this.hideCountDown();
    else this.countTime.show(next);
  }

  get isCounting(): boolean {
    return this.countDownTimer > 0;
  }

  hideCountDown(): void {
    timers.clear(this, this.onCountDownTick);
    this.countDownTimer = 0;
    this.countBox.visible = false;
  }
}
