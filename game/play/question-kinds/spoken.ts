import { timers, type Box, type Button, type Image, type Label, type Tree } from '../../../engine';
import type { Sound } from '../../../art/addresses';
import type { QuestionTemplate } from '../../../protocol/records';
import { playKey } from '../../abacus/sounds';
import { $_color } from '../../kit/contest';
import { quicklyAdaptfontSize, t } from '../../kit/fit';
import { Reader } from '../../kit/reader';
import { FONT_TYPE } from '../../kit/records';
import { SoundManager } from '../../kit/SoundManager';
import { writeTerm } from '../../question';
import type { Balloon, Pill } from '../../ui';
import { remindOfSound, type ReminderPlace } from '../sound-reminder';
import type { QuestionAudioSet } from './audio';
import { nightButton } from './screen';
import type { Speech, Stance } from './speech';
import { TemplateView } from './template';

/** Milliseconds of a turn in which nothing is read. */
const SILENT = 1500;
/** Shortest pause between two numbers, in milliseconds. */
const LEAST = 80;
/** How many times the page waits for missing clips before it asks the pupil to load them again. */
const MOST_WAITS = 2;
/** Longest and shortest time of such a wait, in milliseconds. */
const PATIENCE = 3000;
const WAIT = 400;

const ANSWER = (): Sound => `speech/answer-${FONT_TYPE}`;

/** Place of the note when no mascot says it. */
const NOTE = { x: 0, y: 330, width: 1300, height: 196, fontSize: 140 };

export const spokenWords = (name: string, text: string, y: number, fontSize: number): Tree => ({
  type: 'Label',
  props: {
    var: name,
    name,
    text,
    font: 'title',
    fontSize,
    get color() {
      return $_color.textColor;
    },
    width: 1300,
    height: fontSize * 1.4,
    y,
    align: 'center',
    valign: 'middle',
  },
});

/** Returns the nodes that all spoken questions need. `more` is also shown while the question is read aloud. */
export const spokenScreen = (...more: Tree[]): Tree[] => [
  {
    type: 'Box',
    props: { var: 'listenNode', name: 'listenNode', centerX: 0, y: 200, width: 1300, height: 640, visible: false },
    child: [
      { type: 'ui.Balloon', props: { var: 'listenBalloon', visible: false } },
      { type: 'Image', props: { var: 'listenMascot', skin: 'common/mascot-happy', anchorX: 0.5, x: 650 } },
      spokenWords('noteNode', '请听题', NOTE.y, NOTE.fontSize),
      ...more,
    ],
  },
  {
    type: 'Box',
    props: { var: 'loadingNode', name: 'loadingNode', centerX: 0, y: 200, width: 1300, height: 640, visible: false },
    child: [
      { type: 'Image', props: { skin: 'common/mascot-sleep', anchorX: 0.5, x: 650 } },
      spokenWords('loadingText', '题目加载中', 320, 80),
      nightButton('reloadAudiosNode', '重新加载', 'replay', { width: 420, x: 650, y: 460 }),
    ],
  },
];

/**
 * Reads a question aloud, with a clip for each item and a pause of `time` ms between them.
 *
 * Missing sounds never stop the paper. If nothing else helps, the question is shown as text.
 */
export abstract class SpokenTemplate extends TemplateView {
  declare listenNode: Box;
  declare listenBalloon: Balloon;
  declare listenMascot: Image;
  declare noteNode: Label;
  declare loadingNode: Box;
  declare loadingText: Label;
  declare reloadAudiosNode: Button;

  audios!: QuestionAudioSet;
  /** Number of automatic waits for the clips of this question. */
  runTime = 0;
  /** True if the pupil has asked to load the clips again. */
  private isReloaded = false;
  /** Counts the playbacks, so that late replies for an earlier one can be ignored. */
  private turn = 0;
  private isMissed = false;
  /** True while the note shows a number that can't be heard. */
  private isNumber = false;
  private isTriedAgain = false;
  private isReminded = false;
  private reminder?: Pill;
  private readonly reader = new Reader({
    triesAgain: () => {
      this.isTriedAgain = true;
      this.exam.showTips(t('音频播放异常，正在重新播放...'));
    },
    says: (_isOn, text) => {
      if (this.isTriedAgain) this.exam.hideTips();
      this.isTriedAgain = false;
      if (text) this.isMissed = true;
      if (this.noteNode) this.tell(text);
    },
  });

  /** Place of the sign that asks for sound, by default above the mascot's speech. */
  protected get reminderPlace(): ReminderPlace {
    return { top: 150 };
  }

  /** Whether this clip is part of the question. */
  protected isPlayed(_index: number): boolean {
    return true;
  }

  override get untimed(): boolean {
    return false;
  }

  protected override get answersWhileShown(): boolean {
    return false;
  }

  protected override eventInit(): void {
    super.eventInit();
    this.reloadAudiosNode.on('click', this, this.onReloadAudiosNodeClick);
  }

  protected override takeSetting(setting: QuestionTemplate): void {
    super.takeSetting(setting);
    this.time = Math.max(0, this.time);
    this.runTime = 0;
    this.isReloaded = false;
    if (this.exam.profile.saysWriteAnswer) SoundManager.load(ANSWER());
    this.audios = this.exam.findAudios(this.exam.current);
  }

  protected override get stance(): Stance | undefined {
    if (this.loadingNode.visible) return undefined;
    if (this.listenNode.visible) return this.speech && ['happy', true, true];
    return super.stance;
  }

  protected override get speech(): Speech | undefined {
    const { listenNode: box, listenBalloon: balloon, noteNode: words, listenMascot: mascot, isNumber } = this;
    if (!box.visible) return super.speech;
    return isNumber ? undefined : { box, balloon, words, mascot };
  }

  override restart(): void {
    this.begin();
    this.clearQuestion();
    this.isMissed = false;
    // A class reads the question on the teacher's page, because the others still answer theirs.
    if (this.exam.watches) return this.write();
    this.exam.holdTime?.(!this.audios.loaded);
    if (this.audios.loaded) {
      this.listenNode.visible = true;
      this.tell();
      if (!this.isReminded) this.reminder = remindOfSound(this, this.reminderPlace);
      this.isReminded = true;
      const lead = this.doAgainTime ? 0 : this.exam.lead;
      if (lead) timers.once(lead, this, this.renderingAutoNext);
      else this.renderingAutoNext();
      return;
    }
    this.loadingNode.visible = true;
    this.reloadAudiosNode.visible = false;
    if (this.runTime < MOST_WAITS) {
      this.runTime++;
      timers.once(PATIENCE, this, this.restart);
      void this.reloadAudios(WAIT);
    } else if (this.isReloaded) this.readInstead();
    else {
      this.reloadAudiosNode.visible = true;
      // The clips may still arrive.
      void this.reloadAudios();
    }
  }

  override renderingAutoNext(): boolean {
    if (!this.playing) return false;
    const next = this.current + 1;
    if (next >= this.steps || !this.isPlayed(next)) {
      this.renderingComplete();
      return false;
    }
    this.current = next;
    this.rendering(this.question.qa[next] ?? '', next);
    return true;
  }

  protected override rendering(item: string, index: number): void {
    // This question has no more numbers, but another one may still be flashing.
    if (!item) return timers.once(SILENT, this, this.rest);
    this.reader.read([{ text: writeTerm(item), clip: this.audios.list[index]?.url }], () => this.rest());
  }

  /** In papers, "写答案" is spoken when the keypad opens. */
  override renderingComplete(): void {
    super.renderingComplete();
    const { saysWriteAnswer } = this.exam.profile;
    if (saysWriteAnswer && this.keyboardNode?.visible && !this.isReplyLocked) SoundManager.playSound(ANSWER());
  }

  override lockReply(): void {
    super.lockReply();
    SoundManager.stopSound(ANSWER());
  }

  /** The keypad needs the place of the reminder. */
  protected override showAnswerArea(): void {
    this.reminder?.destroy();
    super.showAnswerArea();
  }

  /** Shows a number that can't be heard. Without a number, asks the pupil to listen. */
  protected tell(number?: string): void {
    const { noteNode: note, listenBalloon: balloon } = this;
    this.isNumber = number !== undefined;
    note.set({ ...NOTE, text: number ?? t('请听题'), color: $_color.textColor });
    quicklyAdaptfontSize(note);
    balloon.visible = false;
    this.placeGuide();
  }

  /** A pupil who had to read a part of the question may always hear it again. */
  protected override showAgain(): void {
    super.showAgain();
    if (this.isMissed && !this.isReplyLocked) this.btnAgainNode.visible = true;
  }

  /** Waits between two clips. */
  protected rest(): void {
    timers.seen(Math.max(LEAST, this.time), this, this.renderingAutoNext);
  }

  /** Number of clips that follow one another. */
  protected get steps(): number {
    return this.audios.list.length;
  }

  protected override clearQuestion(): void {
    this.turn++;
    this.reader.stop();
    SoundManager.stopSound(ANSWER());
    this.listenNode.visible = false;
    this.loadingNode.visible = false;
  }

  /** Loads the clips and continues as soon as they are there. If they fail, tries again after `wait` milliseconds. */
  private async reloadAudios(wait?: number): Promise<void> {
    const turn = this.turn;
    await this.exam.prepareAudios(this.exam.current);
    if (turn !== this.turn || !this.playing) return;
    if (this.audios.loaded) timers.once(1, this, this.restart);
    else if (wait) timers.once(wait, this, this.restart);
  }

  /** Loads missing clips again, because they may be available by now. */
  override onBtnAgainClick(): void {
    if (this.audios.loaded) super.onBtnAgainClick();
    else if (this.isOpen()) this.onReloadAudiosNodeClick();
  }

  private onReloadAudiosNodeClick(): void {
    playKey();
    this.exam.hideTips();
    this.isReloaded = true;
    this.runTime = MOST_WAITS - 1;
    this.exam.replaceAudioUrl(this.exam.current);
    this.restart();
  }

  /** Shows the question as text, because there is no sound. The pupil reads and answers it. */
  private readInstead(): void {
    this.exam.holdTime?.(false);
    this.loadingNode.visible = false;
    this.isMissed = true;
    this.exam.showTips(t('声音出不来，请看题作答'));
    this.write();
  }

  private write(): void {
    this.isComplete = true;
    this.startLimits(true);
    this.showAnswerArea();
    if (!this.exam.watches) this.showAgain();
    this.showWritten();
    this.placeGuide();
  }

  /** Shows the question as text, in place of the clips. */
  protected abstract showWritten(): void;
}
