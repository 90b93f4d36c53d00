import { Box, Image, stopTweens, timers, tween } from '../../../engine';
import { teamOf } from '../../../art/games/contest';
import type { StudentRankRow } from '../../../protocol/contest/events';
import { isCalm } from '../../ui';
import { Avatar } from '../../play/contest/player';

const WIDTH = 230;
const BODY = 150;
const HEAD = 112;
const HEIGHT = BODY + 70;
const strides = ['run-1', 'run-2', 'run-3', 'run-2'] as const;
type Pose = (typeof strides)[number] | 'take' | 'cheer';

/** A child on the track. Its position is that of its feet. */
export class Runner extends Box {
  private readonly body = new Image();
  private readonly head = new Avatar(HEAD);
  private readonly dust = new Image();
  /** Body and head. They bob while the position stays the same. */
  private readonly figure = new Box();
  private readonly arrow = new Image();
  private frame = 0;
  readonly id: number;

  constructor(
    row: Pick<StudentRankRow, 'id' | 'avatar' | 'robot'>,
    private readonly group: number,
  ) {
    super();
    this.id = row.id;
    const { body, head, dust, figure } = this;
    head.show(row);
    body.set({ y: 70, width: WIDTH, height: BODY });
    dust.set({ skin: 'relay/dust', x: -50, y: HEIGHT - 52, visible: false });
    figure.set({ width: WIDTH, height: HEIGHT, anchorX: 0.5, anchorY: 1, x: WIDTH / 2, y: HEIGHT });
    figure.add(body, head);
    this.arrow.set({
      name: 'arrow',
      skin: 'relay/arrow',
      anchorX: 0.5,
      anchorY: 1,
      // The arrow is beside the head, because a neighbour may run above it.
      rotation: -90,
      x: (WIDTH - HEAD) / 2 + 6,
      y: HEAD / 2,
      visible: false,
    });
    this.add(dust, figure, this.arrow);
    this.set({ name: `runner${row.id}`, width: WIDTH, height: HEIGHT, anchorX: 0.5, anchorY: 1, mouseEnabled: false });
    this.pose('take');
  }

  /** Shows an arrow behind the head. */
  set isMeant(isMeant: boolean) {
    this.arrow.visible = isMeant;
  }

  pose(pose: Pose): void {
    timers.clear(this, this.stride);
    this.body.skin = `relay/${pose}-${teamOf(this.group)}`;
    this.head.set({ x: (WIDTH - HEAD) / 2 + (pose.startsWith('run') ? 14 : 0), y: 0 });
    this.dust.visible = false;
    this.figure.y = HEIGHT;
  }

  /** Runs on the spot, or with `isAhead` with faster strides and dust behind. */
  run(isAhead: boolean): void {
    this.pose('run-1');
    this.dust.visible = isAhead;
    if (!isCalm()) timers.loop(isAhead ? 95 : 230, this, this.stride);
  }

  private stride(): void {
    this.frame = (this.frame + 1) % strides.length;
    this.body.skin = `relay/${strides[this.frame]!}-${teamOf(this.group)}`;
    this.figure.y = HEIGHT - (this.frame % 2 ? 8 : 0);
  }

  /** Nearly falls after a wrong answer, and gets up again. */
  stumble(): void {
    if (isCalm()) return;
    stopTweens(this.figure);
    tween(this.figure, { rotation: 24 }, 160, 'cubicOut', () => tween(this.figure, { rotation: 0 }, 420, 'backOut'));
  }
}
