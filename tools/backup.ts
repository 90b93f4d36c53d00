// Copies the pupils' data into one file, even while the server is running: `npm run backup -- <file>`.
import { mkdirSync } from 'node:fs';
import path from 'node:path';
import { now } from '../server/operation';
import { backup } from '../server/store';
import { data } from './data';
import { root } from './run';

const file = path.resolve(process.argv[2] ?? path.join(root, 'backups', `school-${now().replace(/\D/g, '')}.db`));
try {
  mkdirSync(path.dirname(file), { recursive: true });
  backup(data, file);
  console.log(`The backup of ${data} is in ${file}`);
} catch (error) {
  console.error(`The backup failed: ${(error as Error).message}`);
  process.exitCode = 1;
}
