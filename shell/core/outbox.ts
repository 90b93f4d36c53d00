import { noteDone } from '../../protocol/contest/kept';
import { Outbox, type ResultRecord } from '../../protocol/outbox';
import { dropBegunPaper } from '../../protocol/storage';
import { core } from './core';
import { useUser } from './stores/user';
import { Urls } from './urls';

function send(path: string, data: ResultRecord) {
  const options = { URL: Urls.at(path), method: 'POST', data, keyWord: '保存成绩', keepalive: true } as const; // not translated
  return core.send(core.assign(options));
}

/** Called when the server has stored a result, or has refused it too often. */
export const whenDone: ((path: string, record: ResultRecord) => void)[] = [noteDone];

/** Sends results to the server, including those of the games. Results that can't be sent are stored on the phone. */
export const outbox = new Outbox({
  storage: localStorage,
  makeRoom: dropBegunPaper,
  pupil: () => useUser().userId,
  send,
  onDone: (path, record) => whenDone.forEach((note) => note(path, record)),
});

/** Retries unsent results every five seconds, so that nobody has to restart the app after a server problem. */
export const startOutbox = () => void setInterval(() => outbox.size && void outbox.flush(), 5000);
