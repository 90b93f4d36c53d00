import { classKindOf } from './kinds';

interface PropRow {
  id: number;
  /** Its picture is `classpk/<name>`; the app has the same one as `shell/prop-<id>`. */
  name: string;
  /** What it leaves where it lands: a stain (`classpk/<name>-mark`) or itself, in a vase. Others mix up the keypad. */
  leaves?: 'stain' | 'vase';
}

/** What players throw at one another. */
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

/** What is of use in a game: where answers are chosen, there are no keys to mix up. */
export const propsFor = (group?: string): readonly Prop[] =>
  props.filter((prop) => 'leaves' in prop || classKindOf(group)?.asks !== 'choices');

/** Each player's stock, as requests have it. */
export type PropStock = Partial<Record<`itemBalance${Prop['id']}`, number>>;
