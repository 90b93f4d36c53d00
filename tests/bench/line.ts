// A line between the phones and the server, on which single requests come to nothing.
import { createServer, request as ask } from 'node:http';
import type { AddressInfo } from 'node:net';

/** "silent": no answer comes. "half": it stops in its middle. "cut": there the connection ends. */
export type Fault = 'silent' | 'half' | 'cut';

export async function openLine(goal: string) {
  const faults: { file: RegExp; fault: Fault; times: number }[] = [];
  /** Each request that met a fault. */
  const met: string[] = [];
  const server = createServer((from, to) => {
    const found = faults.find(({ file, times }) => times > 0 && file.test(from.url!));
    if (found) {
      found.times--;
      met.push(from.url!);
      if (found.fault === 'silent') return;
    }
    const { method, headers, url } = from;
    const onward = ask(goal + url, { method, headers: { ...headers, host: new URL(goal).host } }, (answer) => {
      to.writeHead(answer.statusCode!, answer.headers);
      if (!found) return void answer.pipe(to);
      answer.once('data', (part: Buffer) => {
        to.write(part.subarray(0, part.length / 2), () => found.fault === 'cut' && to.destroy());
        answer.destroy();
      });
    });
    onward.on('error', () => to.destroy());
    from.pipe(onward);
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    met,
    /** What befalls the next requests of a file. */
    fail: (file: RegExp, fault: Fault, times = 1) => void faults.push({ file, fault, times }),
    close() {
      server.closeAllConnections();
      server.close();
    },
  };
}
