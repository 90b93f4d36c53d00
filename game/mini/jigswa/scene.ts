import { animate, Drawing, to, wait, type Box, type Image, type Picture } from '../../../engine';
import { QuizScene, type Tapped } from '../../play/quiz/scene';

const PICTURE = { x: 0, y: -56, width: 544, height: 408, drawn: 960 };
const HOME = { x: 0, y: 244 };
/** The area of the loose pieces, on both sides of the frame. */
const SIDE = { x: 500, y: -40, width: 300, height: 450 };
const CLEAR = 20;
const grids = [
  [2, 2],
  [3, 2],
  [4, 2],
  [3, 3],
  [4, 3],
  [5, 3],
  [5, 4],
  [6, 4],
  [6, 5],
] as const;
const MOST = 30;

interface Piece {
  figure: Box;
  halo: Drawing;
  /** The piece's position in the picture, and outside it. */
  slot: { x: number; y: number };
  loose: { x: number; y: number; rotation: number; scale: number };
}

/** The sprite puts a jigsaw together on a desk, one piece for each right answer. */
export class JigsawScene extends QuizScene {
  protected readonly times = { right: 1800, wrong: 1900 };
  private sprite!: Image;
  /** The remaining pieces. The first one is next. */
  private pieces: Piece[] = [];
  private questions = 0;
  private pictures = 0;

  constructor(private readonly all: readonly Picture[]) {
    super();
  }

  protected start(n: number): void {
    this.questions = n;
    this.pictures = 0;
    this.place('jigswa/frame', 0, -50);
    this.sprite = this.place('jigswa/stand', HOME.x, HOME.y, { scale: 0.9 });
    this.deal();
  }

  /** Starts a new picture with as few pieces as possible. Extra pieces are already in place. */
  private deal(): void {
    for (const old of this.dealt.splice(0)) old.destroy();
    const needed = Math.min(MOST, this.questions - this.pictures * MOST);
    const [columns, rows] = grids.find(([across, down]) => across * down >= needed) ?? grids.at(-1)!;
    const picture = this.all[this.pictures++ % this.all.length]!;
    const [width, height] = [PICTURE.width / columns, PICTURE.height / rows];
    const felt = new Drawing();
    felt.set({ x: PICTURE.x - PICTURE.width / 2, y: PICTURE.y - PICTURE.height / 2, mouseEnabled: false });
    for (let i = 1; i < columns; i++) felt.line(i * width, 8, i * width, PICTURE.height - 8, '#DCC7A2', 4);
    for (let i = 1; i < rows; i++) felt.line(8, i * height, PICTURE.width - 8, i * height, '#DCC7A2', 4);
    this.insert(felt, 1);
    this.dealt.push(felt);
    const places = this.mixed(
      'places',
      Array.from({ length: columns * rows }, (_, i) => i),
    );
    this.pieces = places.map((place, i): Piece => {
      const [column, row] = [place % columns, Math.floor(place / columns)];
      const cut = { picture, x: -column * width, y: -row * height, scale: PICTURE.width / PICTURE.drawn };
      const [halo, face] = [new Drawing(), new Drawing()];
      for (const part of [halo, face]) part.set({ x: -width / 2, y: -height / 2, mouseEnabled: false });
      halo.rect(-14, -14, width + 28, height + 28, { fill: '#FFC533', radius: 22 });
      face.rect(0, 0, width, height, { cut, line: '#FFFFFF', lineWidth: 5 });
      const slot = {
        x: PICTURE.x + (column + 0.5) * width - PICTURE.width / 2,
        y: PICTURE.y + (row + 0.5) * height - PICTURE.height / 2,
      };
      const figure = this.figure(slot.x, slot.y, halo.set({ visible: false }), face);
      this.insert(figure, 2);
      this.dealt.push(figure);
      return { figure, halo, slot, loose: this.beside(i, needed, width, height) };
    });
    this.pieces.splice(needed);
    for (const { figure, loose } of this.pieces) {
      this.add(figure.set(loose));
    }
    this.add(this.sprite);
  }
  private readonly dealt: (Box | Drawing)[] = [];

  /** Returns a position outside the frame, on the left and right by turns, with enough space for every piece. */
  private beside(i: number, count: number, width: number, height: number): Piece['loose'] {
    const half = Math.ceil(count / 2);
    const columns = half > 8 ? 3 : half > 2 ? 2 : 1;
    const rows = Math.ceil(half / columns);
    const [column, row] = [Math.floor(i / 2) % columns, Math.floor(i / 2 / columns)];
    const room = { width: SIDE.width / columns, height: SIDE.height / rows };
    const x = SIDE.x + (column + 0.5) * room.width - SIDE.width / 2;
    return {
      x: i % 2 ? x : -x,
      y: SIDE.y + (row + 0.5) * room.height - SIDE.height / 2,
      rotation: ((i * 37) % 21) - 10,
      scale: Math.min(0.9, (room.width - CLEAR) / width, (room.height - CLEAR) / height),
    };
  }

  protected rest(): void {
    this.sprite.skin = 'jigswa/stand';
    this.slide(this.sprite, HOME, 300);
    if (!this.pieces.length && this.rights + this.wrongs < this.questions) this.deal();
    for (const { figure, halo, loose } of this.pieces) {
      figure.set(loose);
      halo.visible = false;
    }
  }

  protected works(tapped: Tapped): void {
    const piece = this.pieces.shift();
    if (!piece) return;
    const { slot } = piece;
    this.take(tapped, piece, 0);
    this.later(800, () => {
      this.fix(piece);
      this.sound('jigswa/click');
      this.scatter('jigswa/glint', slot.x, slot.y, 6, 120, 700);
      this.sprite.skin = 'jigswa/cheer';
      this.hop(this.sprite, 40, 1, 300);
      this.later(350, () => this.fly(this.sprite, HOME.x, HOME.y, 60, 450));
    });
  }

  protected override keepRight(): void {
    const piece = this.pieces.shift();
    if (piece) this.fix(piece);
  }

  /** Puts a piece into its place. */
  private fix({ figure, halo, slot }: Piece): void {
    halo.visible = false;
    figure.set({ ...slot, rotation: 0, scale: 1 });
    this.insert(figure, 2);
  }

  protected fails(tapped: Tapped): void {
    const piece = this.pieces[0];
    if (!piece) return;
    const { figure, slot, loose, halo } = piece;
    this.take(tapped, piece, 180);
    this.later(800, () => {
      this.sound('jigswa/bump');
      // The piece doesn't fit.
      animate(
        figure,
        to(figure, { y: slot.y - 26 }, 90),
        to(figure, { y: slot.y }, 60),
        wait(30),
        to(figure, { y: slot.y - 18 }, 70),
      );
    });
    this.later(1100, () => {
      halo.visible = false;
      this.sound('comic/boing');
      this.fly(figure, loose.x, loose.y, 150, 420);
      animate(figure, to(figure, { rotation: loose.rotation + 360, scale: loose.scale }, 420));
      this.sprite.skin = 'jigswa/puzzled';
      this.shake(this.sprite, 8);
    });
  }

  /** The piece lights up. Then the sprite carries it to its place. */
  private take(tapped: Tapped, { figure, halo, slot }: Piece, rotation: number): void {
    const { sprite } = this;
    const tag = this.fling(tapped, figure.x, figure.y, () => (tag.visible = false));
    halo.visible = true;
    this.sound('jigswa/light');
    this.slide(sprite, { x: figure.x, y: figure.y + 90 }, 240);
    this.later(260, () => {
      sprite.skin = 'jigswa/carry';
      this.add(sprite, figure);
      this.sound('comic/whoosh');
      this.slide(sprite, { x: slot.x, y: slot.y + 110 }, 500);
      animate(figure, to(figure, { ...slot, rotation, scale: 1 }, 500, 'sineInOut'));
    });
  }

  /** Shows the missing pieces in pale colours, so that the whole picture can be seen. */
  override won(): number {
    this.sprite.set({ skin: 'jigswa/cheer' });
    for (const [i, { figure, slot }] of this.pieces.entries()) {
      figure.alpha = 0.45;
      animate(figure, wait(i * 60), to(figure, { ...slot, rotation: 0, scale: 1 }, 400, 'sineInOut'));
    }
    this.pieces = [];
    this.later(600, () => {
      this.sound('jigswa/done');
      this.scatter('jigswa/glint', PICTURE.x, PICTURE.y, 12, 330, 1000);
      this.hop(this.sprite, 60, 2, 380);
    });
    return 1600;
  }
}
