import type { Node } from './node';
import type { Props } from './tree';

type Kind = new (...args: never[]) => Node;

/**
 * Inside a class, TypeScript doesn't know the type of `this` completely. There, `set` takes the properties of the base
 * class.
 */
export interface Settable<N> {
  set(props: Props<N>): this;
}

/**
 * Returns a class of nodes with additional properties, each with a default. Setting one updates the layout and redraws
 * the node. Example: `class LabelProps { text = ''; align: Align = 'left' }`, `class Label extends withProps(Node,
 * LabelProps)`.
 */
export function withProps<K extends Kind, P extends object>(
  Base: K,
  Defaults: new () => P,
): (new (...args: ConstructorParameters<K>) => InstanceType<K> & P & Settable<InstanceType<K> & P>) & Omit<K, never> {
  const defaults = new Defaults();
  // @ts-expect-error -- a mixin's constructor would have to take any[]
  class WithProps extends Base {
    /** Keeps the properties of a base class that was also made with `withProps`. */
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
