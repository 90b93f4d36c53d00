import { Animation, Button, clock, Drawing, Image, Label, loader, stage, timers, View } from '../../engine';
import { download } from '../../protocol/browser/download';
import { tokens } from '../../art/tokens';
import { t } from './fit';
import { GApi } from './GApi';
import { clicks } from './screen';
import { freeze } from './freeze';

/** No loading sign for anything that arrives within this many milliseconds. */
const UNSEEN = 300;
/** Milliseconds after which the loading sign explains the delay and offers a back button. */
const LONG = 6000;
const AGAIN = 2000;

/**
 * After this many attempts, a file that doesn't load although the server can be reached counts as broken. The round
 * then begins without it.
 */
const TRIES = 3;
/** Whether the server can be reached. A network with a login page answers with that page, which isn't JSON. */
export const isOnline = () =>
  download('version.json', 2000, 1, 'no-store')
    .then((response) => response.json())
    .then(
      () => true,
      () => false,
    );

/** When the last loading sign disappeared. If another one is needed soon after, it is shown immediately. */
let lastSeen = -Infinity;

/** Covers a round until all its files have loaded. */
class WaitingView extends View {
  /** Background in the colour of the shell's own loading sign. */
  private readonly sheet = new Drawing().set({ left: 0, right: 0, top: 0, bottom: 0 });
  private readonly mascot = new Image();
  private readonly why = new Label();
  private readonly backBtn = new Button();
  private goOn?: () => void;

  /** `leave` goes back. If it returns `false`, the shell does that. */
  constructor(
    private readonly leave: () => boolean | void,
    /** Whether a round has already begun and must be paused. */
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
    if (this.hasBegun) this.goOn = freeze(this);
    timers.once(LONG, this, this.explain);
    if (clock.always() - lastSeen < UNSEEN) this.show();
    else timers.once(UNSEEN, this, this.show);
  }

  /** Shows the loading sign. Until then the pupil still sees the last screen. */
  private show(): void {
    this.goOn?.();
    this.goOn = freeze(this, true);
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
    if (this.alpha && !this.destroyed) {
      lastSeen = clock.always();
      // Nobody could see the screen below the sign, so it ignores taps for a moment, like a new one.
      stage.views.renew();
    }
    this.goOn?.();
    this.goOn = undefined;
    super.destroy();
  }
}

/**
 * Shows a loading sign if something requested by a screen takes a while, for example questions or speech. `leave` goes
 * back if the pupil stops waiting; `false` lets the shell do it.
 */
export function waitFor<T>(coming: Promise<T>, leave: () => boolean | void): Promise<T> {
  const view = new WaitingView(leave, false);
  stage.views.add(view);
  return coming.finally(() => view.destroy());
}

/**
 * Pauses a new screen until its pictures and the given sounds have loaded. `leave` goes back if the pupil stops
 * waiting. Afterwards the art for the end of the round is loaded in the background.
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
