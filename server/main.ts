import Fastify, { type FastifyError } from 'fastify';
import { randomBytes } from 'node:crypto';
import type { AddressInfo } from 'node:net';
import { networkInterfaces } from 'node:os';
import path from 'node:path';
import { socketPath } from '../protocol/contest/events';
import { errFailed, errRefused, operations, type OperationName } from '../protocol/operations';
import { readForms } from './bodies';
import { seedContests } from './contest/seed';
import { Contests, noteRefused } from './contest/sockets';
import { Failures } from './failures';
import { checkPort } from './port';
import { answer, loggedOut, senderOf } from './requests';
import { demoLogin, seed } from './seed';
import { clipRoute, Clips } from './speech/clips';
import { claim, explained, fillReserve, Store } from './store';
import { protectTeachers } from './teachers';
import { logError, messageFor } from './errors';
import { Later } from './turns';
import { compressFiles, serveApp } from './web';

export interface ServerOptions {
  /** Port to listen on, or 0 for any free one. */
  port: number;
  /** Folder of the data file and the spoken clips. It is created and filled if it doesn't exist. */
  data: string;
  /** Folder of the built app, which is served beside the operations. */
  web?: string;
  /** Folder of the build before that. Files that the new build lacks are still served from there. */
  earlier?: string;
  quiet?: boolean;
  /** Listens only on this machine, and lets tests plan failures. */
  test?: boolean;
}

export interface Server {
  url: string;
  /** For tests: plans failures for the next requests of an operation. */
  failures: Failures;
  close(): Promise<void>;
}

/** Browsers mustn't guess content types, and only our own pages may show ours in frames. */
const safety = {
  'x-content-type-options': 'nosniff',
  'x-frame-options': 'SAMEORIGIN',
  'referrer-policy': 'same-origin',
};

function secretOf(store: Store): string {
  store.run(`insert into settings values ('clips', ?) on conflict do nothing`, randomBytes(24).toString('base64url'));
  return store.one<{ val: string }>(`select val from settings where key = 'clips'`)!.val;
}

export async function startServer(options: ServerOptions): Promise<Server> {
  const claimed = claim(options.data);
  try {
    return await serve(options, claimed);
  } catch (error) {
    claimed.free();
    throw explained(options.data, error);
  }
}

async function serve(
  { port, data, web, earlier, quiet, test }: ServerOptions,
  claimed: { free(): void },
): Promise<Server> {
  const host = test ? '127.0.0.1' : '0.0.0.0';
  // An earlier version may still be serving the class, so its data mustn't be updated.
  await checkPort(port, host);
  const store = new Store(data);
  await seed(store);
  await seedContests(store, Number(process.env.PUPILS) || 0);
  const clips = new Clips({ folder: path.join(data, 'clips'), secret: secretOf(store) });
  const failures = new Failures();
  const contests = new Contests(store);
  fillReserve(data);
  const services = { store, clips, contests, failures: test ? failures : undefined };

  const app = Fastify({
    requestTimeout: 120_000,
    keepAliveTimeout: 72_000,
    http: { headersTimeout: 10_000, connectionsCheckingInterval: 5000 },
    forceCloseConnections: true,
    routerOptions: { maxParamLength: 8000 },
  });
  app.addHook('onRequest', (_request, reply, done) => {
    reply.headers(safety);
    done();
  });
  app.setErrorHandler((error: FastifyError, request, reply) => {
    const { statusCode = 500 } = error;
    const answers: Record<number, object> = {
      401: loggedOut,
      // Sent like any other refusal, so that the phone stops sending the request again.
      413: { err: errRefused, msg: '内容太长了' },
      503: { err: errFailed, msg: messageFor(error) },
    };
    // Keeps the connection open for the rest of the request.
    if (answers[statusCode]) return reply.header('connection', 'keep-alive').send(answers[statusCode]);
    if (statusCode >= 500 && !(error instanceof Later)) logError(`server ${request.routeOptions.url}`, error);
    return reply.code(statusCode).send();
  });
  readForms(app, (request) => senderOf(store, request));
  for (const name of Object.keys(operations) as OperationName[]) {
    app.route({
      method: ['GET', 'POST'],
      url: operations[name].path,
      handler: (request, reply) => answer(name, services, request, reply),
    });
  }
  app.get<{ Params: { name: string } }>(`${clipRoute}:name`, async (request, reply) => {
    const mp3 = await clips.get(request.params.name, () => request.raw.socket.destroyed);
    if (!mp3) return reply.code(404).send();
    return reply.type('audio/mpeg').header('cache-control', 'private, max-age=604800').send(mp3);
  });
  app.get<{ Params: { name: string } }>('/morvik/student/pictures/:name', (request, reply) => {
    const name = request.params.name.replace(/\.svg$/, '');
    const picture = store.one<{ svg: string }>('select svg from pictures where name = ?', name);
    if (!picture) return reply.code(404).send();
    // Canvases can't draw an SVG without a size.
    const svg = picture.svg.replace(/^<svg (?![^>]*\swidth=)/, '<svg width="160" height="160" ');
    return reply.type('image/svg+xml').header('cache-control', 'max-age=86400').send(svg);
  });
  app.get(socketPath, (_request, reply) => {
    noteRefused('it came without "Upgrade". A proxy must pass on the headers "Upgrade" and "Connection"');
    return reply.code(426).header('upgrade', 'websocket').send();
  });
  if (web) await serveApp(app, web, earlier);
  contests.serve(app.server);
  // Open connections would keep the server from closing.
  app.addHook('preClose', async () => contests.close());

  // The long backlog is for a whole class that opens the app together.
  await app.listen({ port, host, backlog: 2000 });
  const passwords = await protectTeachers(store, process.env.TEACHER_PASSWORD);
  const at = (host: string) => `http://${host}:${(app.server.address() as AddressInfo).port}`;
  const url = at(test ? '127.0.0.1' : 'localhost');
  if (web && !test)
    void compressFiles(web).catch((error) => console.error('[server] could not compress the files of the app:', error));
  if (!test) clips.start();
  if (!quiet && web) {
    const others = Object.values(networkInterfaces())
      .flatMap((list) => list ?? [])
      .filter(({ family, internal }) => family === 'IPv4' && !internal)
      .map(({ address }) => at(address));
    console.log([`The app runs at ${url}`, ...others].join('\n  and for phones at '));
  }
  if (!test) for (const password of passwords) console.log(password);
  if (!quiet) console.log(await demoLogin(store));
  return {
    url,
    failures,
    async close() {
      await app.close();
      clips.close();
      store.close();
      claimed.free();
    },
  };
}
