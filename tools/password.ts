// Sets a new password for an account whose own is lost, also while the server runs: `npm run password -- <account>`.
import { existsSync } from 'node:fs';
import path from 'node:path';
import { Store } from '../server/store';
import { resetPassword } from '../server/teachers';
import { root } from './run';

const data = process.env.DATA_DIR ?? path.join(root, 'data');
const account = process.argv[2] ?? '';
try {
  if (!existsSync(path.join(data, 'school.db'))) throw new Error(`there is no data in ${data}`);
  // An earlier version may still be serving the class.
  const store = new Store(data, { isGuest: true });
  try {
    console.log(`"${account}" logs in with the password "${await resetPassword(store, account)}"`);
  } finally {
    store.close();
  }
} catch (error) {
  console.error(`No new password: ${(error as Error).message}`);
  process.exitCode = 1;
}
