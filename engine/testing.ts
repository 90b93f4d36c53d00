// Functions through which browser tests control a page. Only test builds load this file.
import { testSetup } from './test-setup';
import { advance, clock } from './clock';
import { census, type Node, type Point } from './node';
import { loader } from './loader';
import { nodeAt } from './pointer';
import { screen } from './screen';
import { isClipComing, sounds } from './sounds';
import { stage } from './stage';
import { clearAllTimers, timers } from './timers';
import { clearAllTweens, tweenCount } from './tween';
import { shapes, visibleTexts } from './visible-text';

const textOf = (node: Node): string => {
  const { text, label } = node as Node & { text?: unknown; label?: unknown };
  const words = text ?? label ?? '';
  // Some nodes have a child node in a field of this name.
  return typeof words === 'object' ? '' : String(words);
};

interface Shown {
  node: Node;
  path: Node[];
}

/**
 * Returns all visible nodes from bottom to top. `path` contains the node's ancestors and itself. Names of their fields
 * can also be used to find a node.
 */
function shown(node: Node, path: Node[] = [], found: Shown[] = []): Shown[] {
  for (const child of node.drawn) {
    if (!child.visible || child.veiled || child.alpha === 0) continue;
    const inner = [...path, child];
    found.push({ node: child, path: inner });
    shown(child, inner, found);
  }
  return found;
}

/** Returns a function that checks whether a node has this name or text. "box/button" means the button in that box. */
function calledBy(what: string): (one: Shown) => boolean {
  const [, outer, inner] = /^([\w-]+)\/([\w.-]+)$/.exec(what) ?? [];
  if (outer && inner) return ({ node, path }) => node.name === inner && path.some(({ name }) => name === outer);
  return ({ node, path }) =>
    node.name === what || textOf(node) === what || path.some((screen) => (screen as never)[what] === node);
}

/** Returns the topmost node with this name or text. Nodes that a finger can reach are preferred. */
function named(what: string): Node | undefined {
  const found = shown(stage)
    .filter(calledBy(what))
    .map(({ node }) => node);
  return found.findLast(reachable) ?? found.at(-1);
}

/** Like `named`, but throws if there is no such node. */
function there(what: string): Node {
  const node = named(what);
  if (!node) throw new Error(`No visible node is called "${what}". Use sees() for nodes that may be missing.`);
  return node;
}

const middle = (node: Node) => node.toStage(node.width / 2, node.height / 2);

/**
 * Whether a touch at the node's middle reaches the node, its parents or its children, and isn't blocked by another one.
 */
function reachable(node: Node): boolean {
  const hit = nodeAt(stage, middle(node));
  for (let one: Node | undefined = hit; one; one = one.parent) if (one === node) return true;
  for (let one: Node | undefined = node; one; one = one.parent) if (one === hit) return true;
  return false;
}

/** The node that was pressed after `lead` had chosen it. */
let met: Node | undefined;

/** Script time of the last frames, in milliseconds. */
const frames: number[] = [];
const draw = stage.draw.bind(stage);
/**
 * Least milliseconds between two pictures. Drawing takes most of a page's time, and tests seldom look. `complete` always
 * draws. WebGL is slow without a graphics card, so with a manual clock only `complete` draws.
 */
const REST = testSetup?.renderer !== 'webgl' ? 500 : testSetup.handClock ? Infinity : 0;
let drawnAt = -Infinity;
stage.draw = () => {
  const start = performance.now();
  if (start - drawnAt < REST || REST === Infinity) clock.tick();
  else {
    drawnAt = start;
    draw();
  }
  frames.push(performance.now() - start);
  if (frames.length > 600) frames.shift();
};

/** Total time in milliseconds that tests wait for the files of a page. Then its clock continues without them. */
let patience = 60_000;

/** Whether a visible picture or a spoken clip hasn't loaded yet, or a round is still waiting for its files. */
const isWaiting = () =>
  !loader.isComplete() || isClipComing() || stage.views.children.some(({ name }) => name === 'waiting');

async function filesHere(): Promise<void> {
  const began = performance.now();
  const left = () => patience - (performance.now() - began);
  while (isWaiting() && left() > 0) await new Promise((resolve) => setTimeout(resolve, 10));
  patience = left();
}

/** Lets pending promises run. Without a browser this has no delay. */
const turn = globalThis.setImmediate ?? setTimeout;

const hooks = {
  ready: () => Boolean(stage.renderer && stage.views.children.length + stage.packages.children.length),
  /**
   * Advances a manual clock, otherwise waits. With `patient` the clock stops while files load, so the result doesn't
   * depend on how busy the machine is.
   */
  async run(ms: number, patient = false) {
    // A test that doesn't wait for files wants to see the page without them.
    if (!patient) patience = 0;
    if (!testSetup?.handClock) return new Promise<void>((resolve) => setTimeout(resolve, ms));
    // Replies of the server and sounds arrive between the steps, as they do in real use.
    for (let left = ms; left > 0; left -= 100) {
      if (patient) await filesHere();
      advance(Math.min(100, left));
      await new Promise((resolve) => turn(resolve));
    }
    stage.draw();
  },
  /** Draws the screen once its pictures have loaded. */
  async complete() {
    await filesHere();
    draw();
  },
  /** Returns the node's middle and size in CSS pixels, or `null` if it can't be touched. */
  find(what: string) {
    const node = named(what);
    if (!node || !reachable(node)) return null;
    const { x, y } = screen.toPage(middle(node));
    return { x, y, width: node.width * screen.scale, height: node.height * screen.scale };
  },
  /** Whether a touch at this point of the page is late enough to count. Children also look first. */
  takes: ({ x, y }: Point) => !stage.isTooSoon(screen.fromPage(x, y)),
  /**
   * Like `find`, but first lets time pass until a tap would count there. Gives up after a second, because the screen may
   * have changed.
   */
  async reach(what: string) {
    for (let left = 1000; left > 0; left -= 25) {
      const found = hooks.find(what);
      if (!found || hooks.takes(found)) return found;
      await hooks.run(25, true);
    }
    return null;
  },
  /**
   * Returns where to tap the topmost node that waits for a tap, in CSS pixels. `met` then tells whether the tap has
   * reached it.
   */
  lead() {
    met = undefined;
    const waits = (node: Node) => (node.listens('click') || node.listens('press')) && !node.isLayer;
    const node = shown(stage).findLast(({ node }) => waits(node) && reachable(node))?.node;
    node?.once('press', hooks, () => (met = node));
    return node ? screen.toPage(middle(node)) : null;
  },
  met: () => Boolean(met),
  text: (what: string) => textOf(there(what)),
  /** Whether the node is visible. */
  sees: (what: string) => named(what) !== undefined,
  /** Returns any property of a visible node. */
  value(what: string, property: string) {
    const node = there(what) as unknown as Record<string, unknown>;
    if (!(property in node)) throw new Error(`"${what}" has no "${property}".`);
    return node[property] ?? null;
  },
  texts: () =>
    shown(stage)
      .map(({ node }) => textOf(node))
      .filter(Boolean),
  /** Returns all visible texts with their sizes and positions. `tests/browser/readable.ts` checks them. */
  written: () => ({ words: visibleTexts(shown(stage)), width: stage.width, height: stage.height }),
  /**
   * Returns the texts and shapes of a calculation in that node. `tests/headless/reader.ts` reads it as a child does.
   */
  drawn(what: string) {
    const outer = there(what);
    return { words: visibleTexts(shown(stage), outer), shapes: shapes(shown(outer)), width: stage.width };
  },
  frames: () => frames,
  /** Counts that must be the same again after a round. */
  counts() {
    let listeners = 0;
    for (const { node } of shown(stage)) listeners += node.listenerCount;
    return { ...census, timers: timers.count, tweens: tweenCount(), listeners: listeners + stage.listenerCount };
  },
  /** Returns the addresses of all sounds that are playing. */
  playing: () => sounds.all.filter(({ playing }) => playing).map(({ address }) => address),
  /** Removes all nodes, sounds, timers and tweens. */
  clear() {
    for (const layer of stage.children) layer.destroyChildren();
    for (const sound of [...sounds.all]) sound.unload();
    clearAllTimers();
    clearAllTweens();
  },
};

export type PageHooks = typeof hooks;

declare global {
  var __page: PageHooks | undefined;
}

globalThis.__page = hooks;
