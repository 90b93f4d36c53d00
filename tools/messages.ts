// Shows the messages that pupils and parents have sent to the school, also while the server runs: `npm run messages`.
import { messagesIn } from '../server/messages';
import { data, workOnData } from './data';

await workOnData({ failure: 'No messages' }, (store) => {
  const messages = messagesIn(store);
  return [`${messages.length || 'No'} message${messages.length === 1 ? '' : 's'} in ${data}`, ...messages].join('\n\n');
});
