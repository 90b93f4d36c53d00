import { Animation, Button, Drawing, Image, Label, loader, stage, timers, View } from '../../engine';
import { download } from '../../protocol/download';
import { tokens } from '../../art/tokens';
import { t } from './fit';
import { clicks } from './screen';
import { standStill } from './still';

/** What comes within this time needs no sign. */
const UNSEEN = 300;
/** Then a child wants to know why, and may go back. */
const LONG = 6000;
const AGAIN = 2000;

/** A file that doesn't come though others do is broken: it must not lock a game. */
const TRIES = 3;
const isOnline = () =>
  download('version.json', 2000, 1, 'no-store').then(
    ({ ok }) => ok,
    () => false,
  );

/** Covers a round until everything is here that it is played with. */
class WaitingView extends View {
  /** The colour of the shell's own waiting sign. */
  private readonly sheet = new Drawing().set({ left: 0, right: 0, top: 0, bottom: 0 });
  private readonly mascot = new Image();
  private readonly words = new Label();
  private readonly backBtn = new Button();
  private tries = 0;
  private goOn?: () => void;

  constructor(
    private readonly sounds: readonly string[],
    private readonly leave: () => void,
  ) {
    super();
    const { words, mascot, backBtn } = this;
    const rod = new Animation().set({ name: 'rod', source: 'common/loading', centerX: 0, centerY: 130, scale: 1.4 });
    mascot.set({ skin: 'common/mascot-happy', centerX: 0, centerY: -90 });
    words.set({ name: 'why', fontSize: 56, font: 'title', align: 'center', color: tokens.color.ink });
    words.set({ left: 40, right: 40, centerY: 240, visible: false, text: t('网络有点慢，再等一等。') });
    backBtn.set({ name: 'waitBackBtn', skin: 'common/plate-paper-normal', width: 340, height: 116, visible: false });
    backBtn.set({ centerX: 0, centerY: 370, label: t('返回') });
    clicks(backBtn);
    backBtn.on('click', this, this.onBack);
    this.add(this.sheet, mascot, rod, words, backBtn).set({
      name: 'waiting',
      mouseEnabled: true,
      alpha: 0,
      zOrder: 9000,
    });
    rod.play(0, true);
    this.on('added', this, this.open).on('resize', this, this.cover);
  }

  private cover(): void {
    this.sheet.clear().rect(0, 0, stage.width, stage.height, { fill: '#ddf0fb' });
  }

  private open(): void {
    this.cover();
    this.goOn = standStill(this);
    timers.once(UNSEEN, this, this.show);
    timers.once(LONG, this, this.explain);
    void this.load();
  }

  /** Until then the pupil still sees the last screen. */
  private show(): void {
    this.goOn?.();
    this.goOn = standStill(this, true);
    this.alpha = 1;
  }

  private explain(): void {
    this.mascot.skin = 'common/mascot-think';
    this.words.visible = this.backBtn.visible = true;
  }

  private async load(): Promise<void> {
    const isHere = await loader.complete(this.sounds);
    if (this.destroyed) return;
    if (isHere || (++this.tries >= TRIES && (await isOnline()))) this.destroy();
    else timers.once(AGAIN, this, this.load);
  }

  override onBack(): void {
    this.destroy();
    this.leave();
  }

  override destroy(): void {
    this.goOn?.();
    this.goOn = undefined;
    super.destroy();
  }
}

/**
 * For a screen that has just been built: nothing of it begins before its pictures are here, and the sounds that are named.
 * `leave` leads back when they don't come.
 */
export function waitForArt(leave: () => void, sounds: readonly string[] = []): void {
  if (!loader.isComplete(sounds)) stage.views.add(new WaitingView(sounds, leave));
}
