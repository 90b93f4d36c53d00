/*
 * Draws one number at a time as beads and fits the picture into the room that the screen leaves
 * for it. Each rendering gives back the abacus of the number before and takes another, and a later
 * layout places the held one again. The table of scales is exported for other question kinds.
 */
import type { QuestionTemplate } from '../../../../protocol/records';
import type { Abacus, AbacusLook } from '../../../abacus/abacus';
import { templateScreen } from '../screen';
import { TemplateView } from '../template';
import { giveAbacus, placeAbacus, takeAbacus } from './place';
import { unsigned } from '../../../../protocol/marking';

/** Largest scales of the pictures, by the slot's `beadSize`. */
export const beadSizes = { large: 1.13, medium: 0.8, small: 0.6 } as const;

/** Shows numbers as beads, one after another. The pupil types them. */
export class BeadToDigit extends TemplateView {
  static override uiView = templateScreen({ keypad: { note: false } });

  private beadSize: keyof typeof beadSizes = 'large';
  protected beads: Abacus[] = [];
  /** Background of the beads. */
  protected readonly ground?: AbacusLook['ground'];

  protected override takeSetting({ beadSize = 'large' }: QuestionTemplate): void {
    this.beadSize = beadSize;
  }

  protected override rendering(item: string): void {
    this.clearQuestion();
    const abacus = takeAbacus();
    const { beadColor: color, profile } = this.exam;
    abacus.init(unsigned(item), { color, ground: this.ground, redUnit: profile.redUnit });
    this.beads.push(abacus);
    this.insert(abacus, 0);
    this.layoutQuestion();
  }

  protected override clearQuestion(): void {
    // The list is emptied as well, so that a second call, such as the one at the start of
    // `rendering`, can't give back the same abacus twice.
    this.beads.forEach(giveAbacus);
    this.beads = [];
  }

  override layout(): void {
    super.layout();
    this.layoutQuestion();
  }

  private layoutQuestion(): void {
    const room = this.untimed ? this.room : this.wholeRoom;
    for (const abacus of this.beads) placeAbacus(abacus, room, beadSizes[this.beadSize]);
  }
}
