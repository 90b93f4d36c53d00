/*
 * Checks the loader's bookkeeping without real pictures: a fake `Image` queues each decode in
 * `waiting`, and the test settles it by hand. The index is registered once and the loader keeps
 * its state between tests, so loaded files and `failed` entries carry over. Tests that expect a
 * request therefore use pictures that no earlier test has loaded.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { loader } from './loader';

// PixiJS reads `navigator` when it is imported.
vi.hoisted(() => (globalThis.navigator ??= { userAgent: '' } as Navigator));

/** Requested pictures. The test decides when they load or fail. */
let waiting: { src: string; come: () => void; fail: () => void }[] = [];

beforeEach(() => {
  waiting = [];
  // The loader resolves `/art/...` against this address to compare origins.
  vi.stubGlobal('location', new URL('http://page.test/game/'));
  vi.stubGlobal(
    'Image',
    class {
      src = '';
      width = 512;
      height = 256;
      /**
       * Reads `src` only when called, after the loader has set it.
       */
      decode = () =>
        new Promise<void>((come, fail) => waiting.push({ src: this.src, come, fail: () => fail(new Error('broken')) }));
    },
  );
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

afterEach(() => vi.unstubAllGlobals());

loader.use({
  groups: {
    fruit: [{ image: '/art/fruit.1.webp', frames: { apple: [2, 2, 100, 80], pear: [104, 2, 60, 90] } }],
    'fruit/rare': [{ image: '/art/fruit/rare.1.webp', frames: { quince: [2, 2, 70, 70] } }],
  },
  singles: {
    'bg/sky': { file: '/art/bg/sky.2.webp', width: 1920, height: 1080 },
    'bg/moon': { file: '/art/bg/moon.1.webp', width: 90, height: 90 },
  },
  sounds: {},
  anis: {
    'fruit/fall': { width: 9, height: 9, ms: 1, parts: [{ keys: [{ at: 0, picture: 'bg/sky' }] }] },
    'bg/moon': { width: 9, height: 9, ms: 1, parts: [{ keys: [{ at: 0, picture: 'bg/moon' }] }] },
  },
});

test('a texture has its size before its atlas has loaded, and an atlas is requested only once', async () => {
  const [apple, pear] = [loader.texture('fruit/apple'), loader.texture('fruit/pear')];
  expect([apple.width, apple.height, pear.width]).toEqual([100, 80, 60]);
  let told = 0;
  apple.on('update', () => told++);
  const loaded = loader.load(['fruit', 'fruit/pear']);
  // No await is needed, because a request runs synchronously up to `image.decode()`. The `texture`
  // calls began it, and both addresses share its pending promise.
  expect(waiting.map(({ src }) => src)).toEqual(['/art/fruit.1.webp']);
  waiting[0]!.come();
  await loaded;
  expect(told).toBeGreaterThan(0);
  expect([apple.source.width, apple.uvs.x0, apple.width]).toEqual([512, 2 / 512, 100]);
  expect(loader.texture('fruit/apple')).toBe(apple);
});

test('using a picture requests the part of the group that contains it', async () => {
  // `fruit/rare` is only a part: its pictures are addressed by the text before the slash, so
  // `fruit/quince`.
  expect(loader.texture('fruit/quince').width).toBe(70);
  expect(waiting.map(({ src }) => src)).toEqual(['/art/fruit/rare.1.webp']);
});

test('`load` resolves even if a file fails, `failed` lists it, and the next `load` tries it again', async () => {
  const loaded = loader.load(['fruit/fall', 'fruit/nothing']);
  // This is `bg/sky`, the animation's picture. `fruit/nothing` is rejected without a request.
  waiting[0]!.fail();
  await loaded;
  expect(loader.failed.sort()).toEqual(['fruit/fall', 'fruit/nothing']);
  const again = loader.load(['fruit/fall']);
  // The failure cleared the file's stored promise, so the second `load` created a new `Image`, at
  // index 1.
  waiting[1]!.come();
  await again;
  expect(loader.failed).toEqual(['fruit/nothing']);
});

test('an animation that has the same name as its picture loads together with it', async () => {
  // `start` skips a key picture equal to the address, or it would call itself endlessly.
  const loaded = loader.load(['bg/moon']);
  waiting[0]!.come();
  await loaded;
  expect(loader.failed).not.toContain('bg/moon');
});

test('`url` returns the versioned file of an address, and leaves other URLs unchanged', () => {
  const file = loader.url('bg/sky');
  expect([file, loader.url(file), loader.url('/clips/a.mp3')]).toEqual([
    '/art/bg/sky.2.webp',
    '/art/bg/sky.2.webp',
    '/clips/a.mp3',
  ]);
});
