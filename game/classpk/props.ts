import { Box, Button, Drawing, Image, pick, shuffle, stage, timers, tween, type Point } from '../../engine';
import { tokens } from '../../art/tokens';
import { propOf, type Prop } from '../../protocol/contest/props';
import { Refusal } from '../kit/http';
import { SApi } from '../kit/SApi';
import { SoundManager } from '../kit/SoundManager';
import { AppTip } from '../play/contest/app-tip';
import { $_USER } from '../play/contest/records';
import { isCalm, shake, Text } from '../ui';

const { color } = tokens;
const SIZE = 124;
const PITCH = SIZE + 12;
/** Milliseconds from one thrown thing to the next. */
const SPACING = 300;
/** Milliseconds of a thrown thing: until it lands, until its mark fades, and until the mark has gone. */
const FLIGHT = 350;
const SEEN = 1500;
const FADING = 400;
/** Space of a thrown thing in px, which is scaled to the blackboard, and the thing's size in it. */
const THROW = { width: 550, height: 400, thing: 300 };
const SCRAMBLED = 2000;
/** Start of the countdown. It begins with the next lower number, so the prop can be thrown again after nine seconds. */
const COOL_DOWN = 10;
const STEP = 36;

/** Storage key of the things that have already landed here. */
const RECORD = 'propRecord';
interface PropRecord {
  roomId: number | string;
  userId: number;
  data: number[];
}

/** The part of the blackboard with the question, on which things land, and the upper edge of the vase for roses. */
export interface Landing {
  board: { x: number; y: number; width: number; height: number };
  vase: Point;
}

/** Reads data that another player's page has written. Returns `undefined` if that isn't possible. */
function parsed(text: string): { propId: number; playerId: number } | undefined {
  try {
    const { propId, playerId } = JSON.parse(text) as Record<string, unknown>;
    return { propId: Number(propId), playerId: Number(playerId) };
  } catch {
    return undefined;
  }
}

/** A prop that lands on the screen. Others mix up the keys. */
type Thrown = Extract<Prop, { leaves: string }>;

/** The button of a prop. Shows how many there are, and the seconds until it can be thrown again. */
class PropButton extends Button {
  readonly nt = new Text();
  private readonly mask_ = new Drawing();
  private readonly num = new Text();

  constructor({ id, name }: Prop) {
    super();
    const picture = new Image();
    picture.set({ skin: `classpk/${name}`, x: 22, y: 12, width: 80, height: 80, mouseEnabled: false });
    const ground = new Image();
    ground.set({ skin: 'classpk/stock', x: 66, y: 82, width: 68, height: 46, mouseEnabled: false });
    this.nt.set({ name: 'nt', font: 'title', size: 34, color: color.ink, x: 66, y: 82, width: 68, height: 40 });
    this.nt.set({ align: 'center', valign: 'middle' });
    this.num.set({ font: 'title', size: 56, color: color.white, width: SIZE, height: SIZE - 12, visible: false });
    this.num.set({ name: 'num', align: 'center', valign: 'middle' });
    this.mask_.set({ mouseEnabled: false, visible: false });
    this.add(picture, this.mask_, this.num, ground, this.nt);
    this.set({ name: `obj_${id}`, skin: 'common/plate-paper-normal', width: SIZE, height: SIZE });
  }

  get isFree(): boolean {
    return !this.mask_.visible;
  }

  /** Shows that a throw is being sent. */
  sending(): void {
    this.cover(-89, '...');
  }

  free(): void {
    timers.clear(this);
    this.mask_.visible = this.num.visible = false;
  }

  propChillDown(n = COOL_DOWN): void {
    if (n === 1) return this.free();
    this.cover(270 - (COOL_DOWN - n + 1) * STEP, String(n - 1));
    timers.once(1000, this, this.propChillDown, n - 1);
  }

  private cover(to: number, text: string): void {
    const middle = (SIZE - 8) / 2;
    this.mask_.clear().pie(SIZE / 2, middle, middle, -90, to, { fill: 'rgba(10,31,52,0.72)' });
    this.num.words = text;
    this.mask_.visible = this.num.visible = true;
  }
}

/**
 * The things that a player can throw at classmates. Also shows what classmates throw. `landing` returns places in the
 * pixels of `layer`.
 */
export class PropBox extends Box {
  /** Id of the player whom the next prop hits, or -1. */
  propTargetId = -1;
  private propList: { id: number; num: number }[] = [];
  private readonly propRecordList: Set<number>;
  private readonly buttons = new Map<number, PropButton>();
  private reqPropRecordIdx = 0;
  private vase?: Image;

  constructor(
    /** Covers the whole screen. Thrown things land on it. */
    private readonly layer: Box,
    private readonly roomId: () => number | string,
    private readonly landing: () => Landing,
    private readonly keyboard: () => Box | undefined,
    private readonly kinds: readonly Prop[],
  ) {
    super();
    this.propRecordList = new Set(this.playedBefore());
    kinds.forEach((prop, i) => {
      const button = new PropButton(prop);
      this.buttons.set(prop.id, button);
      button.on('click', this, () => void this.sendProp(prop.id, button));
      this.add(button.set({ x: i * PITCH }));
    });
    this.set({ name: 'propBox', width: kinds.length * PITCH - PITCH + SIZE, height: SIZE });
    void this.load();
  }

  private async load(): Promise<void> {
    try {
      const { itemList } = await SApi.getUserPropNum();
      if (this.destroyed) return;
      this.propList = this.kinds.map(({ id }) => ({ id, num: itemList[0]?.[`itemBalance${id}`] ?? 0 }));
      this.showStock();
    } catch (error) {
      console.info('[props]', error);
    }
  }

  private showStock(): void {
    for (const { id, num } of this.propList) {
      const button = this.buttons.get(id)!;
      button.nt.words = num;
      button.alpha = num ? 1 : 0.55;
    }
  }

  /**
   * Place for tips: below the props, or above them if they are at the lower edge. It leaves the players' heads at the
   * top visible, because one of them has to be chosen.
   */
  private get tipPlace(): { x: number; y: number } {
    const { x, y } = this.toStage(this.width / 2, SIZE);
    return { x, y: y + 16 < 0.7 * stage.height ? y + 16 : this.toStage(0, 0).y - 130 };
  }

  private async sendProp(id: Prop['id'], button: PropButton): Promise<void> {
    if (!button.isFree) return;
    if (this.propTargetId === -1) {
      // Opens the ranking, and the props make room for it.
      this.emit('choose');
      return AppTip.show('请选择选手', 'info', this.tipPlace);
    }
    const stock = this.propList.find((prop) => prop.id === id);
    if (stock?.num === 0) return AppTip.show('该道具已用完');
    const playerId = this.propTargetId;
    this.propTargetId = -1;
    this.emit('thrown');
    button.sending();
    try {
      const { record } = await SApi.sendProp({
        relatePkRoomId: this.roomId(),
        expItemId: id,
        amount: 1,
        tradeType: 21,
        relatePkRoomJson: JSON.stringify({ propId: id, playerId }),
      });
      if (this.destroyed) return;
      // The stock can only fall here, so a larger number comes from an older reply that was late.
      const { expItemBalance: left } = record;
      if (stock && left !== undefined) stock.num = Math.min(stock.num, left ?? 0);
      this.showStock();
      button.propChillDown();
    } catch (error) {
      if (this.destroyed) return;
      if (error instanceof Refusal) AppTip.show(error.message, 'wrong');
      button.free();
    }
  }

  /** Called when somebody has thrown something at this player. */
  async getRoomPropData(): Promise<void> {
    const request = ++this.reqPropRecordIdx;
    // The stock couldn't be loaded before, or is still being loaded.
    if (!this.propList.length) void this.load();
    try {
      const { recordList } = await SApi.getRoomPropData({ pkRoomId: this.roomId() });
      if (this.destroyed || request !== this.reqPropRecordIdx) return;
      const fresh = recordList.flatMap(({ id, relatePkRoomJson }) => {
        const thrown = parsed(relatePkRoomJson);
        if (!thrown || thrown.playerId !== $_USER.id || this.propRecordList.has(id)) return [];
        this.propRecordList.add(id);
        return propOf(thrown.propId) ?? [];
      });
      if (fresh.length) this.keepRecords();
      this.playProp(fresh);
    } catch (error) {
      // The next call returns everything that was missed.
      console.info('[props]', error);
    }
  }

  /** Returns the ids of things that landed before a reload, so that they aren't shown again. */
  private playedBefore(): number[] {
    try {
      const { roomId, userId, data } = JSON.parse(localStorage.getItem(RECORD) ?? '{}') as Partial<PropRecord>;
      const isOwn = String(roomId) === String(this.roomId()) && userId === $_USER.id;
      return isOwn && Array.isArray(data) ? data : [];
    } catch {
      return [];
    }
  }

  private keepRecords(): void {
    const record: PropRecord = { roomId: this.roomId(), userId: $_USER.id, data: [...this.propRecordList] };
    localStorage.setItem(RECORD, JSON.stringify(record));
  }

  playProp(thrown: readonly Prop[]): void {
    thrown.forEach((prop, i) => {
      if (!('leaves' in prop)) this.randomKeyboard();
      else timers.once(SPACING * i, { prop }, () => !this.destroyed && this.land(prop));
    });
  }

  /**
   * Lets a thing fly in from below and cover the question, because it is meant to disturb. It leaves a mark that fades. A
   * rose moves on into a vase and stays there.
   */
  private land({ id, name, leaves }: Thrown): void {
    const { board } = this.landing();
    const scale = Math.min(board.width / THROW.width, board.height / THROW.height) + 1;
    const [x, y] = [board.x + board.width / 2, board.y + board.height / 2];
    const size = THROW.thing;
    const thing = new Image();
    thing.set({ name: `thrown${id}`, skin: `classpk/${name}`, anchorX: 0.5, anchorY: 0.5, width: size, height: size });
    thing.set({ x, y: stage.height + size / 2, scale: 0.5, mouseEnabled: false, zOrder: 60 });
    this.layer.add(thing);
    const hit = () => {
      SoundManager.playSound(leaves === 'vase' ? 'classpk/rose' : 'classpk/splat');
      thing.set({ skin: `classpk/${name}-mark`, scale, rotation: leaves === 'vase' ? -8 : 0 });
      shake(thing, 8);
      timers.once(SEEN - FLIGHT, thing, () => {
        if (leaves === 'vase') return this.intoVase(thing);
        tween(thing, { y: y + 60, alpha: 0 }, FADING, 'cubicIn', () => thing.destroy());
      });
    };
    if (isCalm()) thing.set({ y });
    if (isCalm()) hit();
    else tween(thing, { y, scale, rotation: 340 }, FLIGHT, 'cubicOut', hit);
  }

  private intoVase(rose: Image): void {
    const { x, y } = this.landing().vase;
    if (!this.vase) {
      this.vase = new Image();
      this.vase.set({ name: 'vase', skin: 'classpk/vase', anchorX: 0.5, x, y: y + 10, mouseEnabled: false });
      this.vase.zOrder = 61;
      this.layer.add(this.vase);
    }
    rose.skin = 'classpk/rose';
    tween(rose, { x: x + pick([-16, 0, 16]), y: y - 20, scale: 0.44, rotation: pick([-14, 0, 14]) }, 500, 'backOut');
  }

  // ---- mixed keys

  /** Original places of the keys, which may still be moving when they are mixed up again. */
  private readonly homes = new Map<Box, Point>();
  private isMixed = false;

  /** Mixes up the digits from 1 to 9 for two seconds. Another hit makes it last longer. */
  private randomKeyboard(): void {
    const pad = this.keyboard();
    if (!pad) return;
    SoundManager.playSound('classpk/keys');
    if (!this.isMixed) {
      this.isMixed = true;
      const found = Array.from({ length: 9 }, (_, i) => pad.child<Box>(`keyboardBtn${i + 1}Node`));
      const keys = found.filter((key): key is Box => !!key);
      for (const key of keys) if (!this.homes.has(key)) this.homes.set(key, { x: key.x, y: key.y });
      shuffle(keys).forEach((key, i) => tween(key, this.homes.get(keys[i]!)!, 160, 'cubicOut'));
    }
    timers.once(SCRAMBLED, this, this.resumeKeyboard);
  }

  private resumeKeyboard(): void {
    this.isMixed = false;
    for (const [key, place] of this.homes) if (!key.destroyed) tween(key, place, 160, 'cubicOut');
  }
}
