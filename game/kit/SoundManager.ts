import { fileOf, isOutside } from '../../engine/manifest';
import { loadSound, sounds, type Sound } from '../../engine/sounds';
import { platform } from './platform';

const FADE = 2000;
/** Durations in milliseconds in which the music fades out for speech and fades in again. */
const ROOM = { before: 120, after: 900 };
/** Largest number of spoken questions that stay loaded. Each round needs new ones. */
const MAX_SPOKEN = 60;

let music: Sound | undefined;
/** Whether the game wants music. This doesn't change while the app is in the background. */
let wanted = false;
/** Whether the shell has paused the page, for example for a break. Returning to the phone alone doesn't end that. */
let paused = false;
/** Whether a dialog covers the round. */
let held = false;
/** Whether only speech may be heard, because the sound of a whole class is off. */
let hushed = false;
let watching = false;

const find = (address: string): Sound | undefined => {
  const file = fileOf(address);
  return sounds.all.find((sound) => sound.file === file);
};
const isAway = () => paused || !platform.visible;
const effects = (): Sound[] => sounds.all.filter((sound) => sound.file !== music?.file);

/** Returns whether a sound may be heard now. Speech is never silenced, because pupils can't answer without it. */
const checkAllowToPlay = (address: string): boolean => !hushed || isOutside(address) || address.startsWith('speech/');

/** Spoken numbers come from the server, so their addresses aren't in our own art. */
const isSpeaking = () => sounds.all.some((sound) => sound.playing && sound !== music && isOutside(sound.address));
const musicLevel = (): number => (held || isSpeaking() ? 0 : SoundManager.musicVolume);

/**
 * Fades the music out while somebody speaks or a dialog is open, and in again afterwards. It keeps playing silently.
 */
function makeRoom(): void {
  const level = musicLevel();
  if (music && music.volume !== level) music.fade(music.heard, level, level ? ROOM.after : ROOM.before);
}

type Done = () => void;

interface Loudness {
  /** From 0 to 1. */
  volume: number;
}

function create(address: string, volume?: number): Sound {
  const isFree = (sound: Sound) => !sound.playing && !sound.rests && sound !== music;
  const spoken = sounds.all.filter((sound) => isOutside(sound.address) && isFree(sound));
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
  // Each request replaces the previous one, so only its own callbacks are called.
  sound.off('end').off('load');
  if (sound.rests) sound.stop();
  sound.volume = volume;
  if (!checkAllowToPlay(address)) sound.muted = true;
  sound.loop = loops === 0;
  if (complete) sound.once('end', SoundManager, complete);
  if (load) sound.once('load', SoundManager, load);
  if (startTime > 0) sound.seek(startTime * 1000);
  if (isOutside(address)) sound.once('end', SoundManager, makeRoom);
  sound.play();
  makeRoom();
  return sound;
}

/** Plays one background music and any number of sound effects. Volumes are from 0 to 1, times in seconds. */
export const SoundManager = {
  musicVolume: 1,
  soundVolume: 1,

  /** Starts to pause the music whenever the page is hidden. */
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

  /**
   * Replaces the current music, which repeats endlessly unless `loops` is set. Volume 0 means the stored volume. The
   * volume can also be the second argument, as in `{ volume: 0.5 }`.
   */
  playMusic(
    address: string,
    loops: number | Loudness = 0,
    complete?: Done,
    startTime = 0,
    volume = 1,
    load?: Done,
  ): Sound {
    if (typeof loops === 'object') return SoundManager.playMusic(address, 0, complete, startTime, loops.volume, load);
    SoundManager.stopMusic();
    if (volume) SoundManager.musicVolume = volume;
    wanted = true;
    music = play(address, loops, complete, startTime, SoundManager.musicVolume, load);
    music.volume = musicLevel();
    if (isAway()) music.pause();
    return music;
  },

  /**
   * Plays a sound. `complete` is called once at its end, even if nothing could be heard. The volume can also be the
   * second argument, as in `{ volume: 0.5 }`.
   */
  playSound(address: string, loops: number | Loudness = 1, complete?: Done, startTime = 0, volume = 1): Sound {
    if (typeof loops === 'object') return SoundManager.playSound(address, 1, complete, startTime, loops.volume);
    return play(address, loops, complete, startTime, volume || SoundManager.soundVolume);
  },

  play(address: string, loops = 1, complete?: Done, startTime = 0, volume = 1): Sound {
    return SoundManager.playSound(address, loops, complete, startTime, volume);
  },

  /**
   * Loads sounds one after another, without the empty addresses of texts that have no clip. `complete` is always
   * called, so that a round continues without sounds that failed.
   */
  load(addresses: string | readonly string[], complete?: Done): void {
    const [address, ...rest] = typeof addresses === 'string' ? [addresses] : addresses;
    if (address === undefined) return complete?.();
    const next = () => (rest.length ? SoundManager.load(rest, complete) : complete?.());
    if (!address) return next();
    if (find(address)) {
      // Requests the sound again if it has failed before.
      loadSound(address).catch(() => {});
      return next();
    }
    create(address);
    loadSound(address).then(next, next);
  },

  stopMusic(): void {
    music?.unload();
    music = undefined;
  },

  /** Silences the music while `isHeld` is `true`, because the round is paused too. */
  holdMusic(isHeld: boolean): void {
    held = isHeld;
    makeRoom();
  },

  /** Stops a sound. It stays loaded, so that it can be played again immediately. */
  stopSound(address: string): void {
    find(address)?.stop();
    makeRoom();
  },

  /** Removes a sound that isn't needed again, for example a spoken question. */
  unloadSound(address: string): void {
    find(address)?.unload();
    makeRoom();
  },

  stopAll(): void {
    for (const sound of sounds.all) sound.stop();
    music = undefined;
  },

  /** Stops all sounds except the music. */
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

  /** Silences everything but speech, or ends that. */
  hush(isHushed: boolean): void {
    if (isHushed === hushed) return;
    hushed = isHushed;
    for (const sound of sounds.all) sound.muted = !checkAllowToPlay(sound.address);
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

  /** Pauses the music because the pupil has switched it off. It stays off when the app returns to the foreground. */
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

  /** Whether a sound is playing. Without an address: whether the game's music is on. */
  playing(address?: string): boolean {
    return address === undefined ? wanted && !!music : (find(address)?.playing ?? false);
  },

  get size(): number {
    return sounds.all.length;
  },
};

/** Pauses the music immediately when the page is hidden. Afterwards it continues and fades in. */
function followPage(): void {
  if (!music || !wanted) return;
  if (isAway()) music.pause();
  else if (music.rests) {
    music.volume = 0;
    music.play();
    music.fade(0, musicLevel(), FADE);
  }
}
