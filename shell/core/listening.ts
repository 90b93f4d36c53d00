import { languageKey } from '../../protocol/languages';
import { listeningCopy, listeningKey, readListening, type Listening, type Switches } from '../../protocol/listening';
import { recordIn, remember } from '../../protocol/storage';
import { Api, succeeded } from './api';
import { useUser } from './stores/user';
import { useUserUses, type UserUse } from './stores/userUses';

/** Those that the app's store has, too, and their names there. */
const uses = {
  readPlus: 'audioIncludePlus',
  read10: 'audioTypeShi',
  notUnit: 'audioNotUnit',
} as const satisfies Partial<Record<keyof Switches, keyof UserUse>>;

function use(listening: Listening): Listening {
  const { userId } = useUser();
  const flags = Object.entries(uses).map(([field, name]) => [name, listening[field as keyof Switches] === 'T']);
  useUserUses().setUserUse({ userId, ...Object.fromEntries(flags) });
  if (userId) remember(listeningCopy(userId), JSON.stringify(listening));
  return listening;
}

const stored = async (key: string) => (await succeeded(Api.getSharedVal({ key }))).val;

let last: Promise<unknown> = Promise.resolve();

/**
 * A shared value is changed as a whole: what it holds besides the change stays, whoever has written it. So changes wait for
 * each other. One that is there already, such as a second tap, isn't written again.
 */
function change<Value extends object>(key: string, changed: (text: string) => Value): Promise<Value> {
  const done = last.then(async () => {
    const before = await stored(key);
    const value = changed(before);
    const val = JSON.stringify(value);
    if (val !== before) await succeeded(Api.setSharedVal({ key, val }));
    return value;
  });
  last = done.catch(() => {});
  return done;
}

export const checkPersonalSetting = (): Promise<Listening> =>
  last.then(async () => use(readListening(await stored(listeningKey))));

type Change = Partial<Omit<Listening, 'inputOrder'>> & { inputOrder?: Partial<Listening['inputOrder']> };

export async function changeListening({ inputOrder, ...others }: Change): Promise<Listening> {
  const listening = await change(listeningKey, (text) => {
    const before = readListening(text);
    return { ...before, ...others, inputOrder: { ...before.inputOrder, ...inputOrder } };
  });
  return use(listening);
}

export const changeLanguageSetting = (langmkstudent: string) =>
  change(languageKey, (text) => ({ ...recordIn(text), langmkstudent }));
