import { ImageSource, Rectangle, Texture } from 'pixi.js';
import type { ArtIndex } from '../art/types';
import { download } from '../protocol/browser/download';
import { art, fileOf, findPicture, findTimeline, isOutside, useArt } from './manifest';
import { isSoundHere, loadSound, soundLoads } from './sounds';
import { loadLaterFonts } from './text';

/** Milliseconds after which a file counts as missing. A picture that arrives later is still shown. */
const LIMIT = 20_000;

/** Whether the file is our own art, which `createImageBitmap` can decode in the background. */
const isArt = (url: string) => /^\/art\/.*\.webp$/.test(url) && 'createImageBitmap' in globalThis;

/**
 * Decodes a picture in the background, ready for the graphics card. Otherwise the first frame that shows it would be
 * late.
 */
async function unpack(url: string): Promise<ImageSource> {
  const response = await download(url);
  if (!response.ok) throw new Error(`${url}: ${response.status}`);
  const resource = await createImageBitmap(await response.blob(), { premultiplyAlpha: 'premultiply' });
  return new ImageSource({ resource, alphaMode: 'premultiplied-alpha' });
}

async function decode(url: string): Promise<ImageSource> {
  const image = new Image();
  if (new URL(url, location.href).origin !== location.origin) image.crossOrigin = 'anonymous';
  image.src = url;
  await image.decode();
  // Our own art needs nothing more, and its large files would take more memory.
  if (url.startsWith('/art/')) return new ImageSource({ resource: image });
  // If the app also shows an SVG picture in another size, WebKit would give that size to the graphics card.
  const canvas = document.createElement('canvas');
  canvas.width = image.width;
  canvas.height = image.height;
  canvas.getContext('2d')!.drawImage(image, 0, 0, canvas.width, canvas.height);
  // Mipmaps keep small portraits smooth.
  return new ImageSource({ resource: canvas, autoGenerateMipmaps: true });
}

/** A picture file and its textures, which can be requested before the pixels have arrived. */
class PictureFile {
  private source?: ImageSource;
  private textures = new Map<string, Texture>();
  private coming?: Promise<void>;

  constructor(private readonly url: string) {}

  texture(frame?: [number, number, number, number]): Texture {
    const key = String(frame);
    let texture = this.textures.get(key);
    if (!texture) {
      texture = new Texture({
        source: this.source ?? Texture.EMPTY.source,
        frame: frame && new Rectangle(...frame),
        // Sprites only watch textures that are marked as dynamic.
        dynamic: !this.source,
      });
      this.textures.set(key, texture);
    }
    return texture;
  }

  get isHere(): boolean {
    return !!this.source;
  }

  load(): Promise<void> {
    this.coming ??= this.fetch().catch((error: unknown) => {
      this.coming = undefined;
      throw error;
    });
    return this.coming;
  }

  private async fetch(): Promise<void> {
    this.source = await (isArt(this.url) ? unpack(this.url) : decode(this.url));
    missing.delete(this);
    for (const texture of this.textures.values()) {
      texture.source = this.source;
      // The texture won't change again. Nodes that are told so now no longer count it as awaited.
      texture.dynamic = false;
      texture.update();
      texture.removeAllListeners('update');
    }
  }
}

const pictures = new Map<string, PictureFile>();
/** Our own pictures that were requested but haven't loaded yet. */
const missing = new Set<PictureFile>();
/** While `true`, requested pictures are only noted in `missing` and don't load. */
let isHeld = false;

function pictureFile(url: string): PictureFile {
  let file = pictures.get(url);
  if (!file) pictures.set(url, (file = new PictureFile(url)));
  return file;
}

const data = new Map<string, unknown>();

async function loadData(url: string): Promise<void> {
  if (data.has(url)) return;
  const response = await download(url);
  if (!response.ok) throw new Error(`${url}: ${response.status}`);
  data.set(url, await response.json());
}

/**
 * Starts loading everything that an address means: a group's atlases, a picture, a sound, an animation with its
 * pictures, or a file.
 */
function start(address: string): Promise<unknown>[] {
  const jobs: Promise<unknown>[] = [];
  const timeline = findTimeline(address);
  for (const part of timeline?.parts ?? [])
    // An animation may have the same name as one of its pictures.
    for (const { picture } of part.keys) if (picture && picture !== address) jobs.push(...start(picture));
  if (art.sounds[address]) jobs.push(loadSound(address));
  const picture = findPicture(address);
  if (picture) jobs.push(pictureFile(picture.file).load());
  for (const { image } of art.groups[address] ?? []) jobs.push(pictureFile(image).load());
  if (jobs.length || timeline) return jobs;

  if (!isOutside(address)) return [Promise.reject(new Error(`The page's art has no "${address}".`))];
  const ending = /\.(\w+)(?:[?#]|$)/.exec(address)?.[1]?.toLowerCase() ?? '';
  if (ending === 'json') return [loadData(address)];
  if (['mp3', 'wav', 'm4a', 'ogg'].includes(ending)) return [loadSound(address)];
  return [pictureFile(address).load()];
}

const inTime = (job: Promise<unknown>) => {
  let timer: ReturnType<typeof setTimeout>;
  const limit = new Promise(
    (_, reject) => (timer = setTimeout(() => reject(new Error('Loading took too long.')), LIMIT)),
  );
  return Promise.race([job, limit]).finally(() => clearTimeout(timer));
};

const failed = new Set<string>();
const loads = new Set<Promise<void>>();

function keep(job: Promise<void>): Promise<void> {
  const kept = job.finally(() => loads.delete(kept));
  loads.add(kept);
  return kept;
}

async function loadAll(addresses: readonly string[]): Promise<void> {
  await Promise.all(
    addresses.map(async (address) => {
      try {
        await Promise.all(start(address).map(inTime));
        failed.delete(address);
      } catch (error) {
        failed.add(address);
        console.warn(`Missing: ${address}`, error);
      }
    }),
  );
}

export const loader = {
  /** Adds art to the page's index. The sizes of its pictures are known from then on. */
  use: (index: ArtIndex): void => useArt(index),

  /**
   * Loads groups, pictures, sounds, animations and files. It never rejects. Files that didn't load are listed in
   * `failed`, reported in the console and tried again at the next request.
   */
  load: (addresses: readonly string[]): Promise<void> => keep(loadAll(addresses)),

  /**
   * Loads art for a later screen in the background. Nothing waits for it, and anything that fails is loaded again when
   * it is first shown.
   */
  prefetch(addresses: readonly string[]): void {
    for (const job of addresses.flatMap(start)) job.catch(() => {});
  },

  /** Loads the fonts of later screens. */
  loadLetters: (): Promise<void> => keep(loadLaterFonts()),

  /** Whether all requested files have loaded, and these sounds too. */
  isComplete: (sounds: readonly string[] = []): boolean => !missing.size && !loads.size && sounds.every(isSoundHere),

  /** Loads the files that are still missing, and these sounds. Resolves to whether everything has loaded. */
  async complete(sounds: readonly string[] = []): Promise<boolean> {
    await Promise.all(loads);
    if (failed.size) await loadAll([...failed]);
    const jobs = [...[...missing].map((file) => file.load()), ...sounds.map(loadSound)];
    const ends = await Promise.allSettled(jobs.map(inTime));
    return ends.every(({ status }) => status === 'fulfilled');
  },

  /** Delays all pictures and sounds until `release`, so that the files of the first screen get the whole bandwidth. */
  hold(): void {
    isHeld = true;
    soundLoads.hold();
  },
  release(): void {
    isHeld = false;
    soundLoads.release();
    for (const file of missing) file.load().catch(() => {});
  },

  get failed(): string[] {
    return [...failed];
  },

  /** Returns the URL of the file for an art address, with its version in the name. A URL is returned unchanged. */
  url: (address: string): string => fileOf(address),

  /** Returns the content of a loaded JSON file. */
  json: <T>(address: string): T | undefined => data.get(address) as T | undefined,

  /**
   * Returns a picture's texture. Our own art has its size immediately, even before its pixels have arrived. Other
   * pictures get it when they have loaded. The texture then emits 'update' once.
   */
  texture(address: string): Texture {
    if (!address) return Texture.EMPTY;
    const found = findPicture(address);
    if (found) {
      const file = pictureFile(found.file);
      if (!file.isHere) {
        missing.add(file);
        if (!isHeld) file.load().catch(() => {});
      }
      return file.texture(found.frame);
    }
    if (isOutside(address)) {
      const file = pictureFile(address);
      file.load().catch(() => {});
      return file.texture();
    }
    if (!failed.has(address)) console.error(`The page's art has no picture "${address}".`);
    failed.add(address);
    return Texture.EMPTY;
  },
};
