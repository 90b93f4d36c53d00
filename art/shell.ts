import type { ShellPicture, Sound } from './generated/addresses';
import { files } from './generated/shell';

/** Returns the file of a shell picture, for `<img :src>`. The page registry names the pictures of tiles at run time. */
export const pictureUrl = (picture: ShellPicture | `shell/tile-${string}`): string => files[picture] ?? '';

/** Returns the file of a common sound. The shell uses these too. */
export const soundUrl = (sound: Extract<Sound, `common/${string}`>): string => files[sound] ?? '';
