import { questionKindOf } from '../../../protocol/kinds';
import type { QuestionTemplate } from '../../../protocol/records';
import { loadSound } from '../../../engine/sounds';
import { SoundManager } from '../../kit/SoundManager';
import type { SpeechSpeed } from '../../kit/speech';
import { speakQuestions, speechSpeed } from '../../question';
import type { PaperQuestion } from './controller';

export interface QuestionAudio {
  url: string;
  loaded: boolean;
}

/** The spoken clips of one question, one for each term. */
export interface QuestionAudioSet {
  list: QuestionAudio[];
  isLoading: boolean;
  loaded: boolean;
}

/** Further speech servers, in the order in which they are tried. The setting separates them by commas. */
const moreHosts = String(import.meta.env.VITE_SPEECH_HOSTS ?? '')
  .split(',')
  .filter(Boolean);

const isSpoken = ({ group }: QuestionTemplate) => questionKindOf(group)?.isSpoken;

/**
 * The spoken questions of a paper. The addresses of all clips are requested together, but each clip is only loaded
 * shortly before its question.
 */
export class QuestionAudios {
  readonly sets: readonly QuestionAudioSet[];
  private ordered?: Promise<void>;
  private readonly coming: Record<number, Promise<void>> = {};
  /** How many speech servers have been given up. */
  private host = 0;
  /** Factor by which the time for questions is multiplied. */
  private pace = 1;

  constructor(
    private readonly questions: readonly PaperQuestion[],
    private readonly settings: readonly QuestionTemplate[],
    /** True if later questions aren't known yet. */
    private readonly oneByOne = false,
  ) {
    this.sets = questions.map(() => ({ list: [], isLoading: false, loaded: false }));
  }

  /** Loads the clips of the next spoken question in advance. */
  async prepareFrom(slot: number): Promise<void> {
    const next = this.settings.findIndex((setting, i) => i >= slot && isSpoken(setting));
    if (next >= 0) await this.prepare(next);
  }

  /** Loads a question's clips. */
  async prepare(index: number): Promise<void> {
    const set = this.sets[index];
    if (!set || set.loaded || !isSpoken(this.settings[index]!)) return;
    const coming = (this.coming[index] ??= this.fetch(set, index));
    await coming;
    if (this.coming[index] === coming) delete this.coming[index];
  }

  private async fetch(set: QuestionAudioSet, index: number): Promise<void> {
    set.isLoading = true;
    try {
      await (this.ordered ??= this.order(index));
      if (this.oneByOne) this.ordered = undefined;
      await Promise.all(set.list.map(fetchClip));
      set.loaded = set.list.length > 0 && set.list.every(({ url, loaded }) => loaded || !url);
    } catch (error) {
      this.ordered = undefined;
      console.warn('[QuestionAudios]', error);
    }
    set.isLoading = false;
  }

  /**
   * Switches to the next speech server for this question and all later ones. Called when the pupil asks for the clips
   * again.
   */
  replaceAudioUrl(first: number): void {
    this.host = Math.min(this.host + 1, moreHosts.length);
    this.orderAnew(first);
  }

  /** Reads this question and all later ones faster or slower. */
  changePace(pace: number, first: number): void {
    this.pace = pace;
    this.orderAnew(first);
  }

  private orderAnew(first: number): void {
    for (let index = first; index < this.sets.length; index++) {
      this.release(index);
      this.sets[index]!.list = [];
      delete this.coming[index];
    }
    this.ordered = undefined;
  }

  /** Returns the speed of speech. Twice the time is two steps slower. */
  private speedOf(index: number): SpeechSpeed {
    const { speed = 2 } = this.settings[index]!;
    return speechSpeed(Math.min(4, Math.max(1, speed - Math.round(2 * Math.log2(this.pace)))));
  }

  /** Unloads the clips of a question, except those that another question still needs. */
  release(index: number): void {
    const set = this.sets[index];
    if (!set) return;
    for (const clip of set.list) clip.loaded = false;
    set.loaded = false;
    const needed = new Set(this.sets.flatMap(({ list }) => list.flatMap(({ loaded, url }) => (loaded ? url : []))));
    for (const { url } of set.list) if (!needed.has(url)) SoundManager.unloadSound(url);
  }

  /** Requests the addresses of all clips, in one request for each speed. */
  private async order(index: number): Promise<void> {
    const host = this.host ? moreHosts[this.host - 1] : undefined;
    const isOpen = (i: number) => isSpoken(this.settings[i]!) && !this.sets[i]!.list.length;
    const open = this.oneByOne ? [index] : [...this.settings.keys()].filter(isOpen);
    const { pace } = this;
    for (const spd of new Set(open.map((i) => this.speedOf(i)))) {
      const slots = open.filter((i) => this.speedOf(i) === spd);
      const clips = await speakQuestions(
        slots.map((i) => this.questions[i]!.qa),
        spd,
        host,
      );
      // Another speed was chosen while the request was running.
      if (pace !== this.pace) return;
      slots.forEach((i, at) => (this.sets[i]!.list = clips[at]!.map((url) => ({ url, loaded: false }))));
    }
  }
}

async function fetchClip(clip: QuestionAudio): Promise<void> {
  if (clip.loaded || !clip.url) return;
  try {
    SoundManager.load(clip.url);
    await loadSound(clip.url);
    clip.loaded = true;
  } catch (error) {
    console.warn('[QuestionAudios]', error);
  }
}
