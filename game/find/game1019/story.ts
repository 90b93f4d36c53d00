/*
 * Parts fly from a rack into a robot, which wakes up as the answers come in and dances at the end.
 * goOn turns the progress into two counts, the parts with a light around them and the parts that
 * have left the rack, and build carries them out. The field built joins the answers: build raises
 * it, and work reads it to move the parts that came earlier. Robot and beaver are boxes with their
 * own coordinates, so whatever moves between the robot and the stage is converted by hand. The
 * delays in won rest on the flight time in build.
 */
import { tokens } from '../../../art/tokens';
import { animate, Box, call, Drawing, nth, to, wait, type Image } from '../../../engine';
import { Story } from '../../play/numbered/story';
import { begunOf, doneOf } from '../../ui';

const FLOOR = 224;
const PARTS = 6;
const RACK = { x: -352, y: FLOOR - 116 };
const BEAVER = { x: 320, y: FLOOR - 84 };
/** Returns the place of a part, relative to the centre of the robot's feet. */
const socket = (i: number) => ({ x: i % 2 ? 96 : -96, y: -202 + Math.floor(i / 2) * 74 });
/** Scale of the robot, so that there is space for it to stand up. */
const SIZE = 0.88;
/** How much higher the robot is when it stands on its legs. */
const LEGS = 58;

/** A robot sits in the workshop and doesn't move. Each part brings it a little more to life. */
export class RobotStory extends Story {
  private robot!: Box;
  private head!: Image;
  private arms: Image[] = [];
  private legs!: Image;
  private door!: Image;
  private tulip!: Image;
  private pieces: Image[] = [];
  /** Lights around the fastened parts. */
  private lights: Drawing[] = [];
  private beaver!: Box;
  private wrench!: Image;
  /**
   * Number of parts that have left the rack, and so also the index of the next one. Only start
   * sets it back.
   */
  private built = 0;

  /**
   * The pieces are placed on the stage at the rack, not in the robot; build moves them over later.
   * The legs are in the robot from the beginning but stay hidden until won.
   */
  protected start(): void {
    this.built = 0;
    this.robot = new Box();
    this.robot.set({ x: 0, y: FLOOR, scale: SIZE });
    this.legs = this.place('game1019/legs', 0, -30, { visible: false });
    // The right arm is the left one mirrored by scaleX, so its rotation has the opposite sign: 6
    // on the left, -6 on the right. The swing in work returns to these same angles.
    this.arms = [-1, 1].map((side) =>
      this.place('game1019/arm', side * 150, -210, { anchorY: 0.12, scaleX: -side, rotation: side * -6 }),
    );
    this.head = this.place('game1019/head-dark', 0, -238, { anchorY: 0.86, rotation: 13 });
    this.tulip = this.place('game1019/tulip', 0, -126, { scale: 0.8 });
    this.door = this.place('game1019/door', -52, -132, { anchorX: 0 });
    this.robot.add(this.legs, ...this.arms, this.head, this.place('game1019/body', 0, -128), this.tulip, this.door);
    this.lights = Array.from({ length: PARTS }, (_, i) => {
      const { x, y } = socket(i);
      const light = new Drawing().circle(0, 0, 37, { line: tokens.color.rightBright, lineWidth: 9 });
      return light.set({ x, y, visible: false, mouseEnabled: false });
    });
    this.robot.add(...this.lights);
    this.add(this.robot);
    this.place('game1019/rack', RACK.x, RACK.y);
    this.pieces = Array.from({ length: PARTS }, (_, i) => {
      // Two rows of three: piece 4 gets column 1 and row 1, so it lies in the middle of the lower
      // row.
      const [column, row] = [i % 3, Math.floor(i / 3)];
      return this.place(nth('game1019/part', i + 1), RACK.x + (column - 1) * 84, RACK.y + (row ? 44 : -58));
    });
    this.beaver = new Box();
    this.beaver.set(BEAVER);
    this.wrench = this.place('game1019/wrench', -78, -4, { anchorX: 0.75, anchorY: 0.75 });
    const beaver = this.place('game1019/beaver', 0, 0);
    this.beaver.add(beaver, this.wrench);
    this.add(this.beaver);
    this.hero = this.beaver;
    this.cast = [beaver];
  }

  goOn(p: number): void {
    const due = doneOf(PARTS, p);
    this.sound(`game1019/beep-${due as 0}`);
    this.slide(this.beaver, { x: BEAVER.x - 90 }, 180);
    const { wrench } = this;
    // The wrench waits 180 for the beaver to arrive, then turns for 4 * 90 = 360. It is at rest at
    // 540, before the beaver walks back at 620.
    animate(wrench, wait(180), ...[50, 0, 50, 0].map((rotation) => to(wrench, { rotation }, 90, 'sineInOut')));
    this.later(620, () => this.slide(this.beaver, { x: BEAVER.x }, 220));
    // This has to come before build, which raises built at once. Otherwise a part still flying in
    // from the rack would start to move as well.
    this.work();
    this.build(due, begunOf(PARTS, p));
  }

  /** Adds a part. The next answer fastens it. */
  private build(due: number, there = due): void {
    const { robot, lights } = this;
    // The lights wait until the flight of 380 is over, so no ring appears around an empty place.
    this.later(400, () => lights.slice(0, due).forEach((light) => (light.visible = true)));
    for (; this.built < there; this.built++) {
      const part = this.pieces[this.built]!;
      const { x, y } = socket(this.built);
      robot.add(part);
      // Turns stage coordinates into those of the robot, so the part doesn't jump when it changes
      // its parent. The first piece, at x -436 and y 50, gets about -495 and -198. This ignores
      // rotation, so the robot must be upright here.
      part.set({ x: (part.x - robot.x) / SIZE, y: (part.y - robot.y) / SIZE });
      this.fly(part, x, y, 110, 380);
    }
    // The battery wakes the robot.
    if (due >= 2) this.later(420, () => (this.head.skin = 'game1019/head-awake'));
    // The head straightens as parts are fastened: 13 degrees with none, 6.5 with three, 0 with all
    // six.
    this.slide(this.head, { rotation: 13 * (1 - due / PARTS) }, 400);
  }

  /** The parts that are built in start to move. */
  private work(): void {
    const swing = (part: Image, far: number, rest: number) =>
      animate(part, ...[far, rest, far, rest].map((rotation) => to(part, { rotation }, 190, 'sineInOut')));
    this.pieces.slice(0, this.built).forEach((part, i) => {
      if (i === 0 || i === 4)
        animate(
          part,
          to(part, { rotation: 360 }, 800, 'sineInOut'),
          call(() => (part.rotation = 0)),
        );
      else if (i === 3) swing(part, 26, 0);
      else this.hop(part, 12, 3, 240);
    });
    // Here built is still the count from before this answer, so the arms join in once three parts
    // were there already.
    if (this.built > 2) this.arms.forEach((arm, i) => swing(arm, i ? -32 : 32, i ? -6 : 6));
  }

  /** A spring jumps out of the robot. */
  mishap(): void {
    const { robot } = this;
    const spring = this.place('game1019/spring', robot.x, robot.y - 115, { scale: 0.6 });
    const way = [
      { x: 190, high: 230 },
      { x: 440, high: 170 },
      { x: 200, high: 190 },
    ];
    // Runs once directly and then at the end of each flight. Three calls use up the hops, and the
    // fourth finds none, sends the spring back into the robot and destroys it.
    const next = () => {
      const hop = way.shift();
      if (!hop) return this.fly(spring, robot.x, robot.y - 130, 150, 200, () => spring.destroy());
      // Two hops are left just after the first was taken, so the boing belongs to the first jump
      // only.
      this.sound(way.length === 2 ? 'comic/boing' : 'common/bead');
      this.fly(spring, hop.x, FLOOR - 40, hop.high, 210, next);
    };
    next();
    this.shake(robot, 8);
    this.hop(this.beaver, 50, 1, 400);
  }

  /** The robot gets up and dances. Then the door in its chest opens, with a tulip inside. */
  won(): void {
    const { robot, head, legs, door, tulip, beaver } = this;
    this.build(PARTS);
    // The last parts must have landed before this, because their y is read below and moved up from
    // there. Their flights take 380.
    this.later(430, () => {
      head.skin = 'game1019/head-happy';
      legs.visible = true;
      this.sound('game1019/song');
      // The legs stay on the floor while everything else in the box, lights and tulip included,
      // rises to make them visible.
      for (const part of robot.children) if (part !== legs) this.slide(part, { y: part.y - LEGS }, 200);
      const steps = [7, -7, 7, -7, 7, -7, 7, -7, 0].map((rotation) => to(robot, { rotation }, 170, 'sineInOut'));
      animate(robot, ...steps);
      this.arms.forEach((arm, i) => {
        const up = i ? -130 : 130;
        animate(arm, ...[up, up * 0.7, up, up * 0.7, up].map((rotation) => to(arm, { rotation }, 200, 'sineInOut')));
      });
    });
    this.later(800, () => {
      // The door is anchored at its left edge, so a negative scaleX folds it over to the other
      // side like a hinge.
      animate(door, to(door, { scaleX: -0.5 }, 180, 'sineInOut'));
      this.add(tulip);
      // The tulip leaves the robot, so its raised place is converted to the stage: 224 - (126 +
      // 58) * 0.88 is about 62.
      tulip.set({ x: robot.x, y: robot.y - (126 + LEGS) * SIZE });
      this.wrench.visible = false;
      this.fly(tulip, BEAVER.x - 84, BEAVER.y - 20, 120, 420, () => this.hop(beaver, 46, 3, 320));
    });
  }
}
