import type { Flag } from '../../protocol/records';
import { Api, succeeded } from './api';
import { useUser } from './stores/user';
import { useUserUses } from './stores/userUses';

export const orders = ['Enter from the high position', 'Enter from the low position'] as const; // not translated: stored
export type Order = (typeof orders)[number];

export interface Colour {
  name: string;
  cname: string;
  color: string;
}

/** How a pupil hears questions and writes answers; the games read it too. */
export interface Listening {
  readPlus: Flag;
  read10: Flag;
  notUnit: Flag;
  inputOrder: Record<'plusMinusName' | 'multiplyName' | 'divideName', Order>;
  /** Colours of the tables in the question player. */
  bgColor?: Colour;
  fontColor?: Colour;
}

const key = 'user-listen-config';
const [high] = orders;
export const defaults: Listening = {
  readPlus: 'F',
  read10: 'F',
  notUnit: 'F',
  inputOrder: { plusMinusName: high, multiplyName: high, divideName: high },
};

const record = (text: string) => {
  const value: unknown = JSON.parse(text || '{}');
  return value && typeof value === 'object' ? value : {};
};

/** A shared value is changed as a whole: what it holds besides the change stays, whoever has written it. */
async function changeShared<Value extends object>(key: string, change: Partial<Value>): Promise<Value> {
  const { val } = await succeeded(Api.getSharedVal({ key }));
  const value = { ...record(val), ...change } as Value;
  await succeeded(Api.setSharedVal({ key, val: JSON.stringify(value) }));
  return value;
}

function remember({ readPlus, read10, notUnit }: Listening) {
  useUserUses().setUserUse({
    userId: useUser().userId,
    audioIncludePlus: readPlus === 'T',
    audioTypeShi: read10 === 'T',
    audioNotUnit: notUnit === 'T',
  });
}

export async function checkPersonalSetting(): Promise<Listening> {
  const { val } = await succeeded(Api.getSharedVal({ key }));
  const listening = { ...defaults, ...record(val) };
  remember(listening);
  return listening;
}

export async function changeListening(change: Partial<Listening>): Promise<Listening> {
  const listening = { ...defaults, ...(await changeShared<Listening>(key, change)) };
  remember(listening);
  return listening;
}

export const changeLanguageSetting = (langmkstudent: string) =>
  changeShared<{ langmkstudent: string }>('user-language-config', { langmkstudent });
