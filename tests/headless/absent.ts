import { afterAll, beforeEach, type RunnerTask, type RunnerTestFile } from 'vitest';

const met = new Set<string>();
const missed = new Map<string, Error>();

/** Records whether a node with this name was visible. */
export function note(what: string, isThere: boolean): void {
  // Names that only differ in a number, such as "card1" and "card2", count as one.
  const name = what.replace(/-?\d+/g, '#');
  if (isThere) met.add(name);
  else if (!missed.has(name)) {
    const error = new Error(
      `No test of this file has ever seen "${what}". If it has got another name, use that; else see it once where it is there.`,
    );
    // Removes the helpers from the stack, so that the error points to the test's own line.
    error.stack = error.stack?.replace(/\n.*tests\/headless\/.*/g, '');
    missed.set(name, error);
  }
}

let file: RunnerTestFile | undefined;
beforeEach(({ task }) => void (file = task.file));

const hasPassed = (task: RunnerTask): boolean =>
  task.type === 'suite' ? task.tasks.every(hasPassed) : task.result?.state === 'pass';

// Fails if a test has checked the absence of a node that no test of the file has ever seen, because the node may have
// been renamed. Skipped or failed tests might have seen it, so then nothing is checked.
afterAll(() => {
  const unknown = [...missed].find(([name]) => !met.has(name));
  if (unknown && file?.tasks.every(hasPassed)) throw unknown[1];
});
