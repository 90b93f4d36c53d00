// What browser tests reach into a page by. Only test builds load it.
import { testSetup } from './test-setup';
import { advance, clock } from './clock';
import { census, type Node, type Point } from './node';
import { loader } from './loader';
import { nodeAt } from './pointer';
import { screen } from './screen';
import { sounds } from './sounds';
import { stage } from './stage';
import { clearAllTimers, timers } from './timers';
import { clearAllTweens, tweenCount } from './tween';
import { shapes, written } from './written';

const textOf = (node: Node): string => {
  const { text, label } = node as Node & { text?: unknown; label?: unknown };
  const words = text ?? label ?? '';
  // Some nodes keep a label in a field of this name.
  return typeof words === 'object' ? '' : String(words);
};

/** Everything that is shown, from the bottom to the top; `path` holds a node's screens, whose fields are names too. */
function* shown(node: Node, path: Node[] = []): Generator<{ node: Node; path: Node[] }> {
  for (const child of node.drawn) {
    if (!child.visible || child.veiled || child.alpha === 0) continue;
    const inner = [...path, child];
    yield { node: child, path: inner };
    yield* shown(child, inner);
  }
}

/** "box/button" names the button inside that box. */
function called(node: Node, path: Node[], what: string): boolean {
  const [, outer, inner] = /^([\w-]+)\/([\w-]+)$/.exec(what) ?? [];
  if (outer && inner) return node.name === inner && path.some(({ name }) => name === outer);
  return node.name === what || textOf(node) === what || path.some((screen) => (screen as never)[what] === node);
}

/** The topmost node of this name or text; one that a finger reaches comes first. */
function named(what: string): Node | undefined {
  const found = [...shown(stage)].filter(({ node, path }) => called(node, path, what)).map(({ node }) => node);
  return found.findLast(reachable) ?? found.at(-1);
}

/** As `named`, of what has to be there. */
function there(what: string): Node {
  const node = named(what);
  if (!node) throw new Error(`Nothing that is shown is called "${what}"; ask sees() about what may be absent.`);
  return node;
}

const middle = (node: Node) => node.toStage(node.width / 2, node.height / 2);

/** Whether a finger at the node's middle reaches it or what it stands on, and nothing lies over it. */
function reachable(node: Node): boolean {
  const hit = nodeAt(stage, middle(node));
  for (let one: Node | undefined = hit; one; one = one.parent) if (one === node) return true;
  for (let one: Node | undefined = node; one; one = one.parent) if (one === hit) return true;
  return false;
}

/** What a finger has met of what it was led to. */
let met: Node | undefined;

/** Script time of the last frames, in milliseconds. */
const frames: number[] = [];
const draw = stage.draw.bind(stage);
/** Without a graphics card WebGL takes its time: it draws only what somebody looks at. */
const isLazy = testSetup?.handClock && testSetup.renderer === 'webgl';
stage.draw = () => {
  const start = performance.now();
  if (isLazy) clock.tick();
  else draw();
  frames.push(performance.now() - start);
  if (frames.length > 600) frames.shift();
};

/** How long tests wait for the files of one page before its time goes on without them. */
let patience = 15_000;

/** Whether a picture that is shown isn't here yet, or a round waits for what it is played with. */
const isWaiting = () => !loader.isComplete() || stage.views.children.some(({ name }) => name === 'waiting');

async function filesHere(): Promise<void> {
  const began = performance.now();
  const left = () => patience - (performance.now() - began);
  while (isWaiting() && left() > 0) await new Promise((resolve) => setTimeout(resolve, 10));
  patience = left();
}

/** Lets promises come in between; where there is no browser without its shortest delay. */
const turn = globalThis.setImmediate ?? setTimeout;

const hooks = {
  ready: () => Boolean(stage.renderer && stage.views.children.length + stage.packages.children.length),
  /**
   * Moves a clock that stands still; else it waits. For a `patient` one files take no time: what is seen after so many
   * milliseconds doesn't depend on how busy the machine is.
   */
  async run(ms: number, patient = false) {
    // Who lets time go by without them wants to see just that.
    if (!patient) patience = 0;
    if (!testSetup?.handClock) return new Promise<void>((resolve) => setTimeout(resolve, ms));
    // Answers of servers and sounds come between the steps, as they do in life.
    for (let left = ms; left > 0; left -= 100) {
      if (patient) await filesHere();
      advance(Math.min(100, left));
      await new Promise((resolve) => turn(resolve));
    }
    stage.draw();
  },
  /** Draws the screen once its pictures are here. */
  async complete() {
    await filesHere();
    draw();
  },
  /** The node's middle and size in the browser's pixels, once it can be touched. */
  find(what: string) {
    const node = named(what);
    if (!node || !reachable(node)) return null;
    const { x, y } = screen.toPage(middle(node));
    return { x, y, width: node.width * screen.scale, height: node.height * screen.scale };
  },
  /** Whether a finger at this place of the page comes late enough for what lies there: a child looks before. */
  takes: ({ x, y }: Point) => !stage.isTooSoon(screen.fromPage(x, y)),
  /** Where a finger meets something that waits for a tap, in the browser's pixels; then `met` tells whether it did. */
  lead() {
    met = undefined;
    const waits = (node: Node) => (node.listens('click') || node.listens('press')) && !node.isLayer;
    const node = [...shown(stage)].findLast(({ node }) => waits(node) && reachable(node))?.node;
    node?.once('press', hooks, () => (met = node));
    return node ? screen.toPage(middle(node)) : null;
  },
  met: () => Boolean(met),
  text: (what: string) => textOf(there(what)),
  /** Whether it is shown. */
  sees: (what: string) => named(what) !== undefined,
  /** Any property of a node that is shown. */
  value(what: string, property: string) {
    const node = there(what) as unknown as Record<string, unknown>;
    if (!(property in node)) throw new Error(`"${what}" has no "${property}".`);
    return node[property] ?? null;
  },
  texts: () => [...shown(stage)].map(({ node }) => textOf(node)).filter(Boolean),
  /** What can be read, and how: `tests/bench/readable.ts` judges it. */
  written: () => ({ words: written(shown(stage)), width: stage.width, height: stage.height }),
  /** What a calculation in that node is drawn with: `tests/headless/reader.ts` reads it as a child does. */
  drawn(what: string) {
    const outer = there(what);
    return { words: written(shown(stage), outer), shapes: shapes(shown(outer)), width: stage.width };
  },
  frames: () => frames,
  /** What must be the same again after a round. */
  counts() {
    let listeners = 0;
    for (const { node } of shown(stage)) listeners += node.listenerCount;
    return { ...census, timers: timers.count, tweens: tweenCount(), listeners: listeners + stage.listenerCount };
  },
  /** Addresses of the sounds that can be heard. */
  playing: () => sounds.all.filter(({ playing }) => playing).map(({ address }) => address),
  /** Ends all that the page shows, plays and waits for. */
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
