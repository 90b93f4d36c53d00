import { clock, timers, View, type Picture } from '../../../engine';
import { waitFor, waitForArt } from '../../kit/waiting';
import {
  Ground,
  leaveRound,
  Round,
  roundEndArt,
  showEnd,
  TopBar,
  LoadError,
  type EndSettings,
  type RoundRules,
} from '../../ui';
import type { Scene } from './scene';

export const HEARTS = 3;

/**
 * Base of all arcade rounds. Handles loading, hearts, the clock, leaving and the end. `Q` is the type of the loaded
 * data.
 */
export abstract class ArcadePlay<Q> extends View {
  round = new Round();
  /** When the round was requested, as wall-clock time. */
  protected begun = 0;
  private bar?: TopBar;
  private readonly trouble = new LoadError(() => this.play());
  private run = 0;
  /** Milliseconds spent loading the questions, which count towards the round's time. */
  private waited = 0;

  constructor(
    ground: Picture,
    protected readonly scene: Scene,
    private readonly leave: () => void,
  ) {
    super();
    this.name = 'round';
    this.scene.on('mishap', this, () => this.round.loseHeart());
    this.add(new Ground(ground), this.scene, this.trouble);
  }

  /** Loads the round's data. Throws an error whose message is shown to the pupil. */
  protected abstract load(): Promise<Q>;
  protected abstract rules(loaded: Q): RoundRules;
  protected abstract begin(loaded: Q): void;
  /** Ends the round. Returns for how many milliseconds the last picture stays visible. */
  protected abstract finish(isWon: boolean): number;
  protected abstract ending(isWon: boolean): Omit<EndSettings, 'isWon'>;

  /** Starts a new round. */
  play(): void {
    const run = ++this.run;
    timers.clear(this);
    this.trouble.visible = false;
    this.begun = clock.wall();
    const asked = clock.always();
    this.scene.clear();
    waitFor(this.load(), () => this.leaveNow()).then(
      (loaded) => run === this.run && this.start(loaded, clock.always() - asked),
      (error: unknown) => run === this.run && this.trouble.show(error),
    );
  }

  override onBack(): void {
    const { scene } = this;
    if (this.isUnderWay) scene.hold();
    void leaveRound(this).then((isLeft) => isLeft || scene.goOn());
  }

  override destroy(): void {
    this.run++;
    this.round.leave();
    super.destroy();
  }

  /** Milliseconds played, including the loading time but not the time behind a dialog. */
  protected get usetime(): number {
    return Math.round(this.waited + this.round.clock.used);
  }

  private start(loaded: Q, waited: number): void {
    this.waited = waited;
    this.round.leave();
    this.bar?.destroy();
    this.round = new Round({ hearts: HEARTS, ...this.rules(loaded) });
    this.round.on('over', this, this.end);
    this.bar = new TopBar({ round: this.round, clock: true, button: 'sound' });
    this.add(this.bar);
    this.round.start();
    this.begin(loaded);
    waitForArt(() => this.leaveNow(), [], roundEndArt);
  }

  private end(isWon: boolean): void {
    this.scene.finish(isWon);
    timers.once(this.finish(isWon), this, this.showEnd, isWon);
  }

  private async showEnd(isWon: boolean): Promise<void> {
    const posing = isWon ? this.scene.posing?.() : undefined;
    const choice = await showEnd({ isWon, posing, ...this.ending(isWon) });
    if (choice === 'leave') this.leave();
    else this.play();
  }

  get isUnderWay(): boolean {
    return !!this.bar && !this.round.isOver;
  }

  get isDecided(): boolean {
    return this.round.isDecided && !this.round.isOver;
  }

  leaveNow(): void {
    this.leave();
  }
}
