import { computed, shallowReactive, shallowRef } from 'vue';
import { languageKey } from '../../protocol/languages';
import {
  defaultListening,
  listeningCopy,
  listeningKey,
  readListening,
  type Listening,
  type Switches,
} from '../../protocol/listening';
import { recordIn, remember } from '../../protocol/storage';
import { Api, succeeded } from './api';
import { catchErrorMessage } from './notice';
import { useUser } from './stores/user';
import { useUserUses, type UserUse } from './stores/userUses';

/** Settings that the `userUses` store has too, with their names there. */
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

/** The latest change. Each one waits for the one before it, because it replaces the whole value. */
let latest: Promise<unknown> = Promise.resolve();

/**
 * Changes a value that other apps also write. The whole value is replaced, so this reads it first and keeps the other
 * fields. Nothing is written if the value stays the same, for example after a second tap.
 */
function change<Value extends object>(key: string, changed: (text: string) => Value): Promise<Value> {
  const done = latest.then(async () => {
    const before = await stored(key);
    const value = changed(before);
    const val = JSON.stringify(value);
    if (val !== before) await succeeded(Api.setSharedVal({ key, val }));
    return value;
  });
  latest = done.catch(() => {});
  return done;
}

/**
 * Loads the settings. If one is changed in the meantime, loads them again, because the reply may be older than the
 * change, or lost.
 */
export async function checkPersonalSetting(): Promise<Listening> {
  const before = latest;
  await before;
  try {
    const text = await stored(listeningKey);
    if (latest === before) return use(readListening(text));
  } catch (error) {
    if (latest === before) throw error;
  }
  return checkPersonalSetting();
}

type Change = Partial<Omit<Listening, 'inputOrder'>> & { inputOrder?: Partial<Listening['inputOrder']> };

const changed = (before: Listening, { inputOrder, ...others }: Change): Listening => ({
  ...before,
  ...others,
  inputOrder: { ...before.inputOrder, ...inputOrder },
});

/**
 * The settings for a screen that changes them. A change is visible immediately, and is undone if it can't be saved.
 * `load` requests the stored settings.
 */
export function useListening() {
  const saved = shallowRef(defaultListening);
  /** Changes that are still being saved. */
  const unsaved = shallowReactive(new Set<Change>());

  async function load(): Promise<void> {
    saved.value = await checkPersonalSetting();
  }

  async function choose(part: Change): Promise<void> {
    unsaved.add(part);
    try {
      saved.value = use(await change(listeningKey, (text) => changed(readListening(text), part)));
    } catch (error) {
      void catchErrorMessage(error);
    }
    unsaved.delete(part);
  }

  return { listening: computed(() => [...unsaved].reduce(changed, saved.value)), load, choose };
}

export const changeLanguageSetting = (langmkstudent: string) =>
  change(languageKey, (text) => ({ ...recordIn(text), langmkstudent }));
