/** What the art build made: the addresses' files and sizes. A page's `version.json` carries the part that it needs. */
export interface ArtIndex {
  /** Each folder of pictures with as many atlases as it needs: a group ("common") or a part of one ("common/medals"). */
  groups: Record<string, Atlas[]>;
  /** Pictures with a file of their own (backgrounds, very large ones, the shell's pictures), by address. */
  singles: Record<string, { file: string; width: number; height: number }>;
  /** A tune's file has `lead` more milliseconds at both ends, so that it can be looped without a gap. */
  sounds: Record<string, { file: string; ms: number; lead?: number }>;
  /** Frame animations by address: small enough to travel in the index. */
  anis: Record<string, Timeline>;
}

export interface Atlas {
  image: string;
  /** [x, y, width, height] by the picture's name inside the group. */
  frames: Record<string, [number, number, number, number]>;
}

/**
 * A frame animation: pictures that move, turn, grow, fade or change along keys. Places are pixels from the top left
 * of the animation's own box; a part's picture is centred on its place and turns and grows about it.
 */
export interface Timeline {
  width: number;
  height: number;
  ms: number;
  /** Drawn in this order, the last one on top. */
  parts: TimelinePart[];
}

export interface TimelinePart {
  /** By time. A property keeps its value until the next key that names it and moves to that one's value on the way. */
  keys: TimelineKey[];
}

/** Values before the first key that names a property: the middle of the box, size 1, no turn, fully seen. */
export interface TimelineKey {
  at: number;
  x?: number;
  y?: number;
  /** Both directions at once; `scaleX` and `scaleY` multiply it. */
  scale?: number;
  scaleX?: number;
  scaleY?: number;
  /** Degrees. */
  rotation?: number;
  alpha?: number;
  /** Address of a picture, from this moment on; changes at once. */
  picture?: string;
  /** How the values move towards this key: an ease of the engine's tweens; 'step' jumps at the key's time. */
  ease?: 'linear' | 'quadOut' | 'cubicOut' | 'cubicIn' | 'sineOut' | 'backOut' | 'step';
}
