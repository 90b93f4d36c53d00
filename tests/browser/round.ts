// Helpers for rounds of the calculation player.
import { operations } from '../../protocol/operations';
import type { Question } from '../../protocol/records';
import type { Game, Pupil } from './pupil';

const MINUS = { '-': 'Negative', '.': 'Dot' } as Record<string, string>;

/** Types an answer on the keypad and confirms it, in a browser or without one. */
export async function answer(game: Pick<Game, 'until' | 'call' | 'tap'>, text: string) {
  await game.until(() => game.call('find', 'keyboardBtn1Node'), 'the keypad');
  for (const sign of text) await game.tap(`keyboardBtn${MINUS[sign] ?? sign}Node`);
  await game.tap('keyboardBtnOkNode');
}

interface Round {
  game: Game;
  /** The questions as the server sent them. */
  questions: Question[];
  /** Returns the server's record of this round, or `undefined` while it is being played. */
  record: () => Promise<Stored | undefined>;
}

/** Opens a round with these settings in the page's address. */
export async function round(anna: Pupil, settings: string, account?: string): Promise<Round> {
  await anna.session(account);
  const before = await stored(anna);
  const reply = anna.page.waitForResponse((response) => response.url().includes(operations.levelQuestions.path));
  await anna.open(`calculatedemo?app=mkstudent-app&${settings}`);
  const { questions } = (await (await reply).json()) as { questions: Question[] };
  const record = async () => {
    const newest = await stored(anna);
    return newest?.id === before?.id ? undefined : newest;
  };
  return { game: await anna.game(), questions, record };
}

export type Stored = Record<string, string | number>;

/** Returns the pupil's newest record on the server. */
export async function stored(anna: Pupil): Promise<Stored | undefined> {
  const address = `${anna.url}${operations.recentlyGameResult.path}?gameName=zoro-redidirid`;
  const reply = (await (await anna.page.request.get(address)).json()) as { recentlyResult?: Stored };
  return reply.recentlyResult;
}
