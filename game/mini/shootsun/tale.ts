import { animate, call, Drawing, Image, stage, stopTweens, wait } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { FONT_TYPE } from '../../kit/records';
import { SoundManager } from '../../kit/SoundManager';
import { Tale } from '../../play/quiz/round';
import { RoundButton, sideEdge, Text } from '../../ui';

const { color } = tokens;
const PICTURE = { width: 1000, height: 560, rim: 22 };
const CAPTION = { bottom: 40, height: 110, size: 56 };
const captions = [
  '从前，天上有十个太阳。',
  '它们一起出来玩，大地热得冒烟。',
  '好热呀！',
  '小精灵缝了九顶睡帽。',
  '算对一题，就送一个太阳去睡觉！',
] as const;
/** Number of the picture that has no text. */
const SILENT = 3;

export const talePictures = [
  'shootsun/story-1',
  'shootsun/story-2',
  'shootsun/story-3',
  'shootsun/story-4',
  'shootsun/story-5',
] as const;

/** Tells in five pictures why the suns wear nightcaps. A tap shows the next picture, and the button skips the rest. */
export class SunTale extends Tale {
  private readonly sheet = new Drawing();
  private readonly picture = new Image();
  private readonly caption = new Text();
  private readonly skip = new RoundButton({ name: 'btn_jump', icon: 'step', y: 32 });
  private shown = 0;
  private done = () => {};

  constructor() {
    super();
    this.set({ name: 'tale', left: 0, right: 0, top: 0, bottom: 0 });
    this.picture.set({ anchorX: 0.5, anchorY: 0.5 });
    this.caption.set({ name: 'caption', font: 'title', size: CAPTION.size, align: 'center', valign: 'middle' });
    for (const part of [this.sheet, this.picture, this.caption]) part.mouseEnabled = false;
    this.add(this.sheet, this.picture, this.caption, this.skip);
    this.on('click', this, this.next);
    this.skip.on('click', this, this.end);
    this.on('resize', this, this.lay);
  }

  tell(done: () => void): void {
    this.done = done;
    this.next();
  }

  private next(): void {
    if (this.destroyed) return;
    const n = ++this.shown;
    if (n > captions.length) return this.end();
    SoundManager.stopAllSound();
    stopTweens(this.picture);
    this.picture.set({ skin: talePictures[n - 1]!, alpha: 0.5 });
    this.caption.words = captions[n - 1]!;
    this.lay();
    const goOn = () => this.shown === n && !this.destroyed && this.pause(300, () => this.next());
    const brighter = Array.from({ length: 5 }, (_, i) => [wait(200), call(() => (this.picture.alpha = 0.6 + i / 10))]);
    animate(
      this.picture,
      ...brighter.flat(),
      call(() => {
        if (n === SILENT) this.pause(700, goOn);
        else SoundManager.playSound(`shootsun/tale-${n}-${FONT_TYPE}`, 1, goOn, 0, 0.8);
      }),
    );
  }

  private end(): void {
    if (this.destroyed) return;
    SoundManager.stopAllSound();
    this.done();
  }

  private pause(ms: number, then: () => void): void {
    animate(this.picture, wait(ms), call(then));
  }

  private lay(): void {
    const { width, height } = stage;
    const { sheet, picture, caption, skip } = this;
    skip.right = sideEdge();
    const room = height - CAPTION.bottom - CAPTION.height;
    const scale = Math.min((width - 400) / PICTURE.width, (room - 150) / PICTURE.height);
    const [w, h] = [PICTURE.width * scale, PICTURE.height * scale];
    const y = room / 2;
    picture.set({ x: width / 2, y, scale });
    const wide = Math.min(width - 160, 1400);
    const top = height - CAPTION.bottom - CAPTION.height;
    caption.set({ x: (width - wide) / 2 + 40, y: top, width: wide - 80, height: CAPTION.height });
    const { rim } = PICTURE;
    sheet.clear();
    sheet.ground(width, height, '#E59A7A');
    sheet.rect(width / 2 - w / 2 - rim, y - h / 2 - rim + 12, w + 2 * rim, h + 2 * rim, {
      fill: '#B66F53',
      radius: 40,
    });
    sheet.rect(width / 2 - w / 2 - rim, y - h / 2 - rim, w + 2 * rim, h + 2 * rim, { fill: color.white, radius: 40 });
    sheet.rect((width - wide) / 2, top, wide, CAPTION.height, { fill: color.white, radius: 40 });
  }
}
