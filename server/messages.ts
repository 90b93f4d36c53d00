import type { Store } from './store';

interface Message {
  account: string | null;
  title: string;
  content: string;
  mobile: string;
  realname: string;
  createdate: string;
}

/** Removes control characters, which could change what a terminal shows, and indents further lines. */
const printable = (text: string) => text.replace(/\r?\n/g, '\n  ').replace(/[^\P{C}\n]/gu, '');

/** Returns the messages to the school as text, the newest last. */
export const messagesIn = (store: Store): string[] =>
  store
    .all<Message>(
      `select u.name as account, title, content, c.mobile, c.realname, createdate
        from complaints c left join users u on u.id = userId order by c.id`,
    )
    .map(({ account, title, content, mobile, realname, createdate }) =>
      printable(`${createdate}, account "${account ?? '?'}", from ${realname}, phone ${mobile}\n${title}\n${content}`),
    );
