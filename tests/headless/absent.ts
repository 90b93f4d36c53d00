import { afterAll, beforeEach, type RunnerTask, type RunnerTestFile } from 'vitest';

const met = new Set<string>();
const missed = new Set<string>();

/** Remembers whether something of this name was on the screen. */
export function note(what: string, isThere: boolean): void {
  // Of "card1" and "card2" one is enough.
  (isThere ? met : missed).add(what.replace(/-?\d+/g, '#'));
}

let file: RunnerTestFile | undefined;
beforeEach(({ task }) => void (file = task.file));

const isWhole = (task: RunnerTask): boolean =>
  task.mode === 'run' && (task.type !== 'suite' || task.tasks.every(isWhole));

// "It isn't there" proves nothing of a thing that has got another name: in some test of the file it must be there.
afterAll(() => {
  const unknown = [...missed].filter((what) => !met.has(what));
  if (unknown.length && file?.tasks.every(isWhole))
    throw new Error(`Only ever found absent, so perhaps renamed: ${unknown.join(', ')}`);
});
