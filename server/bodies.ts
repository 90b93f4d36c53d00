import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { Readable } from 'node:stream';

/** The longest paper that can be asked for, with its answers, needs half of it. */
const LONGEST = 3e6;
const MOST_FIELDS = 200;

/** An error that says with which status the request is turned away. */
const refused = (statusCode: number) => Object.assign(new Error(), { statusCode });

type Done = (error: Error | null, fields?: Record<string, string>) => void;

/**
 * Requests are records of a few fields. One that is too long gets its answer at once, and what is still on its way
 * flows past: a line that is cut while a phone sends looks like a bad network, and the phone would send it for ever.
 */
function readForm(_request: FastifyRequest, body: Readable, done: Done): void {
  const chunks: Buffer[] = [];
  let length = 0;
  body.on('data', (chunk: Buffer) => {
    if (length > LONGEST) return;
    length += chunk.length;
    chunks.push(chunk);
    if (length <= LONGEST) return;
    chunks.length = 0;
    done(refused(413));
  });
  body.on('end', () => {
    if (length > LONGEST) return;
    const text = Buffer.concat(chunks).toString();
    // Splitting up millions of fields would hold up everybody else for minutes.
    if (text.split('&', MOST_FIELDS + 1).length > MOST_FIELDS) done(refused(400));
    else done(null, Object.fromEntries(new URLSearchParams(text)));
  });
  body.on('error', () => length > LONGEST || done(refused(400)));
}

export function readForms(app: FastifyInstance): void {
  app.removeAllContentTypeParsers();
  app.addContentTypeParser('application/x-www-form-urlencoded', readForm);
}
