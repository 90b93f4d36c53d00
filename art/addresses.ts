/** Types of all addresses that the art build has created. A wrong address doesn't compile. */
export type { Ani, Picture, ShellPicture, Sound } from './generated/addresses';
