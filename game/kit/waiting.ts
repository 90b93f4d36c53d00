import { Animation, Button, clock, Drawing, Image, Label, loader, stage, timers, View } from '../../engine';
import { download } from '../../protocol/download';
import { tokens } from '../../art/tokens';
import { t } from './fit';
import { GApi } from './GApi';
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

/** When a sign has last gone: what follows it at once goes on with it. */
let lastSeen = -Infinity;

/** Covers a round until everything is here that it is played with. */
class WaitingView extends View {
  /** The colour of the shell's own waiting sign. */
  private readonly sheet = new Drawing().set({ left: 0, right: 0, top: 0, bottom: 0 });
  private readonly mascot = new Image();
  private readonly why = new Label();
  private readonly backBtn = new Button();
  private goOn?: () => void;

  /** `leave` leads back; false lets the shell do it. */
  constructor(
    private readonly leave: () => boolean | void,
    /** A round has begun that must not run on. */
    private readonly hasBegun: boolean,
  ) {
    super();
    const { why, mascot, backBtn } = this;
    const rod = new Animation().set({ name: 'rod', source: 'common/loading', centerX: 0, centerY: 90, scale: 1.4 });
    mascot.set({ skin: 'common/mascot-happy', centerX: 0, centerY: -130 });
    const words = { font: 'title', align: 'center', color: tokens.color.ink, left: 40, right: 40 } as const;
    const tip = new Label().set({ ...words, name: 'loading', fontSize: 56, centerY: 190, text: t('加载中...') });
    why.set({ ...words, name: 'why', fontSize: 48, centerY: 270, visible: false, text: t('网络有点慢，再等一等。') });
    backBtn.set({ name: 'waitBackBtn', skin: 'common/plate-paper-normal', width: 340, height: 116, visible: false });
    backBtn.set({ centerX: 0, centerY: 390, label: t('返回') });
    clicks(backBtn);
    backBtn.on('click', this, () => this.onBack() || GApi.leave());
    this.add(this.sheet, mascot, rod, tip, why, backBtn).set({
      name: 'waiting',
      mouseEnabled: true,
      alpha: 0,
      zOrder: 9000,
    });
    rod.play(0, true);
    this.on('added', this, this.open).on('resize', this, this.cover);
  }

  private cover(): void {
    this.sheet.clear().ground(stage.width, stage.height, '#ddf0fb');
  }

  private open(): void {
    this.cover();
    if (this.hasBegun) this.goOn = standStill(this);
    timers.once(LONG, this, this.explain);
    if (clock.always() - lastSeen < UNSEEN) this.show();
    else timers.once(UNSEEN, this, this.show);
  }

  /** Until then the pupil still sees the last screen. */
  private show(): void {
    this.goOn?.();
    this.goOn = standStill(this, true);
    this.alpha = 1;
  }

  private explain(): void {
    this.mascot.skin = 'common/mascot-think';
    this.why.visible = this.backBtn.visible = true;
  }

  override onBack(): boolean {
    const isLeft = this.leave() !== false;
    if (isLeft) this.destroy();
    return isLeft;
  }

  override destroy(): void {
    if (this.alpha && !this.destroyed) lastSeen = clock.always();
    this.goOn?.();
    this.goOn = undefined;
    super.destroy();
  }
}

/**
 * For questions, answers to choose from and speech that a screen has ordered: says so when they take a while. `leave`
 * leads back when they don't come, or gives false to let the shell do it.
 */
export function waitFor<T>(coming: Promise<T>, leave: () => boolean | void): Promise<T> {
  const view = new WaitingView(leave, false);
  stage.views.add(view);
  return coming.finally(() => view.destroy());
}

/**
 * For a screen that has just been built: nothing of it begins before its pictures are here, and the sounds that are named.
 * `leave` leads back when they don't come. Afterwards the art of the round's end loads in the background.
 */
export function waitForArt(
  leave: () => boolean | void,
  sounds: readonly string[] = [],
  endArt: readonly string[] = [],
): void {
  if (loader.isComplete(sounds)) return loader.prefetch(endArt);
  const view = new WaitingView(leave, true);
  let tries = 0;
  const load = async (): Promise<void> => {
    const isHere = await loader.complete(sounds);
    if (view.destroyed) return;
    if (isHere || (++tries >= TRIES && (await isOnline()))) {
      view.destroy();
      loader.prefetch(endArt);
    } else timers.once(AGAIN, view, load);
  };
  stage.views.add(view);
  void load();
}
