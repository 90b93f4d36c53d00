import { ImageSource, Rectangle, Texture } from 'pixi.js';
import type { ArtIndex } from '../art/types';
import { download } from '../protocol/download';
import { art, fileOf, findPicture, findTimeline, isOutside, useArt } from './manifest';
import { isSoundHere, loadSound, soundLoads } from './sounds';
import { loadLaterFonts } from './text';

/** A file that takes longer counts as missing; a picture that comes later still appears. */
const LIMIT = 20_000;

/** Files of our own art are in a format that can be unpacked aside. */
const isArt = (url: string) => /^\/art\/.*\.webp$/.test(url) && 'createImageBitmap' in globalThis;

/** Unpacked in the background and ready for the graphics card: else the first frame that shows it would wait for that. */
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
  return new ImageSource({ resource: image });
}

/** A picture file and the textures that were asked of it, from before its pixels came. */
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
        // Sprites only watch textures that say so.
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
      texture.update();
      // All have seen it now, and it doesn't change again.
      texture.dynamic = false;
      texture.removeAllListeners('update');
    }
  }
}

const pictures = new Map<string, PictureFile>();
/** Pictures of our own that something shows, or will show, before their pixels are here. */
const missing = new Set<PictureFile>();
/** They are only noted down. */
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

/** Everything that an address stands for: a group's atlases, a picture, a sound, an animation with its pictures, a file. */
function start(address: string): Promise<unknown>[] {
  const jobs: Promise<unknown>[] = [];
  const timeline = findTimeline(address);
  for (const part of timeline?.parts ?? [])
    // It may have the name of one of its own pictures.
    for (const { picture } of part.keys) if (picture && picture !== address) jobs.push(...start(picture));
  if (art.sounds[address]) jobs.push(loadSound(address));
  const picture = findPicture(address);
  if (picture) jobs.push(pictureFile(picture.file).load());
  for (const { image } of art.groups[address] ?? []) jobs.push(pictureFile(image).load());
  if (jobs.length || timeline) return jobs;

  if (!isOutside(address)) return [Promise.reject(new Error(`${address} is not in the page's art.`))];
  const ending = /\.(\w+)(?:[?#]|$)/.exec(address)?.[1]?.toLowerCase() ?? '';
  if (ending === 'json') return [loadData(address)];
  if (['mp3', 'wav', 'm4a', 'ogg'].includes(ending)) return [loadSound(address)];
  return [pictureFile(address).load()];
}

const inTime = (job: Promise<unknown>) => {
  let timer: ReturnType<typeof setTimeout>;
  const limit = new Promise((_, reject) => (timer = setTimeout(() => reject(new Error('It took too long.')), LIMIT)));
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
  /** Tells the page of art; its pictures have their sizes from then on. */
  use: (index: ArtIndex): void => useArt(index),

  /**
   * Loads groups, pictures, sounds, animations and files. It always comes to its end; what didn't come is in `failed`,
   * is reported in the console and tried again at the next request.
   */
  load: (addresses: readonly string[]): Promise<void> => keep(loadAll(addresses)),

  /** Loads art for a later screen in the background. Nothing waits for it, and what fails loads when it is first shown. */
  prefetch(addresses: readonly string[]): void {
    for (const job of addresses.flatMap(start)) job.catch(() => {});
  },

  /** Gets the letters of later screens. */
  loadLetters: (): Promise<void> => keep(loadLaterFonts()),

  /** Whether everything that is shown or being loaded is here, and these sounds. */
  isComplete: (sounds: readonly string[] = []): boolean => !missing.size && !loads.size && sounds.every(isSoundHere),

  /** Gets what isn't here yet, and these sounds. Whether all that is shown can be seen and heard then. */
  async complete(sounds: readonly string[] = []): Promise<boolean> {
    await Promise.all(loads);
    if (failed.size) await loadAll([...failed]);
    const jobs = [...[...missing].map((file) => file.load()), ...sounds.map(loadSound)];
    const ends = await Promise.allSettled(jobs.map(inTime));
    return ends.every(({ status }) => status === 'fulfilled');
  },

  /**
   * Until `release`, pictures don't come when nodes name them, nor sounds when they play: what nobody sees or hears yet
   * must not take the line from what a first screen shows.
   */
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

  /** The address of the file behind an address, with its version in the name; a file's own address stays as it is. */
  url: (address: string): string => fileOf(address),

  /** The content of a loaded JSON file. */
  json: <T>(address: string): T | undefined => data.get(address) as T | undefined,

  /**
   * A picture to draw with. One of the page's art has its size at once, also before its pixels are there; one from
   * elsewhere gets it when it comes, and tells it by the texture's one 'update'.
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
    if (!failed.has(address)) console.error(`No picture ${address} in the page's art.`);
    failed.add(address);
    return Texture.EMPTY;
  },
};
