import type { ShellPicture } from './generated/addresses';
import { files } from './generated/shell';

/** Address of a shell picture's file, for `<img :src>`. Tiles are named by the page registry at run time. */
export const pictureUrl = (picture: ShellPicture | `shell/tile-${string}`): string => files[picture] ?? '';
