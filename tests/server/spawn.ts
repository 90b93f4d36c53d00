import { spawn, type ChildProcess } from 'node:child_process';
import { operations, type OperationName, type AnswerOf, type RequestOf } from '../../protocol/operations';
import type { RoomSettings } from '../../server/contest/settings';

export interface OwnServer {
  url: string;
  process: ChildProcess;
}

/**
 * Starts a server in its own process, so that it can be killed and an attack on it can't stop the test. Port 0 means
 * any free port. `settings` replace those of the contest rooms.
 */
export async function spawnServer(
  data: string,
  port = 0,
  settings: Record<number, Partial<RoomSettings>> = {},
): Promise<OwnServer> {
  const file = (name: string) => JSON.stringify(new URL(`../../server/${name}`, import.meta.url));
  const script = `import { startServer } from ${file('main.ts')};
    import { rooms } from ${file('contest/settings.ts')};
    const settings = ${JSON.stringify(settings)};
    for (const room of rooms) Object.assign(room.settings, settings[room.id]);
    const { url } = await startServer({ port: ${port}, data: ${JSON.stringify(data)}, quiet: true, test: true });
    console.log(url);`;
  const child = spawn(process.execPath, ['--import', 'tsx', '--input-type=module', '-e', script], {
    stdio: ['ignore', 'pipe', process.env.SHOW_ERRORS ? 'inherit' : 'ignore'],
  });
  const url = await new Promise<string>((resolve, reject) => {
    child.stdout.once('data', (line) => resolve(String(line).trim()));
    child.once('exit', () => reject(new Error('the server has ended')));
  });
  return { url, process: child };
}

export type Open = Record<string, string | number>;

/** Returns a function that sends requests to the server at `url`, like a phone. */
export const asker =
  (url: string) =>
  async <Name extends OperationName>(
    name: Name,
    fields: RequestOf<Name> | Open = {},
    headers: Record<string, string> = {},
  ): Promise<AnswerOf<Name>> => {
    const body = new URLSearchParams(fields as Record<string, string>);
    const reply = await fetch(url + operations[name].path, { method: 'POST', body, headers });
    return (await reply.json()) as AnswerOf<Name>;
  };
