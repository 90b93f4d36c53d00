import { Box, Image, timers, tween } from '../../../engine';
import { SKILL_ANSWERS } from '../../../protocol/contest/castle';
import { tokens } from '../../../art/tokens';
import { wsManager } from '../../play/contest/socket';
import { dropIn, popIn, shake, Text } from '../../ui';

const SIZE = 116;
/** Milliseconds to wait for the strike with which the server answers. */
const PATIENCE = 1500;
const READING = 3200;
const INFO = { width: 500, height: 190 };

/** Describes the skill, above its button. */
class SkillInfo extends Box {
  private readonly introTitle = new Text();
  private readonly introBox = new Text();

  constructor() {
    super();
    const panel = new Image();
    panel.set({ skin: 'common/card', ...INFO });
    const text = { width: INFO.width - 60, x: 30, align: 'center', color: tokens.color.ink } as const;
    this.introTitle.set({ ...text, words: '【大金珠】', font: 'title', size: 42, y: 22, height: 56, valign: 'middle' });
    this.introBox.set({ ...text, size: 32, y: 82, height: 84, valign: 'middle', flows: true });
    this.set({ name: 'skillInfo', ...INFO, visible: false, mouseEnabled: false });
    this.add(panel, this.introTitle, this.introBox);
  }

  say(words: string): void {
    this.introBox.words = words;
    if (!this.visible) dropIn(this);
    this.visible = true;
    timers.once(READING, this, this.hide);
  }

  hide(): void {
    this.visible = false;
  }
}

/**
 * The button of the player's skill. It counts the right answers that are still needed. Then a tap drops a golden bead
 * on a monster.
 */
export class SkillItem extends Box {
  private readonly bg = new Image();
  private readonly skillbg = new Image();
  private readonly maskLabel = new Image();
  private readonly countDown = new Text();
  private readonly skillInfo = new SkillInfo();
  private answers = 0;
  private used = 0;
  /** Number of the skill that the server was last asked for. */
  private asked = 0;
  private isAsking = false;

  constructor() {
    super();
    this.bg.skin = 'castle/skill-normal';
    this.skillbg.set({ skin: 'castle/giant', anchorX: 0.5, anchorY: 0.5, x: SIZE / 2, y: SIZE / 2 + 2, scale: 0.42 });
    this.maskLabel.skin = 'castle/skill-mask';
    const middle = { align: 'center', valign: 'middle' } as const;
    this.countDown.set({ ...middle, font: 'tvhand', size: 70, color: '#ffe000', width: SIZE, height: SIZE });
    this.skillInfo.set({ x: SIZE - INFO.width, y: -INFO.height - 20 });
    this.set({ name: 'skillItem', width: SIZE, height: SIZE + 10, hitScale: 1.1 });
    this.add(this.bg, this.skillbg, this.maskLabel, this.countDown, this.skillInfo);
    this.on('click', this, this.use);
    this.show();
  }

  /** `right`: right answers so far. `used`: skills that the server counts as used. */
  update(right: number, used = 0): void {
    const wasLoaded = this.isLoaded;
    this.answers = right;
    this.used = Math.max(this.used, used);
    this.show();
    if (!this.isLoaded || wasLoaded) return;
    popIn(this.skillbg);
    this.skillInfo.say('点一下，三倍威力！');
  }

  /** Called when the skill's strike has come. */
  done(): void {
    // The state that came with the strike may already have counted it.
    this.used = Math.max(this.used, this.asked);
    this.isAsking = false;
    timers.clear(this, this.missed);
    this.skillInfo.hide();
    this.show();
  }

  private get isLoaded(): boolean {
    return Math.floor(this.answers / SKILL_ANSWERS) > this.used;
  }

  private show(): void {
    const { isLoaded } = this;
    this.bg.skin = isLoaded ? 'castle/skill-gold' : 'castle/skill-normal';
    this.maskLabel.visible = this.countDown.visible = !isLoaded;
    this.countDown.words = SKILL_ANSWERS - (this.answers % SKILL_ANSWERS);
  }

  private use(): void {
    if (this.isAsking) return;
    if (!this.isLoaded) return this.skillInfo.say('累积答对10题解锁');
    this.isAsking = true;
    this.asked = this.used + 1;
    wsManager.send('SKILL', { n: this.asked });
    tween(this.skillbg, { scale: 0.34 }, 80, 'quadOut', () => tween(this.skillbg, { scale: 0.42 }, 140, 'backOut'));
    timers.once(PATIENCE, this, this.missed);
  }

  /** Called if no strike has come. The skill stays loaded. */
  private missed(): void {
    this.isAsking = false;
    shake(this.skillbg);
    // Without a connection, the server wasn't asked.
    if (wsManager.isConnected) this.skillInfo.say('附近还没有怪兽');
  }
}
