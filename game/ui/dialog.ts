import { Box, Image, stage, tween, View, type Node } from '../../engine';
import { tokens } from '../../art/tokens';
import { SoundManager } from '../kit/SoundManager';
import { freeze } from '../kit/freeze';
import { evenTiles, Tile } from './buttons';
import { fitMiddle } from './middle';
import { dropIn } from './motion';
import { Shade } from './shade';
import { Text } from './text';
import type { Words } from './words';
import type { IconName } from '../../art/icons';

const { color, motion, type } = tokens;
const WIDTH = 1120;
const HEIGHT = 484;
const SIDE = 56;
/** Height of the mascot above the card's edge, on which it stands. */
const ABOVE = 234;

export interface DialogSettings<Name extends string> {
  title: Words;
  text?: Words;
  mascot?: 'happy' | 'cheer' | 'think' | 'oops' | 'sleep';
  /** The last one is golden. The phone's back key chooses it, too. */
  buttons: readonly { name: Name; words: Words; icon?: IconName }[];
  /** Screen that the dialog is about. When it is removed, the dialog closes as if the last button had been chosen. */
  reason?: Node;
  /** Whether only the background is visible behind the dialog, so that nobody can study a round that is paused. */
  hides?: boolean;
}

const nothingStays = { text: '离开后，这一局要重新开始。' };

class DialogView<Name extends string> extends View {
  private readonly card = new Box();
  private chosen = false;
  private reason?: Node;
  private goOn?: () => void;

  constructor(
    private readonly settings: DialogSettings<Name>,
    private readonly done: (name: Name) => void,
  ) {
    super();
    this.reason = settings.reason?.once('removed', this, this.onBack);
    const { title, text, mascot = 'think', buttons } = settings;
    const ground = new Image();
    ground.set({ skin: 'common/card-on-night', width: WIDTH, height: HEIGHT });
    const figure = new Image();
    figure.set({ skin: `common/mascot-${mascot}`, x: 380, y: -ABOVE, mouseEnabled: false });
    const words = new Text();
    const room = WIDTH - 2 * SIDE;
    words.set({
      name: 'title',
      words: title,
      font: 'title',
      size: type.size.title,
      x: SIDE,
      y: 72,
      width: room,
      height: 88,
      align: 'center',
    });
    words.valign = 'middle';
    // In front of screens that have a `zOrder` of their own.
    this.zOrder = 10_000;
    this.card.set({ name: 'dialog', width: WIDTH, height: HEIGHT });
    this.card.add(ground, figure, words);
    if (text !== undefined) {
      const note = new Text();
      note.set({ words: text, flows: true, size: 40, color: color.inkSoft, align: 'center' });
      note.set({ x: SIDE, y: 174, width: room, height: 104 });
      this.card.add(note);
    }
    this.addButtons(buttons);
    this.add(new Shade(), this.card);
    this.on('resize', this, this.fit);
    this.on('added', this, this.open);
  }

  private addButtons(buttons: DialogSettings<Name>['buttons']): void {
    const gap = 36;
    const room = WIDTH - 2 * SIDE - gap * (buttons.length - 1);
    // The golden button is wider than the others. A single button is centred.
    const tileWidth = Math.min(344, room / (buttons.length + 0.35));
    const goldWidth = buttons.length > 1 ? room - (buttons.length - 1) * tileWidth : 480;
    let x = buttons.length > 1 ? SIDE : (WIDTH - goldWidth) / 2;
    const tiles = buttons.map(({ name, words, icon }, i) => {
      const isGold = i === buttons.length - 1;
      const wide = isGold ? goldWidth : tileWidth;
      const tile = new Tile({ name, words, icon: icon ?? '', look: isGold ? 'gold' : 'paper', x, width: wide });
      tile.set({ y: isGold ? 300 : 308, height: isGold ? 144 : 120 });
      tile.on('click', this, this.choose, name);
      x += wide + gap;
      return tile;
    });
    evenTiles(tiles);
    this.card.add(...tiles);
  }

  private fit(): void {
    fitMiddle(this.card, this, { top: ABOVE });
  }

  private open(): void {
    this.goOn = freeze(this, this.settings.hides);
    this.fit();
    dropIn(this.card);
    SoundManager.playSound('common/panel');
  }

  private choose(name: Name): void {
    if (this.chosen) return;
    this.chosen = true;
    SoundManager.playSound('common/panel-out');
    // The page goes on only when the card has gone. Otherwise a number could flash behind it.
    tween(this.card, { y: this.card.y - 40, alpha: 0 }, motion.panelOut, 'cubicIn', () => this.destroy());
    this.done(name);
  }

  override destroy(): void {
    this.goOn?.();
    this.goOn = undefined;
    this.reason?.offAll(this);
    super.destroy();
  }

  override onBack(): void {
    this.choose(this.settings.buttons.at(-1)!.name);
  }
}

/** Asks the pupil something over the whole screen, and pauses the page. Resolves with the name of the chosen button. */
export const ask = <const Name extends string>(settings: DialogSettings<Name>): Promise<Name> =>
  new Promise((resolve) => void stage.views.add(new DialogView(settings, resolve)));

export interface LeaveWords {
  title?: Words;
  /** Text that says truthfully what happens to the round when the pupil leaves. */
  text: Words;
  mascot?: DialogSettings<string>['mascot'];
}

/** A round that pupils can leave. */
export interface Leavable {
  /** Whether the pupil has done something in the round and hasn't reached its end. */
  readonly isUnderWay: boolean;
  /** Whether only the last step is still being shown. The end comes in a moment, so the round can't be left now. */
  readonly isDecided?: boolean;
  /** Text about what is kept of the round. Default: nothing is kept. */
  readonly leaveWords?: LeaveWords;
  /**
   * Ends the round immediately. Answers are kept. If only the last answer was still being shown, the round counts as
   * complete.
   */
  leaveNow(): void;
}

const screenOf = (round: Leavable) => (round instanceof View ? round : undefined);

/**
 * Leaves a round. If it has begun, the pupil is asked first. All rounds use this. Returns whether the pupil has left.
 */
export async function leaveRound(round: Leavable): Promise<boolean> {
  if (round.isDecided) return false;
  const isLeft = !round.isUnderWay || (await askToLeave(round.leaveWords, screenOf(round)));
  if (isLeft) round.leaveNow();
  return isLeft;
}

/** Pauses a round. The dialog also lets the pupil leave it. */
export async function pauseRound(round: Leavable): Promise<void> {
  if (round.isDecided) return;
  const { text } = round.leaveWords ?? nothingStays;
  if (await askToLeave({ title: '暂停', text, mascot: 'sleep' }, screenOf(round))) round.leaveNow();
}

/** Returns the text for rounds whose answers are kept one by one. */
export const answersStay = (answered: number): LeaveWords | undefined =>
  answered ? { text: { text: '答过的【-x1-】题会留下来，但这一局没有星星。', values: [answered] } } : undefined;

/** Asks whether the pupil really wants to leave a round that has begun. `reason`: the round's screen. */
export async function askToLeave(
  { title = '是否退出当前游戏?', ...words }: LeaveWords = nothingStays,
  reason?: Node,
): Promise<boolean> {
  const answer = await ask({
    title,
    ...words,
    reason,
    buttons: [
      { name: 'leave', words: '离开', icon: 'back' },
      { name: 'stay', words: '继续玩' },
    ],
    hides: true,
  });
  return answer === 'leave';
}
