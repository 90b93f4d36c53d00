import { afterAll, beforeEach, type RunnerTask, type RunnerTestFile } from 'vitest';

const met = new Set<string>();
const missed = new Map<string, Error>();

/** Remembers whether something of this name was on the screen. */
export function note(what: string, isThere: boolean): void {
  // Of "card1" and "card2" one is enough.
  const name = what.replace(/-?\d+/g, '#');
  if (isThere) met.add(name);
  else if (!missed.has(name)) {
    const error = new Error(
      `No test of this file has ever seen "${what}". If it has got another name, use that; else see it once where it is there.`,
    );
    // It is shown at the test's own line.
    error.stack = error.stack?.replace(/\n.*tests\/headless\/.*/g, '');
    missed.set(name, error);
  }
}

let file: RunnerTestFile | undefined;
beforeEach(({ task }) => void (file = task.file));

const hasPassed = (task: RunnerTask): boolean =>
  task.type === 'suite' ? task.tasks.every(hasPassed) : task.result?.state === 'pass';

// "It isn't there" proves nothing of a thing that has got another name: in some test of the file it must be there. A test
// that was left out, or has failed, might have seen it.
afterAll(() => {
  const unknown = [...missed].find(([name]) => !met.has(name));
  if (unknown && file?.tasks.every(hasPassed)) throw unknown[1];
});
