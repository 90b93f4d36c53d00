import {
  Box,
  Drawing,
  finishTweens,
  Image,
  timers,
  tween,
  View,
  type Node,
  type Point,
  type Sound,
  type Touch,
} from '../../../engine';
import {
  clonesFor,
  placeAt,
  POINT_COUNT,
  pointPlace,
  routeLength,
  routes,
  speedOf,
  waves,
  type MonsterKind,
} from '../../../protocol/contest/castle';
import type { CastleHit, CastleMove, MonsterInfo, RoundPlan, ServerEvents } from '../../../protocol/contest/events';
import { tokens } from '../../../art/tokens';
import { SoundManager } from '../../kit/SoundManager';
import { isCalm } from '../../ui';
import { answersToSend } from '../../play/contest/answers';
import { serverClock } from '../../play/contest/clock';
import { $_gameInfo, $_RANK, $_USER, ownRow, StudentRankList } from '../../play/contest/records';
import { OverDialog } from '../../play/contest/podium';
import { playersRanked } from '../../play/contest/rank';
import type { ResultView } from '../../play/contest/result-view';
import { contest, type FinishedRow } from '../../play/contest/session';
import type { Battle } from '../battles';
import { callOut } from '../call-out';
import { GameAction } from '../game-action';
import { CenterTip } from '../center-tip';
import { BulletManager } from './bullets';
import { CastleTeacher } from './castle-teacher';
import { Charge } from './charge';
import type { BasePosition, CastleField, MapPoint } from './field';
import { BELOW, Land, MAP, SEEN_WIDTH, SKY } from './land';
import { MapDrag } from './map-drag';
import { MonsterContainer, monsterPicture } from './monster';
import { NameLabel } from './name-label';
import { outcomeOf, RankEndCastle, type Defence } from './rank-end-castle';
import { BAR_HEIGHT } from './role-choose';
import { RoleSelect } from './role-select';
import { makeRole, roleTable, type CastleRole } from './roles';
import { Row } from './row';
import { SkillItem } from './skill';
import { Spots } from './spots';

const FULL_WALL = 100;
/** Milliseconds in which a monster covers most of the way to where the server has put it. */
const CATCH_UP = 130;
const SETTLE = 400;
/** `zOrder` above all figures. */
const ABOVE = 2000;
/** Distance in px between monsters that walk side by side. */
const LANE = 14;
/** A monster that disappears within this many px of the route's end has got through the gate. */
const GATE = 70;
/** y of the feet of the wall's lowest figure. */
const LOWEST = 827;
/** Size of a figure in px, measured from its feet: to each side, and up. */
const FIGURE = { half: 50, high: 120 };
/** Space in px that a figure needs: `FOOT` below its feet for the name, and `HEAD` above them. */
const FOOT = 62;
/** Half the width of the monsters' way, in px. */
const WAY = 40;
const HEAD = 150;
/** Height in px that the back button and the hit points take at the top. */
const HUD = 150;
/**
 * Part of the map that should fit on the screen: from the head of the wall's highest figure to the name of its lowest,
 * with everybody who stands along the way.
 */
const FIELD = { width: 1760, height: 825, top: 64 };
/**
 * A teacher's page shows the whole map, from the gate to the cave where the monsters come from. It can be scaled down
 * more, because classroom screens are larger than phones.
 */
const WHOLE = { width: 2200, smallest: 0.45 };
/** Smallest scale of the map, so that its figures can be told apart. */
const SMALLEST = 0.65;
/** Largest scale of the map, not much above the size in which it is drawn. */
const LARGEST = 1.15;
/** A figure within this share of the free width is easy to see. */
const SEEN = 0.85;
/** Milliseconds in which the map moves to its place for the battle. */
const ARRANGE = 700;
/** A wave is announced only within this many milliseconds after it has set out. */
const NEWS = 2000;
/** Number of leaders whose names have priority. */
const LEADERS = 3;
/** Distance in px from a figure's middle to the end of its name. */
const BESIDE = 112;

/**
 * The castle game, in which everybody defends one wall: the map with its roles and monsters. The server decides what
 * happens, but a strike's damage is only shown when the strike lands.
 */
export class Castle extends View implements Battle, CastleField {
  [point: `point${number}`]: Node | undefined;
  readonly gameBox = new Box();
  readonly userRolePositions = new Map<number, BasePosition>();
  readonly monsters: MonsterContainer[] = [];
  readonly monsterIds = new Map<MonsterContainer, number>();
  readonly monsterPositions = new Map<MonsterContainer, BasePosition>();
  readonly monstersPath = Object.fromEntries(routes.map((path, i) => [`path${i + 1}`, { path }]));
  readonly bulletManager = new BulletManager();
  readonly hitSound: Sound = 'castle/hit';
  readonly hit2Sound: Sound = 'castle/hit2';
  activePath = 0;
  selectedMonster?: MonsterContainer;
  /** Number of waves that have come. */
  wave = 0;
  wall = FULL_WALL;

  private readonly drag = new MapDrag(this.gameBox);
  private readonly row = new Row();
  /** The figure on each point. In a large class several players share one. */
  private readonly figures = new Map<number, { role: CastleRole; name: NameLabel }>();
  /** Names of the figures, the most important first. Where two would overlap, only the first is shown. */
  private names: NameLabel[] = [];
  private readonly circleMask = new Drawing();
  private land?: Land;
  private spots?: Spots;
  private roleSelect?: RoleSelect;
  /** How far each monster has walked on this screen, in px. */
  private readonly walked = new Map<MonsterContainer, number>();
  /**
   * Number of strikes on their way to each monster, by its id. `pushes` are the monsters' moves that wait until these
   * strikes land.
   */
  private readonly strikes = new Map<number, number>();
  private readonly pushes = new Map<number, CastleMove>();
  private isFighting = false;
  private isOver = false;
  /** True if there was no question for the child when the page last asked. */
  private isIdle = false;
  /** True if strikes may have landed that this page wasn't told about. */
  private wasAway = true;

  private readonly panel: GameAction;
  private readonly centerTipBox = new CenterTip();
  private readonly skill = new SkillItem();
  private readonly charge = new Charge();
  private readonly teacher?: CastleTeacher;

  constructor(plan: RoundPlan) {
    super();
    this.panel = new GameAction(plan);
    this.panel.visible = false;
    this.panel.on('places', this, this.onPlaces);
    this.panel.on('answer', this, (_slot: number, isRight: boolean) => this.react(isRight));
    const { gameBox, circleMask } = this;
    circleMask.ground(MAP.width, MAP.height, tokens.night.ground);
    circleMask.set({ name: 'circleMask', zOrder: BELOW + 1, alpha: 0.45, mouseEnabled: false });
    gameBox.set({ name: 'gameBox', ...MAP, mouseEnabled: true }).add(circleMask);
    gameBox.on('click', this, () => this.roleSelect?.close());
    this.drag.isOnFigure = this.isOnFigure;
    this.set({ name: 'castle', left: 0, right: 0, top: 0, bottom: 0 });
    this.skill.visible = false;
    this.add(gameBox, this.skill, this.centerTipBox);
    if ($_RANK.viewPoint === 'teacher') {
      this.teacher = new CastleTeacher(this.panel);
      this.teacher.visible = false;
      this.teacher.on('places', this, this.onPlaces).on('follow', this, this.follow);
      this.add(this.teacher);
    }
    this.on('resize', this, this.onPlaces);
    contest.on('game', this, () => this.webSocketHandle('handleGameInfo'));
    contest.on('line', this, () => (this.wasAway = true));
    contest.on('castle', this, (news) => this.webSocketHandle('handleAttack', news));
    timers.frame(this, this.gameLoop);
    timers.loop(SETTLE, this, this.settle);
    this.handleGameInfo();
  }

  override destroy(): void {
    this.bulletManager.destroy();
    for (const { role } of this.figures.values()) role.destroy();
    this.row.destroy();
    this.charge.destroy();
    super.destroy();
  }

  getGameAction(): GameAction {
    return this.panel;
  }

  /** Returns the next question, as long as the child has hearts. New hearts come with time. */
  nextSlot(): number {
    const { panel, centerTipBox } = this;
    const hasHearts = !panel.isOut;
    const isOn = this.isFighting && !this.isOver && $_RANK.viewPoint === 'student';
    panel.visible = this.skill.visible = isOn;
    centerTipBox.visible = isOn && !hasHearts;
    this.countHeart();
    const slot = isOn && hasHearts ? panel.open() : -1;
    this.isIdle = slot < 0;
    return slot;
  }

  private countHeart(): void {
    const left = ($_gameInfo.heartAt ?? 0) - serverClock.getDateTimeCurrent();
    if (this.centerTipBox.visible) this.centerTipBox.seconds = Math.max(1, Math.ceil(left / 1000));
  }

  /** Only a teacher's page has a place of its own, because the usual one would cover the heroes there. */
  get notePlace(): CastleTeacher['notePlace'] | undefined {
    return this.teacher?.notePlace;
  }

  makeResult(rows: readonly FinishedRow[]): ResultView {
    return new RankEndCastle(rows, this.defence);
  }

  makeOver(rows: readonly FinishedRow[]): OverDialog {
    return new OverDialog(rows, outcomeOf(this.defence));
  }

  private get defence(): Defence {
    const stands = this.wall > 0;
    return { isWon: stands && this.isOver, isCut: stands && !this.isOver, waves: Math.max(0, this.wave - 1) };
  }

  /** Moves the map to the child that a teacher has tapped. */
  private follow(userId: number): void {
    const place = this.userRolePositions.get(userId);
    if (place) this.drag.focusOnPosition({ x: place.baseX, y: place.baseY });
  }

  private onPlaces(): void {
    const { free } = this.teacher ?? this.panel;
    const { covered } = this.drag;
    if (this.isFighting) {
      covered.right = this.width - free.width;
      covered.bottom = this.height - free.height;
      const { width, smallest } = this.teacher ? WHOLE : { width: FIELD.width, smallest: SMALLEST };
      const fitting = Math.min(LARGEST, free.width / width, (free.height - HUD) / FIELD.height);
      const scale = Math.max(smallest, this.width / SEEN_WIDTH, fitting);
      const level = this.levelAt(scale);
      if (scale !== this.drag.size || level !== this.drag.level) this.glide(() => this.fit(scale, level));
      else this.gameBox.x = this.drag.clampViewPosition(this.gameBox).x;
    } else this.gameBox.set(this.drag.clampViewPosition(this.gameBox));
    // The tip takes the place of the keys, so that the battle can still be watched.
    const { keys } = this.panel;
    const { centerTipBox } = this;
    const scale = Math.min(1, keys.width / centerTipBox.width, keys.height / centerTipBox.height);
    this.centerTipBox.set({ scale, x: keys.x + keys.width / 2, y: keys.y + keys.height / 2 });
    this.skill.set({ x: free.width - this.skill.width - 10, y: free.height - this.skill.height - 16 });
  }

  /** Sets the map's scale and y. The part of the map at the screen's left edge stays there. */
  private fit(scale: number, level: number): void {
    const { gameBox, drag } = this;
    const x = (gameBox.x / gameBox.scale) * scale;
    drag.size = gameBox.scale = scale;
    drag.level = level;
    gameBox.set(drag.clampViewPosition({ x, y: level }));
  }

  /** Calls `change`, and lets the map glide to its new place and size. */
  private glide(change: () => void): void {
    const { gameBox } = this;
    finishTweens(gameBox);
    const { x, y, scale } = gameBox;
    change();
    if (isCalm()) return;
    const place = { x: gameBox.x, y: gameBox.y, scale: gameBox.scale };
    tween(gameBox.set({ x, y, scale }), place, ARRANGE, 'sineInOut');
  }

  /**
   * Returns the map's y that puts all figures into the middle of the free height. If they don't fit, at least the
   * child's own figure is below the back button.
   */
  private levelAt(scale: number): number {
    const own = this.userRolePositions.get($_USER.id)?.baseY ?? LOWEST;
    const lowest = Math.max(own + FOOT, ...routes[this.activePath - 1]!.map(({ y }) => y + WAY));
    const aboveKeys = (this.teacher ?? this.panel).free.height - lowest * scale;
    const belowHud = HUD - FIELD.top * scale;
    if (aboveKeys > belowHud) return Math.min(SKY * scale, (aboveKeys + belowHud) / 2);
    return Math.min(SKY * scale, Math.max(aboveKeys, HUD - (own - HEAD) * scale));
  }

  /** Handles the room's messages about the battle. */
  webSocketHandle(name: string, ...args: unknown[]): void {
    if (name === 'handleGameInfo') this.handleGameInfo();
    if (name === 'handleAttack') this.handleAttack(args[0] as ServerEvents['SERVER_CASTLE']);
  }

  // ---- the whole state: at the start, with each wave, and after a reconnect

  private handleGameInfo(): void {
    const { map, gameProcess, wall = FULL_WALL, heart = $_RANK.heart, settleMonsterInfoList = [] } = $_gameInfo;
    if (!map) return;
    $_RANK.heart = heart;
    if (map !== this.activePath) this.build(map);
    this.placeRoles();
    if (gameProcess === 'ROLE_SELECT') this.selectRoles();
    else this.endSelection();
    const { wave } = this;
    for (const info of settleMonsterInfoList) this.updateMonster(info);
    if (this.wave > wave) this.callWave(settleMonsterInfoList);
    this.updateCityWallBlood(wall, FULL_WALL);
    this.update();
    this.isOver = gameProcess === 'END';
    if (this.isIdle || this.isOver) this.emit('turn');
  }

  private build(map: number): void {
    this.activePath = map;
    this.land = new Land(map);
    this.spots = new Spots(map);
    for (let id = 1; id <= POINT_COUNT; id++) this[`point${id}`] = this.spots.point(id);
    this.gameBox.add(this.land, this.spots);
    this.circleMask.visible = true;
  }

  // ---- roles

  private selectRoles(): void {
    if (!this.roleSelect) {
      const offers = (kind: 's1' | 's2') => roleTable.filter(({ allowChooseIn }) => allowChooseIn === kind);
      this.roleSelect = new RoleSelect(this.spots!, { s1: offers('s1'), s2: offers('s2') });
      this.roleSelect.on('look', this, this.focusOnPoint);
      this.add(this.roleSelect);
    }
    this.roleSelect?.update();
  }

  private endSelection(): void {
    if (this.isFighting) return;
    this.isFighting = true;
    this.roleSelect?.destroy();
    this.roleSelect = undefined;
    this.spots!.visible = this.circleMask.visible = false;
    // Teachers see the hit points all the time.
    if (this.teacher) this.teacher.visible = this.panel.visible = true;
    this.glide(() => {
      this.onPlaces();
      finishTweens(this.gameBox);
      // Keeps the gate in view, unless the child's own figure is too far to the right.
      const own = this.userRolePositions.get($_USER.id)?.baseX ?? 0;
      const isNear = own * this.gameBox.scale < SEEN * this.panel.free.width;
      this.drag.focusOnPosition({ x: isNear ? 0 : own, y: 0 }, 0);
    });
  }

  /** Moves the map, so that the bar doesn't cover the touched place. */
  private focusOnPoint(pointId: number): void {
    const { drag, gameBox } = this;
    drag.covered.bottom = pointId ? BAR_HEIGHT : 0;
    if (pointId) drag.focusOnPosition(pointPlace(this.activePath, pointId));
    else tween(gameBox, drag.clampViewPosition(gameBox), 300, 'cubicOut');
  }

  private placeRoles(): void {
    const { gameUsers = [] } = $_gameInfo;
    const byPoint = new Map<number, typeof gameUsers>();
    for (const user of gameUsers) byPoint.set(user.pointId, [...(byPoint.get(user.pointId) ?? []), user]);
    for (const [pointId, { role, name }] of this.figures) {
      const users = byPoint.get(pointId) ?? [];
      const own = users.find(({ userId }) => userId === $_USER.id);
      const isSame = ({ userId, roleId }: (typeof gameUsers)[number]) =>
        userId === role.roleContainer?.userId && roleId === role.roleId;
      if (own ? isSame(own) : users.some(isSame)) {
        name.players = users.length;
        continue;
      }
      name.destroy();
      role.destroy();
      this.figures.delete(pointId);
    }
    const post = gameUsers.find(({ userId }) => userId === $_USER.id);
    if (post) {
      const { x, y } = pointPlace(this.activePath, post.pointId);
      this.gameBox.add(this.charge.set({ x: x + BESIDE, y: y + 8, zOrder: ABOVE }));
      if (this.wasAway) this.charge.count = (post.waiting ?? 0) + this.rightOnTheWay;
      this.wasAway = false;
    }
    this.userRolePositions.clear();
    for (const [pointId, users] of byPoint) {
      const { x, y } = pointPlace(this.activePath, pointId);
      for (const { userId } of users) this.userRolePositions.set(userId, { baseX: x, baseY: y });
      // A child's own figure represents everybody who shares the place.
      const { userId, roleId } = users.find((user) => user.userId === $_USER.id) ?? users[0]!;
      if (!this.figures.has(pointId)) {
        const role = makeRole(this, userId, roleId, pointId);
        this.figures.set(pointId, { role, name: this.setupRoleCommonElements(role, userId, users.length) });
      }
    }
  }

  /** Number of right answers that the room hasn't confirmed. */
  private get rightOnTheWay(): number {
    return answersToSend().answers.filter(({ slot }) => this.panel.marks.get(slot) === 'right').length;
  }

  private setupRoleCommonElements(role: CastleRole, userId: number, count: number): NameLabel {
    const { nameLabelOffsetX, nameLabelOffsetY } = role.roleData;
    const { x, y } = role.roleContainer!;
    const name = new NameLabel(userId, count);
    // The name stays at the figure's home while a fighter is away.
    name.home = { x: x + nameLabelOffsetX, y: y + nameLabelOffsetY };
    name.set({ ...name.home });
    this.gameBox.add(name);
    return name;
  }

  private standOf(userId: number) {
    const post = $_gameInfo.gameUsers?.find((user) => user.userId === userId);
    return post && this.figures.get(post.pointId);
  }

  /**
   * Returns whether a figure is at this place. Figures take no touches themselves, so that places and monsters behind
   * them can be tapped.
   */
  private isOnFigure = ({ x, y }: Point): boolean =>
    [...this.figures.values()].some(({ role: { roleContainer: figure } }) => {
      const aside = Math.abs(x - figure!.x);
      const above = figure!.y - y;
      return aside < FIGURE.half && above > 0 && above < FIGURE.high;
    });

  private figureOf = (userId: number): CastleRole | undefined => this.standOf(userId)?.role;

  /**
   * Called when the ranking has changed. Updates hearts, clones and the skill, which depend on the numbers of answers.
   */
  update(): void {
    for (const { role, name } of this.figures.values()) {
      name.update();
      const row = StudentRankList.find(({ id }) => id === role.roleContainer?.userId);
      if (row) role.growClones(clonesFor(row.right));
    }
    this.orderNames();
    const used = $_gameInfo.gameUsers?.find(({ userId }) => userId === $_USER.id)?.skills;
    this.skill.update(ownRow()?.right ?? 0, used);
    this.teacher?.update();
  }

  /** Puts the child's own name and those of the leaders first, so that they are visible in a crowd. */
  private orderNames(): void {
    const leaders = playersRanked().slice(0, LEADERS);
    const first = [$_USER.id, ...leaders.map(({ id }) => id)].map((id) => this.standOf(id));
    const all = new Set([...first, ...this.figures.values()]);
    this.names = [...all].flatMap((stand) => stand?.name ?? []);
  }

  /** Lets the child's own figure be happy or sad about an answer. */
  react(isRight: boolean): void {
    const role = this.figureOf($_USER.id);
    if (isRight) this.charge.count++;
    if (isRight) role?.playSuccessAnimation();
    else role?.playErrorAnimation();
  }

  // ---- monsters

  private updateMonster(info: MonsterInfo): void {
    const known = this.monsters.find(({ enemyData }) => enemyData.id === info.id);
    if (known) return this.move(known, info);
    this.wave = Math.max(this.wave, Math.floor(info.id / 100));
    const monster = new MonsterContainer({ ...info });
    monster.on('press', this, (touch: Touch) => touch.stop());
    monster.on('click', this, () => this.onMonsterClick(monster));
    monster.visible = false;
    this.monsters.push(monster);
    this.monsterIds.set(monster, info.id);
    this.updateMonsterBloodBar(monster);
    this.move(monster, info);
    this.gameBox.add(monster);
  }

  private callWave(monsters: readonly MonsterInfo[]): void {
    const first = monsters.find(({ id }) => id === this.wave * 100);
    if (!first || serverClock.getDateTimeCurrent() - first.at > NEWS) return;
    const { free } = this.teacher ?? this.panel;
    callOut(this, { text: '第【-x1-】波！', values: [this.wave] }, { x: free.width / 2, y: 0.55 * free.height });
    SoundManager.playSound('comic/giggle', { volume: 0.6 });
  }

  /** Gives a monster a new place or speed. */
  private move(monster: MonsterContainer, { s, v, at }: Pick<MonsterInfo, 's' | 'v' | 'at'>): void {
    const { enemyData } = monster;
    if (at < enemyData.at) return;
    enemyData.s = s;
    enemyData.v = v;
    enemyData.at = at;
    const isSlow = v < 0.9 * speedOf(this.activePath, enemyData.kind as MonsterKind);
    if (isSlow) monster.addFilter('cold');
    else monster.removeFilter('cold');
  }

  private gameLoop(passed: number): void {
    const { x: mapX, y: mapY, scale } = this.gameBox;
    // While players choose their roles, neither questions nor a ranking cover the map.
    const { width } = this.isFighting ? (this.teacher ?? this.panel).free : this;
    const shown: NameLabel[] = [];
    const top = -mapY / scale;
    for (const name of this.names) {
      name.keepWithin(-mapX / scale, (width - mapX) / scale, top, 1 / scale);
      name.settle(shown, this.names, top + HUD / scale);
      if (!name.visible) continue;
      shown.push(name);
      // The beads follow the name, which is pushed inwards at the screen's edge.
      if (name.isOwn) this.charge.set({ x: name.x + (name.width * name.scale) / 2 + 20, y: name.y });
    }
    const now = serverClock.getDateTimeCurrent();
    const ease = Math.exp(-passed / CATCH_UP);
    for (const monster of this.monsters) {
      const { id, s, v, at } = monster.enemyData;
      if (now < at) continue;
      const told = s + (v * (now - at)) / 1000;
      const seen = told + ((this.walked.get(monster) ?? told) - told) * ease;
      this.walked.set(monster, seen);
      const { x, y } = placeAt(this.activePath, seen);
      const lane = ((id % 3) - 1) * LANE;
      monster.x = x;
      monster.y = y + lane;
      monster.zOrder = Math.round(y) + lane;
      const base = this.monsterPositions.get(monster);
      if (base) [base.baseX, base.baseY] = [x, y + lane];
      else this.appear(monster, { baseX: x, baseY: y + lane });
    }
  }

  private appear(monster: MonsterContainer, position: BasePosition): void {
    this.monsterPositions.set(monster, position);
    monster.visible = true;
    monster.alpha = 0;
    tween<Node>(monster, { alpha: 1 }, 350);
  }

  /** Returns the middle of a monster. */
  getMonsterPosition(monster: MonsterContainer): MapPoint | undefined {
    const base = this.monsterPositions.get(monster);
    return base && { x: base.baseX, y: base.baseY, z: monster.monsterBounds.height / 2 };
  }

  /** Returns the monster nearest to a player's figure. */
  findNearestMonster(userId: number): MonsterContainer | undefined {
    const own = this.userRolePositions.get(userId);
    if (!own) return undefined;
    let nearest: MonsterContainer | undefined;
    let least = Infinity;
    for (const monster of this.monsters) {
      const base = this.monsterPositions.get(monster);
      const far = base ? Math.hypot(base.baseX - own.baseX, base.baseY - own.baseY) : Infinity;
      if (far >= least || monster.enemyData.hp <= 0) continue;
      least = far;
      nearest = monster;
    }
    return nearest;
  }

  private updateMonsterBloodBar({ enemyData, bloodBar }: MonsterContainer): void {
    const share = Math.min(1, Math.max(0, (enemyData.hp || 0) / (enemyData.maxhp || 100)));
    const tint = share <= 0.25 ? 0xff0000 : share <= 0.5 ? 0xffff00 : 0x00ff00;
    bloodBar.hpBar.set({ width: bloodBar.maxWidth * share, visible: share > 0, tint });
  }

  // ---- strikes

  private handleAttack({ hits, moves, wall }: ServerEvents['SERVER_CASTLE']): void {
    for (const hit of hits) this.showHit(hit);
    for (const move of moves) {
      const [id, s, v, at] = move;
      const monster = this.monsters.find(({ enemyData }) => enemyData.id === id);
      // A monster is only pushed back or slowed down when the strike has been seen to hit it.
      if (this.strikes.get(id)) this.pushes.set(id, move);
      else if (monster) this.move(monster, { s, v, at });
    }
    this.updateCityWallBlood(wall, FULL_WALL);
  }

  private showHit([userId, key, hits]: CastleHit): void {
    const found = hits.flatMap(([id, hp]) => {
      const monster = this.monsters.find(({ enemyData }) => enemyData.id === id);
      return monster ? [{ monster, id, hp }] : [];
    });
    if (userId === $_USER.id && key === 'hit-1') this.charge.count--;
    else if (userId === $_USER.id) this.skill.done();
    for (const { id } of found) this.strikes.set(id, (this.strikes.get(id) ?? 0) + 1);
    const landed = () => {
      if (this.destroyed) return;
      for (const { monster, id, hp } of found) this.handleBulletLanding(monster, id, hp);
    };
    const role = this.figureOf(userId);
    if (role && found.length) role.attack({ key, targets: found.map(({ monster }) => monster), landed });
    else landed();
  }

  /** Called when a strike lands. Shows the damage that the server has decided. */
  private handleBulletLanding(monster: MonsterContainer, id: number, hp: number): void {
    const left = (this.strikes.get(id) ?? 1) - 1;
    if (left > 0) this.strikes.set(id, left);
    else this.strikes.delete(id);
    const push = this.pushes.get(id);
    if (!left && push) {
      this.pushes.delete(id);
      this.move(monster, { s: push[1], v: push[2], at: push[3] });
    }
    this.hurt(monster, hp);
  }

  /** Lowers a monster's HP. They never rise, whatever the order in which strikes land. */
  private hurt(monster: MonsterContainer, hp: number): void {
    const { enemyData } = monster;
    if (monster.isDying || hp >= enemyData.hp) return;
    enemyData.hp = hp;
    this.updateMonsterBloodBar(monster);
    this.showMonsterInfo(monster);
    if (hp <= 0) this.leave(monster, true);
  }

  /** Removes a monster that was beaten or has got through the gate. */
  private leave(monster: MonsterContainer, isBeaten: boolean): void {
    const { id } = monster.enemyData;
    this.monsters.splice(this.monsters.indexOf(monster), 1);
    for (const table of [this.monsterIds, this.monsterPositions, this.walked]) table.delete(monster);
    this.strikes.delete(id);
    this.pushes.delete(id);
    if (this.selectedMonster === monster) this.selectMonster();
    if (isBeaten) monster.die();
    else {
      monster.isDying = true;
      tween<Node>(monster, { x: monster.x - 70, alpha: 0 }, 300, 'cubicIn', () => monster.destroy());
    }
    const [last] = this.monsters;
    if (this.monsters.length === 1 && last!.enemyData.id >= waves.length * 100) this.giveUp(last!);
  }

  /**
   * Updates HP and removes monsters by the server's latest state. Monsters with strikes on their way are left until
   * these have landed.
   */
  private settle(): void {
    this.countHeart();
    const told = new Map(($_gameInfo.settleMonsterInfoList ?? []).map((info) => [info.id, info]));
    for (const monster of [...this.monsters]) {
      const { id } = monster.enemyData;
      if (this.strikes.get(id)) continue;
      const info = told.get(id);
      if (info) this.hurt(monster, info.hp);
      else this.leave(monster, (this.walked.get(monster) ?? 0) < routeLength(this.activePath) - GATE);
    }
    if (this.selectedMonster) return;
    const nearest = this.findNearestMonster($_USER.id);
    if (nearest) this.showMonsterInfo(nearest);
    else this.panel.enemyBloodBox.visible = false;
  }

  /** Lets the very last monster wave a white flag. */
  private giveUp(monster: MonsterContainer): void {
    const flag = new Image();
    flag.set({
      name: 'flag',
      skin: 'castle/white-flag',
      anchorX: 0.2,
      anchorY: 0.92,
      x: 44,
      y: -24,
      mouseEnabled: false,
    });
    monster.add(flag);
    if (isCalm()) return;
    const wave = (): void => void tween(flag, { rotation: flag.rotation > 0 ? -16 : 18 }, 380, 'sineOut', wave);
    wave();
  }

  // ---- what the panel shows

  private updateCityWallBlood(hp: number, maxHp: number): void {
    this.panel.userBloodBox.show(hp, maxHp, '城墙', 'castle/keep-small');
    const isHit = hp < this.wall;
    this.wall = hp;
    this.land?.showWall(hp / maxHp, isHit && this.isFighting);
    if (isHit) SoundManager.playSound('castle-wall/thud');
  }

  private showMonsterInfo(monster: MonsterContainer): void {
    if (this.selectedMonster && this.selectedMonster !== monster) return;
    const { name, avatar, hp, maxhp } = monster.enemyData;
    this.panel.enemyBloodBox.show(Math.max(0, hp), maxhp, name, monsterPicture(avatar));
  }

  /** Selects a tapped monster: marks it with a tint and the arrow, and moves the map to it. */
  private onMonsterClick(monster: MonsterContainer): void {
    if (monster.isDying) return;
    this.selectMonster(monster);
    this.showMonsterInfo(monster);
    const at = this.getMonsterPosition(monster);
    if (at) this.drag.focusOnPosition(at);
  }

  private selectMonster(monster?: MonsterContainer): void {
    this.selectedMonster?.removeFilter('selected');
    this.selectedMonster = monster;
    this.row.remove();
    if (!monster) return;
    monster.addFilter('selected');
    monster.add(this.row);
    this.row.pointAt(0, monster.monsterBounds.y - 46);
  }
}
