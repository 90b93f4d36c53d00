import { Box, Drawing, stage, timers, type Node, type Picture } from '../../engine';
import { tokens } from '../../art/tokens';
import { SoundManager } from '../kit/SoundManager';
import { sideEdge } from './edges';
import { RoundButton } from './buttons';
import { Hearts } from './hearts';
import { ClockPill, Pill } from './pills';
import type { Round } from './round';
import { StarBar } from './star-bar';
import { Text } from './text';
import { drawFrame } from './wood';
import type { Words } from './words';

const { color, night, type } = tokens;
/** The shell's back button stands left of it. */
const START = 176;
const EDGE = 40;
const GAP = 24;
const ROW = 132;
/** Where the bar leaves the board less width, it hangs below. */
const LEAST = 450;

export interface TopBarSettings {
  /** Hearts, clock and count follow the round. */
  round?: Round;
  /** What stands for a heart: a worm, a balloon. */
  heart?: Picture;
  /** Shows the round's clock. */
  clock?: boolean;
  /** A name beside the back button. */
  title?: Words;
  /** In the middle: a board for the question, the time left for stars, or a node that fits the width it gets. */
  middle?: 'board' | 'stars' | Node;
  /** The stars that the round would bring now, where that isn't only about time. */
  stars?: () => number;
  /** At the right edge. Pause emits 'pause' of the bar. */
  button?: 'sound' | 'pause';
  /** A speaker beside it turns the music off and on. */
  hasMusic?: boolean;
  isNight?: boolean;
}

/** The board that hangs from the top and shows a question: a text, or a node such as a small abacus. */
export class SignBoard extends Box {
  private readonly frame = new Drawing();
  private readonly caption = new Text();
  private content?: Node;
  /** What a large picture needs; else the board is as wide as the bar allows. */
  room?: { width: number; height: number };
  /** How far above its upper edge it is tied. */
  rope = 20;

  constructor() {
    super();
    this.caption.set({ name: 'question', font: 'tvhand', align: 'center', valign: 'middle' });
    this.add(this.frame, this.caption);
    this.mouseEnabled = false;
    this.on('resize', this, this.lay);
  }

  get words(): Words {
    return this.caption.words;
  }
  /** Numbers and signs have the handwriting of all calculations. */
  set words(words: Words) {
    this.caption.words = words;
    this.caption.font = /\p{L}/u.test(String(typeof words === 'object' ? words.text : words)) ? 'title' : 'tvhand';
    this.lay();
  }

  /** Shows a node in place of the text, as large as the board allows; with `scale` the board follows the node's size. */
  show(content?: Node, scale?: number): void {
    this.content?.destroy();
    this.content = content;
    if (content) this.add(content);
    this.room =
      content && scale ? { width: content.width * scale + 56, height: content.height * scale + 102 } : undefined;
    this.emit('room');
    this.lay();
  }

  private lay(): void {
    const { width, height, frame, caption, content, rope } = this;
    if (!this.hasBox) return;
    const rim = 22;
    const top = 32;
    frame.clear();
    for (const x of [width * 0.13, width * 0.87])
      frame.rect(x - 6, -rope, 12, rope + top + 4, { fill: color.woodEdge });
    drawFrame(frame, { y: top, width, height: height - top - 16, frame: rim, radius: 46, fill: '#FFF6E4' });
    const inner = { width: width - 2 * rim - 40, height: height - top - 16 - 2 * rim };
    caption.set({ x: rim + 20, y: top + rim, ...inner, size: inner.height * 0.86, visible: !content });
    if (!content) return;
    const scale = Math.min((inner.width + 30) / content.width, (inner.height - 8) / content.height);
    content.set({
      scale,
      x: (width - content.width * scale) / 2,
      y: top + rim + (inner.height - content.height * scale) / 2,
    });
  }
}

/** A speaker that turns the music off and on. */
export class MusicButton extends RoundButton {
  constructor(isNight = false) {
    super({ name: 'music', icon: 'sound', isNight });
    this.on('click', this, this.toggle).on('added', this, this.update);
  }

  /** The music may have been turned off elsewhere. */
  update(): void {
    const isOn = SoundManager.playing();
    this.set({ selected: !isOn, icon: isOn ? 'sound' : 'mute' });
  }

  private toggle(): void {
    if (SoundManager.playing()) SoundManager.pauseMusic();
    else SoundManager.resumeMusic();
    this.update();
  }
}

/** Everything at the top of a round. The back button's place stays free. */
export class TopBar extends Box {
  readonly hearts?: Hearts;
  readonly clock?: ClockPill;
  /** "5 / 10" */
  readonly count?: Pill;
  readonly title?: Text;
  readonly board?: SignBoard;
  readonly stars?: StarBar;
  readonly middle?: Node;
  readonly button?: RoundButton;
  readonly music?: MusicButton;
  /** The question that is shown, counted from 0, when it isn't the next one to answer. */
  at?: number;

  constructor(private readonly settings: TopBarSettings) {
    super();
    const { round, clock, title, middle, button, hasMusic, heart, isNight = false } = settings;
    if (title !== undefined) {
      this.title = new Text();
      this.title.set({
        words: title,
        font: 'title',
        size: type.size.title,
        color: isNight ? night.text : color.ink,
      });
      this.title.set({ valign: 'middle', height: ROW - 24, y: 32, name: 'title', mouseEnabled: false });
    }
    if (round?.rules.hearts) this.hearts = new Hearts(round.rules.hearts, isNight, heart, true);
    if (clock) this.clock = new ClockPill(isNight);
    if (round?.rules.questions) this.count = new Pill('', '', isNight);
    if (middle === 'board') this.board = new SignBoard().on('room', this, this.lay);
    if (middle === 'stars') this.stars = new StarBar();
    this.middle = typeof middle === 'object' ? middle : (this.board ?? this.stars);
    if (button) {
      this.button = new RoundButton({ name: button, icon: button, isNight });
      this.button.on('click', this, button === 'pause' ? () => this.emit('pause') : this.toggleSound);
    }
    if (hasMusic) this.music = new MusicButton(isNight);
    // The ropes of a board that hangs low are behind the others.
    for (const part of [this.middle, this.title, this.hearts, this.clock, this.count, this.music, this.button])
      if (part) this.add(part);
    this.set({ name: 'topBar', left: 0, right: 0, top: 0, height: ROW + 20, mouseThrough: true });
    this.on('resize', this, this.lay);
    this.on('added', this, this.lay);
    round?.on('change', this, this.update);
    if (this.stars && round) timers.frame(this, this.run);
    this.update();
  }

  /** Below it the middle of the screen is free. */
  get end(): number {
    return this.board ? this.board.y + this.board.height : ROW + 16;
  }

  override destroy(): void {
    this.settings.round?.offAll(this);
    super.destroy();
  }

  update(): void {
    const { round } = this.settings;
    if (!round) return;
    const { clock, marks, rules } = round;
    if (this.hearts) this.hearts.value = round.hearts;
    this.clock?.show(clock.seconds, clock.isHurrying);
    if (this.count) {
      const { width } = this.count;
      this.count.words = `${Math.min((this.at ?? marks.length) + 1, rules.questions!)} / ${rules.questions}`;
      if (width !== this.count.width) this.lay();
    }
  }

  /** The next question comes: the count moves on with it, not with the answer to the last one. */
  moveOn(): void {
    this.at = this.settings.round!.marks.length;
    this.update();
  }

  private run(): void {
    const { round, stars } = this.settings;
    const { clock, rules, isOver, isWon } = round!;
    const limit = rules.starTime ?? rules.limit;
    if (limit) this.stars!.value = 1 - clock.used / limit;
    // The last answer may have cost one.
    if (stars && (isWon || !isOver)) this.stars!.most = stars();
  }

  private toggleSound(): void {
    SoundManager.muted = !SoundManager.muted;
    this.button!.set({ selected: SoundManager.muted, icon: SoundManager.muted ? 'mute' : 'sound' });
  }

  /** Left and right keep to their edges; the middle takes what they leave. */
  private lay(): void {
    const { width } = this;
    if (!width) return;
    const isUpright = stage.height > stage.width;
    const scale = Math.min(1, width / (isUpright ? 1240 : 1920));
    const middle = (part: Node) => 86 - (part.height * scale) / 2;
    const edge = sideEdge(EDGE);
    let left = START + edge - EDGE;
    if (this.title) {
      const room = width * (this.middle ? 0.16 : 0.45);
      this.title.set({ x: left, width: room });
      left += Math.min(room, this.title.textWidth) + GAP;
    }
    for (const part of [this.hearts, this.clock]) {
      part?.set({ scale, x: left, y: middle(part) });
      if (part) left += part.width * scale + GAP;
    }
    let right = width - edge;
    for (const button of [this.button, this.music]) {
      button?.set({ x: right - button.width, y: 32 });
      if (button) right -= button.width + 16;
    }
    if (this.count) {
      right -= this.count.width * scale;
      this.count.set({ scale, x: right, y: middle(this.count) });
    }
    const board = this.middle;
    if (!board) return;
    // As long as both sides allow it, it hangs in the very middle.
    const most = board === this.board ? (this.board.room?.width ?? 960) : 1000;
    const even = 2 * Math.min(width / 2 - left - GAP, right - GAP - width / 2);
    const room = right - left - 2 * GAP;
    if (board === this.board) {
      board.height = this.board.room?.height ?? 222;
      if (room < LEAST) {
        const wide = Math.min(most, width - 2 * edge);
        this.board.rope = ROW;
        return void board.set({ x: (width - wide) / 2, width: wide, y: ROW - 14 });
      }
    }
    const wide = Math.min(most, Math.max(even, room * 0.82));
    const x =
      wide <= even ? (width - wide) / 2 : Math.min(right - GAP - wide, Math.max(left + GAP, (width - wide) / 2));
    board.set({ x, width: wide, y: board === this.board ? 0 : 86 - board.height / 2 });
  }
}
