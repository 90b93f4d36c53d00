/*
 * Stacks a start page in two boxes, name and hero above, choices and start button below. The
 * constructor moves the caller's nodes into these boxes once. `lay` then only scales and places
 * the boxes, when the screen is added and at each resize.
 */
import { Box, Image, stage, View } from '../../engine';
import { Tile } from './buttons';
import { Ground } from './ground';
import { fitMiddle } from './middle';
import type { SetupSettings } from './setup';
import { TitleCards } from './title-cards';

const CARD = { width: 760, height: 640 };
const NAME = { width: 1010, height: 900 };
/**
 * Leaves room for the button, which ends at 700 + 172 = 872.
 */
const SIDE = { width: CARD.width, height: 890 };
const TOP = 110;

/**
 * First screen of an upright page. It shows name and hero, and below them a card on which the choices have their own
 * places.
 */
export class UprightSetupScreen extends View {
  private readonly nameBox = new Box();
  private readonly side = new Box();

  constructor(private readonly settings: SetupSettings) {
    super();
    const { title, ground, hero, choices, go = '开始', start } = settings;
    this.name = 'welcome';
    this.nameBox.set(NAME).add(new TitleCards(title), hero.set({ x: NAME.width / 2, y: 690 }));
    const card = new Image().set({ skin: 'common/card', ...CARD });
    const begin = new Tile({ name: 'start', words: go, look: 'gold', size: 88, width: 640, height: 172 });
    begin.set({ x: 60, y: 700 }).on('click', settings, start);
    this.side.set(SIDE).add(card, ...choices, begin);
    this.add(new Ground(ground), this.nameBox, this.side);
    this.on('resize', this, this.lay);
    this.on('added', this, this.lay);
  }

  override onBack(): boolean | void {
    return this.settings.leave();
  }

  private lay(): void {
    const { nameBox, side } = this;
    const { width, height } = stage;
    // Both boxes share what 110 pixels above and 20 below leave. At height 1920 that is 1790 /
    // 1790 = 1, so `side` gets the area from 1010 to 1900.
    const share = (height - TOP - 20) / (NAME.height + SIDE.height);
    const upper = NAME.height * share;
    fitMiddle(nameBox, { width, height: upper }, { side: 30 });
    // Must follow `fitMiddle`, which knows nothing of the offset.
    nameBox.y += TOP;
    fitMiddle(side, { width, height: SIDE.height * share }, { side: 40, most: 1.2 });
    side.y += TOP + upper;
  }
}
