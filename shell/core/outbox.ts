import { noteDone } from '../../protocol/contest/kept';
import { errOk } from '../../protocol/operations';
import { Outbox, type ResultRecord } from '../../protocol/outbox';
import { dropBegunPaper } from '../../protocol/storage';
import { core } from './core';
import { useUser } from './stores/user';
import { Urls } from './urls';

/** When the server had which result, by its moment. */
export const delivered = new Map<number, number>();

async function send(path: string, data: ResultRecord) {
  const options = { URL: Urls.at(path), method: 'POST', data, keyWord: '保存成绩' } as const; // not translated
  const reply = await core.send(core.assign(options));
  if (reply.err === errOk) delivered.set(data.timestamp, Date.now());
  return reply;
}

/** Results on their way to the server, those of the games included: what found no server waits on the phone. */
export const outbox = new Outbox({
  storage: localStorage,
  makeRoom: dropBegunPaper,
  pupil: () => useUser().userId,
  send,
  onDone: noteDone,
});

/** A server that was too slow or in trouble may take them now; nobody should have to start the app again for that. */
export const startOutbox = () => void setInterval(() => outbox.size && void outbox.flush(), 5000);
