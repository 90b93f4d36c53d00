/*
 * Runs rounds of the game from the start card to the ending. `newGame` builds a fresh evening and
 * leaves it paused, then `playGame` and `pauseGame` switch between two states that `_paused`
 * guards. While the game runs, the frame loop moves the lanterns and the clock. The evening
 * reports results as events, and the view draws stars and clouds from the counts in `evening.sky`.
 * The last star leads to `win`, which stores the record and schedules the panda and the result,
 * after which a new round is built.
 */
import { animate, Box, call, clock, hold, Image, loader, stage, timers, to, tween, View, wait } from '../../../engine';
import { pandaSize, pandaStars } from '../../../art/games/sum24';
import { starsOfSums } from '../../../protocol/stars';
import { GApi } from '../../kit/GApi';
import { rounds } from '../../kit/rest';
import { SoundManager } from '../../kit/SoundManager';
import { LevelRecords } from '../../play/thinking/records';
import {
  askToLeave,
  fadeIn,
  fitMiddle,
  Ground,
  isCalm,
  MusicButton,
  Pill,
  popIn,
  RoundButton,
  roundEndArt,
  Shade,
  showEnd,
  Tile,
} from '../../ui';
import type { Evening } from './evening';
import { modes, STARS, type Mode } from './rules';
import { Sets } from './sets';
import { StartCard } from './start-card';
import { Sums } from './sums';

const MUSIC = 'tunes/night';
/**
 * Seconds of play between two increases of the lanterns' speed.
 */
const SPEED_UP = 30;
const ROW = { y: 208, pitch: 98 };
const two = (number: number) => String(number).padStart(2, '0');

/** The whole game: lanterns, clock, pause and ending. It begins in the paused state. */
export class IndexView extends View {
  /**
   * Whole seconds on the clock, derived from `played`.
   */
  usetime = 0;
  _paused = true;
  private readonly records = new LevelRecords({ levels: 1, modes });
  private evening!: Evening;
  private stars: Image[] = [];
  /** The clouds that cover the places of the next stars. */
  private clouds: Image[] = [];
  /** The picture that the ten stars make at the end. */
  private panda?: Box;
  /** Milliseconds played. */
  private played = 0;
  /**
   * Wall clock time of the first start in this round. It is 0 until then, which tells a first
   * start from a continued game.
   */
  private begun = 0;
  /**
   * Releases the hold that `pauseGame` has put on the evening.
   */
  private goOn?: () => void;
  /** Whether the pupil wants music. If they have turned it off, it stays off after a pause. */
  private wantsMusic = true;
  private readonly usetimeLabel = new Pill();
  private readonly pauseBtn = new RoundButton({ name: 'pause', icon: 'pause', y: 32 });
  private readonly musicBtn = new MusicButton().set({ y: 32 });
  private readonly shade = new Shade();
  private readonly playBtn = new Tile({ name: 'start', look: 'gold', size: 84, width: 640, height: 172 });
  private readonly startCard = new StartCard(
    (mode) => {
      // The mode must be chosen first, because `newGame` reads it to decide which kind of evening
      // to build.
      this.records.choose(mode);
      this.newGame();
    },
    (mode) => {
      const best = this.records.best({ mode, level: 1 });
      // A record without a success has no time worth showing, so the card gets `undefined`.
      return best?.isSuccess === 'T' ? best.usetime : undefined;
    },
  );

  constructor() {
    super();
    this.name = 'round';
    this.usetimeLabel.set({ name: 'time', y: 40 });
    this.pauseBtn.on('click', this, this.pauseGame);
    this.playBtn.on('click', this, this.playGame);
    this.musicBtn.on('click', this, () => (this.wantsMusic = SoundManager.playing()));
    this.shade.zOrder = 999;
    this.startCard.zOrder = this.playBtn.zOrder = 1000;
    this.add(
      new Ground('bg/sum24'),
      this.usetimeLabel,
      this.musicBtn,
      this.pauseBtn,
      this.shade,
      this.startCard,
      this.playBtn,
    );
    this.on('resize', this, this.lay);
    stage.on('visibility', this, (isVisible) => !isVisible && this.pauseGame());
    this.records.changed = () => {
      // The card is visible only before a round starts. A running or paused game is therefore not
      // replaced when records change.
      if (this.startCard.visible) this.newGame();
    };
    this.newGame();
    void this.records.refresh();
  }

  /** Resets everything and waits for the start button. */
  private newGame(): void {
    // The pupil can leave between the last star and the result. The two timers from `win` would
    // then put the panda and the old result into the new round.
    timers.clear(this, this.sleep);
    timers.clear(this, this.popResult);
    this.goOn?.();
    this.evening?.destroy();
    // While a panda is set, `placeStars` arranges the stars as its picture instead of a row.
    this.panda = undefined;
    for (const one of [...this.stars, ...this.clouds.splice(0)]) one.destroy();
    this.evening = this.records.mode === 'signs' ? new Sets() : new Sums();
    // Index 0 is the background. The stars go in at index 2, above the evening.
    this.insert(this.evening, 1);
    this.stars = Array.from({ length: STARS }, () =>
      new Image().set({ skin: 'sum24/star-off', anchorX: 0.5, anchorY: 0.5 }),
    );
    for (const star of this.stars) this.insert(star.set({ mouseEnabled: false, scale: 0.8 }), 2);
    this.evening.on('star', this, this.addStar).on('clouds', this, this.addClouds).on('wind', this, this.blowAway);
    this.usetime = this.played = this.begun = 0;
    // `pauseGame` returns early in a paused game, so the new round has to count as running until
    // it is called below.
    this._paused = false;
    this.usetimeLabel.visible = true;
    this.tellTime();
    this.lay();
    this.pauseGame();
    // `pauseGame` has just hidden the card and labelled the button for a continued game. Both are
    // corrected here, so these lines must follow it.
    this.startCard.visible = true;
    this.startCard.show(this.records.mode as Mode);
    this.playBtn.set({ words: '开始', icon: '' });
    // The button's place depends on whether the card is visible, which has changed since the last
    // layout.
    this.lay();
  }

  private lay(): void {
    const { width, height } = stage;
    this.evening.lay();
    this.pauseBtn.x = width - 148;
    this.musicBtn.x = this.pauseBtn.x - 124;
    this.placeStars();
    fitMiddle(this.startCard, { width, height }, { top: 150, bottom: 270 });
    // The card is scaled to fit, so its lower edge needs the scaled height.
    const end = this.startCard.y + this.startCard.height * this.startCard.scale;
    this.playBtn.set({ x: (width - 640) / 2, y: this.startCard.visible ? end + 44 : (height - 172) / 2 });
  }

  private placeStars(): void {
    if (this.panda) return this.placePanda();
    // Centres the row on x = 540. With ten stars the first is at 540 - 4.5 × 98 = 99 and the last
    // at 981.
    this.stars.forEach((star, i) => star.set({ x: 540 + (i - (STARS - 1) / 2) * ROW.pitch, y: ROW.y }));
    this.placeClouds();
  }

  private placeClouds(): void {
    const { stars } = this.evening.sky;
    // Clouds cover the places right after the stars already won. With three stars and two clouds
    // these are indexes 3 and 4.
    this.clouds.forEach((cloud, i) => cloud.set({ x: this.stars[stars + i]!.x, y: ROW.y }));
  }

  /** Covers places of stars with clouds, because the pupil has only guessed. */
  private addClouds(): void {
    // The event may come without a new cloud, so only the difference to the count in `sky` is
    // added.
    while (this.clouds.length < this.evening.sky.clouds) {
      const cloud = new Image().set({ name: 'cloud', skin: 'sum24/cloud', anchorX: 0.5, anchorY: 0.5, scale: 0.72 });
      this.clouds.push(cloud.set({ mouseEnabled: false }));
      this.insert(cloud, this.children.indexOf(this.usetimeLabel));
      this.placeClouds();
      popIn(cloud);
    }
  }

  /** Handles the phone's back key. A running game is paused, and only given up if the pupil confirms. */
  override onBack(): boolean | void {
    // Before the first start there is no progress to lose, so no question is asked.
    if (this._paused && !this.begun) return false;
    void this.leave();
  }

  private async leave(): Promise<void> {
    // Time must not run while the question is open. If the pupil stays, the game remains paused
    // until they continue.
    this.pauseGame();
    // After the last star the game is won, so nothing can be lost.
    if (this.evening.sky.stars < STARS && !(await askToLeave())) return;
    rounds.end(this, 0);
    this.newGame();
  }

  override onPause(): void {
    this.pauseGame();
  }

  /** Runs for each frame of play. */
  private onFrameLoop(passed: number): void {
    this.played += passed;
    this.evening.rise(passed);
    // Adds at most one second per frame. After a long frame the clock catches up over the next
    // ones, so that no multiple of `SPEED_UP` is skipped.
    if (this.played >= (this.usetime + 1) * 1000) this.onTiming();
  }

  /** Runs for each second of play. */
  private onTiming(): void {
    this.usetime++;
    this.tellTime();
    if (this.usetime % SPEED_UP === 0) this.evening.sky.speedUp();
  }

  private tellTime(): void {
    // For example, 125 seconds become "02:05".
    const time = `${two(Math.floor(this.usetime / 60))}:${two(this.usetime % 60)}`;
    this.usetimeLabel.words = { text: '用时:【-x1-】', values: [time] };
    // The width depends on the text, so the label is centred after its words are set.
    this.usetimeLabel.x = (stage.width - this.usetimeLabel.width) / 2;
  }

  private pauseGame(): void {
    // Pauses can come from the button, the back key and a hidden page in a row. A second one must
    // not hold the evening again. After a win this also keeps the continue button away.
    if (this._paused) return;
    this._paused = true;
    timers.clear(this, this.onFrameLoop);
    this.goOn = hold(this.evening);
    this.evening.hide(true);
    this.startCard.visible = false;
    this.playBtn.set({ words: '继续', icon: 'play', visible: true });
    this.shade.visible = true;
    this.pauseBtn.visible = this.musicBtn.visible = false;
    this.lay();
    // `wantsMusic` stays unchanged, so that `playGame` knows whether to resume.
    if (SoundManager.playing()) SoundManager.pauseMusic();
  }

  private playGame(): void {
    if (!this._paused) return;
    this._paused = false;
    this.shade.visible = this.startCard.visible = this.playBtn.visible = false;
    this.pauseBtn.visible = this.musicBtn.visible = true;
    this.goOn?.();
    this.evening.hide(false);
    timers.frame(this, this.onFrameLoop);
    // `begun` is still 0 at the first start, so the tune starts from the beginning then. It must
    // therefore be set after this choice.
    if (this.wantsMusic && this.begun) SoundManager.resumeMusic();
    else if (this.wantsMusic) SoundManager.playMusic(MUSIC, { volume: 0.2 });
    this.musicBtn.update();
    // Everything below happens once per round, not after each pause.
    if (this.begun) return;
    this.begun = Math.round(clock.wall());
    rounds.begin(this);
    loader.prefetch(roundEndArt);
    if (this.records.isNew && this.evening instanceof Sums) this.evening.point();
  }

  /** Lets a new star fly from the lanterns to its place in the row. */
  private addStar(from: { x: number; y: number }): void {
    const { stars } = this.evening.sky;
    // `sky` has already counted the new star, so its place is one index lower.
    const place = this.stars[stars - 1]!;
    const star = new Image().set({ skin: 'sum24/star-on', anchorX: 0.5, anchorY: 0.5, scale: 1.9, alpha: 0, ...from });
    this.insert(star.set({ mouseEnabled: false }), this.children.indexOf(this.usetimeLabel));
    // The flying star is not in `stars`, so `newGame` wouldn't find it. It goes away with the
    // evening instead.
    this.evening.once('removed', star, star.destroy);
    if (stars === STARS) this.win();
    // The flight takes 700 + 60 + 520 = 1280 ms. The last star thus arrives before `sleep` moves
    // the row after 1500 ms.
    animate(
      star,
      wait(700),
      to(star, { alpha: 1 }, 60),
      to(star, { x: place.x, y: place.y, scale: 0.8 }, isCalm() ? 1 : 520, 'sineInOut'),
      call(() => {
        place.skin = 'sum24/star-on';
        star.destroy();
      }),
    );
  }

  /** A right sum removes a cloud instead of adding a star. */
  private blowAway(from: { x: number; y: number }): void {
    // Takes the last cloud, so the others keep their places directly after the stars.
    const cloud = this.clouds.pop();
    if (!cloud) return;
    const light = new Image().set({ skin: 'sum24/star-on', anchorX: 0.5, anchorY: 0.5, scale: 1.9, alpha: 0, ...from });
    this.insert(light.set({ mouseEnabled: false }), this.children.indexOf(cloud));
    // The cloud has left `clouds` and is no longer cleared by `newGame`, so both are tied to the
    // evening.
    for (const one of [light, cloud]) this.evening.once('removed', one, one.destroy);
    animate(
      light,
      wait(700),
      to(light, { alpha: 1 }, 60),
      to(light, { x: cloud.x, y: cloud.y, scale: 0.6 }, isCalm() ? 1 : 520, 'sineInOut'),
      call(() => {
        light.destroy();
        SoundManager.playSound('comic/whoosh');
        tween(cloud, { x: cloud.x + 260, y: cloud.y - 60, alpha: 0 }, 700, 'sineOut', () => cloud.destroy());
      }),
    );
  }

  private win(): void {
    // Milliseconds, unlike the field of the same name. The record and the result use this finer
    // value.
    const usetime = Math.round(this.played);
    const { mode, begun } = { mode: this.records.mode, begun: this.begun };
    timers.clear(this, this.onFrameLoop);
    rounds.end(this);
    // Set directly instead of through `pauseGame`, because the evening must not be held or shaded
    // while its last effects play.
    this._paused = true;
    this.evening.mouseEnabled = this.pauseBtn.visible = this.musicBtn.visible = false;
    const counts = { qtotal: STARS, qright: STARS, qwrong: 0 };
    const best = this.records.finish(
      { mode, level: 1 },
      { isSuccess: true, usetime, ...counts },
      { finishLimit: -1, finishTime: usetime, starttime: begun, endtime: Math.round(clock.wall()) },
    );
    timers.once(1500, this, this.sleep);
    timers.once(4600, this, this.popResult, usetime, best.usetime);
  }

  /** The ten stars move to their places in the sky, where they form a sleeping panda. */
  private sleep(): void {
    this.evening.mainPanel.visible = false;
    const picture = (this.panda = new Box().add(new Image().set({ skin: 'sum24/constellation' })));
    picture.set({ name: 'constellation', alpha: 0, mouseEnabled: false });
    // Lies above the evening and below the stars, which move up by one index.
    this.insert(picture, 2);
    this.placePanda(isCalm() ? 1 : 900);
    this.evening.once('removed', picture, picture.destroy);
    // The picture fades in once the stars have had their 900 ms to arrive.
    timers.once(900, picture, () => {
      fadeIn(picture, 700);
      SoundManager.playSound('comic/yawn');
    });
  }

  private placePanda(ms = 1): void {
    // Centres the panda 60 below the middle of the area that remains without the lowest 620. On a
    // stage 1920 high the centre is at 650 + 60 = 710.
    const [left, top] = [(stage.width - pandaSize.width) / 2, (stage.height - 620) / 2 - pandaSize.height / 2 + 60];
    this.panda!.set({ x: left, y: top });
    this.stars.forEach((star, i) => {
      const { x, y } = pandaStars[i]!;
      tween(star, { x: left + x, y: top + y, scale: 1 }, ms, 'sineInOut');
    });
  }

  private async popResult(time: number, best: number): Promise<void> {
    const posing = this.panda && [this.panda];
    // Low screens have it close to the stars in the photo.
    this.usetimeLabel.visible = false;
    const choice = await showEnd({ isWon: true, stars: starsOfSums(STARS, STARS), time, best, posing });
    this.begun = 0;
    // Also needed before leaving or playing again: it removes the panda and leaves a paused round,
    // which `playGame` requires.
    this.newGame();
    if (choice !== 'leave') return this.playGame();
    SoundManager.stopMusic();
    GApi.leave();
  }
}
