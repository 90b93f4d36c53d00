import type { ContestTemplate } from '../../../protocol/contest/events';
import { $_RANK, lastGiven, StudentRankList } from './records';

/** The slots of a level, a leg or a part, from `first` up to, but not including, `end`. */
interface Section {
  first: number;
  end: number;
  /** True if each player only answers the first question, because the baton is then passed on. */
  isLeg?: boolean;
}

/** Returns the levels or legs of a round. Rounds without them have a single section. */
export function sectionsOf(slots: readonly ContestTemplate[]): Section[] {
  const sections: Section[] = [];
  slots.forEach(({ levelIndex, batonIndex }, slot) => {
    const before = slots[slot - 1];
    if (before && before.levelIndex === levelIndex && before.batonIndex === batonIndex) sections.at(-1)!.end++;
    else sections.push({ first: slot, end: slot + 1, isLeg: !!batonIndex });
  });
  return sections;
}

const STORED = 'askedSlots';

/**
 * Knows which questions the class was asked, for a teacher who goes through them. Each section has more questions than
 * anybody can answer.
 */
export class Asked {
  /** The last slot that anybody has answered in each section. */
  private readonly reached = new Map<Section, number>();

  constructor(private readonly sections: readonly Section[]) {
    // The room doesn't send earlier answers again after a reload.
    const [roundId, ...slots] = JSON.parse(sessionStorage.getItem(STORED) ?? '[]') as number[];
    if (roundId === $_RANK.roundId) for (const slot of slots) this.reach(slot);
  }

  private reach(slot: number): void {
    const section = this.sections.find(({ first, end }) => slot >= first && slot < end);
    if (section) this.reached.set(section, Math.max(slot, this.reached.get(section) ?? 0));
  }

  /** Called when the ranking has changed, because it only has each player's last answer. */
  note(): void {
    const { starttime, roundId } = $_RANK;
    for (const { lastU, lastAnswerAt } of StudentRankList)
      // When a round begins, the list still has the answers of the last one.
      if (starttime && Number(lastAnswerAt) >= starttime) this.reach(lastGiven(lastU)?.qi ?? -1);
    sessionStorage.setItem(STORED, JSON.stringify([roundId, ...this.reached.values()]));
  }

  /** Returns the slots that the class was asked. `open`: a slot of the section that was opened last, if that is known. */
  slots(open = 0): number[] {
    const { sections, reached } = this;
    const last = Math.max(
      0,
      sections.findLastIndex((section) => reached.has(section)),
    );
    return sections.flatMap((section, i) => {
      const { first, end, isLeg } = section;
      if (i > last && first > open) return [];
      // A page that was opened during the round doesn't know how far the class came in earlier sections.
      const to = reached.get(section) ?? (i > last || isLeg ? first : end - 1);
      return Array.from({ length: to + 1 - first }, (_, n) => first + n);
    });
  }
}
