// Sets a new password for an account, even while the server is running: `npm run password -- <account>`.
import { resetPassword } from '../server/teachers';
import { data, workOnData } from './data';

const account = process.argv[2] ?? '';
await workOnData(
  { failure: 'The password was not changed' },
  async (store) => `The new password of "${account}" is "${await resetPassword(store, account)}" (data in ${data})`,
);
