import { Animation, BEYOND, Box, Drawing, Image, nth, NumberLabel, stage, timers, tween } from '../../../engine';
import { tokens } from '../../../art/tokens';
import type { TeamBatonStatus } from '../../../protocol/contest/events';
import { LEG_COUNT, raced } from '../../../protocol/contest/relay';
import { $_RANK, $_USER } from '../../play/contest/records';
import { drawFrame, isCalm, Text } from '../../ui';
import { legNames } from './names';
import { LEG, placeOf, START, Track } from './track';

const { color } = tokens;
/** Upper edge of the stadium in px. */
export const TOP = 180;
/** Height of the stadium in px above the usual keys. It is scaled to the room that it has. */
const HEIGHT = 504;
/** Smallest scale of the stadium, above the highest keys. */
const LEAST = 0.8;
const STANDS = 152;
const GRASS = 20;
const LANES = HEIGHT - STANDS - GRASS;
/** Most teams shown. Phones show fewer, but larger ones. */
const MOST = { teacher: 8, student: 4 };
/** Px by which lines across the track lean to each side. */
const SLANT = 60;
/** Size of the pictures of the fans, and their rows. `sharp`: the pictures are drawn this many times larger. */
const FANS = { width: 600, height: 74, rows: 3, pitch: 48, sharp: 1.6 };
/** Share of the screen that is left of the runner whom the view follows. */
const LEAD = 0.3;
/**
 * Values for a teacher's page, where the ranking is at the left. The start is right of it, and so is the runner whom
 * the view follows.
 */
const RANKED = { lead: 0.5, start: -260 };
const CHOOSE = 3000;
const CHANGE = 400;
/** Height in px of the signs' posts, so that no head hides the signs. */
const SIGN = 72;
const GROUND = '#F0916B';
const OWN = '#F7A98A';
const LINE = '#FFF4EC';

/** The track with its teams, the crowd behind it, and the part of it that the screen shows. */
export class Stadium extends Box {
  /** The teams' lanes, from the back to the front. */
  private tracks: Track[] = [];
  private readonly ground = new Drawing();
  private readonly world = new Box();
  /** Lower edge in px while there are keys. */
  private foot = TOP + HEIGHT;
  private readonly marks = new Box();
  private readonly fans = Array.from({ length: FANS.rows }, (_, i) => {
    const row = new Image();
    return row.set({
      skin: nth('relay/fans', i + 1),
      tiled: true,
      height: FANS.height * FANS.sharp,
      scale: 1 / FANS.sharp,
    });
  });
  private signs: Box[] = [];
  /** x up to which time and question hide the stands, while somebody answers. */
  covered = 0;
  /** x up to which a teacher's ranking hides the stands. */
  ranked = 0;
  private isNear = false;
  private chosenAt = -Infinity;
  private offset = 0;
  /** The team that a teacher follows. */
  private chosen?: number;
  private isDragged = false;

  constructor() {
    super();
    this.set({ name: 'gameBox', y: TOP, mouseEnabled: false });
    this.world.name = 'world';
    this.world.add(this.marks);
    this.add(this.ground, ...this.fans, this.world);
    this.zoom(false, 1);
    timers.loop(16, this, this.look);
    stage.on('resize', this, this.draw);
  }

  /** Shows the teams' legs, as the room has sent them. */
  update(teams: ReadonlyMap<number, TeamBatonStatus>, now: number): void {
    if (this.tracks.length !== Math.min(this.most, teams.size) || now - this.chosenAt >= CHOOSE) {
      this.chosenAt = now;
      this.choose([...teams.values()]);
    }
    for (const track of this.tracks) track.show(teams.get(track.group)!);
  }

  private get most(): number {
    return MOST[$_RANK.viewPoint];
  }

  /**
   * Chooses the teams to show, because a large class has more teams than lanes. The child's own team is in the middle,
   * with the leaders and the teams nearest to it.
   */
  private choose(teams: readonly TeamBatonStatus[]): void {
    const order = raced(teams).map(({ group }) => group);
    const own = order.indexOf($_USER.group);
    const near = [...order].sort((a, b) => Math.abs(order.indexOf(a) - own) - Math.abs(order.indexOf(b) - own));
    const wanted = new Set([...(own < 0 ? [] : [$_USER.group]), ...order.slice(0, 3), ...(own < 0 ? order : near)]);
    const shown = new Set([...wanted].slice(0, this.most));
    const before = this.tracks.map(({ group }) => group);
    if (before.length === shown.size && before.every((group) => shown.has(group))) return;
    const others = [...shown].filter((group) => group !== $_USER.group).sort((a, b) => a - b);
    const middle = Math.floor(shown.size / 2);
    const groups = own < 0 ? others : [...others.slice(0, middle), $_USER.group, ...others.slice(middle)];
    const lane = LANES / groups.length;
    // Small enough that nobody stands on a neighbour's head.
    const size = Math.min(0.78, lane / 190);
    this.tracks = groups.map((group, i) => {
      const known = this.tracks.find((track) => track.group === group);
      const track = known ?? new Track(group);
      if (!known) {
        track.size = size;
        track.on('baton', this, this.onBaton);
        track.on('finish', this, () => this.onBaton(placeOf(LEG_COUNT)));
        track.on('stride', this, (id: number) => this.emit('stride', id));
      }
      const x = SLANT * (1 - (2 * i + 1) / groups.length);
      const y = STANDS + GRASS + (i + 1) * lane - lane * 0.1;
      if (known && !isCalm()) tween(track, { x, y }, CHANGE, 'sineInOut');
      else track.set({ x, y });
      if (!known && before.length) tween(track.set({ alpha: 0 }), { alpha: 1 }, CHANGE);
      return track;
    });
    for (const child of this.world.children.slice())
      if (child instanceof Track && !this.tracks.includes(child)) child.destroy();
    for (const track of this.tracks) {
      this.world.add(track);
      track.isMeant = track.group === this.follows;
    }
    this.draw();
  }

  stumble(id: number): void {
    for (const track of this.tracks) track.stumble(id);
  }

  // ---- drawing the track

  private draw(): void {
    const { ground, marks } = this;
    const width = stage.width / LEAST + 2 * BEYOND;
    const count = this.tracks.length;
    const lane = LANES / count;
    const top = STANDS + GRASS;
    ground.clear().x = -BEYOND;
    ground.rect(0, 0, width, STANDS, { fill: '#C9D9E8' });
    for (let i = 0; i < FANS.rows; i++) ground.rect(0, 40 + i * FANS.pitch, width, 12, { fill: '#AEC3D6' });
    ground.rect(0, -12, width, 12, { fill: color.white });
    ground.rect(0, STANDS, width, GRASS, { fill: '#8CCB68' });
    ground.rect(0, top, width, LANES + 700, { fill: GROUND });
    this.tracks.forEach(({ group }, i) => {
      if (group === $_USER.group) ground.rect(0, top + i * lane, width, lane, { fill: OWN });
    });
    for (let i = 0; i <= count; i++) ground.rect(0, top + i * lane - 3, width, 6, { fill: LINE });
    this.fans.forEach((row, i) => row.set({ y: 2 + i * FANS.pitch, width: (width + FANS.width) * FANS.sharp }));

    marks.destroyChildren();
    const lines = new Drawing();
    marks.add(lines);
    for (let leg = 0; leg < LEG_COUNT; leg++) {
      const x = placeOf(leg);
      const from = leg ? x : x + 60;
      const to = leg ? x + 150 : x + 68;
      const zone = [from + SLANT, top, to + SLANT, top, to - SLANT, top + LANES, from - SLANT, top + LANES];
      lines.poly(zone, { fill: leg ? '#FFFFFF55' : LINE });
      for (const edge of leg ? [from, to] : []) lines.line(edge + SLANT, top, edge - SLANT, top + LANES, LINE, 7);
      for (const [i, { group }] of this.tracks.entries()) {
        const digit = new NumberLabel();
        digit.set({ text: String(group), fontSize: Math.min(96, lane * 0.72), color: '#FBD0BC', valign: 'middle' });
        marks.add(digit.set({ x: x + (leg ? 220 : -190), y: top + i * lane, height: lane }));
      }
    }
    this.signs = legNames.slice(1).map((name, i) => this.sign(name, placeOf(i + 1) + 75 + SLANT));
    marks.add(...this.signs);
    const finish = new Image();
    finish.set({
      name: 'finishlLine',
      skin: 'relay/finish',
      tiled: true,
      x: placeOf(LEG_COUNT),
      y: top,
      width: 64,
      height: LANES,
    });
    marks.add(finish);
    for (const x of [-26, 50]) {
      const flag = new Image();
      marks.add(flag.set({ skin: 'relay/flag', x: placeOf(LEG_COUNT) + x, y: top - 66 }));
    }
  }

  /** Creates a sign for the place where the next runner waits. */
  private sign(words: string, x: number): Box {
    const sign = new Box();
    const frame = new Drawing();
    for (const post of [34, 104]) frame.rect(post, 40, 12, SIGN, { fill: color.woodEdge, radius: 4 });
    drawFrame(frame, { width: 150, height: 52, frame: 6, radius: 22, fill: '#FFF6E4' });
    const name = new Text();
    name.set({ words, font: 'title', size: 32, x: 14, width: 122, height: 52, align: 'center' });
    name.valign = 'middle';
    sign.add(frame, name);
    return sign.set({ width: 150, x: x - 75, y: STANDS - SIGN - 30 });
  }

  // ---- the view

  /** Makes room for keys of another height, which begin at this y. */
  makeRoom(foot: number): void {
    if (foot === this.foot) return;
    this.foot = foot;
    if (!this.isNear) this.zoom(false);
  }

  /** Changes the stadium's size. While nobody needs the keys, it has the whole screen. */
  zoom(isNear: boolean, ms = 500): void {
    this.isNear = isNear;
    const scale = ((isNear ? stage.height : this.foot) - TOP) / HEIGHT;
    if (isCalm() || ms <= 1) this.scale = scale;
    else tween<Box>(this, { scale }, ms, 'sineInOut');
  }

  /** Lets the view follow this team, or the first one if there is no `group`. */
  follow(group?: number): void {
    this.isDragged = false;
    this.chosen = group;
    for (const track of this.tracks) track.isMeant = track.group === group;
  }

  /** Moves the map by this many px of the screen, and stops following anybody. */
  drag(by: number): void {
    this.isDragged = true;
    this.offset -= by / this.scale;
  }

  /**
   * The team that the view follows until somebody drags the map. Children learn their team only when the round begins.
   */
  private get follows(): number | undefined {
    return this.chosen ?? ($_USER.group || undefined);
  }

  /**
   * The x that the view follows. Children whose team has finished see the others arrive, unless they run themselves.
   * Children whose team has lost all its lives follow the leading team.
   */
  private get focus(): number {
    const track = this.tracks.find(({ group }) => group === this.follows);
    const running = this.tracks.filter(({ isHome, isOut }) => !isHome && !isOut);
    const isOwn = track?.isHome && track.runner?.id === $_USER.id;
    if (track && (running.includes(track) || isOwn || this.chosen || !running.length)) return track.x0;
    return Math.max(START, ...(running.length ? running : this.tracks).map((one) => one.x0));
  }

  /** Called for each frame. Moves the view towards the runner whom it follows. */
  private look(): void {
    const visible = stage.width / this.scale;
    const most = Math.max(0, placeOf(LEG_COUNT) + LEG * 0.5 - visible);
    const isRanked = $_RANK.viewPoint === 'teacher' && !this.isNear;
    if (!this.isDragged) {
      const wanted = this.focus - (isRanked ? RANKED.lead : LEAD) * visible;
      const way = wanted - this.offset;
      this.offset = Math.abs(way) > visible ? wanted : this.offset + way * 0.09;
    }
    this.offset = Math.min(most, Math.max(isRanked ? RANKED.start : 0, this.offset));
    this.world.x = -this.offset;
    const covered = Math.max(this.isNear ? 0 : this.covered, this.ranked) / this.scale;
    // Signs fade in and out at the edges, and don't stick out from behind a question or the ranking.
    for (const sign of this.signs) {
      const x = sign.x - this.offset;
      const inside = Math.min(x - covered, visible - x - sign.width);
      sign.set({ visible: inside > 0, alpha: Math.min(1, inside / 60) });
    }
    for (const row of this.fans) row.x = -BEYOND - ((this.offset * 0.9 + FANS.width) % FANS.width);
  }

  // ---- the crowd

  private onBaton(x: number): void {
    this.emit('baton');
    if (isCalm()) return;
    this.fans.forEach((row, i) => {
      const y = 2 + i * FANS.pitch;
      const hop = (times: number): void => {
        if (times)
          tween(row, { y: y - 14 }, 120 + 20 * i, 'cubicOut', () =>
            tween(row, { y }, 130, 'cubicIn', () => hop(times - 1)),
          );
      };
      hop(3);
    });
    for (const aside of [-150, 130]) {
      const snippets = new Animation();
      snippets.set({ source: 'common/snippets', anchorX: 0.5, anchorY: 0.5, x: x + aside, y: STANDS - 20, scale: 0.7 });
      snippets.once('complete', snippets, snippets.destroy);
      this.world.add(snippets);
      snippets.play();
    }
  }
}
