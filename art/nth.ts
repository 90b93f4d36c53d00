import type { Picture, ShellPicture, Sound } from './addresses';

type Start<Name> = Name extends `${infer First}-${infer Rest}`
  ? Rest extends `${number}`
    ? First
    : `${First}-${Start<Rest>}`
  : never;

/** Returns the name of a numbered picture or sound: `nth('game1002/place', 3)`. */
export const nth = <Name extends Start<Picture | ShellPicture | Sound>>(name: Name, n: number) =>
  `${name}-${n}` as `${Name}-1`;
