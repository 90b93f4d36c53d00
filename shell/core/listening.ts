import { languageKey } from '../../protocol/languages';
import { listeningCopy, listeningKey, readListening, type Listening, type Reading } from '../../protocol/listening';
import { recordIn, remember } from '../../protocol/storage';
import { Api, succeeded } from './api';
import { useUser } from './stores/user';
import { useUserUses, type UserUse } from './stores/userUses';

/** Those that the app's store has, too, and their names there. */
const uses = {
  readPlus: 'audioIncludePlus',
  read10: 'audioTypeShi',
  notUnit: 'audioNotUnit',
} as const satisfies Partial<Record<keyof Reading, keyof UserUse>>;

function use(listening: Listening): Listening {
  const { userId } = useUser();
  const flags = Object.entries(uses).map(([field, name]) => [name, listening[field as keyof Reading] === 'T']);
  useUserUses().setUserUse({ userId, ...Object.fromEntries(flags) });
  if (userId) remember(listeningCopy(userId), JSON.stringify(listening));
  return listening;
}

const stored = async (key: string) => (await succeeded(Api.getSharedVal({ key }))).val;
const store = (key: string, value: object) => succeeded(Api.setSharedVal({ key, val: JSON.stringify(value) }));

export const checkPersonalSetting = async (): Promise<Listening> => use(readListening(await stored(listeningKey)));

/** A shared value is changed as a whole: what it holds besides the change stays, whoever has written it. */
export async function changeListening(change: Partial<Listening>): Promise<Listening> {
  const listening = { ...readListening(await stored(listeningKey)), ...change };
  await store(listeningKey, listening);
  return use(listening);
}

export async function changeLanguageSetting(langmkstudent: string): Promise<void> {
  await store(languageKey, { ...recordIn(await stored(languageKey)), langmkstudent });
}
