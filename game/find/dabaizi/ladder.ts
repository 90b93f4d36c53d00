import { animate, Box, call, Drawing, Image, NumberLabel, Panel, to, wait } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { SoundManager } from '../../kit/SoundManager';
import { thousandSeparator } from '../../kit/format';
import { isCalm } from '../../ui';

const { color } = tokens;
const FRAME = 16;
/** Height above the lower edge of the rung on which the mascot stands. */
const STAND = 250;
const GROUND = 130;
const RAILS = 118;
const HOP = 170;

/** Colours of the sky by height, from the air over the meadow to the night around the moon. */
const air = ['#DDF0FB', '#C4E4F8', '#A5D3F2', '#7DB9E6', '#5594CC', '#356FA8', '#1F4A7A', '#12304D', '#0A1F34'];
/** Things and animals along the ladder by height, on both sides in turn. */
const friends = [
  ...['sunflower', 'butterfly', 'bird', 'owl', 'parrot', 'kite', 'balloon', 'cloud', 'eagle', 'cloud', 'rainbow'],
  ...['airplane', 'parachute', 'helicopter', 'satellite', 'star', 'planet', 'saucer', 'star', 'rocket', 'star'],
] as const;

/**
 * A ladder from the meadow to the moon, with a rung for each number. Totals are shown at the rungs where they were
 * reached.
 */
export class Ladder extends Box {
  private readonly window = new Panel();
  private readonly world = new Box();
  private readonly mascot = new Image();
  private readonly frame = new Drawing();
  private rungs = 1;
  private pitch = 60;
  /** The rung on which the mascot stands. */
  private at = 0;
  private totals: [rung: number, total: number][] = [];

  constructor() {
    super();
    this.window.set({ scroll: '', name: 'ladder', mouseEnabled: false });
    this.mascot.set({ skin: 'common/mascot-happy', anchorX: 0.5, anchorY: 1, scale: 0.62 });
    this.window.add(this.world, this.mascot);
    this.add(this.window, this.frame);
    this.on('resize', this, this.draw);
  }

  /** Makes a new ladder with this many rungs. */
  start(rungs: number): void {
    this.rungs = rungs;
    // Short ladders reach the same height, so their rungs are farther apart.
    this.pitch = Math.max(48, Math.min(130, 2200 / rungs));
    this.at = 0;
    this.totals = [];
    this.draw();
  }

  /** Lets the mascot jump up to a rung, and shows the total there. */
  climb(rung: number, total: number, done?: () => void): void {
    this.totals.push([rung, total]);
    const { mascot, world } = this;
    const from = this.at;
    this.at = rung;
    mascot.skin = 'common/mascot-cheer';
    const standing = this.height - STAND;
    const arrive = () => {
      mascot.skin = 'common/mascot-happy';
      this.addTotal(rung, total);
      done?.();
    };
    if (isCalm()) {
      world.y = this.offset;
      return arrive();
    }
    const hops = Array.from({ length: rung - from }, (_, i) => [
      call(() => void SoundManager.playSound('common/bead')),
      to(mascot, { y: standing - 26 }, HOP * 0.4, 'quadOut'),
      to(mascot, { y: standing }, HOP * 0.3, 'cubicIn'),
      wait(i === rung - from - 1 ? 80 : HOP * 0.3),
    ]).flat();
    animate(world, to(world, { y: this.offset }, HOP * (rung - from), 'sineInOut'));
    animate(mascot, ...hops, call(arrive));
  }

  get rung(): number {
    return this.at;
  }

  /** Shows a sorry mascot after a mistake. */
  comfort(): void {
    this.mascot.skin = 'common/mascot-oops';
  }

  calm(): void {
    this.mascot.skin = 'common/mascot-happy';
  }

  private rungY(rung: number): number {
    return -GROUND - rung * this.pitch;
  }

  /** Vertical position of the scenery that puts the mascot's rung at the right height. */
  private get offset(): number {
    return this.height - STAND - this.rungY(this.at);
  }

  private draw(): void {
    const { world, window, frame, mascot, width, height, rungs } = this;
    if (!this.hasBox) return;
    window.set({ width, height });
    world.destroyChildren();
    // The sky reaches the upper edge of the window when the mascot stands on the moon.
    const top = this.rungY(rungs) - (height - STAND);
    const sky = new Drawing();
    const band = -top / air.length;
    air.forEach((fill, i) => {
      const y = -(i + 1) * band;
      sky.rect(0, y, width, band + 2, { fill });
      // Soft edges like torn paper.
      if (i) for (let x = 0; x <= width + 60; x += 90) sky.circle(x, y + band, 52, { fill });
    });
    sky.rect(0, -GROUND + 40, width, 1000, { fill: '#8CCB68' }).rect(0, -GROUND + 40, width, 12, { fill: '#C5E8AE' });
    world.add(sky);
    this.addFriends(width, -this.rungY(rungs));
    world.add(this.ladder(width / 2, rungs));
    const moon = new Image();
    moon.set({ skin: 'dabaizi/moon', x: (width - 420) / 2, y: this.rungY(rungs) - 190 });
    world.add(moon);
    world.y = this.offset;
    mascot.set({ x: width / 2, y: height - STAND });
    for (const [rung, total] of this.totals) this.addTotal(rung, total);
    frame.clear();
    frame.rect(FRAME / 2 - 8, FRAME / 2 - 8, width, height, { line: color.wood, lineWidth: FRAME, radius: 12 });
    frame.rect(FRAME, FRAME, width - 2 * FRAME, height - 2 * FRAME, { line: color.woodEdge, lineWidth: 4, radius: 6 });
  }

  private addFriends(width: number, height: number): void {
    const step = Math.max(190, height / friends.length);
    for (let i = 0; i * step < height - 200; i++) {
      const image = new Image();
      const name = friends[Math.round((i * step * friends.length) / height)] ?? 'star';
      image.set({ skin: `dabaizi/${name}` });
      const isLeft = i % 2 === 0;
      image.set({ x: isLeft ? 14 : width - 14 - image.width, y: -GROUND - i * step - image.height * 0.7 });
      this.world.add(image);
    }
  }

  private ladder(x: number, rungs: number): Drawing {
    const drawing = new Drawing();
    const [left, right] = [x - RAILS / 2, x + RAILS / 2];
    const [from, to] = [-GROUND + 60, this.rungY(rungs) - 30];
    for (const rail of [left, right]) {
      drawing.line(rail, from, rail, to, color.woodEdge, 20).line(rail - 2, from, rail - 2, to, color.woodLight, 12);
    }
    for (let rung = 1; rung <= rungs; rung++) {
      const y = this.rungY(rung);
      drawing.line(left, y + 4, right, y + 4, color.woodEdge, 14).line(left, y, right, y, color.woodLight, 12);
      if (rung % 10 === 0) this.addSign(drawing, rung, right, y);
    }
    return drawing;
  }

  /** Shows the number of every tenth rung. */
  private addSign(drawing: Drawing, rung: number, x: number, y: number): void {
    drawing.rect(x - 4, y - 22, 84, 48, { fill: color.woodEdge, radius: 12 });
    drawing.rect(x - 4, y - 26, 84, 48, { fill: color.gold, radius: 12 });
    const label = new NumberLabel();
    label.set({ text: rung, fontSize: 38, x: x - 4, y: y - 26, width: 84, height: 48, align: 'center' });
    drawing.add(label);
  }

  private addTotal(rung: number, total: number): void {
    const tag = new Box();
    const label = new NumberLabel();
    label.set({ name: 'total', text: thousandSeparator(total), fontSize: 40, height: 52, x: 18 });
    const width = label.textWidth + 36;
    const ground = new Drawing();
    ground
      .rect(0, 6, width, 52, { fill: color.paperEdge, radius: 18 })
      .rect(0, 0, width, 52, { fill: color.white, radius: 18 });
    tag.add(ground, label);
    tag.set({ x: Math.max(20, this.width / 2 - RAILS / 2 - width - 6), y: this.rungY(rung) - 26 });
    this.world.add(tag);
  }
}
