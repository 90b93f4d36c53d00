import type { ShellPicture, Sound } from './generated/addresses';
import { files } from './generated/shell';

/** Address of a shell picture's file, for `<img :src>`. Tiles are named by the page registry at run time. */
export const pictureUrl = (picture: ShellPicture | `shell/tile-${string}`): string => files[picture] ?? '';

/** The common sounds are the shell's too. */
export const soundUrl = (sound: Extract<Sound, `common/${string}`>): string => files[sound] ?? '';
