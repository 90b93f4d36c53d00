import {
  animate,
  Box,
  call,
  Drawing,
  follow,
  Image,
  Path,
  repeat,
  stage,
  timers,
  to,
  together,
  tween,
  wait,
  type Node,
  type Touch,
} from '../../../engine';
import { cellMiddle, lane, rightWay, type MazeTheme, type Point } from '../../../art/games/hyjj';
import { SoundManager } from '../../kit/SoundManager';
import { RoundView, type Room } from '../../play/thinking/round';
import { Bubble, isCalm, playMark, shake, showFirstMove } from '../../ui';
import { leavePrints, Leader } from './leader';
import { timesOf } from './levels';
import { aimAt, deal, MISHAP, nextTo, PACE, sceneOf, standsBefore, stepTo } from './rules';

const WIDTH = 1920;
const DOT_GAP = 46;
/** Distance in pixels within which a finger grabs the hero or its handle. */
const GRASP = 80;
/** Pixels per second at which the line is pulled in. */
const REEL = 4500;

interface Look {
  /** Centre of the hero, relative to its position. */
  hero: Point;
  /** Left and right edge of the important part of the picture, which is visible on every screen. */
  left: number;
  right: number;
  question: string;
  bubble: Point;
  /** Colour of the line behind the hero. The pig has none, because it leaves footprints. */
  line?: string;
}

const looks: Record<MazeTheme, Look> = {
  fish: {
    hero: [159, 225],
    left: -50,
    right: 1800,
    question: '小精灵能钓到谁？',
    bubble: [564, 950],
    line: '#1B3350',
  },
  pig: { hero: [120, 155], left: 150, right: 1740, question: '小猪能吃到哪样好吃的？', bubble: [560, 890] },
  kite: {
    hero: [120, 204],
    left: 170,
    right: 1680,
    question: '小精灵能拉住哪只风筝？',
    bubble: [720, 884],
    line: '#D9363E',
  },
};

/** Whether the maze with this key is mirrored. Lost mazes return mirrored, so that nobody wins by memory alone. */
const turned = new Map<string, boolean>();

export class MazeRound extends RoundView<MazeTheme> {
  private readonly theme = this.start.choice.mode;
  private readonly look = looks[this.theme];
  private readonly times = timesOf(this.theme, this.level);
  private readonly key = `${this.theme}-${this.level}`;
  readonly isMirrored = turned.get(this.key) ?? this.start.records.best(this.start.choice)?.isSuccess === 'F';
  readonly lead = deal(this.theme, this.level);
  private readonly scene = new Box();
  private readonly line = new Drawing();
  private readonly marks = new Box();
  private readonly hero = new Image();
  private bubble?: Bubble;
  private readonly leader = new Leader(this.theme, this.lead.maze);
  private targets: Image[] = [];
  private isWon = false;
  /** The finger that leads the hero, and the hero's distance from it. */
  private finger?: { touch: Touch; dx: number; dy: number };
  /** The cell that the hero is walking to. */
  private aim?: number;
  /** Whether the hero is walking into a new cell, not back to the previous one. */
  private isAhead = true;
  /** The fish on the line, which is pulled in with it. */
  private caught?: Image;
  /** Whether an animation is running, during which the hero doesn't follow the finger. */
  private isBusy = false;

  protected rules() {
    return { limit: this.times.limit * 1000 };
  }

  override get stars(): number {
    const used = this.round.clock.used / 1000;
    return used <= this.times.three ? 3 : used <= this.times.two ? 2 : 1;
  }

  protected counts() {
    const qright = this.isWon ? 1 : 0;
    return { qtotal: 1, qright, qwrong: 1 - qright };
  }

  protected override firstDrag(): readonly Node[] {
    const { maze } = this.lead;
    // Only shows the way up to the first fork, so that the maze isn't solved.
    const way = rightWay(maze).cells;
    const fork = way.findIndex((cell, i) => maze.open[cell]!.length > (i ? 2 : 1));
    return this.leader.thumbs(way.slice(0, Math.min(4, Math.max(2, fork + 1))).map((cell) => this.middle(cell)));
  }

  /** After a loss the pupil can look at the right way. */
  override ending(isWon: boolean) {
    return { ...super.ending(isWon), canLook: !isWon };
  }

  protected override posing(): readonly Node[] {
    const { theme, leader, hero, lead } = this;
    return theme === 'pig' ? [leader] : [hero, this.targets[lead.maze.right]!];
  }

  override lastLook(isWon: boolean): number {
    return isWon ? 2800 : 2500;
  }

  protected begin(): void {
    this.round.on('over', this, this.over);
    const { theme, scene, marks, hero, line, leader, look, lead, times } = this;
    const { maze, place, start, targets } = sceneOf(lead);
    this.bar.stars!.places = [0, 1 - times.two / times.limit, 1 - times.three / times.limit];
    this.child<Image>('ground')!.skin = `bg/maze-${theme}`;
    const field = new Image();
    field.set({ name: 'maze', skin: `hyjj/${theme}-${maze}` as Image['skin'], mouseEnabled: false });
    this.pin(field, place);
    this.targets = targets.map((middle, i) => {
      const target = new Image();
      target.set({ name: `target${i + 1}`, skin: `hyjj/target-${theme}-${lead.targets[i]!}` as Image['skin'] });
      const [x, y] = this.at(middle);
      return target.set({ anchorX: 0.5, anchorY: 0.5, x, y }).on('click', this, this.showStart, i);
    });
    const bubble = new Bubble(look.question, (theme === 'pig') === this.isMirrored ? 'left' : 'right', 620);
    const [side] = look.bubble;
    this.bubble = bubble.set({ x: this.isMirrored ? WIDTH - side - bubble.width : side });
    if (theme === 'fish') {
      const rock = new Image().set({ skin: 'hyjj/rock', mouseEnabled: false });
      this.pin(rock, [-60, 372]);
      scene.add(rock);
    }
    const [heroX, heroY] = this.at([start[0] + look.hero[0], start[1] + look.hero[1]]);
    marks.mouseEnabled = line.mouseEnabled = hero.mouseEnabled = false;
    scene.add(field, line, marks, ...this.targets, bubble);
    if (theme !== 'pig') {
      hero.set({ name: 'hero', skin: `hyjj/hero-${theme}`, anchorX: 0.5, anchorY: 0.5, x: heroX, y: heroY });
      if (this.isMirrored) hero.scaleX = -1;
      scene.add(hero);
    }
    scene.add(leader);
    leader.comeFrom(heroX, heroY);
    scene.set({ name: 'scene', width: WIDTH, height: 1080, mouseThrough: true });
    this.add(scene);
    this.on('press', this, this.take).on('move', this, this.draw).on('release', this, this.letGo);
    timers.frame(this, this.walk);
  }

  protected layout(room: Room): void {
    const [left, right] = this.isMirrored
      ? [WIDTH - this.look.right, WIDTH - this.look.left]
      : [this.look.left, this.look.right];
    const scale = Math.min(1, (stage.width - 40) / (right - left));
    const free = stage.height * (1 - scale);
    const x = scale === 1 ? (stage.width - WIDTH) / 2 : 20 - left * scale;
    const y = Math.min(free, Math.max(free * 0.6, room.y - 110));
    this.scene.set({ scale, x, y });
    // In a small scene the bubble is lower, so that it doesn't cover the target that it describes.
    this.bubble!.y = this.look.bubble[1] + Math.min(100, (free - y) / scale);
  }

  /** Converts a position of the maze to the screen, or back. Mirrors it if necessary. */
  private at([x, y]: Point): Point {
    return [this.isMirrored ? WIDTH - x : x, y];
  }

  private middle(cell: number): Point {
    return this.at(cellMiddle(this.lead.maze, cell));
  }

  /** Places a picture by its corner. In a mirrored maze, it extends to the left from there. */
  private pin(image: Image, corner: Point): void {
    const [x, y] = this.at(corner);
    image.set({ x, y });
    if (this.isMirrored) image.scaleX = -1;
  }

  private take(touch: Touch): void {
    if (this.finger || this.round.isOver) return;
    const { x, y } = this.scene.fromStage(touch.x, touch.y);
    const { leader, hero } = this;
    const near = [leader, leader.grip, ...(hero.parent ? [hero] : [])];
    if (!near.some((one) => Math.hypot(one.x - x, one.y - y) < GRASP)) return;
    touch.take(this);
    this.finger = { touch, dx: leader.x - x, dy: leader.y - y };
    leader.isHeld = true;
    SoundManager.playSound('common/click');
  }

  private letGo(touch: Touch): void {
    if (touch !== this.finger?.touch) return;
    this.finger = undefined;
    this.leader.isHeld = false;
  }

  /**
   * The position that the finger leads the hero to. It keeps the distance that the hero had from the finger at first.
   */
  private get goal(): { x: number; y: number } | undefined {
    const { finger, scene } = this;
    if (!finger) return undefined;
    const { x, y } = scene.fromStage(finger.touch.x, finger.touch.y);
    return { x: x + finger.dx, y: y + finger.dy };
  }

  private draw(touch: Touch): void {
    if (touch === this.finger?.touch) this.follow();
  }

  private follow(): void {
    const { goal, leader, lead } = this;
    if (!goal || this.isBusy || this.round.isOver) return;
    leader.lookAt(goal.x, goal.y);
    const aim = aimAt(lead, ...this.at([goal.x, goal.y]));
    if (aim !== undefined) this.aim = aim;
    // The hero may turn back between two cells, but it can't turn a corner before it has reached the cell.
    if (this.isAhead && this.aim !== undefined && nextTo(lead, this.aim) === lead.trail.at(-2)) this.stepOn();
  }

  private stepOn(): boolean {
    const { lead } = this;
    const before = lead.trail.length;
    if (this.aim === undefined || !stepTo(lead, this.aim)) return false;
    this.isAhead = lead.trail.length > before;
    return true;
  }

  /** Moves the hero as far as it can walk in the time passed, and updates its trail. */
  private walk(passed: number): void {
    const { leader, lead } = this;
    let left = ((this.caught ? REEL : PACE) * passed) / 1000;
    let hasMoved = false;
    while (left > 0 && (this.caught || !this.isBusy)) {
      const [x, y] = this.middle(lead.trail.at(-1)!);
      const far = Math.hypot(x - leader.x, y - leader.y);
      hasMoved ||= far > 0;
      const share = far > left ? left / far : 1;
      leader.set({ x: leader.x + (x - leader.x) * share, y: leader.y + (y - leader.y) * share });
      if (far > left) break;
      left -= far;
      if (far > 0 && !this.caught && this.meets()) break;
      if (this.caught) {
        if (lead.trail.length === 1) return this.land(this.caught);
        this.aim = lead.trail.at(-2);
      } else this.follow();
      if (!this.stepOn()) break;
      hasMoved = true;
    }
    this.caught?.set({ x: leader.x, y: leader.y });
    if (hasMoved) this.leaveTrail();
  }

  /** Draws the line from the sprite's hand through the maze, or the pig's footprints. */
  private leaveTrail(): void {
    const { lead, leader, hero, line, look } = this;
    const way = (this.isAhead ? lead.trail.slice(0, -1) : lead.trail).map((cell) => this.middle(cell));
    if (!look.line) return leavePrints(this.marks, way);
    const hand: Point = [hero.x + (this.isMirrored ? -70 : 70), hero.y - 8];
    const points = [hand, ...way, [leader.x, leader.y - (this.theme === 'fish' ? 20 : 0)] as const].flat();
    line.clear().poly(points, { line: look.line, lineWidth: 6, open: true });
  }

  /** Reaching a target answers the question. Returns whether the hero is at a target. */
  private meets(): boolean {
    const { lead } = this;
    const target = standsBefore(lead);
    if (target === undefined || !this.isAhead) return false;
    this.isWon = target === lead.maze.right;
    playMark(this.isWon);
    if (this.isWon) this.round.end(true);
    else this.turnRound(this.targets[target]!);
    return true;
  }

  /** The hero is at a wrong target. The target reacts, and the hero turns back. */
  private turnRound(target: Image): void {
    const { leader, theme } = this;
    this.isBusy = true;
    this.aim = undefined;
    leader.lookAt(target.x, target.y);
    const [x, y] = [target.x - leader.x, target.y - leader.y];
    const far = Math.hypot(x, y) || 1;
    const home = { x: leader.x, y: leader.y };
    const bump = { x: leader.x + (x / far) * 16, y: leader.y + (y / far) * 16 };
    if (!isCalm()) {
      // The pig bumps its nose, the fish shakes its head, and the wind blows the kite away.
      animate(leader, to(leader, bump, 90, 'cubicIn'), to(leader, home, 260, 'backOut'));
      if (theme === 'fish') animate(target, repeat(to(target, { scaleX: -1 }, 150), { times: 3, back: true }));
      else if (theme === 'pig') shake(target);
      else {
        const { x: kiteX, y: kiteY } = target;
        animate(
          target,
          to(target, { x: kiteX + 60, y: kiteY - 50, rotation: 24 }, 350, 'sineOut'),
          to(target, { x: kiteX, y: kiteY, rotation: 0 }, 550, 'backOut'),
        );
      }
    }
    this.flyUp(theme === 'pig' ? leader : target);
    timers.once(MISHAP, this, () => {
      this.isBusy = false;
      const [backX, backY] = this.middle(this.lead.trail.at(-2)!);
      leader.lookAt(backX, backY);
    });
  }

  /** Small pictures fly up: stars for the pig, bubbles for the fish, clouds for the wind. */
  private flyUp({ x, y }: Node): void {
    for (const side of [-1, 0, 1]) {
      const one = new Image();
      one.set({ skin: `hyjj/oops-${this.theme}`, anchorX: 0.5, anchorY: 0.5, x: x + side * 34, y: y - 30 });
      one.mouseEnabled = false;
      this.scene.add(one);
      animate(
        one,
        to(one, { x: x + side * 62, y: y - 80 + 14 * side * side }, 500, 'cubicOut'),
        to(one, { alpha: 0 }, 400),
        call(() => one.destroy()),
      );
    }
  }

  /** A tap on a target doesn't answer. It shows where to start, and the hero jumps. */
  private showStart(target: number): void {
    if (this.round.isOver) return;
    shake(this.targets[target]!, 6);
    this.leader.hop();
    showFirstMove(this.firstDrag(), 'start');
  }

  private over(isWon: boolean): void {
    this.finger = undefined;
    this.leader.isHeld = true;
    // Removes the places that the hand for the first move pointed to.
    this.leader.thumbs([]);
    turned.set(this.key, isWon ? this.isMirrored : !this.isMirrored);
    this.isBusy = true;
    if (isWon) this.reachTarget();
    else this.explain();
  }

  /** The hero goes through the door to its target, and then the ending begins. */
  private reachTarget(): void {
    const { leader, lead } = this;
    const { maze } = lead;
    const target = this.targets[maze.right]!;
    const way = lane(maze, maze.targets[maze.right]!, sceneOf(lead).targets[maze.right]!).map((one) => this.at(one));
    animate(
      leader,
      follow(leader, new Path(way.map(([x, y]) => ({ x, y }))), 400, { ease: 'sineOut' }),
      call(() => this.meet(target)),
    );
  }

  private meet(target: Image): void {
    const { hero, theme, leader } = this;
    SoundManager.playSound('common/star-2');
    if (theme === 'fish') {
      // The fish has bitten, so it is pulled in with the line.
      this.caught = target;
      this.scene.add(target);
      return;
    }
    if (theme === 'pig') {
      // The target shrinks in three bites, and the pig grows rounder.
      animate(
        target,
        wait(100),
        to(target, { scale: 0.7 }, 120),
        wait(140),
        to(target, { scale: 0.4 }, 120),
        wait(140),
        to(target, { scale: 0 }, 120),
      );
      animate(leader, to(leader, { scale: 1.5 }, 300, 'backOut'), wait(300), to(leader, { scale: 2 }, 300, 'backOut'));
      return;
    }
    // The kite comes down to the sprite, and then the wind carries both up.
    leader.visible = false;
    this.line.clear();
    hero.skin = 'hyjj/hero-kite-up';
    const above = { x: hero.x, y: hero.y - 190 };
    animate(target, to(target, above, 700, 'sineInOut'));
    animate(
      hero,
      wait(750),
      call(() => {
        for (const one of [hero, target]) tween(one, { y: one.y - 560, x: one.x + 200 }, 1300, 'sineInOut');
      }),
    );
  }

  /** The fish has left the maze and flies up to the sprite. */
  private land(fish: Image): void {
    const { hero, leader, line } = this;
    timers.clear(this, this.walk);
    leader.visible = false;
    line.clear();
    hero.skin = 'hyjj/hero-kite-up';
    const side = this.isMirrored ? -1 : 1;
    animate(
      fish,
      together(to(fish, { x: hero.x + 130 * side }, 500), to(fish, { y: hero.y - 90 }, 500, 'backOut')),
      call(() => shake(fish)),
    );
  }

  /** Draws the right way from the entrance to the target. */
  private explain(): void {
    const { lead, marks } = this;
    const { maze } = lead;
    const { cells } = rightWay(maze);
    const door = maze.targets[maze.right]!;
    const points = [
      ...cells.map((cell) => cellMiddle(maze, cell)),
      ...lane(maze, door, sceneOf(lead).targets[maze.right]!).slice(1),
    ].map((point) => this.at(point));
    const way = new Path(points.map(([x, y]) => ({ x, y })));
    const count = Math.floor(way.length / DOT_GAP);
    for (let i = 0; i <= count; i++) {
      const { x, y } = way.at(i * DOT_GAP);
      animate(
        marks,
        wait((1500 * i) / count),
        call(() => {
          const dot = new Image();
          marks.add(dot.set({ skin: 'hyjj/dot-right', anchorX: 0.5, anchorY: 0.5, x, y }));
        }),
      );
    }
    timers.once(1600, this, () => shake(this.targets[maze.right]!));
  }
}
