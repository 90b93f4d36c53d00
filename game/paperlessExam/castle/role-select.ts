import { Box, Drawing, timers, View, type Node } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { pointKind } from '../../../protocol/contest/castle';
import { showFirstMove, Text } from '../../ui';
import { AppTip } from '../../play/contest/app-tip';
import { serverClock } from '../../play/contest/clock';
import { $_gameInfo, $_RANK, $_USER, StudentRankList } from '../../play/contest/records';
import { wsManager } from '../../play/contest/socket';
import { RoleChooseBox, type RoleOffer } from './role-choose';
import type { Spots } from './spots';

const { color } = tokens;
const REFRESH = 200;
const DEFAULT_WAIT = 30;
/** Milliseconds until a choice that the server hasn't confirmed is sent again. */
const AGAIN = 1500;
/** Places where a hand can show what to do. They are on the wall, which is visible on every screen. */
const SHOWN = [3, 2, 4, 1];

/**
 * Lets players choose a place and a role on the map. Emits 'look' (pointId) when another place was touched, so that the
 * map shows it.
 */
export class RoleSelect extends View {
  private readonly roleSelectTimeBox = new Box();
  private readonly val = new Text();
  readonly roleChooseBox = new RoleChooseBox();
  private currentPoint = 0;
  private wanted?: { pointId: number; roleId: number };
  private hand?: Node;
  private shown = 0;
  private readonly watches = $_RANK.viewPoint === 'teacher';

  /** `availableRolesMap`: the roles for places on the wall (`s1`) and in the field (`s2`). */
  constructor(
    private readonly spots: Spots,
    private readonly availableRolesMap: Readonly<Record<'s1' | 's2', readonly RoleOffer[]>>,
  ) {
    super();
    const { roleSelectTimeBox, val } = this;
    const ground = new Drawing();
    ground
      .rect(0, 8, 560, 112, { fill: color.woodEdge, radius: 40 })
      .rect(0, 0, 560, 108, { fill: color.wood, radius: 40 });
    ground.rect(14, 12, 532, 82, { fill: '#FFF6E4', radius: 30 });
    const text = new Text();
    text.set({ name: 'text', words: '选择角色', font: 'title', size: 60, x: 40, y: 12, width: 360, height: 82 });
    text.valign = 'middle';
    val.set({ name: 'val', font: 'title', size: 72, color: color.wrong, x: 410, y: 12, width: 110, height: 82 });
    val.set({ align: 'center', valign: 'middle' });
    roleSelectTimeBox.add(ground, text, val);
    roleSelectTimeBox.set({
      name: 'roleSelectTimeBox',
      width: 560,
      height: 120,
      centerX: 0,
      y: 26,
      mouseEnabled: false,
    });
    this.add(roleSelectTimeBox, this.roleChooseBox);
    this.set({ name: 'roleSelect', left: 0, right: 0, top: 0, bottom: 0, mouseThrough: true });
    // Teachers only watch.
    if (!this.watches) spots.on('choose', this, this.onRoleBoxClick);
    this.roleChooseBox.on('choose', this, this.choose);
    this.startRoleSelectTimer();
  }

  private get own() {
    return $_gameInfo.gameUsers?.find(({ userId }) => userId === $_USER.id);
  }

  private isTaken = (id: number): boolean => {
    // In a large class several players share a place.
    const room = Math.ceil(StudentRankList.length / this.spots.open.length);
    return ($_gameInfo.gameUsers ?? []).filter(({ pointId }) => pointId === id).length >= room;
  };

  /** Called when the server has sent who stands where. */
  update(): void {
    const { own, wanted, isTaken } = this;
    if (own?.pointId === wanted?.pointId && own?.roleId === wanted?.roleId) this.wanted = undefined;
    this.spots.show(isTaken, own?.pointId ?? 0, this.currentPoint);
    if (this.watches) return;
    // The hand moves on when somebody else has taken its place.
    if (this.hand?.destroyed || (this.shown && !isTaken(this.shown))) return;
    this.hand?.destroy();
    this.shown = SHOWN.find((id) => !isTaken(id)) ?? 0;
    this.hand = this.shown ? showFirstMove(this.spots.point(this.shown), 'role') : undefined;
  }

  override destroy(): void {
    this.hand?.destroy();
    super.destroy();
  }

  // ---- the countdown

  startRoleSelectTimer(): void {
    $_RANK.roleSelectStartTime ||= serverClock.getDateTimeCurrent();
    timers.loop(REFRESH, this, this.updateRoleSelectBoxTime);
    this.updateRoleSelectBoxTime();
  }

  stopRoleSelectTimer(): void {
    timers.clear(this, this.updateRoleSelectBoxTime);
  }

  updateRoleSelectBoxTime(): void {
    const wait = $_gameInfo.roleSelectWaitTime || $_RANK.gameSettings.roleSelectWaitTime || DEFAULT_WAIT;
    const passed = Math.max(0, serverClock.getDateTimeCurrent() - $_RANK.roleSelectStartTime);
    const left = Math.max(0, Math.ceil(wait - Math.floor(passed / 1000)));
    this.val.words = left;
    if (left) return;
    this.stopRoleSelectTimer();
    this.roleSelectTimeBox.visible = false;
  }

  // ---- the choice

  private onRoleBoxClick(pointId: number): void {
    if (pointId === this.currentPoint) return;
    this.currentPoint = pointId;
    this.roleChooseBox.show(this.availableRolesMap[pointKind(pointId)]);
    this.update();
    this.emit('look', pointId);
  }

  private choose({ id: roleId }: RoleOffer): void {
    this.wanted = { pointId: this.currentPoint, roleId };
    this.close();
    this.ask();
  }

  /** Sends the choice until the server has confirmed it, because the connection may be away for a moment. */
  private ask(): void {
    const { own, wanted } = this;
    if (!wanted) return;
    if (own?.pointId !== wanted.pointId && this.isTaken(wanted.pointId)) {
      this.wanted = undefined;
      return AppTip.show('这个位置已经有人了', 'wrong');
    }
    wsManager.send('ROLE', wanted);
    timers.once(AGAIN, this, this.ask);
  }

  /** Closes the bar, so that all places are visible again. */
  close(): void {
    if (!this.currentPoint) return;
    this.currentPoint = 0;
    this.roleChooseBox.hideIntro();
    this.roleChooseBox.visible = false;
    this.update();
    this.emit('look', 0);
  }
}
