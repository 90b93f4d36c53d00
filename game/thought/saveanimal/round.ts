/*
 * Plays one round, in which the pupil drags keys from a rail onto the locks of five cages. Yard
 * judges and counts, while RescueRound owns the nodes and turns the answers into motion. A drop
 * goes to use, which asks yard.try and then calls free or teach. The fifth open cage wins the
 * round. After a loss, over wakes the witch and solve shows the right pairs. The lists of cages
 * and keys share their indexes with yard.locks and yard.keys, so their order must stay the same.
 */
import {
  animate,
  Box,
  call,
  Drag,
  Drawing,
  Image,
  inTurn,
  repeat,
  stopTweens,
  timers,
  to,
  together,
  wait,
  type Node,
  type Picture,
} from '../../../engine';
import { tokens } from '../../../art/tokens';
import { getStar } from '../../kit/results';
import { SoundManager } from '../../kit/SoundManager';
import { RoundView, type Room } from '../../play/thinking/round';
import { playMark, popIn, shake } from '../../ui';
import { levelOf, type Mode } from './levels';
import { CAGES, Yard } from './rules';
import { Lesson, Metal, Task, Witch } from './scene';

/**
 * All positions below are in this space, and layout scales it to the room.
 */
const FIELD = { width: 1500, height: 900 };
const CAGE = { pitch: 300, x: 10, width: 280, floor: 312 };
const LOCK = { y: 428, scale: 0.92 };
const KEY = { x: 112, y: 735, pitch: 206, scale: 0.92 };
/**
 * Milliseconds that a lesson stays. After a loss, solve waits just as long, so the last lesson can
 * be read before the keys move.
 */
const LESSON = 1500;
/** Position and size of a key in its lock. */
const FITS = { y: 196, scale: 0.8 };
const TIPTOE = 2200;

interface Cage {
  /** The area where keys can be dropped. */
  box: Box;
  animal: Image;
  door: Image;
  shackle: Image;
  lock: Metal;
  lesson?: Node;
}

/** Five cages, five keys, and a witch who mustn't wake up. */
export class RescueRound extends RoundView<Mode> {
  /**
   * These fields are set from top to bottom: the yard needs the level's rules, and the task needs
   * the yard's target.
   */
  private readonly levelRules = levelOf(this.start.choice.mode, this.level);
  readonly yard = new Yard(Number(this.start.choice.mode), this.levelRules);
  private readonly task = new Task(this.yard.target);
  private readonly field = new Box();
  private readonly witch = new Witch();
  private readonly cages: Cage[] = [];
  private readonly keys: Metal[] = [];

  protected rules() {
    return { hearts: 3, limit: this.levelRules.limit };
  }

  protected override topBar() {
    return { round: this.round, middle: this.task, button: 'pause', isNight: true } as const;
  }

  /** Stars by time or by remaining hearts, whichever is less. */
  override get stars(): number {
    // Two hearts and a time worth three stars give two. A round without mistakes can still drop to
    // one star if it is slow.
    return Math.min(this.round.hearts, getStar(this.round.clock.used, this.levelRules.limit));
  }

  protected counts() {
    const { freed, qwrong, locks, keys } = this.yard;
    // A mistake doesn't use up a key, so qright and qwrong can add up to more than qtotal, as with
    // 5 right and 1 wrong.
    return { qtotal: CAGES, qright: freed.size, qwrong, questions: { locks, keys } };
  }

  protected override params() {
    return { typeFriend: this.yard.target };
  }

  protected override missing() {
    return { text: '还差【-x1-】只小动物', values: [CAGES - this.yard.freed.size] };
  }

  protected override hint() {
    return [this.keys[0]!];
  }

  protected override firstDrag() {
    // plugIn sets mouseEnabled to false, so this finds the first key that still hangs. At least
    // one must be left, because the index is used unchecked.
    const key = this.keys.findIndex(({ mouseEnabled }) => mouseEnabled !== false);
    return [this.keys[key]!.shaft, this.cages[this.yard.cageOf(key)]!.lock];
  }

  /** After a loss the pupil can look at the right cages of all keys. */
  override ending(isWon: boolean) {
    return { ...super.ending(isWon), canLook: !isWon };
  }

  protected override posing() {
    return [this.witch, ...this.cages.map(({ animal }) => animal)];
  }

  override lastLook(isWon: boolean): number {
    // After a win the scene takes about 2740 ms: 680 to open the cage, 700 to walk to the witch,
    // and up to 1360 until the last animal has stopped jumping. After a loss, the last key is in
    // its lock 580 ms after LESSON, and the remaining time is for looking.
    return isWon ? 3000 : LESSON + 2200;
  }

  protected begin(): void {
    const { field, yard, witch, levelRules } = this;
    const ground = new Drawing();
    ground.rect(-900, CAGE.floor + 8, 3300, 30, { fill: '#16375A' });
    ground.rect(-900, CAGE.floor, 3300, 22, { fill: '#6F8FB4' });
    // The rail leaves the same margin beside the first and the last key. It ends at 2 * 112 + 4 *
    // 206 = 1048, just before the witch at 1066.
    ground.rect(0, KEY.y - 186, 2 * KEY.x + (CAGES - 1) * KEY.pitch, 26, { fill: tokens.color.woodEdge, radius: 13 });
    ground.rect(0, KEY.y - 190, 2 * KEY.x + (CAGES - 1) * KEY.pitch, 22, { fill: tokens.color.wood, radius: 11 });
    ground.mouseEnabled = false;
    field.set({ ...FIELD, mouseThrough: true }).add(ground);
    // Nodes added later are drawn in front. All cages must exist before the next loop, which puts
    // their shackles and locks above every cage.
    for (let cage = 0; cage < CAGES; cage++) this.addCage(cage);
    // Freed animals walk in front of the cages but behind the locks.
    for (const { shackle, lock } of this.cages) field.add(shackle, lock);
    field.add(witch.set({ x: 1066, y: 530, scale: 0.9 }));
    yard.keys.forEach((tag, i) => {
      const hook = new Image();
      const x = KEY.x + i * KEY.pitch;
      hook.set({ skin: 'saveanimal/hook', anchorX: 0.5, x, y: KEY.y - 176, mouseEnabled: false });
      const key = new Metal('key', tag, levelRules.beads !== 'none');
      key.set({ name: `key${i + 1}`, x, y: KEY.y, scale: KEY.scale });
      this.keys.push(key);
      field.add(hook);
    });
    // The keys are added in a second loop, so that each one is in front of all hooks and not just
    // its own.
    this.keys.forEach((key, i) => {
      field.add(key);
      popIn(key, 80 * i);
      key.on('click', this, this.swing, key);
      const drag: Drag = new Drag(key, {
        // This is a function because the choice changes during the round: open cages no longer
        // accept keys.
        onto: () => this.cages.filter((_, cage) => !yard.freed.has(cage)).map(({ box }) => box),
        lift: () => SoundManager.playSound('common/click-2'),
        over: (box) => this.aim(box),
        drop: (box) => this.use(i, drag, box),
      });
    });
    this.add(field);
    timers.frame(this, this.run);
    this.round.on('over', this, this.over);
  }

  private addCage(cage: number): void {
    const { yard, field, levelRules } = this;
    const x = CAGE.x + cage * CAGE.pitch;
    const middle = x + CAGE.width / 2;
    const part = (skin: Picture, props: object = {}) =>
      new Image().set({ skin, x, y: CAGE.floor - 312, mouseEnabled: false, ...props });
    const box = new Box().set({ name: `cage${cage + 1}`, x, y: 0, width: CAGE.width, height: 530, mouseThrough: true });
    // The undefined value replaces the false that part sets by default, so animals can be clicked,
    // unlike the other pictures of the cage.
    const animal = part(`saveanimal/${yard.animals[cage]!}`, {
      name: `img${cage + 1}`,
      anchorX: 0.5,
      anchorY: 1,
      x: middle,
      y: CAGE.floor + 8,
      mouseEnabled: undefined,
    });
    const door = part('saveanimal/cage-door');
    const shackle = part('saveanimal/shackle', { anchorX: 0.5, anchorY: 1, x: middle, y: LOCK.y - 66, scale: 0.9 });
    const lock = new Metal('lock', yard.locks[cage]!, levelRules.beads === 'all');
    lock.set({ name: `val${cage + 1}`, x: middle, y: LOCK.y, scale: LOCK.scale });
    lock.on('click', this, () => shake(lock, 6));
    // The shackle and the lock are only stored here, and begin adds them to the field later. The
    // position in this list is the cage's index in the yard.
    this.cages.push({ box, animal, door, shackle, lock });
    field.add(box, part('saveanimal/cage-back'), animal, door, part('saveanimal/cage-frame'));
    animal.on('click', this, () => this.hop(animal));
  }

  protected layout({ x, y, width, height }: Room): void {
    // The field shrinks to fit but never grows. A room of 1200 by 900 gives a scale of 0.8, so the
    // field is 1200 by 720 with 90 free above and below.
    const scale = Math.min(1, width / FIELD.width, height / FIELD.height);
    this.field.set({ scale, x: x + (width - FIELD.width * scale) / 2, y: y + (height - FIELD.height * scale) / 2 });
  }

  private run(): void {
    // The bar shows the share of time left, so 45 of 90 seconds give 0.5.
    this.task.value = 1 - this.round.clock.used / this.levelRules.limit;
    this.task.stars = this.stars;
  }

  private hop(animal: Image): void {
    // The height is counted from the fixed floor and not from the animal's present position, so
    // quick clicks can't lift it higher and higher.
    const floor = CAGE.floor + 8;
    SoundManager.playSound('common/click');
    animate(animal, to(animal, { y: floor - 24 }, 110, 'quadOut'), to(animal, { y: floor }, 130, 'cubicIn'));
  }

  /** The key swings on its hook. It can already be taken again. */
  private swing(key: Metal): void {
    SoundManager.playSound('common/click-2');
    animate(key, ...[9, -7, 4, 0].map((rotation) => to(key, { rotation }, 90, 'sineInOut')));
  }

  /** Enlarges the lock below the dragged key. */
  private aim(target?: Node): void {
    // Every lock is set on each call, so the one that the key has left shrinks again. Without a
    // target, all have their normal size.
    for (const { box, lock } of this.cages) lock.scale = LOCK.scale * (box === target ? 1.08 : 1);
  }

  private use(i: number, drag: Drag, box?: Node): boolean | void {
    // A drop beside the cages has no box and gives -1. Returning false sends the key back to its
    // hook.
    const at = this.cages.findIndex((one) => one.box === box);
    if (at < 0 || this.round.isOver) return false;
    // This must come before free, which reads the number of open cages to recognise the last one.
    const answer = this.yard.try(i, at);
    playMark(answer === 'right');
    if (answer !== 'right') {
      this.teach(i, at, answer);
      return false;
    }
    drag.enabled = false;
    this.free(this.keys[i]!, this.cages[at]!);
  }

  /** Puts the key into the lock. */
  private plugIn(key: Metal, { lock }: Cage) {
    // This happens at once, even if the movement starts later. The flag also marks the key as used
    // for firstDrag and solve.
    key.mouseEnabled = false;
    return to(key, { x: lock.x, ...FITS }, 220, 'cubicOut');
  }

  private free(key: Metal, cage: Cage): void {
    const { shackle, lock, door, animal } = cage;
    // Read now and not when the animation ends: if the fifth cage is opened while the fourth is
    // still unlocking, the fourth animal would otherwise also count as the last.
    const isLast = this.yard.freed.size === CAGES;
    cage.lesson?.destroy();
    animal.mouseEnabled = lock.mouseEnabled = false;
    const fall = (node: Node) => to(node, { y: node.y + 130, alpha: 0 }, 320, 'cubicIn');
    animate(
      key,
      this.plugIn(key, cage),
      call(() => SoundManager.playSound('saveanimal/unlock')),
      to(shackle, { y: shackle.y - 34, rotation: 16 }, 140, 'backOut'),
      together(
        to(key, { alpha: 0 }, 200),
        fall(lock),
        fall(shackle),
        to(door, { scaleX: 0.1, alpha: 0 }, 320, 'cubicOut'),
      ),
      call(() => (isLast ? this.tuckIn(animal) : this.tiptoe(animal))),
    );
    // The round ends as soon as the last key fits, while the cage is still opening.
    if (isLast) this.round.end(true);
  }

  /** The animal tiptoes away to the left. */
  private tiptoe(animal: Image): void {
    const { field } = this;
    const floor = animal.y;
    const step = inTurn(
      to(animal, { y: floor - 22, rotation: 5 }, 130, 'quadOut'),
      to(animal, { y: floor, rotation: -3 }, 130, 'cubicIn'),
    );
    // The first shackle marks where the cages end and the locks begin. Shackles that have fallen
    // are only transparent and remain children, so it can still be found after its own cage is
    // open.
    field.insert(animal, field.children.indexOf(this.cages[0]!.shackle));
    SoundManager.playSound('saveanimal/tiptoe');
    // A step takes 260 ms, so 8 whole steps fit into 2200 ms and the animal ends on the floor. It
    // fades during the last 500 ms.
    animate(
      animal,
      together(
        to(animal, { x: animal.x - 900 }, TIPTOE),
        repeat(step, { times: Math.floor(TIPTOE / 260) }),
        inTurn(wait(TIPTOE - 500), to(animal, { alpha: 0 }, 500)),
      ),
    );
  }

  /** The last animal tucks the witch in. The others come back to see it. */
  private tuckIn(animal: Image): void {
    const { field, witch } = this;
    // Moves the animal to the front, so that it isn't hidden by the witch or the keys.
    field.add(animal);
    SoundManager.playSound('saveanimal/tiptoe');
    animate(
      animal,
      to(animal, { x: 960, y: 880 }, 700, 'sineInOut'),
      call(() => {
        witch.tuckIn();
        const others = this.cages.map((cage) => cage.animal).filter((other) => other !== animal);
        others.forEach((other, i) => this.comeBack(other, i));
      }),
      wait(350),
      repeat(inTurn(to(animal, { y: 846 }, 130, 'quadOut'), to(animal, { y: 880 }, 130, 'cubicIn')), {
        times: 3,
      }),
    );
  }

  /** The animal looks on from beside the witch, the first one nearest to her. */
  private comeBack(animal: Image, i: number): void {
    const floor = 880;
    this.field.add(animal);
    // An animal freed shortly before may still be tiptoeing, and its old movement and fading would
    // work against the new ones.
    stopTweens(animal);
    animal.set({ x: 560 - i * 160, y: floor, rotation: 0 });
    const jump = inTurn(to(animal, { y: floor - 34 }, 130, 'quadOut'), to(animal, { y: floor }, 130, 'cubicIn'));
    animate(
      animal,
      wait(i * 60),
      together(to(animal, { x: 780 - i * 180, alpha: 1 }, 400, 'sineOut'), jump),
      repeat(jump, { times: 3 }),
    );
  }

  /** Shows the sum above the lock. If only the colour is wrong, both colours blink. */
  private teach(i: number, at: number, answer: 'sum' | 'color'): void {
    const { yard, field, witch } = this;
    const cage = this.cages[at]!;
    // The lesson shows what the two numbers really make, not the target: lock 4 and key 3 give "4
    // + 3 = 7".
    const [lock, key] = [yard.locks[at]!.number, yard.keys[i]!.number];
    cage.lesson?.destroy();
    const lesson = new Lesson(answer === 'sum' ? `${lock} + ${key} = ${lock + key}` : '颜色不一样');
    cage.lesson = lesson.set({ x: cage.lock.x, y: 200 });
    field.add(lesson);
    popIn(lesson);
    timers.once(LESSON, lesson, () => lesson.destroy());
    shake(cage.lock);
    shake(cage.shackle);
    SoundManager.playSound('saveanimal/rattle');
    // Four blinks of 360 ms take 1440 ms, so they end just before the lesson goes.
    if (answer === 'color')
      for (const node of [cage.lock, this.keys[i]!])
        animate(node, repeat(inTurn(to(node, { alpha: 0.25 }, 180), to(node, { alpha: 1 }, 180)), { times: 4 }));
    // Losing the last heart ends the round, and over then wakes the witch. She may only turn in
    // her sleep if the round goes on.
    this.round.loseHeart();
    if (!this.round.isOver) witch.turn();
  }

  private over(isWon: boolean): void {
    timers.clear(this, this.run);
    // After a win, free has already started the closing scene.
    if (isWon) return;
    this.field.mouseEnabled = false;
    this.witch.wake();
    timers.once(LESSON, this, this.solve);
  }

  /** Moves each key to its right lock. */
  private solve(): void {
    this.keys.forEach((key, i) => {
      const cage = this.cages[this.yard.cageOf(i)]!;
      // Keys already used are skipped. The yard isn't told about these moves, so the counts stay
      // as the pupil left them.
      if (key.mouseEnabled !== false) animate(key, wait(i * 90), this.plugIn(key, cage));
    });
  }
}
