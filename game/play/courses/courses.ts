import { short, type Card, type Choices, type Rod } from '../settings-screen';
import { loadCatalog } from './catalog';
import { Contents } from './contents';
import { asksProducts } from './modes';

export interface Course {
  /** Name of the course in its catalogue and in question requests. */
  id: string;
  name: string;
  /** Number of levels. Level 1 is the highest. */
  levels: number;
}

export const courses = [
  { id: 'level_cnzs2020', name: '入门', levels: 10 },
  { id: 'level_expert2020', name: '高手', levels: 8 },
  { id: 'level_rank2020', name: '段位', levels: 8 },
] as const satisfies readonly Course[];

/** Returns the levels of a course as beads on a rod. */
export const levelRod = (course: Course, p: { levelId: number }, changed = () => {}): Rod => ({
  name: 'levelIdBox',
  items: Array.from({ length: course.levels }, (_, i) => ({ name: `levelId${i + 1}`, label: i + 1 })),
  isOn: (name) => name === `levelId${p.levelId}`,
  press(name) {
    p.levelId = Number(name.slice('levelId'.length));
    changed();
  },
});

/** Returns the choice of courses that is shown beside the title. */
export const courseBooks = (course: Course, open: (course: Course) => void): Choices => ({
  name: 'courseBox',
  items: courses.map(({ id, name }) => ({ name: id, label: name })),
  isOn: (name) => name === course.id,
  press(name) {
    const next = courses.find(({ id }) => id === name);
    if (next && next.id !== course.id) open(next);
  },
});

export interface LevelType extends Card {
  /** A complete example question. The card may show only its beginning. */
  sample: string;
}

/** The types of questions in each level of a course. */
export class CourseTypes extends Contents<{ id: string; types: readonly LevelType[] }> {
  constructor(private readonly course: Course) {
    super(async () =>
      (await loadCatalog(course.id)).map(({ id, types = [] }) => ({
        id,
        types: types.map(({ type, name, example }) => ({
          name: type.slice(type.lastIndexOf('-') + 1),
          label: name,
          example: short(example),
          sample: example,
        })),
      })),
    );
  }

  of(levelId: number): readonly LevelType[] {
    return this.items.find(({ id }) => id === `${this.course.id}-${levelId}`)?.types ?? [];
  }

  /** Returns an example question of a level, preferably of the first chosen type. */
  sampleOf(levelId: number, isChosen: (name: string) => boolean = () => false): string {
    const types = this.of(levelId);
    const type = types.find(({ name }) => isChosen(name)) ?? types.find(({ name }) => name === 'minus') ?? types[0];
    return type?.sample ?? '';
  }
}

/** The types that the pupil has picked. At first a default is chosen, which the pupil's first own choice replaces. */
export class Picked extends Set<string> {
  private given?: string;

  give(name: string | undefined): void {
    if (!this.size && name !== undefined) this.add((this.given = name));
  }

  press(name: string): void {
    const { given } = this;
    this.given = undefined;
    // Tapping the default confirms it.
    if (given === name) return;
    if (given !== undefined) this.delete(given);
    toggleType(this, name);
  }
}

/** Adds or removes a type. Products and quotients can be combined, but not with sums. */
function toggleType(chosen: Set<string>, name: string): void {
  if (chosen.delete(name)) return;
  for (const other of chosen) if (asksProducts(other) !== asksProducts(name)) chosen.delete(other);
  chosen.add(name);
}

/** Groups the cards: sums at the left, products and quotients at the right. */
export const byFamily = (cards: readonly Card[]) =>
  [
    { tint: 'leafTint', items: cards.filter(({ name }) => !asksProducts(name)) } as const,
    { tint: 'grapeTint', items: cards.filter(({ name }) => asksProducts(name)) } as const,
  ].filter(({ items }) => items.length);
