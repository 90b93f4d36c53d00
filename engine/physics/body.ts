import { BoxShape, CircleShape, PolygonShape, Vec2, type Body as Solid, type Shape } from 'planck';
import { Emitter } from '../events';
import type { Node, Point } from '../node';

const degree = Math.PI / 180;
/** A thing of 100 x 100 pixels weighs 1. */
const WEIGHT = 1 / 10_000;

export interface BodyOptions {
  /** A `static` one stays; a `kinematic` one moves by its velocity alone, whatever meets it. */
  type?: 'dynamic' | 'static' | 'kinematic';
  /** What its node's box holds. An outline is a list of corners (x, y, x, y, ...), at most 12 and without a dent. */
  shape?: 'box' | 'circle' | readonly number[];
  /** How much of its speed is left after a bounce: 0 to 1. */
  restitution?: number;
  friction?: number;
  /** How fast it slows down by itself, and how fast its turning does. */
  damping?: number;
  angularDamping?: number;
  density?: number;
  /** It tells what meets it, but nothing bounces off it. */
  sensor?: boolean;
  /** It doesn't turn. */
  upright?: boolean;
  /** Bodies of one group, a number from 1, pass through each other. */
  group?: number;
  /** So fast that it could jump over others between two steps: its whole way is looked at. */
  bullet?: boolean;
}

/** A node as a thing in its world. Its events are 'hit' (the other body, how hard) and 'leave' (the other body). */
export class Body extends Emitter {
  /** Before the last step: the node is shown between then and now. */
  private readonly before = { x: 0, y: 0, angle: 0 };

  /** Made by worlds. */
  constructor(
    readonly node: Node,
    readonly solid: Solid,
    private readonly options: BodyOptions,
  ) {
    super();
    solid.setUserData(this);
    this.fit();
    this.keep();
    // It stays as large as its node, whose text may change.
    node.on('resize', this, this.fit);
  }

  /** Pixels a second. */
  get velocity(): Point {
    const { x, y } = this.solid.getLinearVelocity();
    return { x, y };
  }
  set velocity({ x, y }: Point) {
    this.solid.setLinearVelocity(new Vec2(x, y));
  }

  /** Degrees a second. */
  get spin(): number {
    return this.solid.getAngularVelocity() / degree;
  }
  set spin(spin: number) {
    this.solid.setAngularVelocity(spin * degree);
  }

  /** How much of its speed is left after a bounce, from now on. */
  set restitution(restitution: number) {
    this.options.restitution = restitution;
    for (let part = this.solid.getFixtureList(); part; part = part.getNext()) part.setRestitution(restitution);
  }

  /** A disabled one stands still, and others pass through it. */
  get enabled(): boolean {
    return this.solid.isActive();
  }
  set enabled(enabled: boolean) {
    this.solid.setActive(enabled);
  }

  /** A push at its middle: it makes a thing of 100 x 100 pixels as many pixels a second faster. */
  push(x: number, y: number): void {
    this.solid.applyLinearImpulse(new Vec2(x, y), this.solid.getWorldCenter(), true);
  }

  /** Puts it there at once, at rest. */
  place(x: number, y: number, rotation = 0): void {
    this.solid.setTransform(new Vec2(x, y), rotation * degree);
    this.velocity = { x: 0, y: 0 };
    this.spin = 0;
    this.keep();
    this.show(1);
  }

  /** For the world: before a step. */
  keep(): void {
    const { before, solid } = this;
    const { x, y } = solid.getPosition();
    before.x = x;
    before.y = y;
    before.angle = solid.getAngle();
  }

  /** For the world: at a share of the last step. */
  show(share: number): void {
    const { node, before, solid } = this;
    const { x, y } = solid.getPosition();
    node.x = before.x + (x - before.x) * share;
    node.y = before.y + (y - before.y) * share;
    node.rotation = (before.angle + (solid.getAngle() - before.angle) * share) / degree;
  }

  private fit(): void {
    const { solid, options } = this;
    for (let old = solid.getFixtureList(); old; old = solid.getFixtureList()) solid.destroyFixture(old);
    const { restitution = 0.2, friction = 0.2, density = 1, sensor = false, group = 0 } = options;
    const shape = this.outline();
    if (!shape) return;
    solid.createFixture({
      shape,
      restitution,
      friction,
      density: density * WEIGHT,
      isSensor: sensor,
      filterGroupIndex: -group,
    });
  }

  /** As seen from the node's anchor, about which it turns; nothing while the node has no size. */
  private outline(): Shape | undefined {
    const { width, height, anchorX, anchorY, scaleX, scaleY } = this.node;
    const { shape = 'box' } = this.options;
    if (!width || !height) return undefined;
    const at = (x: number, y: number) => new Vec2((x - anchorX * width) * scaleX, (y - anchorY * height) * scaleY);
    const middle = at(width / 2, height / 2);
    const [wide, high] = [Math.abs(width * scaleX) / 2, Math.abs(height * scaleY) / 2];
    if (shape === 'circle') return new CircleShape(middle, Math.min(wide, high));
    if (shape === 'box') return new BoxShape(wide, high, middle);
    return new PolygonShape(shape.flatMap((x, i) => (i % 2 ? [] : [at(x, shape[i + 1]!)])));
  }
}
