/**
 * Index of all files that the art build has made, with their sizes. A page's `version.json` contains the part that the
 * page needs.
 */
export interface ArtIndex {
  /** Atlases of each picture folder. A folder is a whole group ("common") or a part of one ("common/medals"). */
  groups: Record<string, Atlas[]>;
  /** Pictures with their own files, by address: backgrounds, very large ones and those of the shell. */
  singles: Record<string, { file: string; width: number; height: number }>;
  /**
   * Sounds by address. The file of looped music has `lead` additional milliseconds at both ends, so that it loops
   * without a gap.
   */
  sounds: Record<string, { file: string; ms: number; lead?: number }>;
  /** Frame animations by address. They are small enough to be part of the index. */
  anis: Record<string, Timeline>;
}

export interface Atlas {
  image: string;
  /** Position and size of each picture, by its name in the group: [x, y, width, height]. */
  frames: Record<string, [number, number, number, number]>;
}

/**
 * A frame animation: pictures that move, rotate, scale, fade or change between keyframes. Positions are in pixels from
 * the upper left of the animation's box. Each picture is centred on its position, and rotates and scales around it.
 */
export interface Timeline {
  width: number;
  height: number;
  ms: number;
  /** The parts from bottom to top. */
  parts: TimelinePart[];
}

export interface TimelinePart {
  /** Keyframes in order of time. A property changes evenly between two keyframes that name it. */
  keys: TimelineKey[];
}

/**
 * A keyframe. Before the first one that names a property, it has its default: the middle of the box, scale 1, no
 * rotation, and opaque.
 */
export interface TimelineKey {
  at: number;
  x?: number;
  y?: number;
  /** Scale in both directions, multiplied by `scaleX` and `scaleY`. */
  scale?: number;
  scaleX?: number;
  scaleY?: number;
  /** Rotation in degrees. */
  rotation?: number;
  alpha?: number;
  /** Address of the picture from this keyframe on. It changes immediately. */
  picture?: string;
  /** Easing of the movement towards this keyframe. 'step' jumps to the new values at its time. */
  ease?: 'linear' | 'quadOut' | 'cubicOut' | 'cubicIn' | 'sineOut' | 'backOut' | 'step';
}
