import { animate, Box, call, Drawing, Image, to, tween } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { SoundManager } from '../../kit/SoundManager';
import { isCalm } from '../../ui';

const bands = ['#F4523F', '#FF9B3D', '#FFD13F', '#5CC46B', '#43C0C9', '#4C8DF0', '#A06BE0'] as const;
const OUTER = 196;
const BAND = 21;
const MIDDLE = { x: 230, y: 262 };
const STEPS = 40;

/** A grey rainbow. A snail crawls over it and colours it band by band. */
export class Rainbow extends Box {
  private readonly arcs = new Drawing();
  private readonly snail = new Image();
  /** Number of coloured bands. */
  private shown = 0;

  constructor() {
    super();
    this.snail.set({ skin: 'game3004/snail', anchorX: 0.5, anchorY: 0.9 });
    this.set({ name: 'rainbow', width: 460, height: 280, mouseEnabled: false });
    this.add(this.arcs, this.snail);
    this.bright = 0;
  }

  get bright(): number {
    return this.shown;
  }
  set bright(bright: number) {
    this.shown = bright;
    this.arcs.clear();
    bands.forEach((color, i) => {
      this.arc(i, 1, i % 2 ? tokens.night.key : tokens.night.line);
      const share = Math.min(1, Math.max(0, bright - i));
      if (share) this.arc(i, share, color);
    });
    const band = Math.min(bands.length - 1, Math.floor(bright));
    this.seat(OUTER + BAND * 0.4, band, bright - band);
  }

  /** Moves the snail up to this share of the rainbow. At the end it slides down. */
  crawl(share: number): void {
    const bright = bands.length * Math.min(1, share);
    const isDone = share > 1 - 1e-6;
    if (isCalm()) {
      this.bright = bright;
      return;
    }
    SoundManager.playSound('game3004/crawl');
    tween<Rainbow>(this, { bright }, isDone ? 600 : 800, 'sineInOut', () => isDone && this.slide());
  }

  /** Every second band is coloured in the opposite direction. */
  private turn(band: number, share: number): number {
    const way = band % 2 ? 1 - share : share;
    return Math.PI * (1 + way);
  }

  private at(radius: number, angle: number) {
    return { x: MIDDLE.x + radius * Math.cos(angle), y: MIDDLE.y + radius * Math.sin(angle) };
  }

  private arc(band: number, share: number, line: string): void {
    const radius = OUTER - band * BAND - BAND / 2;
    const count = Math.max(2, Math.ceil(STEPS * share));
    const points = Array.from({ length: count + 1 }, (_, i) => {
      const { x, y } = this.at(radius, this.turn(band, (share * i) / count));
      return [x, y];
    });
    this.arcs.poly(points.flat(), { line, lineWidth: BAND + 0.5, open: true });
  }

  /** Places the snail on the outer edge of the band. */
  private seat(radius: number, band: number, share: number): void {
    const angle = this.turn(band, share);
    const back = band % 2 === 1;
    this.snail.set({ ...this.at(radius, angle), rotation: (angle * 180) / Math.PI - 270 });
    this.snail.scaleX = back ? 1 : -1;
  }

  /** The snail climbs to the top and slides down on its shell. */
  private slide(): void {
    const { snail } = this;
    const foot = { x: snail.x, y: snail.y };
    const top = this.at(OUTER, Math.PI * 1.5);
    animate(
      this,
      to(snail, { x: top.x, y: top.y - 60, rotation: 0 }, 260, 'sineOut'),
      call(() => SoundManager.playSound('game3004/whee')),
      to(snail, { y: top.y }, 100, 'cubicIn'),
      to(snail, { x: this.at(OUTER, 5.5).x, y: this.at(OUTER, 5.5).y, rotation: 190 }, 260, 'cubicIn'),
      to(snail, { x: foot.x + 20, y: foot.y, rotation: 360 }, 260, 'linear'),
      to(snail, { y: foot.y - 50 }, 140, 'sineOut'),
      to(snail, { y: foot.y }, 140, 'cubicIn'),
    );
  }
}
