import { animate, call, inTurn, to, together, wait, type Step, type Tween } from '../../engine';
import { tokens } from '../../art/tokens';
import { scaled } from '../../protocol/rounding';
import { BeadBoard, type BoardBead, type Reading } from './bead-board';
import { BeadHand } from './bead-hand';
import { planFingerings, type FingeringAction, type FingeringStep, type Hand } from './fingering';
import { playBead } from './sounds';
import { vabacus } from './vabacus';
import { workOf, type Move, type Work } from './work';

const { board } = tokens.abacus;
const BACK = 200;
/** Milliseconds to reach the beads, to move them, and to pause afterwards. The pupil chooses the speed. */
const paces = {
  extremely_slow: [1000, 900, 1300],
  slow: [640, 560, 700],
  middle: [380, 340, 380],
  fast: [190, 190, 170],
} as const;

type Tips = { indexY: number; thumbY: number };

/** One movement of a hand. */
interface Stroke {
  beads: { bead: BoardBead; isSet: boolean }[];
  from: Tips;
  to: Tips;
}

/**
 * Works examples bead by bead, as the settings say. It runs by itself, or plays single steps on request. Emits 'step'
 * when a step begins or is taken back, and 'complete' at the end.
 */
export class DragAbacus extends BeadBoard {
  work?: Work;
  steps: readonly FingeringStep[] = [];
  /** Number of steps that have been played. */
  stepIndex = 0;
  isExampling = false;
  isPaused = false;
  isExampleComplete = false;
  private qtext = '';
  /** Number of steps that will be played without another request. */
  private ahead = 0;
  private motion?: Tween;
  private readonly hands: Record<Hand, BeadHand> = { left: new BeadHand('left'), right: new BeadHand('right') };

  constructor(count: 9 | 11 = 9) {
    super(count);
    const { left, right } = this.hands;
    this.add(left.set({ alpha: 0 }), right.set({ alpha: 0 }));
  }

  /** The step that is being played, or the last one that was played. */
  get step(): FingeringStep | undefined {
    return this.steps[this.motion ? this.stepIndex : this.stepIndex - 1];
  }

  /** The move to which the step belongs. */
  get move(): Move | undefined {
    const { work, step } = this;
    return work && step && work.moves[step.t];
  }

  /** Where the numbers are on the rods. In a division the quotient grows at the left, while the dividend is used up. */
  override get reading(): Reading {
    const { work } = this;
    if (!work) return super.reading;
    const moves = work.moves.slice(0, (this.step?.t ?? -1) + 1);
    const { quotient, unit: left = 0 } = moves.findLast((move) => move.quotient !== undefined) ?? {};
    const { unit } = work.moves[0]!;
    if (quotient === undefined) return { unit };
    // At the end the quotient has all its places, even empty ones.
    return { unit, quotient: { unit: left, from: this.isExampleComplete ? left - scaled(work.answer)[1] : quotient } };
  }

  get isMoving(): boolean {
    return this.motion !== undefined;
  }

  /** Whether the example runs by itself, without a request for each step. */
  get isRunning(): boolean {
    return this.isExampling && !this.isPaused && this.ahead === Infinity;
  }

  /**
   * Works a question on an empty board. If the rods can't show it, throws an error whose message is shown to the pupil.
   */
  playExample(question: string, isStepwise = false): void {
    const { multiply, fingering } = vabacus;
    const work = workOf(question, this.count, multiply);
    const steps = planFingerings(
      work.moves.map(({ value }) => value),
      fingering,
      this.count,
    );
    this.stopExample();
    this.clear();
    this.work = work;
    this.steps = steps;
    this.qtext = question;
    this.isExampling = true;
    this.ahead = isStepwise ? 0 : Infinity;
    this.showDigits();
    this.emit('step');
    if (!isStepwise) this.playStep();
  }

  /** Empties the board and forgets the example. */
  override clear(): void {
    this.work = undefined;
    this.isExampleComplete = false;
    super.clear();
  }

  pauseExample(): void {
    this.isPaused = true;
    this.motion?.pause();
  }

  /** Lets the example run by itself, also after single steps. One that was stopped starts again. */
  resumeExample(): void {
    if (this.isExampleComplete) return;
    this.isPaused = false;
    if (!this.isExampling) {
      if (this.qtext) this.playExample(this.qtext);
      return;
    }
    this.ahead = Infinity;
    if (this.motion) this.motion.resume();
    else this.goOn();
  }

  stopExample(): void {
    this.motion?.stop();
    this.motion = undefined;
    this.isExampling = this.isPaused = this.locked = false;
    this.stepIndex = this.ahead = 0;
    for (const hand of Object.values(this.hands)) hand.alpha = 0;
  }

  /** Plays one step, or takes one back. */
  stepFingerings(way: 'next' | 'back'): void {
    const { steps } = this;
    if (!steps.length) return;
    this.isPaused = false;
    this.isExampling = true;
    if (way === 'next') {
      this.ahead = 1;
      // A step that was paused in the middle is finished first.
      this.motion?.finish();
      this.ahead = 1;
      if (this.stepIndex < steps.length) this.goOn();
      return;
    }
    if (this.motion) this.endStep();
    else this.stepIndex = Math.max(0, this.stepIndex - 1);
    this.isExampleComplete = false;
    this.ahead = 0;
    this.setBg(steps[this.stepIndex]!.r, BACK);
    this.emit('step');
  }

  /** Restores the board after the pupil has moved beads. The last step is shown once more before the next one. */
  resetThis(): void {
    this.setBg(this.steps[Math.max(0, this.stepIndex - 1)]?.r ?? []);
    if (!this.stepIndex) return;
    this.stepIndex--;
    this.ahead++;
  }

  private goOn(): void {
    if (this.userAbacusStatus) this.resetThis();
    this.playStep();
  }

  private playStep(): void {
    const step = this.steps[this.stepIndex];
    if (!step) return this.complete();
    this.locked = true;
    const [, , rest] = paces[vabacus.speed];
    const used = new Set(step.a.map(({ h }) => h.split('-')[0]));
    const idle = Object.values(this.hands).filter(({ side, alpha }) => alpha && !used.has(side));
    this.motion = animate(
      this,
      together(
        ...idle.map((hand) => to(hand, { alpha: 0 }, 150)),
        inTurn(...this.moments(step).map((actions) => together(...actions.map((action) => this.playAction(action))))),
      ),
      wait(rest),
      call(() => this.endStep(true)),
    );
    this.emit('step');
  }

  /** Groups neighbouring actions that are played together, one by each hand. */
  private moments({ a }: FingeringStep): FingeringAction[][] {
    const moments: FingeringAction[][] = [];
    for (const action of a) {
      if (action.h === '0') continue;
      const last = moments.at(-1);
      if (last?.length === 1 && last[0]!.o === action.o && last[0]!.h[0] !== action.h[0]) last.push(action);
      else moments.push([action]);
    }
    return moments;
  }

  private endStep(isPlayed = false): void {
    const { motion } = this;
    this.motion = undefined;
    this.locked = false;
    if (!isPlayed) {
      motion?.stop();
      for (const hand of Object.values(this.hands)) hand.alpha = 0;
      return;
    }
    this.stepIndex++;
    this.ahead--;
    if (this.stepIndex === this.steps.length) this.complete();
    else if (this.ahead > 0) this.playStep();
    else this.emit('step');
  }

  private complete(): void {
    this.isExampleComplete = true;
    this.isExampling = false;
    this.ahead = 0;
    this.showDigits();
    for (const hand of Object.values(this.hands)) animate(hand, to(hand, { alpha: 0 }, 250));
    this.emit('complete');
  }

  /** Moves a hand to the beads, then the beads, and updates the digit of the rod. */
  private playAction(action: FingeringAction): Step {
    const [reach, move] = paces[vabacus.speed];
    const hand = this.hands[action.h.startsWith('left') ? 'left' : 'right'];
    const x = this.rodX(action.rod);
    const places = { indexX: x, thumbX: x };
    return inTurn(
      call(() => {
        // The hand comes from below, not from where it was last visible.
        if (!hand.alpha) hand.set({ ...places, indexY: board.height - 90, thumbY: board.height + 50 });
      }),
      ...this.strokes(action).flatMap(({ beads, from, to: end }) => [
        together(to(hand, { ...places, ...from }, reach, 'sineInOut'), to(hand, { alpha: 1 }, Math.min(150, reach))),
        call(() => {
          for (const { bead } of beads) this.selectedBead(bead);
          playBead();
        }),
        together(to(hand, { ...end }, move), ...beads.map(({ bead, isSet }) => this.slide([bead], isSet, move))),
        call(() => this.endAction(beads)),
      ]),
    );
  }

  private endAction(beads: Stroke['beads']): void {
    for (const { bead, isSet } of beads) {
      bead.isSet = isSet;
      this.canceledBead(bead);
    }
    this.showDigits();
  }

  private strokes({ rod, upper, lower, h }: FingeringAction): Stroke[] {
    const { beads } = this.rods[rod]!;
    const set = beads.slice(0, 4).filter(({ val }) => val).length;
    const isUp = lower > 0;
    const moved = beads.slice(isUp ? set : set + lower, isUp ? set + lower : set);
    // A bead is touched on the side that it moves away from.
    const touched = isUp ? moved.at(-1) : moved[0];
    const middle = board.rodTop + board.bead[1] / 2;
    const way = (bead: BoardBead, isSet: boolean, off: number): [number, number] =>
      [isSet ? bead.initY : bead.beamY, isSet ? bead.beamY : bead.initY].map((y) => y + middle + off) as [
        number,
        number,
      ];
    const upperWay = upper ? way(beads[4]!, upper > 0, upper > 0 ? -8 : 8) : undefined;
    const lowerWay = touched ? way(touched, isUp, isUp ? 8 : -8) : undefined;
    const upperBead = { bead: beads[4]!, isSet: upper > 0 };
    const lowerBeads = moved.map((bead) => ({ bead, isSet: isUp }));
    /** The finger that isn't needed moves along. */
    const byIndex = ([from, end]: [number, number]) => ({
      from: { indexY: from, thumbY: from + 150 },
      to: { indexY: end, thumbY: end + 150 },
    });

    if (h.endsWith('both')) {
      const [[upFrom, upTo], [from, end]] = [upperWay!, lowerWay!];
      return [
        {
          beads: [upperBead, ...lowerBeads],
          from: { indexY: upFrom, thumbY: from },
          to: { indexY: upTo, thumbY: end },
        },
      ];
    }
    if (h.endsWith('index'))
      return [
        ...(upperWay ? [{ beads: [upperBead], ...byIndex(upperWay) }] : []),
        ...(lowerWay ? [{ beads: lowerBeads, ...byIndex(lowerWay) }] : []),
      ];
    const [from, end] = lowerWay!;
    return [{ beads: lowerBeads, from: { indexY: from - 130, thumbY: from }, to: { indexY: end - 130, thumbY: end } }];
  }
}

/** The mental abacus. Its beads are visible only while they move. */
export class AbacusMental extends DragAbacus {
  override setStyle(): void {
    super.setStyle();
    for (const { beads } of this.rods) for (const bead of beads) bead.alpha = 0;
  }

  override selectedBead(bead: BoardBead): void {
    super.selectedBead(bead);
    bead.alpha = 1;
  }

  override canceledBead(bead: BoardBead): void {
    super.canceledBead(bead);
    animate(bead, to(bead, { alpha: 0 }, 250));
  }

  /** Hides the digits, because the pupil has to imagine the number. */
  protected override showDigits(): void {
    for (const { digit } of this.rods) digit.visible = false;
    this.points.visible = false;
  }
}
