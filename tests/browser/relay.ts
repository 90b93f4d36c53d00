import type { BatonLeg } from '../../protocol/contest/events';
import type { TestRoom } from './room';

/** Returns the legs of each team, as last reported by the room. */
export function batons(room: TestRoom): Map<number, BatonLeg[]> {
  const news = room.phones[0]?.told.SERVER_BATON?.flat() ?? [];
  return new Map(news.map(({ group, baton }) => [group, baton]));
}

/**
 * Lets the current runners among the other phones give their next answer. With `only`, just the runner of that team.
 */
export async function runOn(room: TestRoom, isRight = true, only?: number): Promise<void> {
  for (const [group, baton] of batons(room)) {
    if (only && group !== only) continue;
    const leg = baton.findIndex(({ status }) => status === 'run');
    const phone = room.phones.find(({ person }) => person.id === baton[leg]?.userId);
    if (!phone) continue;
    const { parts, templates } = phone.plan;
    const legs = parts.flatMap(({ temIndex, count }) => Array<number>(count).fill(templates[temIndex]!.batonIndex!));
    const given = phone.told.SERVER_ANSWERED?.flatMap(({ slots }) => slots) ?? [];
    const slot = legs.findIndex((one, i) => one === leg + 1 && !given.includes(i));
    if (slot >= 0) await phone.answer(slot, isRight);
  }
}
