import { fileOf, isOutside } from '../../engine/manifest';
import { loadSound, sounds, type Sound } from '../../engine/sounds';
import { platform } from './platform';

const FADE = 2000;
/** Milliseconds in which music makes room for somebody who speaks, and comes back. */
const ROOM = { before: 120, after: 900 };
/** Spoken questions are new each round: no more than this many stay loaded. */
const MAX_SPOKEN = 60;

let music: Sound | undefined;
/** The game wants music; stays on while the app is in the background. */
let wanted = false;
/** The app has paused the page, behind a rest for one; coming back to the phone alone doesn't end that. */
let paused = false;
/** A dialog stands over the round. */
let held = false;
let watching = false;

const find = (address: string): Sound | undefined => {
  const file = fileOf(address);
  return sounds.all.find((sound) => sound.file === file);
};
const isAway = () => paused || !platform.visible;
const effects = (): Sound[] => sounds.all.filter((sound) => sound.file !== music?.file);

/** Numbers are spoken by the server's clips. */
const isSpeaking = () => sounds.all.some((sound) => sound.playing && sound !== music && isOutside(sound.address));
const musicLevel = (): number => (held || isSpeaking() ? 0 : SoundManager.musicVolume);

/** The music goes on, but isn't heard while somebody speaks or a question waits for its answer. */
function makeRoom(): void {
  const level = musicLevel();
  if (music && music.volume !== level) music.fade(music.heard, level, level ? ROOM.after : ROOM.before);
}

type Done = () => void;

function create(address: string, volume?: number): Sound {
  const spoken = sounds.all.filter((sound) => isOutside(sound.address) && !sound.playing && sound !== music);
  for (const sound of spoken.slice(0, Math.max(0, spoken.length - MAX_SPOKEN))) sound.unload();
  return sounds.create(address, { volume });
}

function play(
  address: string,
  loops: number,
  complete: Done | undefined,
  startTime: number,
  volume: number,
  load?: Done,
): Sound {
  SoundManager.init();
  const sound = find(address) ?? create(address, volume);
  // A new request takes the place of the last one: only its own callbacks run.
  sound.off('end').off('load');
  if (sound.rests) sound.stop();
  sound.volume = volume;
  sound.loop = loops === 0;
  if (complete) sound.once('end', SoundManager, complete);
  if (load) sound.once('load', SoundManager, load);
  if (startTime > 0) sound.seek(startTime * 1000);
  if (isOutside(address)) sound.once('end', SoundManager, makeRoom);
  sound.play();
  makeRoom();
  return sound;
}

/** One background music, and any number of effects beside it. Volumes go from 0 to 1, times are seconds. */
export const SoundManager = {
  musicVolume: 1,
  soundVolume: 1,

  /** From now on the music rests while the page is hidden. */
  init(): void {
    if (watching) return;
    watching = true;
    platform.onVisibility(followPage);
  },

  shellPause(): void {
    paused = true;
    followPage();
  },
  shellResume(): void {
    paused = false;
    followPage();
  },

  /** In place of the current music; without end unless `loops` says otherwise. Volume 0 takes the stored one. */
  playMusic(address: string, loops = 0, complete?: Done, startTime = 0, volume = 1, load?: Done): Sound {
    SoundManager.stopMusic();
    if (volume) SoundManager.musicVolume = volume;
    wanted = true;
    music = play(address, loops, complete, startTime, SoundManager.musicVolume, load);
    music.volume = musicLevel();
    if (isAway()) music.pause();
    return music;
  },

  /** `complete` runs once, at the end of this very playback, also when there was nothing to be heard. */
  playSound(address: string, loops = 1, complete?: Done, startTime = 0, volume = 1): Sound {
    return play(address, loops, complete, startTime, volume || SoundManager.soundVolume);
  },

  play(address: string, loops = 1, complete?: Done, startTime = 0, volume = 1): Sound {
    return SoundManager.playSound(address, loops, complete, startTime, volume);
  },

  /** Fetches sounds ahead, one after another. `complete` always runs, so that a round goes on without them. */
  load(addresses: string | readonly string[], complete?: Done): void {
    const [address, ...rest] = typeof addresses === 'string' ? [addresses] : addresses;
    if (address === undefined) return complete?.();
    const next = () => (rest.length ? SoundManager.load(rest, complete) : complete?.());
    if (find(address)) return next();
    create(address);
    loadSound(address).then(next, next);
  },

  stopMusic(): void {
    music?.unload();
    music = undefined;
  },

  /** Meanwhile nothing moves on, so the music isn't heard either. */
  holdMusic(isHeld: boolean): void {
    held = isHeld;
    makeRoom();
  },

  /** The sound stays loaded, so that it can be played again at once. */
  stopSound(address: string): void {
    find(address)?.stop();
    makeRoom();
  },

  /** For sounds that aren't needed again, such as spoken questions. */
  unloadSound(address: string): void {
    find(address)?.unload();
    makeRoom();
  },

  stopAll(): void {
    for (const sound of sounds.all) sound.stop();
    music = undefined;
  },

  /** All but the music. */
  stopAllSound(): void {
    for (const sound of effects()) sound.stop();
    makeRoom();
  },

  setMusicVolume(volume: number): void {
    SoundManager.musicVolume = volume;
    if (music) music.volume = musicLevel();
  },

  setSoundVolume(volume: number, address?: string): void {
    if (address === undefined) SoundManager.soundVolume = volume;
    for (const sound of address === undefined ? effects() : [find(address)]) if (sound) sound.volume = volume;
  },

  get muted(): boolean {
    return sounds.muted;
  },
  set muted(muted: boolean) {
    sounds.muted = muted;
  },

  get soundMuted(): boolean {
    return effects()[0]?.muted ?? false;
  },
  set soundMuted(muted: boolean) {
    for (const sound of effects()) sound.muted = muted;
  },

  get musicMuted(): boolean {
    return music?.muted ?? false;
  },
  set musicMuted(muted: boolean) {
    if (!music) return;
    music.muted = muted;
    if (muted) wanted = false;
  },

  getSound: find,

  /** The pupil switched it off: it stays off when the app comes back. */
  pauseMusic(): void {
    if (!music) return;
    music.pause();
    wanted = false;
  },

  resumeMusic(): void {
    if (!music || music.playing) return;
    if (!isAway()) music.play();
    wanted = true;
  },

  /** Without an address: whether the game's music is on. */
  playing(address?: string): boolean {
    return address === undefined ? wanted && !!music : (find(address)?.playing ?? false);
  },

  get size(): number {
    return sounds.all.length;
  },
};

/** Silence at once; back from where it stopped, rising to its volume. */
function followPage(): void {
  if (!music || !wanted) return;
  if (isAway()) music.pause();
  else if (music.rests) {
    music.volume = 0;
    music.play();
    music.fade(0, musicLevel(), FADE);
  }
}
