/** What the art build made: the addresses' files and sizes. A page's `version.json` carries the part that it needs. */
export interface ArtIndex {
  /** One atlas a group. Frames are [x, y, width, height] by the picture's name inside the group. */
  groups: Record<string, { image: string; frames: Record<string, [number, number, number, number]> }>;
  /** Pictures with a file of their own (backgrounds, the shell's pictures), by address. */
  singles: Record<string, { file: string; width: number; height: number }>;
  sounds: Record<string, { file: string; ms: number }>;
  /** Frame animations by address. */
  anis: Record<string, string>;
}
