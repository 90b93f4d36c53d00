import http, { type RequestListener, type Server, type ServerOptions } from 'node:http';
import type { Socket } from 'node:net';
import { Held, type Part } from './held';

/** Connections by address. A phone has seven at most, and opens another when an idle one is gone. */
const lines = new Held<string>(3000);
/** Requests of one line that are being answered: browsers send the next one afterwards. */
const MOST_REQUESTS = 10;

interface Line extends Part<string> {
  requests: number;
}
const known = new WeakMap<Socket, Line>();

/** This one may stay for as long as it likes: each pupil has one. */
export function settle(socket: Socket): void {
  const line = known.get(socket);
  if (line) lines.release(line);
}

/** A server whose lines are limited in number, and in what each asks for at once. */
export function createServer(options: ServerOptions, answer: RequestListener): Server {
  const server = http.createServer(options, (request, response) => {
    const line = known.get(request.socket)!;
    if (line.requests >= MOST_REQUESTS) return line.drop();
    line.requests++;
    lines.hold(line, 1);
    // Quick answers count until others have had their turn.
    response.once('close', () => setImmediate(() => line.requests--));
    answer(request, response);
  });
  return server.on('connection', (socket: Socket) => {
    const line = { owner: socket.remoteAddress ?? '', requests: 0, drop: () => void socket.destroy() };
    known.set(socket, line);
    lines.hold(line, 1);
    socket.once('close', () => lines.release(line));
  });
}
