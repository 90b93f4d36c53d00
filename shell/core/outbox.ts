import { Outbox } from '../../protocol/outbox';
import { dropBegunPaper } from '../../protocol/storage';
import { core } from './core';
import { useUser } from './stores/user';
import { Urls } from './urls';

/** Results on their way to the server, those of the games included: what found no server waits on the phone. */
export const outbox = new Outbox({
  storage: localStorage,
  makeRoom: dropBegunPaper,
  pupil: () => useUser().userId,
  send: (path, data) => core.send(core.assign({ URL: Urls.at(path), method: 'POST', data, keyWord: '保存成绩' })), // not translated
});

/** A server that was too slow or in trouble may take them now; nobody should have to start the app again for that. */
export const startOutbox = () => void setInterval(() => outbox.size && void outbox.flush(), 5000);
