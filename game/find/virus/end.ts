import { animate, Box, finishTweens, Image, inTurn, repeat, stage, to, type Picture } from '../../../engine';
import { virusCards } from '../../../art/games/virus';
import { fitMiddle, Ground, isCalm, popIn, say, Text } from '../../ui';
import { Telling, type Level } from './telling';

const CARD = { width: 1080, height: 800 };
const SIDE = 620;
/** Milliseconds for which a card without sound is shown. */
const SILENT = 6000;

type Friend = readonly [skin: Picture, x: number, y: number, scale: number];
/** The rescued animals beside the card. The last card has all of them. */
const friends: Readonly<Record<Level, readonly Friend[]>> = {
  1: [['virus/pangolin-still', 300, 420, 1.6]],
  2: [
    ['virus/bat-1', 300, 330, 1.5],
    ['virus/bat-2', 150, 600, 0.8],
    ['virus/bat-1', 470, 640, 0.7],
  ],
  3: [
    ['virus/clean-hand', 290, 400, 1],
    ['virus/spray', 500, 640, 0.9],
  ],
  4: [
    ['virus/guard', 320, 190, 1],
    ['virus/bat-1', 130, 340, 0.7],
    ['virus/bat-2', 490, 400, 0.7],
    ['virus/clean-hand', 170, 560, 0.5],
    ['virus/pangolin-still', 370, 700, 1.1],
  ],
};

/** Shows and reads aloud what this part of the story teaches. */
class StoryCardView extends Telling {
  private readonly middle = new Box();
  private readonly speaker = new Image();

  constructor(
    private readonly level: Level,
    done: () => void,
  ) {
    super(done);
    this.name = 'bg_end';
    this.middle.set({ width: CARD.width + SIDE, height: CARD.height, mouseEnabled: false });
    this.middle.add(this.card(), this.friends());
    this.add(new Ground('bg/rays'), this.middle);
    this.on('resize', this, this.lay);
    this.on('added', this, this.lay);
    this.narrate(`end-${level}`, SILENT, () => finishTweens(this.speaker));
  }

  private card(): Box {
    const { title, texts, names = [] } = virusCards[this.level];
    const card = new Box().set({ x: SIDE, ...CARD });
    // Capitalises the first letter, because animals' names are in lower case in the games.
    const name = say(title).replace(/^./, (letter) => letter.toUpperCase());
    const heading = new Text().set({ name: 'end_title', words: name, font: 'title', size: 96, x: 70, y: 56 });
    card.add(new Image().set({ skin: 'common/card', ...CARD }), heading.set({ width: 780, height: 120 }));
    const room = (names.length ? 330 : 540) / texts.length;
    texts.forEach((words, i) => {
      const text = new Text().set({ name: 'infoLabel', words, flows: true, size: 54, valign: 'middle' });
      card.add(text.set({ x: 70, y: 200 + i * room, width: CARD.width - 140, height: room - 20 }));
    });
    names.forEach((words, i) => {
      const [row, column] = [Math.floor(i / 3), i % 3];
      const chip = new Image().set({ skin: 'common/well-paper', width: 300, height: 88 });
      const label = new Text().set({ words, font: 'title', size: 42, align: 'center', valign: 'middle' });
      chip.add(label.set({ x: 16, width: 268, height: 88 }));
      card.add(chip.set({ x: 70 + column * 318 + row * 159, y: 550 + row * 104 }));
    });
    const { speaker } = this;
    speaker.set({ name: 'laba_end', skin: 'common/icon-sound', anchorX: 0.5, anchorY: 0.5, x: 960, y: 116 });
    // The loudspeaker pulses while the text is read aloud.
    const beat = inTurn(to(speaker, { scale: 1.3 }, 260, 'sineInOut'), to(speaker, { scale: 1 }, 260, 'sineInOut'));
    if (!isCalm()) animate(speaker, repeat(beat));
    return card.add(speaker);
  }

  private friends(): Box {
    const box = new Box().set({ width: SIDE, height: CARD.height });
    friends[this.level].forEach(([skin, x, y, scale], i) => {
      const friend = new Image().set({ skin, x, y, scale, anchorX: 0.5, anchorY: 0.5 });
      box.add(friend);
      popIn(friend, 200 + i * 160);
      if (isCalm()) return;
      // The animals wave.
      const turn = (rotation: number) => to(friend, { rotation }, 420, 'sineInOut');
      animate(friend, repeat(inTurn(turn(i % 2 ? 7 : -7), turn(i % 2 ? -7 : 7))));
    });
    return box;
  }

  private lay(): void {
    fitMiddle(this.middle, stage, { top: 120, bottom: 50, most: 1.1 });
  }
}

/** Shows the card after a won level. Resolves when the card was read aloud, or after a tap. */
export const showStoryCard = (level: Level): Promise<void> =>
  new Promise((resolve) => void stage.views.add(new StoryCardView(level, resolve)));
