import { timers } from '../../../../engine';
import { loadSound } from '../../../../engine/sounds';
import type { Sound } from '../../../../art/addresses';
import { t } from '../../../kit/fit';
import { FONT_TYPE } from '../../../kit/records';
import { SoundManager } from '../../../kit/SoundManager';
import { orderClips } from '../../../kit/speech';
import { speakQuestions, speechSpeed } from '../../../question';
import { remindOfSound } from '../../ears';
import { getQuesData } from '../questions';
import type { Mode, ModeHost, RoundQuestion } from '../types';

/** Longer questions are asked for one by one. */
const MANY_TERMS = 100;
const POLL = 50;
const NO_SOUND = '声音没有加载出来';

const ready = [/^[-+*/]?(\d{1,5}|\d{1,2}\.\d{1,2})$/, /^-?\d{3}\.\d{2}$/, /^\d\.\d{3}$/, /^0\.\d{4}$/] as const;

/** Whether the speech service has all of these numbers at hand. */
export const isPreparedSounds = (text: string): boolean =>
  text
    .split(/[|,=]/)
    .filter(Boolean)
    .every((number) => ready.some((form) => form.test(number)));

/** The question is read aloud, term by term. */
export class ListenMode implements Mode {
  /** The spoken numbers of the questions. */
  private seqSoundUrls: string[] = [];
  private questions: readonly RoundQuestion[] = [];
  private question!: RoundQuestion;
  private number = 0;
  private playing?: string;
  /** The clip that is played now didn't come at first. */
  private retried = false;
  private isOver = false;
  readonly isSmall = true;

  constructor(private readonly host: ModeHost) {}

  /** Until the first clip of the first question has come. */
  async prepare(questions: readonly RoundQuestion[]): Promise<void> {
    const { params } = this.host;
    this.questions = questions;
    if (!params.isSports && !this.seqSoundUrls.length) await this.orderNumbers(questions);
    const all = questions.map(({ q }) => q).join('|');
    if (params.ncount < MANY_TERMS && isPreparedSounds(all)) {
      const urls = await this.speak(questions);
      questions.forEach((question, i) => (question.urls = [...this.seqSoundUrls.slice(i, i + 1), ...urls[i]!]));
    } else {
      await this.text_to_speed(questions[0]!);
      void this.orderRest();
    }
    await this.fetch(questions[0]!);
  }

  present([question]: readonly RoundQuestion[], number: number): void {
    this.question = question!;
    this.number = number;
    if (number === 1) remindOfSound(this.host.board, 150);
    this.poll();
  }

  stop(): void {
    this.isOver = true;
    timers.clear(this);
    if (this.playing) SoundManager.getSound(this.playing)?.off('end').off('error').stop();
    this.playing = undefined;
  }

  /** Starts as soon as there is something to be heard. */
  private poll(): void {
    const { host, question } = this;
    if (!question.urls) {
      host.wait('正在努力加载音频...');
      timers.once(POLL, this, this.poll);
      return;
    }
    host.wait();
    if (!question.urls.length) return this.offerAgain();
    if (host.params.isSports) host.board.showListening();
    else host.board.showNumber(this.number);
    this._playSound(question.urls, 0);
  }

  private _playSound(urls: readonly string[], i: number): void {
    if (this.isOver) return;
    const url = urls[i];
    if (url === undefined) return this.end();
    this.playing = url;
    let lost = !url;
    const next = () => (lost ? this.missed(urls, i) : this.rest(urls, i));
    if (lost) return next();
    // The end comes also when there was nothing to be heard.
    const sound = SoundManager.playSound(url, 1, next);
    sound.off('error').once('error', this, () => (lost = true));
    if (urls[i + 1]) SoundManager.load(urls[i + 1]!);
  }

  private rest(urls: readonly string[], i: number): void {
    this.retried = false;
    if (i === 0) this.host.board.showListening();
    timers.once(i === 0 ? 1000 : this.host.params.interval * 1000, this, this._playSound, urls, i + 1);
  }

  /** A question can't be answered without one of its terms; its number isn't needed. */
  private missed(urls: readonly string[], i: number): void {
    if (urls[i] === this.seqSoundUrls[this.number - 1]) return this.rest(urls, i);
    if (this.retried) return this.offerAgain();
    this.retried = true;
    this._playSound(urls, i);
  }

  private offerAgain(): void {
    this.retried = false;
    this.host.fail(NO_SOUND, () => {
      if (!this.question.urls?.length) void this.order(this.question);
      this.poll();
    });
  }

  private end(): void {
    const next = this.questions[this.number];
    if (next?.urls) void this.fetch(next);
    this.playing = `speech/answer-${FONT_TYPE}` satisfies Sound;
    SoundManager.playSound(this.playing);
    this.host.board.hide();
    this.host.ask('写答案');
  }

  private async fetch(question: RoundQuestion): Promise<void> {
    const [url] = question.urls ?? [];
    if (url) await loadSound(url).catch((error: unknown) => console.warn('[ListenMode]', error));
    question.prepare = true;
  }

  // ---- orders to the speech service

  /** Without them the numbers can still be read. */
  private async orderNumbers(questions: readonly RoundQuestion[]): Promise<void> {
    const names = questions.map((_, i) => t('第【-x1-】题', { customize: [i + 1], returnSelfIfCN: 'always' }));
    try {
      this.seqSoundUrls = await orderClips(names.join(','), { spd: 'medium' });
    } catch (error) {
      console.warn('[ListenMode]', error);
    }
  }

  /** Question by question, while the pupil already plays. */
  private async orderRest(): Promise<void> {
    for (const question of this.questions.slice(1)) if (!this.isOver) await this.order(question);
  }

  /** A question that stays without sounds has an empty list. */
  private async order(question: RoundQuestion): Promise<void> {
    question.urls = undefined;
    await this.text_to_speed(question).catch((error: unknown) => {
      console.warn('[ListenMode]', error);
      question.urls = [];
    });
  }

  private async text_to_speed(question: RoundQuestion): Promise<void> {
    [question.urls] = await this.speak([question]);
  }

  private speak(questions: readonly RoundQuestion[]): Promise<string[][]> {
    return speakQuestions(getQuesData(questions), speechSpeed(this.host.params.speed));
  }
}
