import { noteDone } from '../../protocol/contest/kept';
import { errOk } from '../../protocol/operations';
import { Outbox, type ResultRecord } from '../../protocol/outbox';
import { dropBegunPaper } from '../../protocol/storage';
import { core } from './core';
import { useUser } from './stores/user';
import { Urls } from './urls';

/** When the server received each result, by the result's timestamp. */
export const delivered = new Map<number, number>();

async function send(path: string, data: ResultRecord) {
  const options = { URL: Urls.at(path), method: 'POST', data, keyWord: '保存成绩' } as const; // not translated
  const reply = await core.send(core.assign(options));
  if (reply.err === errOk) delivered.set(data.timestamp, Date.now());
  return reply;
}

/** Sends results to the server, including those of the games. Results that can't be sent are stored on the phone. */
export const outbox = new Outbox({
  storage: localStorage,
  makeRoom: dropBegunPaper,
  pupil: () => useUser().userId,
  send,
  onDone: noteDone,
});

/** Retries unsent results every five seconds, so that nobody has to restart the app after a server problem. */
export const startOutbox = () => void setInterval(() => outbox.size && void outbox.flush(), 5000);
