import { animate, Box, Image, stopTweens, to, tween } from '../../engine';
import { teamOf } from '../../art/games/contest';
import { tokens } from '../../art/tokens';
import type { StudentRankRow } from '../../protocol/contest/events';
import { isCalm, Text } from '../ui';
import { Avatar } from '../play/contest/player';

const SEATS = 3;
const STROKE = 700;
const FLAG = { size: 28, height: 34, room: 44 };
/** Scales of the boats. Those of the other teams are small, so that no crew hides the boat behind it. */
const SIZES = { own: 1.05, other: 0.8 };
/** Distance of the mast from the stern, in px. */
const MAST = 8;

/** A team's boat. Its position is where the mast meets the water. */
export class Boat extends Box {
  private readonly staticBox = new Box();
  private readonly oars = new Image();
  private readonly crew = Array.from({ length: SEATS }, () => new Avatar(46));
  /** The flag, and the arrow in front of the child's own boat. */
  private readonly signs = new Box();
  private readonly cloth = new Image();
  private readonly flag = new Text();
  private readonly rowsign = new Image();
  private place = 0;

  constructor(
    readonly group: number,
    readonly isOwnTeam: boolean,
  ) {
    super();
    const scale = isOwnTeam ? SIZES.own : SIZES.other;
    const team = teamOf(group);
    const { staticBox, oars, crew, signs, cloth, flag, rowsign } = this;
    const [mast, hull] = [new Image(), new Image()];
    mast.set({ skin: 'contest/mast', x: MAST - 4, y: -50, height: 60 });
    hull.set({ skin: `contest/hull-${team}`, x: -6, y: -42 });
    oars.set({ skin: 'contest/oars', anchorX: 0.5, anchorY: 0.2, x: 84, y: -16 });
    // The heads are low in the boat, because they would otherwise hide the boat in the next lane.
    crew.forEach((head, i) => head.set({ x: 14 + i * 44, y: -48 }));
    staticBox.add(mast, hull, oars, ...crew);
    staticBox.set({ scale });
    const top = -24 - 22 * scale;
    cloth.set({ skin: `contest/pennant-${team}`, height: 40, y: top - 1 });
    flag.set({ name: 'flag', font: 'title', size: FLAG.size, color: tokens.color.white, y: top - 1 });
    flag.set({ height: FLAG.height, valign: 'middle' });
    // The arrow is in the boat's own lane and points at the bow. Above the crew it would seem to mean the boat behind.
    rowsign.set({ name: 'rowsign', skin: 'contest/rowsign', anchorX: 0.5, anchorY: 0.5, rotation: 90 });
    rowsign.set({ x: 204, y: -24, visible: isOwnTeam });
    signs.add(cloth, flag, rowsign);
    this.add(staticBox, signs);
    this.set({ name: `boat${group}`, mouseEnabled: false });
  }

  /** Shows the team's name and its first three players. */
  show(name: string, players: readonly StudentRankRow[]): void {
    this.crew.forEach((head, i) => {
      head.visible = i < players.length;
      if (players[i]) head.show(players[i]);
    });
    const { flag, cloth } = this;
    flag.words = name;
    const width = flag.textWidth + FLAG.room;
    cloth.set({ width, x: MAST - width });
    flag.x = MAST - width + 28;
  }

  /** Rows to an x in the scene. */
  row(x: number): void {
    if (x === this.place) return;
    this.place = x;
    stopTweens(this);
    if (isCalm()) {
      this.x = x;
      return;
    }
    tween<Box>(this, { x }, STROKE, 'cubicOut');
    stopTweens(this.oars);
    animate(
      this.oars,
      to(this.oars, { rotation: -24 }, 180, 'sineOut'),
      to(this.oars, { rotation: 0 }, 420, 'sineInOut'),
    );
  }

  /** Moves up and down with the wave. `height`: from -1 to 1. */
  float(height: number): void {
    this.staticBox.set({ y: 3 * height, rotation: 1.2 * height });
  }

  /** Shows a boat that has fallen behind at the scene's left edge, with its whole crew. */
  keepInSight(left: number): void {
    this.staticBox.x = this.signs.x = Math.max(0, left - this.x + this.cloth.width);
  }

  /** Sails `way` px, starting from where the boat is seen. */
  sail(way: number, ms: number): void {
    stopTweens(this);
    this.x += this.signs.x;
    this.staticBox.x = this.signs.x = 0;
    tween<Box>(this, { x: this.x + way }, ms);
  }
}
