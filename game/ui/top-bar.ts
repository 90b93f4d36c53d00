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
/** Left edge of the bar's content, to the right of the shell's back button. */
const START = 176;
const EDGE = 40;
const GAP = 24;
const ROW = 132;
/** If there is less width than this for the board, the board hangs below the bar. */
const LEAST = 450;

export interface TopBarSettings {
  /** Round whose hearts, clock and counter are shown. */
  round?: Round;
  /** Picture to show instead of a heart, such as a worm or a balloon. */
  heart?: Picture;
  /** Whether the round's clock is shown. */
  clock?: boolean;
  /** Name beside the back button. */
  title?: Words;
  /** Content of the middle: a board for the question, the time left for stars, or a node that adapts to its width. */
  middle?: 'board' | 'stars' | Node;
  /** Returns the stars that the round would bring now, if they don't only depend on time. */
  stars?: () => number;
  /** Button at the right edge. A tap on 'pause' makes the bar emit 'pause'. */
  button?: 'sound' | 'pause';
  /** Whether there is another button beside it, which turns the music off and on. */
  hasMusic?: boolean;
  isNight?: boolean;
}

/** A board that hangs from the top and shows a question, as text or as a node such as a small abacus. */
export class SignBoard extends Box {
  private readonly frame = new Drawing();
  private readonly caption = new Text();
  private content?: Node;
  /** Size that a large picture needs. Default: as wide as the bar allows. */
  room?: { width: number; height: number };
  /** Length of the ropes above its upper edge. */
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
  /** The question as text. Numbers and signs are written in the handwriting font of all calculations. */
  set words(words: Words) {
    this.caption.words = words;
    this.caption.font = /\p{L}/u.test(String(typeof words === 'object' ? words.text : words)) ? 'title' : 'tvhand';
    this.lay();
  }

  /**
   * Shows a node instead of the text, as large as the board allows. With `scale`, the board adapts to the node's size.
   */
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

/** A button that turns the music off and on. */
export class MusicButton extends RoundButton {
  constructor(isNight = false) {
    super({ name: 'music', icon: 'sound', isNight });
    this.on('click', this, this.toggle).on('added', this, this.update);
  }

  /** Updates the icon, because the music may have been turned off elsewhere. */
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

/** Everything at the top of a round. The place of the back button stays free. */
export class TopBar extends Box {
  readonly hearts?: Hearts;
  readonly clock?: ClockPill;
  /** Counter, for example "5 / 10". */
  readonly count?: Pill;
  readonly title?: Text;
  readonly board?: SignBoard;
  readonly stars?: StarBar;
  readonly middle?: Node;
  readonly button?: RoundButton;
  readonly music?: MusicButton;
  /** Index of the visible question, if it isn't the next one to answer. */
  at?: number;
  /** Number of questions before and after the round, if it is a part of a longer paper. */
  others = { before: 0, after: 0 };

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
    // Added first, so that the ropes of a low board are behind everything else.
    for (const part of [this.middle, this.title, this.hearts, this.clock, this.count, this.music, this.button])
      if (part) this.add(part);
    this.set({ name: 'topBar', left: 0, right: 0, top: 0, height: ROW + 20, mouseThrough: true });
    this.on('resize', this, this.lay);
    this.on('added', this, this.lay);
    round?.on('change', this, this.update);
    if (this.stars && round) timers.frame(this, this.run);
    this.update();
  }

  /** Lower edge of the bar. The screen is free below it. */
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
      const { before, after } = this.others;
      const own = Math.min((this.at ?? marks.length) + 1, rules.questions!);
      this.count.words = `${before + own} / ${before + rules.questions! + after}`;
      if (width !== this.count.width) this.lay();
    }
  }

  /** Updates the counter when the next question comes. It doesn't change with the previous answer. */
  moveOn(): void {
    this.at = this.settings.round!.marks.length;
    this.update();
  }

  private run(): void {
    const { round, stars } = this.settings;
    const { clock, rules, isOver, isWon } = round!;
    const limit = rules.starTime ?? rules.limit;
    if (limit) this.stars!.value = 1 - clock.used / limit;
    // The last answer may have cost a star.
    if (stars && (isWon || !isOver)) this.stars!.most = stars();
  }

  private toggleSound(): void {
    SoundManager.muted = !SoundManager.muted;
    this.button!.set({ selected: SoundManager.muted, icon: SoundManager.muted ? 'mute' : 'sound' });
  }

  /** Places the left and right parts at their edges. The middle takes the rest. */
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
    // Centres the board on the screen, as long as both sides leave enough room.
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
