/** Every address that the art build made: a wrong one doesn't compile. */
export type { Ani, Picture, ShellPicture, Sound } from './generated/addresses';
