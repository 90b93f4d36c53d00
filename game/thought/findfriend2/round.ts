import { Refusal } from '../../kit/http';
import { $_configs } from '../../kit/records';
import { SApi } from '../../kit/SApi';
import { SoundManager } from '../../kit/SoundManager';
import { ArcadePlay } from '../../play/arcade/play';
import { ownRequest } from '../../play/arcade/questions';
import { HITS, type Target } from './rules';
import { GameView } from './scene';

const MUSIC = 'tunes/space';
const LAST_LOOK = { won: 2000, lost: 900 };

/** A game against the monster. Its results aren't recorded. */
export class FriendsRound extends ArcadePlay<void> {
  declare protected readonly scene: GameView;

  constructor(target: Target, leave: () => void) {
    super('bg/findfriend2', new GameView(target), leave);
    this.scene.on('decided', this, () => this.round.decide(true));
    this.scene.on('won', this, () => this.round.end(true));
    this.scene.on('full', this, () => this.round.end(false));
    SoundManager.playMusic(MUSIC, { volume: 0.2 });
  }

  override destroy(): void {
    SoundManager.stopMusic();
    super.destroy();
  }

  /** Reports each game to the server. The questions in the reply aren't used. */
  protected async load(): Promise<void> {
    const request = { ...ownRequest(), from: 'custom', reqFrom: $_configs.name };
    try {
      await SApi.questions(request);
    } catch (error) {
      // A network error prevents the game, but a refusal by the server doesn't matter, because the questions aren't
      // used.
      if (!(error instanceof Refusal)) throw error;
    }
  }

  protected rules() {
    return {};
  }

  protected begin(): void {
    this.scene.play();
  }

  protected finish(isWon: boolean): number {
    return isWon ? LAST_LOOK.won : LAST_LOOK.lost;
  }

  protected ending(isWon: boolean) {
    const note = { text: '还差【-x1-】对朋友', values: [HITS - this.scene.hits] };
    return { time: this.usetime, note: isWon ? undefined : note, go: '再战一次', out: '退出' };
  }
}
