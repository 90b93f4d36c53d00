// Deletes a pupil and everything that is stored about them, while the app is stopped: `npm run remove -- <account>`.
import { removePupil } from '../server/removal';
import { data, workOnData } from './data';

const account = process.argv[2] ?? '';
await workOnData({ failure: 'Nobody was removed', needsStop: true }, (store) => {
  const name = removePupil(store, account);
  return `"${account}" (${name}) was removed from ${data}. Earlier backups still contain the pupil's data.`;
});
