// Measures how long a child has to wait. A cheap phone with a slow connection opens the app or a page and taps.
import type { School } from './school';

/** A connection with 1.6 Mbit/s, and a processor with a quarter of this machine's speed. */
const line = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 94_000 };
const SLOWER = 4;

export interface Start {
  /** Milliseconds until the first screen is visible and reacts to a tap. */
  ms: number;
  bytes: number;
}

/**
 * Opens addresses one after another on a new phone. Later ones can use files that earlier ones have left in the cache.
 */
export async function timeStarts(school: School, ...addresses: string[]): Promise<Start[]> {
  const pupil = await school.pupil({ phone: true });
  await pupil.session();
  const starts: Start[] = [];
  for (const address of addresses) {
    const page = await pupil.page.context().newPage();
    const session = await page.context().newCDPSession(page);
    let bytes = 0;
    session.on('Network.loadingFinished', ({ encodedDataLength }) => (bytes += encodedDataLength));
    await session.send('Network.enable');
    await session.send('Network.emulateNetworkConditions', line);
    await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
    await page.goto(pupil.addressOf(address), { waitUntil: 'commit' });
    const handle = await page.waitForFunction(() => performance.getEntriesByName('started')[0]?.startTime, undefined, {
      polling: 20,
      timeout: 60_000,
    });
    starts.push({ ms: Math.round((await handle.jsonValue())!), bytes });
    await page.close();
  }
  await school.leave();
  return starts;
}
