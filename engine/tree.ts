import type { Animation } from './animation';
import type { Box, View } from './view';
import type { Button } from './button';
import type { Clip } from './clip';
import { Controller, Transition, type Key } from './component';
import type { Drawing } from './drawing';
import type { Image } from './image';
import type { Input } from './input';
import type { Label } from './label';
import type { List } from './list';
import type { Node } from './node';
import type { NumberLabel } from './number-label';
import type { Panel } from './panel';
import type { ProgressBar } from './progress-bar';
import type { Ease } from './steps';

/** Node classes by the names that layout trees use. */
export interface Kinds {
  Animation: Animation;
  Box: Box;
  Button: Button;
  Clip: Clip;
  Drawing: Drawing;
  Image: Image;
  Input: Input;
  Label: Label;
  List: List;
  NumberLabel: NumberLabel;
  Panel: Panel;
  ProgressBar: ProgressBar;
  View: View;
}

type Same<A, B> = (<T>() => T extends A ? 1 : 2) extends <T>() => T extends B ? 1 : 2 ? true : false;
type Writable<N> = {
  [K in keyof N]-?: N[K] extends (...args: never[]) => unknown
    ? never
    : Same<Pick<N, K>, { -readonly [P in K]: N[P] }> extends true
      ? K
      : never;
}[keyof N];

/**
 * Properties that a tree can set: the node's writable ones, and `var`, the name of the owner's field that gets the
 * node.
 */
export type Props<N> = { [K in Exclude<Writable<N>, 'pixi' | 'parent' | 'destroyed'>]?: N[K] } & { var?: string };

/** A layout as plain data. It can be read and changed before anything is built. */
export type Tree =
  | {
      [K in keyof Kinds]: {
        type: K;
        props?: Props<Kinds[K]>;
        /** Properties that change on the pages of the owner's controllers: `{ status: { 1: { visible: false } } }`. */
        pages?: Record<string, Record<number | string, Props<Kinds[K]>>>;
        /**
         * Keyframes for the owner's transitions: `{ open: [{ at: 0, y: 90 }, { at: 300, y: 0, ease: 'backOut' }] }`.
         */
        moves?: Record<string, Key<Kinds[K]>[]>;
        child?: Tree[];
      };
    }[keyof Kinds]
  // A class registered with its own name, for example "game.utils.NumberStepper".
  | {
      type: `${string}.${string}`;
      props?: Record<string, unknown>;
      pages?: Record<string, Record<number | string, Record<string, unknown>>>;
      moves?: Record<string, ({ at: number; ease?: Ease } & Record<string, unknown>)[]>;
      child?: Tree[];
    };

const classes = new Map<string, new () => Node>();

/** Registers a class for use in trees. Registering a name again replaces the class. */
export function register(name: string, kind: new () => Node): void {
  classes.set(name, kind);
}

/** Returns the class registered under a name. */
export const registered = (name: string): (new () => Node) | undefined => classes.get(name);

/** Builds a tree. Nodes with `var` become fields of `owner`. */
export function build<T extends Tree>(
  tree: T,
  owner?: object,
): T['type'] extends keyof Kinds ? Kinds[T['type']] : Node {
  const Kind = classes.get(tree.type);
  if (!Kind) throw new Error(`No node class is registered as "${tree.type}".`);
  return fill(new Kind(), tree, owner) as ReturnType<typeof build<T>>;
}

/** Returns the owner's controller or transition with this name. It is created on first use. */
function found<T>(Kind: new (owner: object) => T, name: string, owner?: object): T {
  if (!owner) throw new Error(`The controller or transition "${name}" needs an owner.`);
  const fields = owner as Record<string, unknown>;
  if (!(fields[name] instanceof Kind)) fields[name] = new Kind(owner);
  return fields[name] as T;
}

/** Applies a tree's properties and children to a node. */
export function fill<N extends Node>(node: N, tree: Tree, owner?: object): N {
  const { var: field, ...props } = (tree.props ?? {}) as Record<string, unknown>;
  if (field && owner) (owner as Record<string, unknown>)[field as string] = node;
  node.set(props as Props<N>);
  for (const [name, pages] of Object.entries(tree.pages ?? {})) found(Controller, name, owner).add(node, pages);
  for (const [name, keys] of Object.entries(tree.moves ?? {})) found(Transition, name, owner).add(node, keys);
  for (const child of tree.child ?? []) node.add(build(child, owner));
  return node;
}
