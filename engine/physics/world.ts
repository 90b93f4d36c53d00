import { BoxShape, Settings, Vec2, World as Space, type Body as Solid, type Contact } from 'planck';
import { Emitter } from '../events';
import type { Node } from '../node';
import { timers } from '../timers';
import { Body, type BodyOptions } from './body';

// The physics library calculates in metres and works best with bodies of about one metre.
Settings.lengthUnitsPerMeter = 100;

const STEP = 1000 / 60;
const CALM = 100;
/**
 * Limits at which bodies count as touching and as resting. A crowd of bodies would hardly ever rest with the exact
 * ones.
 */
const exact = { linearSlop: 0.005, linearSleepTolerance: 0.01, angularSleepTolerance: 0.035 };
const rough = { linearSlop: 0.02, linearSleepTolerance: 0.1, angularSleepTolerance: 0.5 };
/** Longest time in milliseconds that is caught up after a delay, for example when the page was asleep. */
const MAX_LAG = 120;
/** Thickness of the walls in pixels. It is large so that nothing gets through. */
const WALL = 400;

const SIDES = ['left', 'right', 'top', 'bottom'] as const;
type Side = (typeof SIDES)[number];

export interface WorldOptions {
  /** Acceleration downwards, in pixels per second per second: 0 on a table, about 2000 for falling things. */
  gravity?: number;
  /** Which edges of the world's node are walls. Default: all four. */
  walls?: readonly Side[];
  /** Bounce and friction of the walls. */
  restitution?: number;
  friction?: number;
  /** Slowest collision that still bounces, in pixels per second. It lets piles come to rest. */
  calm?: number;
  /** For hundreds of bodies that pile up: calculates half as many steps, and bodies may overlap slightly. */
  isCrowded?: boolean;
}

/**
 * A physics world for the children of a node, which rotate around their anchors. It runs in equal steps of the page's
 * clock, so that a throw ends in the same place at any frame rate. It ends with its node. Emits 'hit' (both bodies,
 * strength) and 'leave' (both bodies). For a wall the body is `undefined`.
 */
export class World extends Emitter {
  paused = false;
  private readonly space: Space;
  private readonly walls: Solid;
  private readonly inside = new Set<Body>();
  /** Length of a step in milliseconds. */
  private readonly step: number;
  private time = 0;
  /** Events of the current step. They are emitted after it, because bodies can't be removed during a step. */
  private news: (() => void)[] = [];

  constructor(
    private readonly node: Node,
    private readonly options: WorldOptions = {},
  ) {
    super();
    const { gravity = 0, isCrowded = false } = options;
    this.step = isCrowded ? 2 * STEP : STEP;
    this.space = new Space({ gravity: new Vec2(0, gravity), continuousPhysics: !isCrowded });
    this.walls = this.space.createBody();
    this.buildWalls();
    node.on('resize', this, this.buildWalls);
    this.listen();
    timers.frame(node, (passed) => this.go(passed));
  }

  get bodies(): readonly Body[] {
    return [...this.inside];
  }

  /** Adds a node to this world at its current position. Its body is removed when the node leaves its parent. */
  add(node: Node, options: BodyOptions = {}): Body {
    const { type = 'dynamic', damping = 0, angularDamping = damping, upright = false, bullet = false } = options;
    if (!node.parent) this.node.add(node);
    const solid = this.space.createBody({
      type,
      linearDamping: damping,
      angularDamping,
      fixedRotation: upright,
      bullet,
      position: new Vec2(node.x, node.y),
      angle: (node.rotation * Math.PI) / 180,
    });
    const body = new Body(node, solid, { ...options });
    this.inside.add(body);
    return body;
  }

  /** Removes the body. The node stays where it is. */
  remove(body: Body): void {
    if (!this.inside.delete(body)) return;
    body.node.offAll(body);
    this.space.destroyBody(body.solid);
  }

  private go(passed: number): void {
    if (this.paused) return;
    this.time += Math.min(passed, MAX_LAG);
    const { calm = CALM, isCrowded } = this.options;
    const velocityThreshold = calm / Settings.lengthUnitsPerMeter;
    Object.assign(Settings, isCrowded ? rough : exact, { velocityThreshold });
    while (this.time >= this.step && !this.paused && !this.node.destroyed) {
      this.time -= this.step;
      for (const body of this.inside) {
        if (body.node.parent) body.keep();
        else this.remove(body);
      }
      this.space.step(this.step / 1000);
      const { news } = this;
      this.news = [];
      for (const tell of news) tell();
    }
    for (const body of this.inside)
      if (body.solid.isAwake() && !body.solid.isStatic()) body.show(this.time / this.step);
  }

  private listen(): void {
    /** New contacts whose strength isn't known yet. */
    const fresh = new Set<Contact>();
    const tell = (event: 'hit' | 'leave', contact: Contact, ...force: number[]) => {
      const bodies = [contact.getFixtureA(), contact.getFixtureB()].map((one) => one.getBody().getUserData() as Body);
      const [one, other] = bodies[0] ? bodies : bodies.reverse();
      this.news.push(() => {
        one?.emit<string>(event, other, ...force);
        other?.emit<string>(event, one, ...force);
        this.emit<string>(event, one, other, ...force);
      });
    };
    this.space.on('begin-contact', (contact) => {
      if (contact.getFixtureA().isSensor() || contact.getFixtureB().isSensor()) tell('hit', contact, 0);
      else fresh.add(contact);
    });
    this.space.on('post-solve', (contact, { normalImpulses }) => {
      if (fresh.delete(contact)) tell('hit', contact, Math.max(...normalImpulses));
    });
    this.space.on('end-contact', (contact) => {
      fresh.delete(contact);
      tell('leave', contact);
    });
  }

  private buildWalls(): void {
    const { walls, node } = this;
    for (let old = walls.getFixtureList(); old; old = walls.getFixtureList()) walls.destroyFixture(old);
    const { width, height } = node;
    const { restitution = 0.2, friction = 0.2 } = this.options;
    // Direction from the middle of the node to the middle of each wall.
    const ways = { left: [-1, 0], right: [1, 0], top: [0, -1], bottom: [0, 1] } as const;
    for (const side of this.options.walls ?? SIDES) {
      const [x, y] = ways[side];
      const middle = new Vec2(width / 2 + (x * (width + WALL)) / 2, height / 2 + (y * (height + WALL)) / 2);
      const shape = new BoxShape(x ? WALL / 2 : width / 2 + WALL, y ? WALL / 2 : height / 2 + WALL, middle);
      walls.createFixture({ shape, restitution, friction });
    }
  }
}
