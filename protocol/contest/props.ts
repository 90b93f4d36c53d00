import { classKindOf } from './kinds';

interface PropRow {
  id: number;
  /** The picture is `classpk/<name>`. The app has the same picture as `shell/prop-<id>`. */
  name: string;
  /**
   * What the prop leaves when it has covered the question for a moment (`classpk/<name>-mark`): a stain that fades, or
   * itself in a vase. Props without this field mix up the keypad.
   */
  leaves?: 'stain' | 'vase';
}

/** Things that players can throw at each other. */
export const props = [
  { id: 1, name: 'rose', leaves: 'vase' },
  { id: 2, name: 'egg', leaves: 'stain' },
  { id: 3, name: 'draw', leaves: 'stain' },
  { id: 4, name: 'tomato', leaves: 'stain' },
  { id: 5, name: 'slippers', leaves: 'stain' },
  { id: 6, name: 'keys' },
] as const satisfies readonly PropRow[];

export type Prop = (typeof props)[number];

export const propOf = (id: number): Prop | undefined => props.find((prop) => prop.id === id);

/** Returns the props that are useful in a game. Games with answers to choose from have no keypad to mix up. */
export const propsFor = (group?: string): readonly Prop[] =>
  props.filter((prop) => 'leaves' in prop || classKindOf(group)?.asks !== 'choices');

/** A player's stock of props, with the field names that requests use. */
export type PropStock = Partial<Record<`itemBalance${Prop['id']}`, number>>;
