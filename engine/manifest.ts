import type { ArtIndex, Timeline } from '../art/types';

/** Index of all art that this page knows. */
export const art: ArtIndex = { groups: {}, singles: {}, sounds: {}, anis: {} };

/** A picture's file and its position in that file. */
interface Place {
  file: string;
  frame: [x: number, y: number, width: number, height: number];
}
const places = new Map<string, Place>();

export function useArt(index: ArtIndex): void {
  for (const kind of ['groups', 'singles', 'sounds', 'anis'] as const) Object.assign(art[kind], index[kind]);
  for (const [address, { file, width, height }] of Object.entries(index.singles))
    places.set(address, { file, frame: [0, 0, width, height] });
  for (const [part, atlases] of Object.entries(index.groups)) {
    const group = part.split('/')[0]!;
    for (const { image: file, frames } of atlases)
      for (const [name, frame] of Object.entries(frames)) places.set(`${group}/${name}`, { file, frame });
  }
}

export const findPicture = (address: string): Place | undefined => places.get(address);

export const findTimeline = (address: string): Timeline | undefined => art.anis[address];

/** Returns the file for an art address. Any other address is returned unchanged, also a file's own. */
export const fileOf = (address: string): string => art.sounds[address]?.file ?? findPicture(address)?.file ?? address;

/** Whether an address is a URL or a path. Our art addresses have the form group/name. */
export const isOutside = (address: string): boolean => /^(\.{0,2}\/|[a-z]+:)/i.test(address);
