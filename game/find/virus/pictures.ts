import { animate, Image, inTurn, repeat, stage, timers, to, wait, type Picture } from '../../../engine';
import { virusCaptions } from '../../../art/games/virus';
import { SoundManager } from '../../kit/SoundManager';
import { fadeIn, Ground, isCalm, Text, Tile } from '../../ui';
import { TunnelView } from './scenes/tunnel-view';
import { Telling, type Level } from './telling';

/**
 * Milliseconds for which a picture is shown, and milliseconds of the intro after the pangolin has reached the middle.
 */
const LOOK = 5000;
const ARRIVED = 3000;
const MIDDLE = 950;

export const pictureOf = (level: Level): Picture => `bg/virus-story-${level}`;

const skipTile = () => new Tile({ name: 'btn_jump', words: '跳过', size: 48, width: 260 });

/** A picture of what happens in the next level. */
export class StoryPicture extends Telling {
  constructor(level: Level, done: () => void, leave: () => void, ready: Promise<void>) {
    super(done, leave, ready);
    this.name = 'storyPicture';
    // Leaves space for the skip button.
    const width = Math.min(1000, stage.width - 2 * 310);
    const strip = new Image().set({ skin: 'common/card', centerX: 0, bottom: 30, width, height: 190 });
    const words = new Text().set({ name: 'start_label', words: virusCaptions[level], flows: true, size: 48 });
    words.set({ x: 40, y: 24, width: width - 80, height: 132, align: 'center', valign: 'middle' });
    strip.set({ mouseEnabled: false }).add(words);
    const skip = skipTile().set({ right: 40, bottom: 40 });
    skip.on('click', this, this.goOn);
    this.add(new Ground(pictureOf(level)), strip, skip);
    if (level === 1) this.addSign();
    fadeIn(strip, 400);
    this.narrate(`story-${level}`, LOOK);
  }

  /** The sign above the market. */
  private addSign(): void {
    const sign = new Image().set({ skin: 'virus/sign', anchorX: 0.5, anchorY: 0.5, centerX: 0, y: 130, rotation: -4 });
    const words = new Text().set({ name: 'start_label_2', words: '海鲜批发市场', font: 'title', size: 84 });
    sign.add(words.set({ x: 40, y: 20, width: 640, height: 110, align: 'center', valign: 'middle' }));
    this.add(sign.set({ mouseEnabled: false }));
  }
}

/** The intro: the pangolin digs its way below the meadow. There are no questions yet. */
export class GameMain0View extends Telling {
  private readonly tunnel = new TunnelView(2, MIDDLE);

  constructor(done: () => void, leave: () => void, ready: Promise<void>) {
    const hushed = (then: () => void) => () => {
      SoundManager.stopMusic();
      then();
    };
    super(hushed(done), hushed(leave), ready);
    this.name = 'intro';
    const skip = skipTile().set({ right: 40, bottom: 40 });
    skip.on('click', this, this.goOn);
    this.add(this.tunnel, this.skater(), skip);
    SoundManager.playMusic('tunes/stroll', { volume: 0.5 });
    timers.loop(100, this, this.watch);
  }

  /** A germ that is already on its way above the ground. */
  private skater(): Image {
    const germ = new Image().set({ skin: 'virus/germ-3', anchorX: 0.5, anchorY: 0.5, x: -120, y: 262, scale: 0.5 });
    if (isCalm()) return germ.set({ x: 600 });
    const sway = (rotation: number) => to(germ, { rotation }, 380, 'sineInOut');
    animate(germ, wait(1500), to(germ, { x: stage.width + 200 }, 7500, 'sineInOut'));
    animate(germ, repeat(inTurn(sway(9), sway(-9))));
    return germ.set({ mouseEnabled: false });
  }

  private watch(): void {
    if (this.tunnel.at < MIDDLE) return;
    timers.clear(this, this.watch);
    timers.once(ARRIVED, this, this.goOn);
  }
}
