import { stage } from '../../../engine';
import { SoundManager } from '../../kit/SoundManager';
import { pointAlong } from '../../ui';
import { GOAL, written } from './exact';
import { Evening, ROD } from './evening';
import type { LanternButton } from './lantern';

/** The outer hooks at both ends of the rod, and the distance to the inner hooks. The porter stands between the ends. */
const ENDS = [110, 790] as const;
const END = 180;
const SCALE = 0.9;

/** The mode with sums: lanterns hang on a rod and are added up. */
export class Sums extends Evening {
  constructor() {
    super('normal');
    this.tell();
  }

  /** Shows a new pupil which lantern to tap. */
  point(): void {
    const { lanterns } = this.sky;
    const lantern = lanterns.find((one) =>
      lanterns.some((other) => one !== other && one.value.top + other.value.top === GOAL),
    );
    const node = lantern && this.nodes.get(lantern);
    if (node) pointAlong(node);
  }

  override lay(): void {
    super.lay();
    this.hang(0);
  }

  protected tap(node: LanternButton): void {
    const { sky, front } = this;
    if (node.parent === front) {
      SoundManager.playSound('common/click-2');
      sky.letGo(node.lantern);
      this.sink(node);
      this.hang();
      return this.tell();
    }
    sky.take(node.lantern);
    front.add(node);
    SoundManager.playSound('common/bead');
    this.hang();
    const { outcome, sum } = sky;
    if (outcome === undefined) return this.tell();
    const text = `${sum!.text} = ${written(sum!)}`;
    if (outcome)
      this.shine(
        sky.hung.map((one) => this.nodes.get(one)!),
        text,
      );
    else this.explain(text);
  }

  protected again(): void {
    const { hung } = this.sky;
    const nodes = hung.map((one) => this.nodes.get(one)!);
    this.sky.letGo(...hung);
    for (const node of nodes) this.sink(node);
  }

  protected tell(): void {
    const { sum, hung } = this.sky;
    const one = sum ? written(sum) : '?';
    this.plate.show(hung.length > 1 ? `${sum!.text} = ${one}` : `${one} + ? = ${GOAL}`);
  }

  /** Moves each lantern to its hook, starting on the left. If there are many, they are smaller and closer together. */
  private hang(ms = 220): void {
    const { hung } = this.sky;
    const half = Math.max(2, Math.ceil(hung.length / 2));
    const pitch = END / (half - 1);
    const scale = Math.max(0.4, SCALE * Math.min(1, (1.4 * pitch) / END));
    hung.forEach((one, i) => {
      const x = ENDS[i < half ? 0 : 1] + (i % half) * pitch;
      this.nodes.get(one)!.flyTo({ x, y: stage.height - ROD, scale }, ms);
    });
  }

  /** Moves a lantern out of sight, until it rises again. */
  private sink(node: LanternButton): void {
    this.nodes.delete(node.lantern);
    node.flyTo({ x: node.x, y: stage.height + 130 }, 420, true);
  }
}
