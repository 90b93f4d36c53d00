// Measures the speed that children notice: server replies for a class, loading on a cheap phone and script time per
// frame. Also measures what rounds leave in memory.
import { pages } from '../game/pages';
import type { Pupil } from '../tests/browser/pupil';
import { openSchool } from '../tests/browser/school';
import { timeStarts, type Start } from '../tests/browser/start';
import { compressFiles } from '../server/web';
import { measureServer } from './load';
import { build } from './run';

const kilobytes = (bytes: number) => Math.round(bytes / 1024);
const median = (list: number[]) => [...list].sort((a, b) => a - b)[Math.floor(list.length / 2)] ?? 0;

let failed = false;
function tell(what: string, value: number, unit: string, budget: number) {
  const bad = value > budget;
  failed ||= bad;
  console.log(`${bad ? '✗' : '✓'} ${what.padEnd(56)} ${String(value).padStart(8)} ${unit} (at most ${budget})`);
}

const fast = { offline: false, downloadThroughput: -1, uploadThroughput: -1 };

/**
 * Measures the compressed size of downloads: the code until the first screen reacts to taps, and all files until the
 * page has finished loading.
 */
async function traffic(pupil: Pupil, open: () => Promise<unknown>) {
  const session = await pupil.page.context().newCDPSession(pupil.page);
  await session.send('Network.enable');
  // A slow connection, so that files requested after the first screen also arrive after it.
  await session.send('Network.emulateNetworkConditions', { ...fast, latency: 300 });
  const kinds = new Map<string, string>();
  const sizes = { code: 0, all: 0 };
  let isStarted = false;
  session.on('Network.responseReceived', ({ requestId, type }) => kinds.set(requestId, type));
  session.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    sizes.all += encodedDataLength;
    if (!isStarted && ['Script', 'Stylesheet'].includes(kinds.get(requestId) ?? '')) sizes.code += encodedDataLength;
  });
  await open();
  isStarted = true;
  await pupil.page.waitForLoadState('networkidle');
  return sizes;
}

for (const measured of await measureServer()) tell(...measured);

await compressFiles(process.env.WEB_DIR ?? (await build('test')));
const school = await openSchool();

const home = await school.pupil();
await home.session();
const shell = await traffic(home, () => home.open('/'));
tell('shell: start-up code', kilobytes(shell.code), 'KB', 300);

for (const page of pages) {
  const pupil = await school.pupil();
  await pupil.session();
  const size = await traffic(pupil, async () => {
    await pupil.open(page.path);
    await pupil.game();
  });
  tell(`${page.path}: start-up code with engine and kit`, kilobytes(size.code), 'KB', 260);
  tell(`${page.path}: everything it loads`, kilobytes(size.all), 'KB', 1536);
  await school.leave();
}

/**
 * Pages that are opened one after the other on one phone, with the limit in kilobytes for each until it reacts to taps.
 */
const journeys: [address: string, kilobytes: number][][] = [
  [['/', 240]],
  [
    ['find/calculate?type=plus', 440],
    ['thought/hyjj', 90],
  ],
  [['thought/hyjj', 370]],
  // This page also loads its levels and music.
  [['find/link', 380]],
  [['find/game1004', 390]],
  [['classpk', 380]],
  [['paperlessExam', 380]],
];
for (const journey of journeys) {
  const runs: Start[][] = [];
  // The best of several runs, because the others are slowed down by other work on this machine.
  for (let i = 0; i < 3; i++) runs.push(await timeStarts(school, ...journey.map(([address]) => address)));
  journey.forEach(([address, most], i) => {
    const name = `${address === '/' ? 'shell' : address}${i ? `, after ${journey[i - 1]![0]}` : ''}`;
    tell(`${name}: first tap on a slow connection`, Math.min(...runs.map((run) => run[i]!.ms)), 'ms', i ? 2650 : 4200);
    tell(`${name}: loaded until then`, kilobytes(Math.min(...runs.map((run) => run[i]!.bytes))), 'KB', most);
  });
}

const crowd = await school.pupil({ renderer: 'webgl' });
await crowd.open('nodes?crowd');
const game = await crowd.game();
await game.run(8000);
tell('script per frame, 1,000 sprites and 144 numbers', +median(await game.call('frames')).toFixed(2), 'ms', 4);
await school.leave();

for (const [i, name] of ['flickering digits', 'obstacles', 'inner reflection', 'outer reflection'].entries()) {
  const pupil = await school.pupil({ renderer: 'webgl' });
  await pupil.session();
  await pupil.open(`calculatedemo?mode=light&ncount=40&disturb=${i + 1}`);
  const round = await pupil.game();
  await round.run(14_000);
  tell(`script per frame, flashed numbers with ${name}`, +median(await round.call('frames')).toFixed(2), 'ms', 4);
  await school.leave();
}

const rounds = await school.pupil({ handClock: true });
await rounds.open('nodes');
const nodes = await rounds.game();
const again = async (times: number) => {
  for (let i = 0; i < times; i++) {
    await nodes.tap('redo');
    await nodes.run(50);
  }
  return nodes.call('counts');
};
const before = await again(2);
const after = await again(100);
for (const key of Object.keys(before) as (keyof typeof before)[])
  tell(`left behind by 100 screens of 200 nodes: ${key}`, after[key] - before[key], '', 0);

await school.close();
process.exit(failed ? 1 : 0);
