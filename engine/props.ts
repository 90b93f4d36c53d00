import type { Node } from './node';
import type { Props } from './tree';

type Kind = new (...args: never[]) => Node;

/** Inside a class its own type isn't known for sure: there, `set` takes the properties of the kind that it builds on. */
export interface Settable<N> {
  set(props: Props<N>): this;
}

/**
 * A kind of node with plain properties of its own, each with a default. Setting one lays out and redraws the node:
 * `class LabelProps { text = ''; align: Align = 'left' }`, `class Label extends withProps(Node, LabelProps)`.
 */
export function withProps<K extends Kind, P extends object>(
  Base: K,
  Defaults: new () => P,
): (new (...args: ConstructorParameters<K>) => InstanceType<K> & P & Settable<InstanceType<K> & P>) & Omit<K, never> {
  const defaults = new Defaults();
  // @ts-expect-error -- a mixin's constructor would have to take any[]
  class WithProps extends Base {
    /** A kind that builds on another with properties keeps those too. */
    readonly props: P = { ...(this as { props?: P }).props, ...defaults };
  }
  for (const key of Object.keys(defaults) as (keyof P)[]) {
    Object.defineProperty(WithProps.prototype, key, {
      get(this: WithProps) {
        return this.props[key];
      },
      set(this: WithProps & { contentChanged(): void }, value: P[keyof P]) {
        if (value === this.props[key]) return;
        this.props[key] = value;
        this.contentChanged();
      },
    });
  }
  return WithProps as never;
}
