// Runs all checks: format, types, lint, unit tests, the builds and the browser tests. The last line is a summary.
import { readFileSync, rmSync } from 'node:fs';
import path from 'node:path';
import { chromium, installHeadless } from './chromium';
import { build, buildArt, root, run } from './run';

const started = Date.now();
/**
 * Counts from the start of the whole run, so the time printed after a step isn't that step's own
 * duration.
 */
const seconds = () => `${Math.round((Date.now() - started) / 1000)} s`;
const report = (name: string) => path.join(root, `.cache/${name}.json`);
const failures: string[] = [];

/**
 * Never rejects: an error from the work ends up in `failures` under the step's name. Awaiting a
 * step therefore only means that it has ended, and the other steps go on.
 */
async function step(name: string, work: () => Promise<unknown>) {
  try {
    await work();
    console.log(`✓ ${name} (${seconds()})`);
  } catch (error) {
    failures.push(name);
    console.log(`✗ ${name} (${seconds()}): ${(error as Error).message}`);
  }
}
const tests = (project: string) => async () => {
  // Without this, a run that dies before writing its report would be counted with the numbers of
  // an earlier one.
  rmSync(report(project), { force: true });
  await run('vitest', [
    'run',
    '--project',
    project,
    '--reporter=default',
    '--reporter=json',
    `--outputFile.json=${report(project)}`,
  ]);
};

const cache = (name: string) => path.join(root, '.cache', name);
const formatted = step('format', () =>
  run('prettier', [
    ...['--check', '--log-level', 'warn', '--cache', '--cache-strategy', 'content'],
    ...['--cache-location', cache('prettier'), '.'],
  ]),
);
const browser = step('Chromium', async () => {
  await installHeadless();
  process.env.CHROME_PATH = await chromium();
});
await step('art', () => buildArt({ quiet: true }));
const built = step('test build', () => build('test'));

async function playInBrowser() {
  await Promise.all([built, browser]);
  // Both promises also resolve after a failure, so the names in `failures` decide; they must match
  // those given to `step`.
  if (!failures.includes('test build') && !failures.includes('Chromium')) await step('browser tests', tests('browser'));
}

/** Runs one after the other, because each of these needs more than a gigabyte of memory. */
async function compile() {
  await formatted;
  await step('types', () => run('vue-tsc', ['--noEmit', '--incremental', '--tsBuildInfoFile', cache('types.json')]));
  await step('lint', () => run('eslint', ['.']));
  // The test build has been running since before this function was called, and the two builds must
  // not overlap.
  await built;
  await step('app build', () => build());
}

await Promise.all([step('unit tests', tests('unit')), playInBrowser(), compile()]);

let passed = 0;
let failed = 0;
for (const project of ['unit', 'browser']) {
  try {
    const result = JSON.parse(readFileSync(report(project), 'utf8'));
    passed += result.numPassedTests;
    failed += result.numFailedTests;
  } catch {
    // A missing or unreadable report makes the whole run fail, even if no test is known to have
    // failed.
    failures.push(`${project} tests gave no report`);
  }
}
if (failures.length) console.log(`\nFailed: ${failures.join(', ')}`);
console.log(`\n${passed} passed, ${failed} failed`);
process.exit(failures.length || failed ? 1 : 0);
