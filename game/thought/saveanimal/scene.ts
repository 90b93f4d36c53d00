import { animate, Box, Drawing, finishTweens, Image, repeat, to, tween, Node, type Picture } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { AbacusPicture } from '../../abacus/picture';
import { SoundManager } from '../../kit/SoundManager';
import { isCalm, popIn, shake, StarBar, Text, TitleScene, type Words } from '../../ui';
import type { Tag } from './rules';

const { color } = tokens;
/** Centre of the plate on keys and locks. */
const MIDDLE = { x: 105, y: 103 };
const BEADS = 0.88;
/** How far the witch's head leans to one side, in degrees. */
const LEAN = 14;

const image = (skin: Picture, x: number, y: number, scale = 1) =>
  new Image().set({ skin, anchorX: 0.5, anchorY: 0.5, x, y, scale, mouseEnabled: false });

/** A key, or the plate of a lock, with its number as digits or beads. */
export class Metal extends Box {
  /** The part below the number. The pointing hand shows there, so that it doesn't cover the number. */
  readonly shaft = new Node();

  constructor(kind: 'key' | 'lock', { number, color: paint }: Tag, hasBeads: boolean) {
    super();
    const skin = new Image();
    skin.set({ skin: `saveanimal/${kind}-${paint}`, mouseEnabled: false });
    this.set({ width: 210, height: skin.height, anchorX: 0.5, anchorY: 0.5 }).add(skin, this.shaft);
    this.shaft.set({ x: 60, y: 200, width: 90, height: 90, mouseEnabled: false });
    if (hasBeads) {
      const beads = new AbacusPicture();
      beads.setBgSkin('');
      beads.value = number;
      const { width } = beads.bg;
      // Vertical position: the offset is half the height of the rods.
      beads.set({ scale: BEADS, x: MIDDLE.x - (width * BEADS) / 2, y: MIDDLE.y - 97 * BEADS, mouseEnabled: false });
      this.add(beads);
    } else {
      const words = new Text();
      const box = { x: MIDDLE.x - 75, y: MIDDLE.y - 60, width: 150, height: 120 };
      words.set({ ...box, words: number, font: 'tvhand', size: 100, align: 'center', valign: 'middle' });
      words.mouseEnabled = false;
      this.add(words);
    }
  }
}

/** A strip of paper that shows the real sum of a key and a lock. */
export class Lesson extends Box {
  constructor(words: Words) {
    super();
    const sheet = new Drawing();
    const [width, height] = [286, 110];
    sheet.rect(0, 8, width, height - 8, { fill: color.wrong, radius: 30 });
    sheet.rect(0, 0, width, height - 8, { fill: color.wrongTint, line: color.wrong, lineWidth: 5, radius: 30 });
    const text = new Text();
    const font = /\d/.test(String(words)) ? 'tvhand' : 'title';
    text.set({ words, font, size: 58, color: color.wrongText, align: 'center', valign: 'middle' });
    text.set({ x: 14, width: width - 28, height: height - 8 });
    this.set({ name: 'lesson', width, height, anchorX: 0.5, anchorY: 0.5, mouseEnabled: false }).add(sheet, text);
  }
}

/** The witch in her armchair. */
export class Witch extends Box {
  private readonly head = image('saveanimal/witch-asleep', 220, 290);
  /** A bubble at the witch's nose. */
  private readonly bubble = image('saveanimal/bubble', 160, 160, 0.35);
  private readonly blanket = image('saveanimal/blanket', 220, 330);
  private side = -1;

  constructor() {
    super();
    const { head, bubble, blanket } = this;
    head.set({ anchorY: 0.85, rotation: LEAN * this.side }).add(bubble.set({ anchorX: 0, anchorY: 0.2 }));
    blanket.visible = false;
    this.set({ name: 'witch', width: 440, height: 420 });
    this.add(image('saveanimal/chair-back', 220, 196), head, image('saveanimal/chair-front', 220, 306), blanket);
    this.on('click', this, this.mumble);
    if (!isCalm()) animate(bubble, repeat(to(bubble, { scale: 0.85 }, 1300, 'sineInOut'), { back: true }));
  }

  private mumble(): void {
    if (!this.bubble.visible) return;
    shake(this.head, 6);
    SoundManager.playSound('saveanimal/snore');
  }

  /** A noise makes the witch turn over, but she sleeps on. */
  turn(): void {
    this.side = -this.side;
    SoundManager.playSound('saveanimal/snore');
    tween(this.head, { rotation: LEAN * this.side }, 500, 'backOut');
  }

  wake(): void {
    const { head, bubble } = this;
    bubble.visible = false;
    finishTweens(head);
    head.skin = 'saveanimal/witch-yawns';
    tween(head, { rotation: 0, y: 262 }, 300, 'backOut');
    SoundManager.playSound('comic/yawn');
  }

  tuckIn(): void {
    this.blanket.visible = true;
    popIn(this.blanket);
    this.head.skin = 'saveanimal/witch-glad';
  }
}

/** Shows the sum that lock and key must make, next to the remaining time. */
export class Task extends Box {
  private readonly sign = new Box();
  private readonly time = new StarBar();

  constructor(target: number) {
    super();
    const { sign } = this;
    const sheet = new Drawing();
    const width = target > 99 ? 420 : 376;
    sheet.rect(0, 8, width, 100, { fill: color.paperEdge, radius: 34 });
    sheet.rect(0, 0, width, 100, { fill: color.white, radius: 34 });
    const text = (words: string, x: number, wide: number) =>
      new Text().set({
        words,
        x,
        width: wide,
        height: 100,
        font: 'tvhand',
        size: 70,
        align: 'center',
        valign: 'middle',
      });
    sign.add(sheet, image('saveanimal/sign-lock', 52, 48), text('+', 88, 40), image('saveanimal/sign-key', 170, 50));
    sign.add(text(`= ${target}`, 212, width - 232)).set({ name: 'task', width, height: 108 });
    this.set({ height: 108, mouseEnabled: false }).add(sign, this.time);
    this.on('resize', this, this.lay);
  }

  set value(rest: number) {
    this.time.value = rest;
  }

  /** The most stars that can still be won. */
  set stars(most: number) {
    this.time.most = most;
  }

  private lay(): void {
    const { sign, time, width } = this;
    if (!width) return;
    const scale = Math.min(1, (width * 0.42) / sign.width);
    const x = sign.width * scale + 24;
    sign.set({ scale, y: (108 - 108 * scale) / 2 });
    time.set({ x, y: 22, width: width - x });
  }
}

/** The title picture: a rabbit in a cage, and the right key. */
export function titleScene(): Node {
  const box = new TitleScene();
  const lock = new Metal('lock', { number: 3, color: 'red' }, false);
  const key = new Metal('key', { number: 7, color: 'red' }, false);
  return box.add(
    image('saveanimal/cage-back', 230, 160),
    image('saveanimal/rabbit', 230, 190),
    image('saveanimal/cage-door', 230, 160),
    image('saveanimal/cage-frame', 230, 160),
    lock.set({ x: 420, y: 226, scale: 0.8 }),
    key.set({ x: 620, y: 180, scale: 0.8, rotation: 24 }),
    image('saveanimal/hero', 850, 190),
  );
}
