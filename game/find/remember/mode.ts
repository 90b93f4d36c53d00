import { timers } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { thousandSeparator } from '../../kit/format';
import { SoundManager } from '../../kit/SoundManager';
import { DisturbView2, type Mode, type ModeHost, type RoundQuestion } from '../../play/calculation-round';

const LARGEST = 400;
const RIM = 36;

/** Shows a number for a moment, perhaps among flickering digits. The pupil types it from memory. */
export class RememberMode implements Mode {
  private readonly disturbView = new DisturbView2();

  constructor(private readonly host: ModeHost) {
    host.board.add(this.disturbView);
  }

  present([question]: readonly RoundQuestion[]): void {
    const { board, params } = this.host;
    SoundManager.playSound('common/switch');
    board.showText(thousandSeparator(question!.q), LARGEST);
    if (params.disturb) {
      this.disturbView.show();
      this.outline(RIM);
    }
    timers.seen(params.interval * 1000, this, this.end);
  }

  /** Outlines the number, so that it stands out from other digits. */
  private outline(stroke: number): void {
    this.host.board.numShowLabel.set({ stroke, strokeColor: tokens.night.ground });
  }

  private end(): void {
    this.disturbView.hide();
    this.outline(0);
    this.host.board.hide();
    this.host.ask('请答题');
  }

  stop(): void {
    timers.clear(this);
    this.disturbView.hide();
  }
}
