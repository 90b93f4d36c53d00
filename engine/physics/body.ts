import { BoxShape, CircleShape, PolygonShape, Vec2, type Body as Solid, type Shape } from 'planck';
import { Emitter } from '../events';
import type { Node, Point } from '../node';

const degree = Math.PI / 180;
/** Converts pixels to mass: a body of 100 x 100 pixels has mass 1. */
const WEIGHT = 1 / 10_000;

export interface BodyOptions {
  /** `static` bodies never move. `kinematic` ones move only by their velocity, and collisions don't change it. */
  type?: 'dynamic' | 'static' | 'kinematic';
  /**
   * Shape inside the node's box. An outline is a list of corners (x, y, x, y, ...), convex and with at most 12 corners.
   */
  shape?: 'box' | 'circle' | readonly number[];
  /** Share of the speed that remains after a bounce: 0 to 1. */
  restitution?: number;
  friction?: number;
  /** How quickly the body's movement and its rotation slow down by themselves. */
  damping?: number;
  angularDamping?: number;
  density?: number;
  /** The body reports collisions, but nothing bounces off it. */
  sensor?: boolean;
  /** The body doesn't rotate. */
  upright?: boolean;
  /** Bodies with the same group number, from 1, pass through each other. */
  group?: number;
  /** For very fast bodies: checks the whole way between two steps, so that they can't pass through others. */
  bullet?: boolean;
}

/** A node's body in a physics world. Emits 'hit' (other body, strength) and 'leave' (other body). */
export class Body extends Emitter {
  /** Position before the last step. The node is shown between this one and the current one. */
  private readonly before = { x: 0, y: 0, angle: 0 };

  /** Only worlds create bodies. */
  constructor(
    readonly node: Node,
    readonly solid: Solid,
    private readonly options: BodyOptions,
  ) {
    super();
    solid.setUserData(this);
    this.fit();
    this.keep();
    // The body gets the size of its node, which can change, for example with its text.
    node.on('resize', this, this.fit);
  }

  /** Velocity in pixels per second. */
  get velocity(): Point {
    const { x, y } = this.solid.getLinearVelocity();
    return { x, y };
  }
  set velocity({ x, y }: Point) {
    this.solid.setLinearVelocity(new Vec2(x, y));
  }

  /** Rotation speed in degrees per second. */
  get spin(): number {
    return this.solid.getAngularVelocity() / degree;
  }
  set spin(spin: number) {
    this.solid.setAngularVelocity(spin * degree);
  }

  /** Share of the speed that remains after a bounce: 0 to 1. */
  set restitution(restitution: number) {
    this.options.restitution = restitution;
    for (let part = this.solid.getFixtureList(); part; part = part.getNext()) part.setRestitution(restitution);
  }

  /** A disabled body doesn't move, and others pass through it. */
  get enabled(): boolean {
    return this.solid.isActive();
  }
  set enabled(enabled: boolean) {
    this.solid.setActive(enabled);
  }

  /**
   * Pushes the body at its middle. The values are the change of speed, in pixels per second, of a body of 100 x 100
   * pixels.
   */
  push(x: number, y: number): void {
    this.solid.applyLinearImpulse(new Vec2(x, y), this.solid.getWorldCenter(), true);
  }

  /** Moves the body to this position immediately and stops it. */
  place(x: number, y: number, rotation = 0): void {
    this.solid.setTransform(new Vec2(x, y), rotation * degree);
    this.velocity = { x: 0, y: 0 };
    this.spin = 0;
    this.keep();
    this.show(1);
  }

  /** Called by the world before each step. */
  keep(): void {
    const { before, solid } = this;
    const { x, y } = solid.getPosition();
    before.x = x;
    before.y = y;
    before.angle = solid.getAngle();
  }

  /**
   * Called by the world after its steps. Shows the node between its positions before and after the last step; `share`
   * goes from 0 to 1.
   */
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

  /**
   * Returns the shape relative to the node's anchor, around which it rotates. Returns `undefined` while the node has no
   * size.
   */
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
