/*
 * Reads the port from the environment, and tests whether a port is free by briefly listening on
 * it.
 */
import { once } from 'node:events';
import { createServer } from 'node:net';

export const port = Number(process.env.PORT ?? 8080);

/** Throws if another program uses the port. */
export async function checkPort(port: number, host = '0.0.0.0'): Promise<void> {
  const server = createServer((line) => line.destroy()).listen(port, host);
  await once(server, 'listening').catch((error: NodeJS.ErrnoException) => {
    if (error.code === 'EADDRINUSE')
      error.message = `Port ${port} is already in use. Is the app already running? Set PORT to use another port.`;
    throw error;
  });
  // Waits until the port is released, so that the caller can listen on it next.
  server.close();
  await once(server, 'close');
}
