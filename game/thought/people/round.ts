import {
  animate,
  Box,
  call,
  Drawing,
  Image,
  inTurn,
  stage,
  timers,
  to,
  together,
  tween,
  wait,
  type Node,
} from '../../../engine';
import { tokens } from '../../../art/tokens';
import { FONT_TYPE } from '../../kit/records';
import { SoundManager } from '../../kit/SoundManager';
import { RoundView, type Room } from '../../play/thinking/round';
import { Option, playMark, shake, showFirstMove, Text } from '../../ui';
import { isNight, levels } from './levels';
import { deal, ROOM } from './rules';
import { House, Sprite } from './scene';

const FIELD = { width: 1400, height: 900 };
const HOUSE = { x: 210, y: 6 };
const DOOR = { x: 700, y: 872 };
const FEET = 892;
/** Distance from the screen's edge to the place where sprites appear, behind the bushes. */
const SIDE = 190;
/** Milliseconds for which the roof is raised at first. */
const LOOK = 1500;
const WALK = 1000;
/** Distance between sprites that walk together, in milliseconds. */
const GAP = 135;
const JUMP = 650;
/** Where sprites from the chimney land. */
const LANDING = 1300;
const COUNT = 2500;
/** Milliseconds until a new pupil who doesn't answer gets help. */
const HELP = 4000;
const PANEL = { height: 294, label: 84 };

/** The last round's answer. The next round has another one. */
let last: number | undefined;

/** Sprites go into the mushroom house and come out again. The pupil says how many are inside. */
export class HouseRound extends RoundView {
  private readonly levelRules = levels[this.level - 1]!;
  readonly evening = deal(this.levelRules, last);
  private readonly field = new Box();
  private readonly house = new House();
  private readonly panel = new Box();
  private readonly options = Array.from({ length: ROOM + 1 }, (_, i) => new Option({ name: `answer${i}`, words: i }));
  private readonly walkers = new Box();
  private readonly label = new Text();
  private readonly sheet = new Drawing();
  private said?: number;

  protected rules() {
    return {};
  }

  protected override topBar() {
    return { ...super.topBar(), isNight: isNight(this.level) };
  }

  /** The server stores no question counts for this game. */
  protected counts() {
    return {};
  }

  protected override missing() {
    return { text: '只差【-x1-】只', values: [Math.abs(this.evening.answer - (this.said ?? 0))] };
  }

  override lastLook(isWon: boolean): number {
    return isWon ? 2600 : COUNT + 700;
  }

  protected begin(): void {
    const { field, house, evening, panel, walkers } = this;
    last = evening.answer;
    field.set({ ...FIELD, mouseThrough: true }).add(house.set(HOUSE), walkers);
    house.on('click', this, this.knock, house);
    for (const x of [-SIDE, FIELD.width + SIDE]) {
      const bush = new Image();
      bush.set({ skin: 'people/bush', anchorX: 0.5, anchorY: 1, x, y: FEET + 14 }).on('click', this, this.knock, bush);
      field.add(bush);
    }
    this.makePanel();
    this.add(field, panel);
    house.fill(evening.home);
    animate(
      field,
      wait(500),
      call(() => house.open()),
      wait(LOOK + 260),
      call(() => house.close()),
      wait(500),
      call(() => this.walk()),
    );
  }

  /** Reacts to taps before the question, which have no effect. */
  private knock(node: Node): void {
    shake(node, 5);
    SoundManager.playSound('common/click-2');
  }

  /** Creates the question in front of the house, and the ten answers. */
  private makePanel(): void {
    const { panel, options, label, sheet } = this;
    label.set({
      name: 'qLabelBg',
      words: '房子里有几只小精灵？',
      font: 'title',
      size: 54,
      align: 'center',
      valign: 'middle',
    });
    // A tap on the question repeats it aloud.
    label.on('click', this, this.speak);
    const box = new Box().set({ name: 'quesBox', mouseThrough: true });
    options.forEach((option, i) => box.add(option.on('click', this, this.choose, i)));
    panel
      .set({ name: 'question', height: PANEL.height, visible: false })
      .add(sheet.set({ name: 'quesBg' }), label, box);
  }

  protected layout({ x, width, height }: Room): void {
    const { field, panel, options, label, sheet } = this;
    const scale = Math.min(1, width / FIELD.width, height / FIELD.height);
    field.set({ scale, x: x + (width - FIELD.width * scale) / 2, y: stage.height - 30 - FIELD.height * scale });
    const wide = Math.min(1700, stage.width - 64);
    const { label: top } = PANEL;
    const pen = { radius: 48 };
    const half = Math.min(460, wide / 2 - 100);
    sheet.clear();
    sheet.rect(wide / 2 - half, 0, 2 * half, 160, { ...pen, fill: tokens.color.white });
    sheet.rect(0, top + 12, wide, PANEL.height - top - 12, { ...pen, fill: tokens.color.paperEdge });
    sheet.rect(0, top, wide, PANEL.height - top - 12, { ...pen, fill: tokens.color.paper });
    label.set({ x: wide / 2 - half + 30, width: 2 * half - 60, height: top });
    const pitch = (wide - 32) / options.length;
    options.forEach((option, i) => option.set({ x: 24 + i * pitch, y: top + 24, width: pitch - 16, height: 150 }));
    panel.set({ width: wide, x: (stage.width - wide) / 2, y: stage.height - PANEL.height - 20 });
  }

  /** Schedules all moves one after another, and then the question. */
  private walk(): void {
    const { moves } = this.evening;
    const { every } = this.levelRules;
    moves.forEach(({ come, leave }, i) => {
      for (let k = 0; k < come; k++) this.come(i * every + k * GAP);
      for (let k = 0; k < leave; k++) this.go(i * every + WALK + k * GAP, come > 0);
    });
    timers.once((moves.length - 1) * every + 2 * WALK + 2 * GAP, this, this.ask);
  }

  private come(at: number): void {
    const sprite = new Sprite('walk').set({ x: -SIDE, y: FEET });
    this.walkers.add(sprite);
    animate(
      sprite,
      wait(at),
      together(to(sprite, { x: DOOR.x }, WALK), sprite.steps(WALK)),
      call(() => SoundManager.playSound('people/in')),
      to(sprite, { y: DOOR.y, scale: 0.8, alpha: 0 }, 130),
      call(() => sprite.destroy()),
    );
  }

  private go(at: number, byChimney: boolean): void {
    const { house, walkers } = this;
    const sprite = new Sprite('walk');
    const { x, y } = house.chimney;
    sprite.set(byChimney ? { x: HOUSE.x + x, y: HOUSE.y + y, scale: 0.4 } : { ...DOOR, scale: 0.8 });
    sprite.alpha = 0;
    walkers.add(sprite);
    const away = FIELD.width + SIDE;
    const walk = (ms: number) => together(to(sprite, { x: away }, ms), sprite.steps(ms));
    const out = call(() => SoundManager.playSound('people/out'));
    const ways = byChimney
      ? [
          out,
          together(
            to(sprite, { alpha: 1, scale: 1 }, 160),
            to(sprite, { x: LANDING }, JUMP),
            inTurn(
              to(sprite, { y: HOUSE.y + y - 70 }, JUMP * 0.3, 'quadOut'),
              to(sprite, { y: FEET }, JUMP * 0.7, 'cubicIn'),
            ),
          ),
          walk(WALK - JUMP),
        ]
      : [out, to(sprite, { y: FEET, scale: 1, alpha: 1 }, 130), walk(WALK)];
    animate(
      sprite,
      wait(at),
      ...ways,
      call(() => sprite.destroy()),
    );
  }

  private ask(): void {
    const { panel } = this;
    const { y } = panel;
    panel.set({ visible: true, y: stage.height });
    tween(panel, { y }, 420, 'backOut');
    this.speak();
    if (this.start.records.isNew) timers.once(HELP, this, this.help);
  }

  private speak(): void {
    SoundManager.playSound(`people/ask-${FONT_TYPE}`);
  }

  private help(): void {
    showFirstMove(this.options[this.evening.answer]!);
  }

  private choose(i: number): void {
    const { round, options, evening, field, house, panel } = this;
    if (round.isOver) return;
    const isRight = i === evening.answer;
    this.said = i;
    timers.clear(this, this.help);
    playMark(isRight);
    options.forEach((option, j) => (option.state = j !== i ? 'faded' : isRight ? 'right' : 'wrong'));
    if (isRight) {
      animate(
        panel,
        wait(450),
        to(panel, { y: stage.height + 20 }, 220, 'cubicIn'),
        call(() => {
          panel.visible = false;
          house.greet(i);
        }),
      );
    } else {
      const all = house.fill(evening.answer);
      house.open();
      animate(
        field,
        wait(400),
        call(() => house.count(all, COUNT - 900)),
        wait(COUNT - 800),
        call(() => (options[evening.answer]!.state = 'right')),
      );
    }
    round.end(isRight);
  }
}
