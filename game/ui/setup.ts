import { Box, Image, stage, View, type Node, type Picture, type Props } from '../../engine';
import { sideEdge } from './edges';
import { Tile } from './buttons';
import { Ground, type GroundName } from './ground';
import { fitMiddle } from './middle';
import { TitleCards } from './title';
import type { Words } from './words';

const CARD = { width: 760, height: 640 };
const NAME = { width: 1010, height: 900 };
const SIDE = { width: CARD.width, height: 890 };

export interface SetupSettings {
  title: Words;
  ground: GroundName | Picture;
  /** Stands below the title, drawn about its middle. */
  hero: Node;
  /** On the card, as wide and high as it is. */
  choices: readonly Node[];
  /** On the golden bead; else it says "start". */
  go?: Words;
  start(): void;
  leave(): boolean | void;
}

/** Several pictures as one, each with the place of its middle: who welcomes the pupil. */
export function tableau(scale: number, ...pictures: [skin: Picture, x: number, y: number, more?: Props<Image>][]): Box {
  const box = new Box();
  box.scale = scale;
  for (const [skin, x, y, more] of pictures)
    box.add(new Image().set({ skin, x, y, anchorX: 0.5, anchorY: 0.5, mouseEnabled: false, ...more }));
  return box;
}

/** A game's first screen where there is something to choose: name and hero, a card with the choices, and the start. */
export class SetupScreen extends View {
  private readonly nameBox = new Box();
  private readonly side = new Box();

  constructor(private readonly settings: SetupSettings) {
    super();
    const { title, ground, hero, choices, go = '开始', start } = settings;
    this.name = 'welcome';
    this.nameBox.set(NAME).add(new TitleCards(title), hero.set({ x: NAME.width / 2, y: 690 }));
    const card = new Image();
    card.set({ skin: 'common/card', ...CARD });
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

  /** Name at the left, choices at the right; on an upright stage one above the other. */
  protected lay(): void {
    const { nameBox, side } = this;
    const { width, height } = stage;
    if (height > width) {
      const share = (height - 130) / (NAME.height + SIDE.height);
      const upper = NAME.height * share;
      fitMiddle(nameBox, { width, height: upper }, { side: 30 });
      nameBox.y += 110;
      fitMiddle(side, { width, height: SIDE.height * share }, { side: 40, most: 1.2 });
      side.y += 110 + upper;
      return;
    }
    const edge = sideEdge(48);
    const wide = Math.min(1.1, (width - 2 * edge - 40) / (NAME.width + SIDE.width));
    fitMiddle(nameBox, { width: NAME.width * wide, height }, { top: 110, bottom: 20, side: 0, most: 1.1 });
    nameBox.x += edge;
    fitMiddle(side, { width: SIDE.width * wide, height }, { top: 110, bottom: 30, side: 0 });
    side.x = width - edge - side.width * side.scale;
  }
}
