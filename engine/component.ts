import type { Node } from './node';
import { call, inTurn, to, together, wait, type Ease, type Step } from './steps';
import type { Props } from './tree';
import { animate, type Tween } from './tween';

/** Properties of a part on one page of a controller, or at one time of a transition. */
type Look = Readonly<Record<string, unknown>>;

/** A keyframe. Numbers change evenly between two keyframes that name them; other values change at their keyframe. */
export type Key<N> = Props<N> & { at: number; ease?: Ease };

/**
 * Pages of a view: each page shows, hides, moves or recolours the view's parts. A property that the page doesn't name
 * keeps its value from the layout.
 */
export class Controller {
  #page: number | string = 0;
  readonly #parts: { node: Node; plain: Look; pages: Readonly<Record<string, Look>> }[] = [];

  /** Called while the tree is built. */
  add(node: Node, pages: Readonly<Record<string, Look>>): void {
    const names = Object.values(pages).flatMap((look) => Object.keys(look));
    const plain = Object.fromEntries(names.map((name) => [name, node[name as keyof Node]]));
    this.#parts.push({ node, plain, pages });
    node.set({ ...plain, ...pages[this.#page] });
  }

  get page(): number | string {
    return this.#page;
  }
  set page(page: number | string) {
    if (page === this.#page) return;
    this.#page = page;
    for (const { node, plain, pages } of this.#parts) node.set({ ...plain, ...pages[page] });
  }
}

/** Animates a view's parts. It always reaches its end, unless it is stopped or the view is destroyed. */
export class Transition {
  readonly #parts: { node: Node; keys: readonly (Look & { at: number; ease?: Ease })[] }[] = [];
  #run?: Tween;

  constructor(private readonly view: object) {}

  /** Called while the tree is built. */
  add(node: Node, keys: readonly (Look & { at: number; ease?: Ease })[]): void {
    this.#parts.push({ node, keys });
  }

  /** Plays from the beginning. If the transition is already running, it restarts, and only the new `done` is called. */
  play(done: () => void = () => {}): Tween {
    this.stop();
    const tracks = this.#parts.flatMap(({ node, keys }) => {
      const tracks = new Map<string, { steps: Step[]; end: number }>();
      for (const { at, ease, ...look } of keys) {
        for (const [name, value] of Object.entries(look)) {
          const track = tracks.get(name) ?? { steps: [], end: 0 };
          tracks.set(name, track);
          const ms = at - track.end;
          if (typeof value === 'number') track.steps.push(to(node, { [name]: value }, ms, ease));
          else
            track.steps.push(
              wait(ms),
              call(() => node.set({ [name]: value })),
            );
          track.end = at;
        }
      }
      return [...tracks.values()].map(({ steps }) => inTurn(...steps));
    });
    return (this.#run = animate(this.view, together(...tracks), call(done)));
  }

  /** Stops the movement. The parts stay where they are, and `done` isn't called. */
  stop(): void {
    this.#run?.stop();
  }
}
