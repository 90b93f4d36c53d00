/*
 * Checks when sounds start, rest and end, against a fake of the browser's audio and a clock that
 * the tests advance themselves. Each test creates sounds, lets them load in real time with
 * `settled`, then moves the clock. `playing` holds the voices that have started and not been
 * stopped, and `ends` records the events. The fake doesn't call `onended`, so each 'end' comes
 * from the timer that the sound sets on the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { advance, clock } from './clock';
import { useArt } from './manifest';
import { sounds, type Sound } from './sounds';

// This length is known before loading. The `/speech/` files have no entry, so theirs comes from
// the decoded data: 2 - 0.5 seconds, or 1500 ms.
useArt({ groups: {}, singles: {}, anis: {}, sounds: { 'common/right': { file: '/art/right.1.mp3', ms: 400 } } });

/** The parts of a browser's audio that sounds use. `playing` lists what can be heard. */
const playing: { at: number; loop: boolean }[] = [];
class Source {
  buffer = null;
  loop = false;
  onended: (() => void) | null = null;
  private voice = { at: 0, loop: false };
  connect() {}
  disconnect() {}
  start(_when: number, at: number) {
    playing.push((this.voice = { at, loop: this.loop }));
  }
  stop() {
    // Finds the voice by identity, since equal ones may overlap. Without the check below, -1 would
    // remove the last voice.
    const place = playing.indexOf(this.voice);
    if (place >= 0) playing.splice(place, 1);
  }
}
const gain = () => ({
  gain: { value: 1, cancelScheduledValues() {}, setValueAtTime() {}, linearRampToValueAtTime() {} },
  connect() {},
  disconnect() {},
});

beforeEach(() => {
  vi.stubGlobal('fetch', (file: string) =>
    Promise.resolve(new Response('12345678', { status: file.includes('missing') ? 404 : 200 })),
  );
  vi.stubGlobal(
    'OfflineAudioContext',
    class {
      // A sound of 1.5 seconds, after 0.5 seconds of silence that the codec adds.
      decodeAudioData = async () => ({ duration: 2, sampleRate: 10, getChannelData: () => [0, 0, 0, 0, 0, 1] });
    },
  );
  vi.stubGlobal(
    'AudioContext',
    class {
      state = 'running';
      currentTime = 0;
      destination = {};
      createGain = gain;
      createBufferSource = () => new Source();
    },
  );
});

afterEach(() => {
  // Loops over a copy, because `unload` removes the sound from `sounds.all`.
  for (const sound of [...sounds.all]) sound.unload();
  expect(playing).toEqual([]);
  vi.unstubAllGlobals();
});

/**
 * Waits for a real timer, so that the promises of loading and decoding run first. The sounds'
 * clock doesn't move.
 */
const settled = () => new Promise((done) => setTimeout(done));

function ends(sound: Sound): string[] {
  const seen: string[] = [];
  const log = (event: string) => void seen.push(event);
  for (const event of ['load', 'error', 'end']) sound.on(event, seen, log, event);
  return seen;
}

test('a sound emits `end` once, after its length and any pauses', async () => {
  const sound = sounds.create('common/right');
  const seen = ends(sound);
  await settled();
  sound.play();
  advance(300);
  sound.pause();
  expect(playing).toEqual([]);
  advance(1000);
  expect([sound.playing, Math.round(sound.position)]).toEqual([false, 300]);
  sound.play();
  // 0.5 seconds of silence plus the 300 ms already played. 100 ms remain, so 90 ms later there is
  // still no 'end'.
  expect(playing[0]!.at).toBeCloseTo(0.8);
  advance(90);
  expect(seen).toEqual(['load']);
  advance(1000);
  expect(seen).toEqual(['load', 'end']);
});

test('when the clock resumes, a spoken number starts again and other sounds continue', async () => {
  const [number, seal] = [sounds.create('/speech/one.mp3'), sounds.create('common/right')];
  await settled();
  number.play();
  seal.play();
  advance(300);
  clock.pause();
  expect(playing).toEqual([]);
  clock.resume();
  expect(playing.map(({ at }) => Math.round(at * 10) / 10)).toEqual([0.5, 0.8]);
});

test('a sound can overlap itself, and emits `end` only after the latest play', async () => {
  const sound = sounds.create('common/right');
  const seen = ends(sound);
  await settled();
  sound.play();
  advance(200);
  sound.play();
  expect(playing).toHaveLength(2);
  // The second play began at 200 and lasts 400, so the end is due at 600. This reaches only 500.
  advance(300);
  expect(seen).toEqual(['load']);
  advance(100);
  expect(seen).toEqual(['load', 'end']);
});

// The missing file has no known length, so it counts as 0 ms and ends on the next tick.
test.each([
  ['/speech/one.mp3', 1500, ['load', 'end']],
  ['/speech/missing.mp3', 1, ['error', 'end']],
])('%s emits `end` even if it was played before it had loaded', async (address, ms, events) => {
  const sound = sounds.create(address);
  const seen = ends(sound);
  sound.play();
  expect(sound.playing).toBe(true);
  await settled();
  advance(ms);
  expect(seen).toEqual(events);
});

test('a sound that is stopped or unloaded while it loads is never heard', async () => {
  const stopped = sounds.create('/speech/one.mp3');
  const unloaded = sounds.create('/speech/two.mp3');
  const seen = [ends(stopped), ends(unloaded)];
  stopped.play();
  unloaded.play();
  stopped.stop();
  unloaded.unload();
  await settled();
  advance(5000);
  expect(playing).toEqual([]);
  // `unload` also removes the listeners, so not even 'load' arrives.
  expect(seen).toEqual([['load'], []]);
  expect(sounds.all).toEqual([stopped]);
});

test('a looped sound plays until it is stopped, without an `end` event', async () => {
  const tune = sounds.create('common/right', { loop: true, volume: 0.2 });
  const seen = ends(tune);
  await settled();
  tune.play();
  advance(1000);
  expect(playing).toEqual([{ at: 0.5, loop: true }]);
  // 1000 ms is two rounds of 400 and 200 more.
  expect(Math.round(tune.position)).toBe(200);
  tune.stop();
  advance(1000);
  expect(seen).toEqual(['load']);
});

test('sounds emit `end` on time even without an audio device, and the next play tries the device again', async () => {
  // The modules imported above may keep an output that is already open. Fresh copies have to open
  // their own.
  vi.resetModules();
  let isBusy = true;
  const Context = globalThis.AudioContext;
  // An arrow function couldn't be called with `new`.
  vi.stubGlobal('AudioContext', function () {
    if (isBusy) throw new Error('No hardware is left.');
    return new Context();
  });
  const warned = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { sounds } = await import('./sounds');
  const { advance } = await import('./clock');
  const sound = sounds.create('/speech/one.mp3');
  const seen = ends(sound);
  await settled();
  sound.play();
  expect([sounds.silent, warned.mock.calls.length]).toEqual([true, 1]);
  advance(1500);
  expect(seen).toEqual(['load', 'end']);
  isBusy = false;
  sound.play();
  expect([sounds.silent, playing.length]).toEqual([false, 1]);
  // `afterEach` only knows the `sounds` imported at the top, so this one is unloaded here.
  sound.unload();
});
