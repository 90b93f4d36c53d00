import {
  animate,
  Box,
  call,
  Drag,
  Drawing,
  finishTweens,
  Image,
  inTurn,
  Panel,
  timers,
  to,
  together,
  tween,
  wait,
  type Node,
  type Step,
} from '../../../engine';
import { pieces } from '../../../art/games/tangram';
import { tokens } from '../../../art/tokens';
import { FONT_TYPE } from '../../kit/records';
import { SoundManager } from '../../kit/SoundManager';
import { RoundView, type Room } from '../../play/thinking/round';
import { Speaker } from '../../play/thinking/speaker';
import { keptRound } from '../../play/thinking/unfinished';
import { drawFrame, Text } from '../../ui';
import { figureNames } from './names';
import { PieceShape } from './piece';
import { borders, limitOf, PAPER, Tangram, type Left } from './rules';

const FRAME = 28;
const SHELF = { x: 1250, width: 570, top: 138, gap: 20 };
const FIELD = { width: 1820, height: 900 };
/** Scale of the pieces on the shelf. */
const SMALL = 0.55;
const SHADOW = '#5B4A73';
const LIT = '#FFF0CC';
const DARK = '#372B4A';
/** A piece that almost fits moves by this share of the way, as a hint. */
const LEAN = { share: 0.4, ms: 220 };
const HOP = 240;
const BLINK = 160;

/** The shadow of a figure on lit paper, and the seven pieces that fill it. */
export class ShadowTheatre extends RoundView {
  private readonly figure = this.start.choice.set ?? 0;
  readonly tangram = new Tangram(this.figure);
  private readonly field = new Box();
  private readonly lamp = new Drawing();
  private readonly shadow = new Drawing();
  private readonly speaker = new Speaker(() => [{ sound: `tangram/ask-${this.figure}-${FONT_TYPE}` }]);
  private readonly shapes = this.tangram.places.map((place, piece) => new PieceShape(piece, place));
  private readonly lanterns = [new Image(), new Image()] as const;
  private readonly held = new Set<PieceShape>();
  private readonly tapped = new Set<PieceShape>();
  private readonly misses = new Map<PieceShape, number>();
  private readonly kept = keptRound<Left>(this.start.choice, ({ laid, qwrong, used }) => {
    const isPiece = (one: number) => one in this.shapes;
    return used >= 0 && qwrong >= 0 && laid.length < this.shapes.length && laid.flat().every(isPiece);
  });

  override leaveWords = { text: '拼好的部分会留着，下次接着玩。' };

  protected rules() {
    return { limit: limitOf(this.level), used: this.kept?.used };
  }

  protected counts() {
    const { laid, places, qwrong } = this.tangram;
    return { qtotal: places.length, qright: laid.size, qwrong };
  }

  protected override params() {
    return { type: String(this.figure), puzzleSeq: this.figure };
  }

  protected override unfinished() {
    const { laid, left } = this.tangram;
    return laid.size ? left : undefined;
  }

  protected override missing() {
    const { laid, places } = this.tangram;
    return { text: '还差【-x1-】块', values: [places.length - laid.size] };
  }

  protected override firstDrag() {
    const shape = this.shapes.find(({ piece }) => !this.tangram.laid.has(piece))!;
    const { x, y, width, height } = this.tangram.placeFor(shape.piece);
    const goal = new Box().set({ x: x - width / 2, y: y - height / 2, width, height, mouseEnabled: false });
    this.field.add(goal);
    return [shape, goal];
  }

  override lastLook(isWon: boolean): number {
    return isWon ? 10 * HOP : 2600;
  }

  protected begin(): void {
    const { field, lamp, shadow, speaker, shapes, lanterns } = this;
    const frame = new Drawing();
    drawFrame(frame, { ...PAPER, frame: FRAME, radius: 44, fill: DARK });
    drawFrame(frame, { x: SHELF.x, width: SHELF.width, height: PAPER.height, frame: 18, radius: 44 });
    const inner = { width: PAPER.width - 2 * FRAME, height: PAPER.height - 2 * FRAME };
    lamp.rect(FRAME, FRAME, inner.width, inner.height, { fill: '#FFDFA0', radius: 28 });
    lamp.circle(PAPER.width / 2, PAPER.height / 2, inner.height / 2, { fill: LIT });
    this.drawShadow();
    speaker.set({ x: SHELF.x + 34, y: 26 });
    const name = new Text();
    name.set({ name: 'figure', words: figureNames[this.figure]!, font: 'title', size: 60, valign: 'middle' });
    name.set({ x: SHELF.x + 160, y: 24, width: SHELF.width - 190, height: 104, mouseEnabled: false });
    lanterns.forEach((lantern, i) => {
      lantern.set({ skin: 'tangram/lantern', anchorX: 0.5, x: i ? PAPER.width - 80 : 80, y: -12, scale: 0.8 });
      lantern.mouseEnabled = false;
    });
    for (const part of [frame, lamp, shadow]) part.mouseEnabled = false;
    field.set({ name: 'field', ...FIELD, mouseThrough: true });
    field.add(frame, lamp, shadow, ...lanterns, speaker, name, ...shapes);
    this.fillShelf();
    for (const shape of shapes) {
      shape.zOrder = 1;
      const drag: Drag = new Drag(shape, {
        home: () => shape.home,
        lift: () => this.lift(shape),
        drop: () => this.letGo(shape, drag),
      });
      shape.on('press', this, this.touch, shape).on('release', this, this.untouch, shape, drag);
    }
    if (this.kept) this.tangram.restore(this.kept);
    for (const [piece, place] of this.tangram.laid) {
      const { x, y } = this.tangram.places[place]!;
      this.lay(shapes[piece]!).set({ x, y });
    }
    this.add(field);
    this.round.on('over', this, this.finish);
    speaker.say();
  }

  protected layout({ y, width, height }: Room): void {
    const all = width + 50;
    const scale = Math.min(1, all / FIELD.width, height / FIELD.height);
    this.field.set({ scale, x: 50 + (all - FIELD.width * scale) / 2, y: y + (height - FIELD.height * scale) / 2 });
  }

  /** Draws all places as one shadow. The level decides how many borders between pieces are visible. */
  private drawShadow(): void {
    const { shadow, tangram, figure, level } = this;
    for (const { outline } of tangram.places) shadow.poly(outline.flat(), { fill: SHADOW, line: SHADOW, lineWidth: 3 });
    for (const place of borders(figure, level)) {
      const corners = tangram.places[place]!.outline.flat();
      shadow.poly(corners, { line: '#FFE9BC', lineWidth: 5 });
      if (level > 1) continue;
      shadow.poly(corners, { fill: `${pieces[place]!.color}99` });
    }
  }

  /** Arranges the pieces in two columns. Large ones are placed first, so that all have enough space. */
  private fillShelf(): void {
    const small = SMALL / this.tangram.scale;
    const columns = [0, 1].map((i) => ({ x: SHELF.x + SHELF.width * (i ? 0.73 : 0.27), shapes: [] as PieceShape[] }));
    const high = (shapes: readonly PieceShape[]) => shapes.reduce((sum, one) => sum + one.height * small, 0);
    for (const shape of [...this.shapes].sort((one, other) => other.height - one.height))
      columns.sort((one, other) => high(one.shapes) - high(other.shapes))[0]!.shapes.push(shape);
    for (const { x, shapes } of columns) {
      const free = PAPER.height - SHELF.top - 30 - high(shapes);
      const gap = free / shapes.length;
      let y = SHELF.top + gap / 2;
      for (const shape of shapes) {
        shape.home = { x, y: y + (shape.height * small) / 2 };
        shape.set({ ...shape.home, scale: small });
        // Each piece can be taken anywhere in its own part of the shelf.
        shape.grip = { x: Math.max(0, SHELF.width * 0.23 - (shape.width * small) / 2) / small, y: gap / 2 / small };
        y += shape.height * small + gap;
      }
    }
  }

  /** Enlarges the piece immediately. It shrinks again if the finger only taps. */
  private touch(shape: PieceShape): void {
    if (this.held.has(shape)) return;
    this.tapped.add(shape);
    tween(shape, { scale: 1 }, 120, 'cubicOut');
    SoundManager.playSound('common/click-2');
  }

  private untouch(shape: PieceShape, drag: Drag): void {
    // Another finger may still be on the piece.
    if (!drag.touched && this.tapped.delete(shape)) this.shrink(shape);
  }

  private shrink(shape: Node): void {
    tween(shape, { scale: SMALL / this.tangram.scale }, 250, 'cubicOut');
  }

  private lift(shape: PieceShape): void {
    this.tapped.delete(shape);
    this.held.add(shape);
    // The drag has stopped all movements of the piece.
    tween(shape, { scale: 1 }, 120, 'cubicOut');
    this.light();
  }

  /** On the last level, the lamp is off while a piece is being dragged. Only placed pieces are visible then. */
  private light(): void {
    const isLit = this.level < 5 || !this.held.size;
    for (const part of [this.lamp, this.shadow]) tween(part, { alpha: isLit ? 1 : 0 }, 120);
  }

  private letGo(shape: PieceShape, drag: Drag): boolean | void {
    const { tangram, round } = this;
    if (round.isOver) return void this.explain();
    const near = tangram.lean(shape.piece, shape.x, shape.y);
    this.held.delete(shape);
    this.light();
    const place = tangram.drop(shape.piece, shape.x, shape.y);
    this.keepUnfinished();
    if (!place) {
      this.miss(shape);
      if (!near) {
        this.shrink(shape);
        return false;
      }
      // The piece almost fits. It moves towards its place before it returns, unless the pupil takes it again.
      const there = { x: shape.x + near.x * LEAN.share, y: shape.y + near.y * LEAN.share };
      animate(
        shape,
        to(shape, there, LEAN.ms, 'sineOut'),
        call(() => {
          this.shrink(shape);
          drag.goHome();
        }),
      );
      return undefined;
    }
    tween(this.lay(shape), { x: place.x, y: place.y }, 90, 'cubicOut');
    this.sing(shape.piece);
    if (tangram.isDone) round.end(true);
  }

  /** A placed piece can't be moved any more. */
  private lay(shape: PieceShape): Node {
    shape.set({ mouseEnabled: false, zOrder: 0, scale: 1 });
    shape.show(true);
    return shape;
  }

  /** Records a wrong attempt. After the second one, the piece's place blinks. */
  private miss(shape: PieceShape): void {
    const missed = (this.misses.get(shape) ?? 0) + 1;
    this.misses.set(shape, missed);
    SoundManager.playSound('common/wrong-1');
    if (missed >= 2) this.blink(shape.piece);
  }

  private blink(piece: number): void {
    const place = new Drawing();
    place.poly(this.tangram.placeFor(piece).outline.flat(), {
      fill: pieces[piece]!.color,
      line: '#FFFFFF',
      lineWidth: 6,
    });
    place.set({ alpha: 0, mouseEnabled: false });
    this.field.insert(place, this.field.children.indexOf(this.shadow) + 1);
    const [on, off] = [to(place, { alpha: 1 }, BLINK), to(place, { alpha: 0 }, BLINK)];
    const again = [to(place, { alpha: 1 }, BLINK), to(place, { alpha: 0 }, BLINK)];
    animate(
      place,
      wait(200),
      on,
      wait(BLINK),
      off,
      ...again,
      call(() => place.destroy()),
    );
  }

  private sing(piece: number): void {
    SoundManager.playSound(`tangram/note-${piece + 1}`);
  }

  private finish(isWon: boolean): void {
    this.speaker.hush();
    for (const shape of this.shapes) shape.mouseEnabled = false;
    if (isWon) timers.once(350, this, this.dance);
    else this.explain();
  }

  /** Moves the missing pieces to their places, one after another. */
  private explain(): void {
    this.held.clear();
    this.light();
    this.tangram.missing.forEach(({ piece, place: { x, y } }, i) => {
      const shape = this.shapes[piece]!;
      finishTweens(shape);
      shape.show(true);
      animate(
        shape,
        wait(250 + i * 160),
        together(to(shape, { x }, 600, 'cubicOut'), to(shape, { y }, 600, 'cubicOut'), to(shape, { scale: 1 }, 300)),
      );
    });
  }

  /** Draws the figure's eyes, which open and then blink from time to time. */
  private eyes(): Drawing[] {
    const { eyes, scale } = this.tangram;
    return eyes.map(([x, y]) => {
      const eye = new Drawing();
      eye.circle(0, 0, 26 * scale, { fill: tokens.color.white }).circle(0, 0, 15 * scale, { fill: tokens.color.ink });
      eye.set({ x, y, scaleY: 0 });
      const shut = (): Step => inTurn(to(eye, { scaleY: 0.1 }, 70), to(eye, { scaleY: 1 }, 90), wait(800));
      animate(eye, to(eye, { scaleY: 1 }, 160, 'backOut'), wait(500), shut(), shut(), shut());
      return eye;
    });
  }

  /** The finished figure comes alive. It jumps out on one side and returns on the other, with a note for each jump. */
  private dance(): void {
    const { field, shapes, shadow, lanterns } = this;
    const stageBox = new Panel();
    const puppet = new Box();
    stageBox.set({ x: FRAME, y: FRAME, width: PAPER.width - 2 * FRAME, height: PAPER.height - 2 * FRAME, scroll: '' });
    const rod = new Drawing();
    rod.line(PAPER.width / 2, PAPER.height / 2, PAPER.width / 2, PAPER.height * 1.6, tokens.color.woodEdge, 16);
    puppet.add(rod, ...shapes, ...this.eyes()).set({ x: -FRAME, y: -FRAME });
    stageBox.add(puppet);
    shadow.visible = false;
    field.insert(stageBox, field.children.indexOf(shadow));
    const far = PAPER.width;
    const hops = shapes.map((_, i): Step[] => {
      const x = [0, far / 3, (far * 2) / 3, far, -far * 0.66, -far / 3, 0][i]! - FRAME;
      const begin = call(() => {
        if (i === 4) puppet.x = -far - FRAME;
        this.sing(i);
      });
      const up = to(puppet, { y: -FRAME - 90 }, HOP / 2, 'quadOut');
      const down = to(puppet, { y: -FRAME }, HOP / 2, 'cubicIn');
      return [begin, together(to(puppet, { x }, HOP, 'linear'), inTurn(up, down))];
    });
    animate(puppet, ...hops.flat());
    for (const lantern of lanterns) {
      const swing = [14, -12, 9, -6, 0].map((rotation) => to(lantern, { rotation }, 320, 'sineInOut'));
      animate(lantern, ...swing);
    }
  }
}
