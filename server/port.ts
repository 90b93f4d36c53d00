import { once } from 'node:events';
import { createServer } from 'node:net';

/** Throws when another program has the port. */
export async function checkPort(port: number, host = '0.0.0.0'): Promise<void> {
  const server = createServer((line) => line.destroy()).listen(port, host);
  await once(server, 'listening');
  server.close();
  await once(server, 'close');
}
