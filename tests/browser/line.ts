// A proxy between the phones and the server that can make single requests fail.
import { createServer, request as ask } from 'node:http';
import type { AddressInfo } from 'node:net';

/**
 * "silent": no answer. "half": the answer stops halfway. "cut": the connection closes halfway. "foreign": the answer is
 * the login page of a network.
 */
export type Fault = 'silent' | 'half' | 'cut' | 'foreign';

export async function openLine(goal: string) {
  const faults: { file: RegExp; fault: Fault; times: number }[] = [];
  /** Addresses of the requests that have failed. */
  const met: string[] = [];
  const server = createServer((from, to) => {
    const found = faults.find(({ file, times }) => times > 0 && file.test(from.url!));
    if (found) {
      found.times--;
      met.push(from.url!);
      if (found.fault === 'silent') return;
      if (found.fault === 'foreign')
        return void to.writeHead(200, { 'content-type': 'text/html' }).end('<!doctype html><h1>Free WiFi</h1>');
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
    /** Makes the next requests for a file fail. */
    fail: (file: RegExp, fault: Fault, times = 1) => void faults.push({ file, fault, times }),
    /** Lets all later requests succeed. */
    mend: () => void faults.splice(0),
    close() {
      server.closeAllConnections();
      server.close();
    },
  };
}
