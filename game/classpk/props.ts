import { Box, Button, Drawing, Image, pick, randomInt, shuffle, stage, timers, tween, type Point } from '../../engine';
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
/** From one thrown thing to the next. */
const SPACING = 300;
const FLIGHT = 350;
const SEEN = 1900;
const SCRAMBLED = 2000;
/** How often it is seen whether a number is flashed. */
const LOOK = 100;
/** Counts down from the next lower number: free nine seconds after the throw. */
const COOL_DOWN = 10;
const STEP = 36;

/** What has landed here already. */
const RECORD = 'propRecord';
interface PropRecord {
  roomId: number | string;
  userId: number;
  data: number[];
}

/** Where things land one after the other, and the upper edge of the vase for roses. */
export interface Landing {
  spots: readonly Point[];
  vase: Point;
  /** A number is being flashed: nothing may lie on it. */
  isFlashing?: boolean;
}

/** Takes what another page has written; anything else is nothing. */
function parsed(text: string): { propId: number; playerId: number } | undefined {
  try {
    const { propId, playerId } = JSON.parse(text) as Record<string, unknown>;
    return { propId: Number(propId), playerId: Number(playerId) };
  } catch {
    return undefined;
  }
}

/** Lands somewhere, and doesn't hit the keys. */
type Thrown = Extract<Prop, { leaves: string }>;

/** One prop: how many there are, and the seconds until it can be thrown again. */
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

  /** A throw is on its way. */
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

/** What can be thrown at classmates, and what they throw. `landing`: in the layer's pixels. */
export class PropBox extends Box {
  /** Whom the next one hits; -1: nobody is chosen. */
  propTargetId = -1;
  private propList: { id: number; num: number }[] = [];
  private readonly propRecordList: Set<number>;
  private readonly buttons = new Map<number, PropButton>();
  private reqPropRecordIdx = 0;
  private vase?: Image;

  constructor(
    /** Over the whole screen: there things land. */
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

  /** Below the props, or above them at the lower edge: the players' heads at the top have to be seen now. */
  private get tipPlace(): { x: number; y: number } {
    const { x, y } = this.toStage(this.width / 2, SIZE);
    return { x, y: y + 16 < 0.7 * stage.height ? y + 16 : this.toStage(0, 0).y - 130 };
  }

  private async sendProp(id: Prop['id'], button: PropButton): Promise<void> {
    if (!button.isFree) return;
    if (this.propTargetId === -1) {
      // The ranking opens, and the props make room for it.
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
      // The stock only ever falls here: an older answer may come late.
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

  /** Somebody has thrown something at this player. */
  async getRoomPropData(): Promise<void> {
    const request = ++this.reqPropRecordIdx;
    // The stock was refused, or is still on its way.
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
      // The next one brings all of them.
      console.info('[props]', error);
    }
  }

  /** After a reload nothing is thrown a second time. */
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
    const first = randomInt(0, this.landing().spots.length - 1);
    thrown.forEach((prop, i) => {
      if (!('leaves' in prop)) this.randomKeyboard();
      else timers.once(SPACING * i, { prop }, () => !this.destroyed && this.land(prop, i + first));
    });
  }

  /** It flies in from below and leaves its mark, which fades. A rose goes on into a vase and stays there. */
  private land(prop: Thrown, place: number): void {
    const { id, name, leaves } = prop;
    const { spots, isFlashing } = this.landing();
    if (isFlashing) return timers.once(LOOK, { prop }, () => !this.destroyed && this.land(prop, place));
    const { x, y } = spots[place % spots.length]!;
    const thing = new Image();
    thing.set({ name: `thrown${id}`, skin: `classpk/${name}`, anchorX: 0.5, anchorY: 0.5, x, y: stage.height + 120 });
    thing.set({ width: 240, height: 240, scale: 0.5, mouseEnabled: false, zOrder: 60 });
    this.layer.add(thing);
    // The next number comes: it is seen whole.
    const giveWay = () => this.landing().isFlashing && thing.destroy();
    if (leaves !== 'vase') timers.loop(LOOK, thing, giveWay);
    const hit = () => {
      SoundManager.playSound(leaves === 'vase' ? 'classpk/rose' : 'classpk/splat');
      if (leaves === 'stain') thing.skin = `classpk/${prop.name}-mark`;
      thing.set({ scale: 1, rotation: leaves === 'vase' ? -8 : 0 });
      shake(thing, 8);
      timers.once(SEEN - FLIGHT, thing, () => {
        if (leaves === 'vase') return this.intoVase(thing);
        tween(thing, { y: y + 60, alpha: 0 }, 500, 'cubicIn', () => thing.destroy());
      });
    };
    if (isCalm()) thing.set({ y });
    if (isCalm()) hit();
    else tween(thing, { y, scale: 1, rotation: 340 }, FLIGHT, 'cubicOut', hit);
  }

  private intoVase(rose: Image): void {
    const { x, y } = this.landing().vase;
    if (!this.vase) {
      this.vase = new Image();
      this.vase.set({ name: 'vase', skin: 'classpk/vase', anchorX: 0.5, x, y: y + 10, mouseEnabled: false });
      this.vase.zOrder = 61;
      this.layer.add(this.vase);
    }
    tween(rose, { x: x + pick([-16, 0, 16]), y: y - 20, scale: 0.55, rotation: pick([-14, 0, 14]) }, 500, 'backOut');
  }

  // ---- mixed keys

  /** The keys' own places, also while they still move. */
  private readonly homes = new Map<Box, Point>();
  private isMixed = false;

  /** The digits from 1 to 9 change places for two seconds; another one makes it longer. */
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
