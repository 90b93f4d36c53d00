import { timers } from '../../../../engine';
import { loadSound } from '../../../../engine/sounds';
import type { Sound } from '../../../../art/addresses';
import { MOST_SPOKEN } from '../../../../protocol/listening';
import { t } from '../../../kit/fit';
import { AHEAD, Reader, type Spoken } from '../../../kit/reader';
import { FONT_TYPE } from '../../../kit/records';
import { SoundManager } from '../../../kit/SoundManager';
import { orderClips } from '../../../kit/speech';
import { speakQuestions, speechSpeed, writeTerm } from '../../../question';
import type { Pill } from '../../../ui';
import { remindOfSound } from '../../sound-reminder';
import { getQuesData } from '../questions';
import type { Mode, ModeHost, RoundQuestion } from '../types';

/** With this many terms or more, clips are requested question by question. */
const MANY_TERMS = 100;
const POLL = 50;
/** Milliseconds of silence after the first clip. */
const LEAD = 1000;
const LARGEST = 400;
const LOADING = '正在努力加载音频...';
const ANSWER = (): Sound => `speech/answer-${FONT_TYPE}`;

const ready = [/^[-+*/]?(\d{1,5}|\d{1,2}\.\d{1,2})$/, /^-?\d{3}\.\d{2}$/, /^\d\.\d{3}$/, /^0\.\d{4}$/] as const;

/** Whether the speech service has clips of all these numbers ready. */
export const isPreparedSounds = (text: string): boolean =>
  text
    .split(/[|,=]/)
    .filter(Boolean)
    .every((number) => ready.some((form) => form.test(number)));

/** Reads the question aloud, term by term. */
export class ListenMode implements Mode {
  /** Clips that say the number of each question. */
  private seqSoundUrls: string[] = [];
  private questions: readonly RoundQuestion[] = [];
  private question!: RoundQuestion;
  private number = 0;
  /** True once a part of the question has been read aloud. */
  private isBegun = false;
  private isMissed = false;
  private isOver = false;
  private reminder?: Pill;
  private readonly reader = new Reader({
    says: (...what) => this.says(...what),
    waits: (isWaiting) => {
      const { board } = this.host;
      board.hide();
      this.host.wait(isWaiting ? LOADING : undefined);
      if (!isWaiting) board.showListening();
    },
  });
  readonly isSmall = true;

  constructor(private readonly host: ModeHost) {}

  /** Resolves when the first clip of the first question is loaded. */
  async prepare(questions: readonly RoundQuestion[]): Promise<void> {
    const { params } = this.host;
    this.questions = questions;
    if (!params.isSports && !this.seqSoundUrls.length) await this.orderNumbers(questions);
    const all = questions.map(({ q }) => q).join('|');
    // A long race begins with its first question, instead of waiting for the addresses of thousands of clips.
    const isShort = params.ncount < MANY_TERMS && getQuesData(questions).flat().length <= MOST_SPOKEN;
    if (isShort && isPreparedSounds(all)) {
      const urls = await this.speak(questions);
      questions.forEach((question, i) => (question.urls = [...this.seqSoundUrls.slice(i, i + 1), ...urls[i]!]));
    } else {
      await this.text_to_speed(questions[0]!);
      void this.orderRest();
    }
    await this.fetch(questions[0]!);
    // Shown above the countdown, so that there is time to turn up the volume.
    if (!this.isOver) this.reminder = remindOfSound(this.host.board, { top: 104 });
  }

  present([question]: readonly RoundQuestion[], number: number): void {
    this.question = question!;
    this.number = number;
    this.poll();
  }

  stop(): void {
    this.isOver = true;
    this.clear();
  }

  clear(): void {
    timers.clear(this);
    this.reader.stop();
    SoundManager.stopSound(ANSWER());
  }

  /** Waits until the question's clips are known, then reads it. */
  private poll(): void {
    const { host, question } = this;
    if (!question.urls) {
      host.wait(LOADING);
      timers.once(POLL, this, this.poll);
      return;
    }
    host.wait();
    this.isBegun = this.isMissed = false;
    this.reader.read(this.parts(question.urls), () => this.end());
  }

  /** Returns what is read: the question's number, if it has a clip, and the terms. */
  private parts(urls: readonly string[]): Spoken[] {
    const terms = getQuesData([this.question])[0]!;
    const spoken = urls.length > terms.length ? ['', ...terms] : terms;
    const pause = this.host.params.interval * 1000;
    return spoken.map((text, i) => ({ text: writeTerm(text), clip: urls[i], pause: i ? pause : LEAD }));
  }

  private says(isOn: boolean, text?: string): void {
    const { board, params } = this.host;
    if (text !== undefined) {
      board.hide();
      this.isMissed = true;
      if (text) board.showText(text, LARGEST);
    } else if (isOn) {
      board.showListening(this.isBegun || params.isSports ? undefined : this.number);
      this.isBegun = true;
    }
  }

  private end(): void {
    // The keypad needs its place.
    this.reminder?.destroy();
    const next = this.questions[this.number];
    if (next?.urls) void this.fetch(next);
    SoundManager.playSound(ANSWER());
    this.host.board.hide();
    this.host.ask('写答案', this.isMissed ? () => this.again() : undefined);
  }

  private again(): void {
    this.reader.stop();
    if (!this.question.urls?.length) void this.order(this.question);
    this.poll();
  }

  private async fetch(question: RoundQuestion): Promise<void> {
    const [url, ...others] = question.urls ?? [];
    if (url) await loadSound(url).catch((error: unknown) => console.warn('[ListenMode]', error));
    SoundManager.load(others.slice(0, AHEAD));
    question.prepare = true;
  }

  // ---- requests to the speech service

  /** Requests clips of the questions' numbers. If that fails, the terms can still be read. */
  private async orderNumbers(questions: readonly RoundQuestion[]): Promise<void> {
    const names = questions.map((_, i) => t('第【-x1-】题', { customize: [i + 1], returnSelfIfCN: 'always' }));
    try {
      this.seqSoundUrls = await orderClips(names.join(','), { spd: 'medium' });
    } catch (error) {
      console.warn('[ListenMode]', error);
    }
  }

  /** Requests the clips question by question, while the pupil is already playing. */
  private async orderRest(): Promise<void> {
    for (const question of this.questions.slice(1)) if (!this.isOver) await this.order(question);
  }

  /** Requests the clips of a question, with one retry. If both fail, its list of clips is empty. */
  private async order(question: RoundQuestion): Promise<void> {
    question.urls = undefined;
    const retry = () => this.text_to_speed(question);
    await retry()
      .catch(retry)
      .catch((error: unknown) => {
        console.warn('[ListenMode]', error);
        question.urls = [];
      });
  }

  private async text_to_speed(question: RoundQuestion): Promise<void> {
    const [urls = []] = await this.speak([question]);
    const number = this.seqSoundUrls[this.questions.indexOf(question)];
    question.urls = number ? [number, ...urls] : urls;
  }

  private speak(questions: readonly RoundQuestion[]): Promise<string[][]> {
    return speakQuestions(getQuesData(questions), speechSpeed(this.host.params.speed));
  }
}
