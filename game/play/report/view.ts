import { Image, stage, View, type Box, type Tree } from '../../../engine';
import { GApi } from '../../kit/GApi';
import { onClickPlaySound } from '../../kit/screen';
import { SoundManager } from '../../kit/SoundManager';
import { dropIn, EndGround } from '../../ui';
import { GameQwrongView, type FillBook } from './book';
import { SummarySheet, type Summary } from './sheet';

/**
 * A finished round: what its screen shows, and where it leads. The screen removes itself before it calls `redo`,
 * `replay` or `leave`.
 */
export interface Outcome {
  isWon: boolean;
  summary: Summary;
  /** Fills the list of mistakes. Unset if there are none. */
  mistakes?: FillBook;
  /** Plays the wrong questions once more. */
  redo?: () => void;
  replay(): void;
  leave(): void;
}

const DESIGN = 1920;
const GAP = 40;
const SHEET = { wide: 900, narrow: 560, height: 780, top: 250, mascot: 200 };

const screen: Tree = {
  type: 'View',
  child: [{ type: 'Box', props: { var: 'scene', name: 'scene', mouseThrough: true } }],
};

/** Shows the result of a round, its mistakes and the buttons to go on. Each round has its own screen. */
export class GameOverView extends View {
  static override uiView = screen;

  declare scene: Box;
  private readonly sheet: SummarySheet;
  /** Rabbit on the meadow, beside a card with stars. */
  private readonly rabbit = new Image();
  /** Created when the pupil first opens it. */
  private book?: GameQwrongView;

  constructor(private readonly outcome: Outcome) {
    super();
    this.name = 'gameOverView';
    const sheet = new SummarySheet(outcome.summary, !!outcome.mistakes);
    this.sheet = sheet;
    const hasStars = Boolean(outcome.summary.stars);
    const ground = new EndGround(outcome.isWon || hasStars ? 'bg/sums-won' : 'bg/round-lost');
    this.rabbit.set({ skin: hasStars ? 'common/rabbit' : '', anchorX: 0.5, anchorY: 1, mouseEnabled: false });
    this.insert(ground, 0);
    this.scene.add(this.rabbit, sheet);
    sheet.replayBtn.on('click', this, this.onClickReplay);
    if (outcome.mistakes) sheet.mainBtn.on('click', this, this.onClickQwrong);
    else sheet.mainBtn.on('click', this, this.onBack);
    onClickPlaySound(this);
    this.on('resize', this, this.fit);
    this.on('added', this, this.enter);
  }

  private enter(): void {
    GApi.styleBack({ color: '#000000' });
    this.fit();
    dropIn(this.scene);
    this.sheet.celebrate();
  }

  override onBack(): void {
    this.leaveFor(this.outcome.leave);
  }

  private onClickReplay(): void {
    this.leaveFor(this.outcome.replay);
  }

  private onClickQwrong(): void {
    if (!this.book) {
      const { mistakes, redo, summary } = this.outcome;
      const book = new GameQwrongView(mistakes!, !!redo, summary.book, Boolean(summary.stars));
      this.book = book;
      this.scene.add(book);
      book.closeBtn.on('click', this, this.onClickQwrongClose);
      book.redoBtn.on('click', this, this.redoErrQuesBtnClickHandle);
      onClickPlaySound(book);
    }
    this.book.visible = true;
    this.fit();
  }

  private onClickQwrongClose(): void {
    this.book!.visible = false;
    this.fit();
  }

  private redoErrQuesBtnClickHandle(): void {
    this.leaveFor(this.outcome.redo!);
  }

  private leaveFor(next: () => void): void {
    SoundManager.stopAllSound();
    this.destroy();
    next();
  }

  /** Places the sheet alone in the middle, or to the left of the mistakes. Narrow screens show both smaller. */
  private fit(): void {
    const scale = Math.min(1, stage.width / DESIGN);
    const width = stage.width / scale;
    const height = stage.height / scale;
    this.scene.set({ scale, width, height });
    const { sheet, book } = this;
    const isOpen = book?.visible ?? false;
    const both = Math.min(width - 120, 2100);
    const left = (width - both) / 2;
    // High screens have room for a larger sheet. It is higher beside the list, and scaled up when alone.
    const high = isOpen ? Math.min(height - SHEET.top - 50, SHEET.height + (height - 1080) / 2) : SHEET.height;
    // The rabbit needs room beside a card with stars.
    const most = this.outcome.summary.stars ? 1.1 : 1.3;
    const zoom = isOpen ? 1 : Math.min(most, (height - 100) / (SHEET.height + SHEET.mascot));
    const wide = isOpen ? SHEET.narrow : SHEET.wide;
    sheet.layout(wide, high, isOpen);
    sheet.set({
      scale: zoom,
      x: isOpen ? left : (width - wide * zoom) / 2,
      y: (height + (SHEET.mascot - high) * zoom) / 2,
    });
    if (!isOpen) sheet.greet();
    this.rabbit.set({ x: (3 * width + wide * zoom) / 4, y: height - 80, visible: !isOpen });
    if (!isOpen) return;
    book!.set({ x: left + wide + GAP, y: 52 });
    book!.layout(both - wide - GAP, height - 102);
  }
}

/** Shows the result of a round. */
export function showOutcome(outcome: Outcome): void {
  stage.views.add(new GameOverView(outcome));
  SoundManager.playSound(outcome.isWon ? 'common/win' : 'common/lose');
}
