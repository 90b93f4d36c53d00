import { Box, Image, Label } from '../../engine';
import { tokens } from '../../art/tokens';

/** Most beads. If there were more, they would be too small to tell apart. */
const MOST_BEADS = 20;
const PITCH = 100;
const HEIGHT = 46;

export type Step = 'right' | 'wrong' | 'now' | 'open';

const skins = { right: 'common/step-right', wrong: 'common/step-wrong' } as const;

/** Shows progress, with a bead for each step or as "12 / 50". For the questions of a round, use `Trail`. */
export class Progress extends Box {
  private readonly rod = new Image();
  private readonly count = new Label();
  private beads: Image[] = [];

  constructor(private readonly ground: 'night' | 'paper' = 'night') {
    super();
    this.mouseEnabled = false;
    this.rod.skin = `common/rod-steps-${ground}`;
    const ink = ground === 'night' ? tokens.night.textSoft : tokens.color.ink;
    this.count.set({ name: 'count', font: 'tvhand', fontSize: 48, color: ink, height: HEIGHT });
    this.count.valign = 'middle';
    this.add(this.rod, this.count);
  }

  /** Shows the steps within a width. */
  show(steps: readonly Step[], room: number): void {
    const many = steps.length > MOST_BEADS;
    this.rod.visible = !many;
    this.count.visible = many;
    if (many) {
      const done = steps.filter((step) => step === 'right' || step === 'wrong').length;
      this.count.text = `${done} / ${steps.length}`;
    }
    while (this.beads.length > (many ? 0 : steps.length)) this.beads.pop()!.destroy();
    if (many) return;
    const pitch = Math.min(PITCH, room / steps.length);
    const scale = Math.min(1, pitch / 58);
    this.rod.set({ width: pitch * steps.length, y: HEIGHT / 2 - 4 });
    steps.forEach((step, i) => {
      let bead = this.beads[i];
      if (!bead) {
        bead = new Image();
        bead.set({ anchorX: 0.5, anchorY: 0.5, y: HEIGHT / 2 });
        this.beads.push(bead);
        this.add(bead);
      }
      const skin = step === 'now' || step === 'open' ? (`common/step-${step}-${this.ground}` as const) : skins[step];
      bead.set({ skin, x: (i + 0.5) * pitch, scale });
    });
  }
}
