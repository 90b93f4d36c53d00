import { animate, Box, call, Drag, Image, stage, timers, to, tween, wait, type Node } from '../../../engine';
import { FONT_TYPE } from '../../kit/records';
import { SoundManager } from '../../kit/SoundManager';
import { RoundView, type Room } from '../../play/thinking/round';
import { Bubble, Pill, playMark, popIn, showFirstMove, StarBar, Tile, type Words } from '../../ui';
import { rulesOf, type Mode } from './levels';
import { Picnic } from './rules';
import { Cloth, fruitPicture, REST, Trunk } from './scene';

const FIELD = { width: 1400, height: 900 };
const CLOTH = { x: 270, y: 200, columns: 4 };
const PITCH = { x: 200, y: 212 };
const FACE = { x: 540, y: 120 };
/** Milliseconds in which the trunk takes all the fruits. */
const TAKE = 900;
const BLINK = 1000;
const modeNames: Record<Mode, string> = { simple: '简单', medium: '普通', difficult: '困难' };

const levelName = (level: number) => (FONT_TYPE === 'CN' ? '一二三四五'.charAt(level - 1) : level); // not translated

/** An elephant takes some of twelve fruits, and the pupil has to remember where they were. */
export class PicnicRound extends RoundView<Mode> {
  private readonly mode = this.start.choice.mode;
  private readonly limits = rulesOf(this.mode, this.level);
  readonly picnic = new Picnic(this.limits.taken);
  private readonly time = new StarBar();
  private readonly field = new Box();
  private readonly elephant = new Image();
  private readonly trunk = new Trunk();
  private readonly bubble = new Bubble('', 'left', 360);
  private readonly fruits: Image[] = [];
  private readonly rings = new Map<number, Image>();
  private readonly readyBtn = new Tile({ name: 'remember', look: 'gold', words: '记住了', size: 56, height: 132 });
  private readonly tip = new Pill({
    text: '【-x1-】模式-第【-x2-】关',
    values: [modeNames[this.mode], levelName(this.level)],
  });

  protected rules() {
    return { hearts: 3 };
  }

  protected override topBar() {
    return { round: this.round, middle: this.time, button: 'pause' } as const;
  }

  protected counts() {
    const { qright, qwrong, taken, fruits } = this.picnic;
    return { qtotal: taken.length, qright, qwrong, questions: { fruits, taken } };
  }

  protected override params() {
    const { rememberLimit, usetimeLimit } = this.limits;
    return { rememberLimit, usetimeLimit };
  }

  protected override missing() {
    return { text: '还差【-x1-】个水果', values: [this.picnic.empty.size] };
  }

  override lastLook(isWon: boolean): number {
    return isWon ? 2600 : 1900;
  }

  protected begin(): void {
    const { field, elephant, trunk, picnic, bubble } = this;
    this.time.hasStars = false;
    field.set({ ...FIELD, mouseThrough: true });
    elephant.set({ name: 'elephant', skin: 'lostfruit/elephant', anchorX: 0.5, anchorY: 0.5, ...FACE });
    elephant.mouseEnabled = false;
    bubble.set({ x: FACE.x + 190, y: 0 });
    field.add(elephant, new Cloth().set({ x: CLOTH.x, y: CLOTH.y, mouseEnabled: false }));
    picnic.fruits.forEach((fruit, place) => {
      const one = new Image();
      one.set({ name: `fruit${place}`, skin: fruitPicture(fruit), anchorX: 0.5, anchorY: 0.5, ...this.placeOf(place) });
      this.fruits.push(one);
      field.add(one);
      popIn(one, place * 50);
    });
    field.add(trunk.set({ x: FACE.x, y: FACE.y + 22 }), bubble);
    this.readyBtn.on('click', this, this.take);
    this.add(field, this.readyBtn, this.tip);
    this.say('好香呀！');
    timers.frame(this, () => trunk.bend());
    this.runDown(this.time, this.limits.rememberLimit * 1000, this.take);
    this.round.on('over', this, this.over);
  }

  protected layout({ x, y, width, height }: Room): void {
    const { field, readyBtn, tip } = this;
    const scale = Math.min(1, width / FIELD.width, height / FIELD.height);
    field.set({ scale, x: x + (width - FIELD.width * scale) / 2, y: y + height - FIELD.height * scale });
    // Placed beside the cloth, where the taken fruits will wait later.
    const free = field.x + CLOTH.x * scale - 60;
    readyBtn.width = Math.min(420, free);
    readyBtn.set({ x: stage.width - 30 - free / 2 - readyBtn.width / 2, y: stage.height - 190 });
    // Placed beside the elephant's ear.
    tip.set({ scale: Math.min(1, (field.x + 400 * scale - 40) / tip.width), x: 40, y: y + 16 });
  }

  private say(words: Words): void {
    this.bubble.words = words;
    popIn(this.bubble);
  }

  private placeOf(place: number) {
    const { columns, x, y } = CLOTH;
    const [column, row] = [place % columns, Math.floor(place / columns)];
    return { x: x + 430 + (column - 1.5) * PITCH.x, y: y + 344 + (row - 1) * PITCH.y };
  }

  /** Returns the position where a taken fruit waits. Half of them are on each side. */
  private waitingAt(i: number) {
    const rows = Math.ceil(this.picnic.taken.length / 2);
    const pitch = Math.min(200, 860 / rows);
    const row = Math.floor(i / 2);
    return {
      x: i % 2 ? FIELD.width - 128 : 128,
      y: CLOTH.y + 344 + (row - (rows - 1) / 2) * pitch - (rows > 4 ? 80 : 0),
    };
  }

  /** The trunk takes the fruits. */
  private take(): void {
    if (!this.readyBtn.visible) return;
    const { trunk, picnic, field } = this;
    this.stopStep();
    this.readyBtn.visible = this.tip.visible = false;
    this.time.value = 1;
    const way = TAKE / (picnic.taken.length + 1);
    const start = { x: trunk.x, y: trunk.y };
    SoundManager.playSound('comic/whoosh');
    const grabs = picnic.taken.flatMap((place) => {
      const { x, y } = this.placeOf(place);
      return [
        to(trunk, { tipX: x - start.x, tipY: y - start.y }, way, 'sineInOut'),
        call(() => {
          const ring = new Image();
          ring.set({ name: `ring${place}`, skin: 'lostfruit/ring', anchorX: 0.5, anchorY: 0.5, x, y });
          this.rings.set(place, ring);
          field.insert(ring, field.children.indexOf(this.fruits[0]!));
          tween(this.fruits[place]!, { ...FACE, scale: 0.2, alpha: 0 }, 200, 'cubicIn');
        }),
      ];
    });
    animate(
      trunk,
      ...grabs,
      to(trunk, REST, way, 'sineInOut'),
      wait(350),
      call(() => this.giveBack()),
    );
  }

  /** The elephant apologises and puts the fruits down beside the cloth. */
  private giveBack(): void {
    const { picnic, elephant } = this;
    elephant.skin = 'lostfruit/elephant-sorry';
    this.say('对不起！帮我放回去吧');
    picnic.taken.forEach((place, i) => timers.once(i * 60, this.fruits[place]!, () => this.putDown(place, i)));
    const [first] = picnic.taken;
    timers.once(1500, this, () => {
      const ring = this.rings.get(first!);
      if (ring) showFirstMove([this.fruits[first!]!, ring], 'back');
    });
    this.runDown(this.time, this.limits.usetimeLimit * 1000, () => this.round.end(false));
  }

  private putDown(place: number, i: number): void {
    const fruit = this.fruits[place]!;
    const home = () => this.waitingAt(i);
    const drag: Drag = new Drag(fruit, {
      home,
      // Ends the animation in which the fruit appears.
      lift: () => fruit.set({ scale: 1, alpha: 1 }),
      edge: { share: 0.5 },
      onto: () => [...this.rings.values()],
      drop: (ring) => this.laid(place, drag, ring),
    });
    SoundManager.playSound('comic/pop');
    tween(fruit, { ...home(), scale: 1, alpha: 1 }, 350, 'backOut');
  }

  private laid(home: number, drag: Drag, ring?: Node): boolean {
    const [place] = [...this.rings].find(([, one]) => one === ring) ?? [];
    if (place === undefined || this.round.isOver) return false;
    const isRight = this.picnic.put(home, place);
    playMark(isRight);
    if (!isRight) {
      const own = this.rings.get(home)!;
      for (const [after, alpha] of [0, 250, 500, 750].flatMap((at) => [[at, 0.1] as const, [at + 125, 1] as const]))
        animate(own, wait(after), to(own, { alpha }, BLINK / 8));
      own.skin = 'lostfruit/ring-here';
      timers.once(BLINK, own, () => (own.skin = 'lostfruit/ring'));
      this.round.loseHeart();
      return false;
    }
    drag.enabled = false;
    this.rings.delete(home);
    timers.once(250, ring!, () => ring!.destroy());
    if (!this.picnic.empty.size) this.round.end(true);
    return true;
  }

  private over(isWon: boolean): void {
    const { elephant, trunk, picnic } = this;
    this.stopStep();
    this.field.mouseEnabled = false;
    if (!isWon) {
      // Moves the remaining fruits to their right places.
      for (const place of picnic.empty)
        animate(this.fruits[place]!, wait(500), to(this.fruits[place]!, this.placeOf(place), 600, 'cubicOut'));
      return;
    }
    // The elephant still has one grape in its trunk.
    const grape = new Image();
    elephant.skin = 'lostfruit/elephant-blush';
    this.say('嘻嘻，还有一颗……');
    grape.set({ name: 'grape', skin: 'lostfruit/grape', anchorX: 0.5, anchorY: 0.5, x: 130, y: -10 });
    animate(
      trunk,
      to(trunk, { tipX: 130, tipY: 20 }, 400, 'backOut'),
      call(() => {
        trunk.add(grape);
        popIn(grape);
        SoundManager.playSound('comic/giggle');
      }),
    );
  }
}
