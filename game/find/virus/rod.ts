import { animate, Box, follow, Image, Path } from '../../../engine';
import { $_GET, $_params } from '../../kit/records';
import { LevelRecords } from '../../play/thinking/records';
import { isCalm, LevelBead, shake } from '../../ui';
import { LAST, levels, type Level } from './telling';

const PITCH = 236;
const SCALE = 0.82;
/** Height of the hero above the beads. */
const HIGH = 180;

/**
 * Returns the mode under which results are stored. Each way of asking has its own, because listening takes longer than
 * looking.
 */
export const modeName = (): string => $_GET.mode || String($_params.type);

/** The levels as beads on a rod. The hero stands on the next one, and jumps to the one that the pupil chooses. */
export class PlaceRod extends Box {
  place: Level;
  private hasChosen = false;
  private readonly records = new LevelRecords({ levels: LAST, modes: [modeName()], remembers: false });
  private readonly beads = levels.map(() => new LevelBead());

  constructor(private readonly hero: Box) {
    super();
    const rod = new Image().set({ skin: 'common/stepper-rod', x: -PITCH * 2, y: -10, width: PITCH * 4, height: 22 });
    this.add(rod.set({ mouseEnabled: false }), ...this.beads, hero);
    this.beads.forEach((bead, i) =>
      bead.set({ x: (i - 1.5) * PITCH, scale: SCALE }).on('click', this, this.choose, levels[i]!),
    );
    const { records } = this;
    this.place = this.next;
    hero.set({ x: this.beads[this.place - 1]!.x, y: -HIGH });
    this.show();
    records.changed = () => {
      if (this.destroyed) return;
      if (!this.hasChosen) this.go(this.next);
      this.show();
    };
    void records.refresh();
  }

  /** The first level that isn't won yet, unless the page's address names another one. */
  private get next(): Level {
    const asked = levels.find((level) => level === Number($_GET.levelId));
    return asked ?? (this.records.next()?.level as Level | undefined) ?? 1;
  }

  private isOpen(level: Level): boolean {
    return level === this.place || this.records.isOpen(this.records.at(level));
  }

  private show(): void {
    const { records } = this;
    this.beads.forEach((bead, i) => {
      const level = levels[i]!;
      bead.show(level, this.isOpen(level) ? 'won' : 'closed', records.stars(records.at(level)));
    });
  }

  private choose(level: Level): void {
    const bead = this.beads[level - 1]!;
    if (!this.isOpen(level)) return shake(bead);
    this.hasChosen = true;
    this.go(level);
  }

  private go(level: Level): void {
    if (level === this.place) return;
    this.place = level;
    const { hero } = this;
    const { x } = this.beads[level - 1]!;
    if (isCalm()) return void (hero.x = x);
    const top = { x: (hero.x + x) / 2, y: -HIGH - 110 };
    const way = new Path([{ x: hero.x, y: -HIGH }, top, { x, y: -HIGH }], { round: true });
    animate(hero, follow(hero, way, 420, { ease: 'sineInOut' }));
  }
}
