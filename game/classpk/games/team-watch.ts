import { Box, Image, stage, timers } from '../../../engine';
import type { ContestStep, RoundPlan } from '../../../protocol/contest/events';
import { ranked } from '../../../protocol/contest/order';
import type { Question } from '../../../protocol/records';
import { SoundManager } from '../../kit/SoundManager';
import { $_RANK, $_USER, StudentRankList } from '../../play/contest/records';
import { contest } from '../../play/contest/session';
import { playMark, Tile } from '../../ui';
import { ClassGame, TOP } from '../game';
import { Keys } from '../typed';
import { Balloon } from './balloon';
import { Column } from './column';

const SCENE = { width: 1120, height: 900 };
/** x in the background picture, which is 2400 px wide, that is shown behind the scene's middle. */
const FOCUS = 820;
const GROUND = 866;
/** `most`: greatest height of a balloon in px. `half`: right answers of each player that lift it half as high. */
const SKY = { most: 400, half: 8 };
/** Milliseconds for each number of a column. */
const ITEM = 3000;
const PAUSE = { right: 600, wrong: 1700 };

/** Columns of numbers pass by. Each right answer lifts the balloon of the child's team. */
export class TeamWatch extends ClassGame {
  /** How many times a column can be seen again. */
  private readonly canShowAgainTime = 1;
  private doAgainTime = 0;
  private readonly land = new Image();
  private readonly scene = new Box();
  private readonly balloons = [new Balloon(1, GROUND), new Balloon(2, GROUND)] as const;
  private readonly column = new Column({ from: 1330, near: 610, far: 510, to: -240 });
  private readonly againBtn = new Tile({ name: 'againBtn', words: '再看一次', icon: 'eye', width: 330 });
  private readonly keys = new Keys();
  private slot = -1;
  private range: readonly [first: number, end: number] = [0, 0];
  private moreSky = 0;
  private isFinished = false;

  constructor(plan: RoundPlan) {
    super(plan);
    const { land, scene, balloons, column, againBtn, keys } = this;
    land.set({ skin: 'bg/balloons', mouseEnabled: false });
    balloons[0].x = 190;
    balloons[1].x = SCENE.width - 190;
    againBtn.set({ anchorX: 0.5, x: SCENE.width / 2, y: 330, visible: false });
    againBtn.on('click', this, this.lookAgain);
    scene.set({ name: 'scene', ...SCENE, mouseThrough: true }).add(...balloons, column, againBtn);
    keys.on('answer', this, this.confirm);
    this.add(land, scene, keys);
    contest.on('rank', this, this.updateBalloons);
    this.on('resize', this, this.lay);
    this.lay();
  }

  private lay(): void {
    const { width, height } = stage;
    const { covered } = this;
    const left = $_RANK.viewPoint === 'teacher' ? width - covered : this.keys.lay();
    const size = Math.min(1, (left - 20) / SCENE.width, (height - TOP) / SCENE.height);
    this.land.x = Math.max(width - this.land.width, Math.min(0, covered + left / 2 - FOCUS));
    this.scene.set({ scale: size, x: covered + (left - SCENE.width * size) / 2, y: height - SCENE.height * size });
    // Narrow screens show more sky.
    this.moreSky = (height - TOP) / size - SCENE.height;
    this.column.y = -this.moreSky / 2;
    this.againBtn.y = 330 - this.moreSky / 2;
    this.updateBalloons();
  }

  override get keyboardNode(): Box {
    return this.keys.keyboardNode;
  }

  get question(): Question | undefined {
    return this.questions[this.slot];
  }

  open(first: number, end: number): void {
    this.range = [first, end];
    // A teacher's page shows only the balloons.
    if ($_RANK.viewPoint !== 'teacher') this.ask();
  }

  close(): void {
    this.keys.handIn();
    timers.clear(this, this.ask);
    this.slot = -1;
    this.keys.visible = this.againBtn.visible = false;
    this.column.hide();
  }

  private ask(): void {
    this.slot = this.next(...this.range);
    const { question, keys } = this;
    if (!question) {
      this.close();
      return void this.emit('done');
    }
    keys.visible = true;
    keys.ask(question);
    this.doAgainTime = 0;
    this.column.show(question);
    this.pass();
    this.asks();
  }

  private pass(): void {
    this.againBtn.visible = false;
    this.column.pass(ITEM * this.question!.q.split(',').length, () => (this.againBtn.visible = this.canDoAgain));
  }

  get canDoAgain(): boolean {
    return this.doAgainTime < this.canShowAgainTime;
  }

  private lookAgain(): void {
    this.doAgainTime++;
    this.pass();
  }

  private confirm(ua: string): void {
    const { question } = this;
    // Ignores a second tap on OK, because it would delay the next column.
    if (!question || this.marks.has(this.slot)) return;
    const isRight = this.confirmResult(this.slot, ua);
    playMark(isRight);
    this.keys.markAnswer(isRight);
    this.againBtn.visible = false;
    this.column.reveal(question.a, isRight);
    const own = this.balloons.find(({ group }) => group === $_USER.group);
    if (isRight) own?.burn();
    else own?.cough();
    SoundManager.playSound(isRight ? 'classpk/burner' : 'classpk/cough');
    timers.once(isRight ? PAUSE.right : PAUSE.wrong, this, this.ask);
  }

  // ---- the balloons

  /** Updates the balloons. The higher one belongs to the team that leads. */
  private updateBalloons(): void {
    const groups = this.balloons.map(({ group }) => ranked(StudentRankList.filter((row) => row.group === group)));
    const size = Math.max(1, ...groups.map(({ length }) => length));
    this.balloons.forEach((balloon, i) => {
      const points = groups[i]!.reduce((sum, { score }) => sum + score, 0);
      const right = groups[i]!.reduce((sum, row) => sum + row.right, 0) / size;
      balloon.rise(Math.round(((SKY.most + this.moreSky / 2) * right) / (right + SKY.half)), points, groups[i]!);
    });
  }

  override timeUp(): void {
    this.close();
    this.finish();
  }

  override tell({ slot }: ContestStep): void {
    if (slot >= this.questions.length) this.finish();
  }

  /** Lets paper flowers fall from the higher balloon, or from both in a draw. */
  private finish(): void {
    if (this.isFinished) return;
    this.isFinished = true;
    const [left, right] = this.balloons;
    const [one, two] = this.balloons.map(({ aim }) => aim) as [number, number];
    if (one >= two) left.strew();
    if (two >= one) right.strew();
    SoundManager.playSound('classpk/flowers');
  }
}
