import { Image, stopTweens, tween, type Node, type Picture } from '../../../engine';

export const CARD = { width: 255, height: 335 };
/** Free pixels around a picture on a card: left and right together, and above and below together. */
const MARGIN = 50;
const AWAY = 200;
const BACK = 150;

/** A card that turns over. Its content is created when it is first turned. */
export class FlipCard extends Image {
  isUp = false;
  private content?: Node;

  constructor(
    private readonly back: Picture,
    private readonly face: () => Node,
  ) {
    super();
    this.set({ skin: back, anchorX: 0.5, anchorY: 0.5 });
  }

  /**
   * Turns the card. It becomes narrow, then wide again with the other side. `seen` is called when the other side
   * appears.
   */
  turn(isUp: boolean, done?: () => void, seen?: () => void): void {
    stopTweens(this);
    this.isUp = isUp;
    const { scaleY } = this;
    tween<Node>(this, { scaleX: 0 }, AWAY, 'linear', () => {
      this.show(isUp);
      seen?.();
      tween<Node>(this, { scaleX: scaleY }, BACK, 'linear', done);
    });
  }

  /** Shows a side immediately, without turning. */
  show(isUp: boolean, skin: Picture = 'animals/card-up'): void {
    this.isUp = isUp;
    this.skin = isUp ? skin : this.back;
    if (isUp && !this.content) {
      const node = this.face();
      const scale = Math.min((CARD.width - MARGIN) / node.width, (CARD.height - MARGIN) / node.height);
      node.set({ name: 'face', scale: Math.floor(scale * 100) / 100, centerX: 0, centerY: -6, mouseEnabled: false });
      this.content = node;
      this.add(node);
    }
    if (this.content) this.content.visible = isUp;
  }
}

/** Free pixels at both sides together, and also above and below together. */
const EDGES = 150;
/** Additional space below the top bar, which a further row of cards needs. */
const BELOW_BAR = 48;

/** Returns the layout of cards in this many rows, as large as the stage allows. */
function tableOf(count: number, rows: number, stage: { width: number; height: number }) {
  const [gapX, gapY] = [count >= 24 ? 35 : 50, rows > 2 ? 30 : 40];
  const columns = Math.ceil(count / rows);
  const wide = columns * CARD.width + (columns - 1) * gapX;
  const high = rows * CARD.height + (rows - 1) * gapY;
  const scale = Math.floor(100 * Math.min(1, (stage.width - EDGES) / wide, (stage.height - EDGES) / high)) / 100;
  return { rows, gapX, gapY, wide, high, scale };
}

/** Returns places for cards in two or three rows, filled column by column. Narrow stages may have one row more. */
export function cardTable(count: number, stage: { width: number; height: number }) {
  const usual = count >= 12 ? 3 : 2;
  let table = tableOf(count, usual, stage);
  if (stage.width < 1700) {
    const higher = tableOf(count, usual + 1, { ...stage, height: stage.height - BELOW_BAR });
    if (higher.scale > table.scale) table = higher;
  }
  const { rows, gapX, gapY, wide, high, scale } = table;
  const left = (stage.width - wide * scale) / 2;
  const top = (stage.height - high * scale) / 2 + (rows > 2 ? 60 * scale : 0);
  const places = Array.from({ length: count }, (_, i) => ({
    x: left + (CARD.width / 2 + Math.floor(i / rows) * (CARD.width + gapX)) * scale,
    y: top + (CARD.height / 2 + (i % rows) * (CARD.height + gapY)) * scale,
  }));
  return { scale, places };
}
