import type { ArtIndex, Timeline } from '../art/types';

/** All art that the page has been told of. */
export const art: ArtIndex = { groups: {}, singles: {}, sounds: {}, anis: {} };

export function useArt(index: ArtIndex): void {
  for (const kind of ['groups', 'singles', 'sounds', 'anis'] as const) Object.assign(art[kind], index[kind]);
}

/** Where a picture lies: its file and, in an atlas or with a known size, its place in the file. */
export function findPicture(address: string): { file: string; frame?: [number, number, number, number] } | undefined {
  const single = art.singles[address];
  if (single) return { file: single.file, frame: [0, 0, single.width, single.height] };
  const slash = address.indexOf('/');
  const group = art.groups[address.slice(0, slash)];
  const frame = group?.frames[address.slice(slash + 1)];
  return group && frame && { file: group.image, frame };
}

export const findTimeline = (address: string): Timeline | undefined => art.anis[address];

/** The file behind an address of ours; any other address (a file's own, too) comes back as it is. */
export const fileOf = (address: string): string =>
  art.sounds[address]?.file ?? findPicture(address)?.file ?? art.groups[address]?.image ?? address;

/** Our addresses are group/name; everything else says by its beginning where it lies. */
export const isOutside = (address: string): boolean => /^(\.{0,2}\/|[a-z]+:)/i.test(address);
