import { errIsLogout } from '../../protocol/operations';
import type { LangCode } from '../../protocol/records';
import { Api, succeeded } from './api';
import { outbox } from './outbox';
import { useUser } from './stores/user';
import { useUserUses } from './stores/userUses';
import { langType, switchLanguage } from './texts';

const pending = 'user-set-langType';

/** A language chosen on the login screen: shown at once, saved when somebody has logged in. */
export async function chooseLanguage(code: LangCode) {
  await switchLanguage(code);
  if (useUser().isKnown) await saveLanguage(code);
  else localStorage.setItem(pending, code);
}

async function saveLanguage(code: LangCode) {
  useUserUses().setUserUse({ userId: useUser().userId, langType: code });
  await switchLanguage(code);
  await Api.setSharedVal({ key: 'user-language-config', val: JSON.stringify({ langmkstudent: code }) }).catch(() => {});
}

/** Carries a language chosen before the login over to the pupil. */
export async function setLangBeforePageJump() {
  const code = localStorage.getItem(pending);
  if (!code) return;
  localStorage.removeItem(pending);
  await saveLanguage(code as LangCode);
}

/** On another phone the pupil finds the language chosen before. */
async function restoreLanguage() {
  if (localStorage.getItem('langType') || localStorage.getItem(pending)) return;
  const { val } = await Api.getSharedVal({ key: 'user-language-config' });
  if (val) await switchLanguage((JSON.parse(val) as { langmkstudent?: string }).langmkstudent);
}

/** The pupil's listening options. */
export async function checkPersonalSetting() {
  const reply = await succeeded(Api.getSharedVal({ key: 'user-listen-config' }));
  console.info('[App checkPersonalSetting] res:', reply.err);
  // not translated: only logged
  if (!reply.val) throw new Error(`user-listen-config为意外值：${reply.val}`);
  const { readPlus, read10 } = JSON.parse(reply.val) as { readPlus?: string; read10?: string };
  useUserUses().setUserUse({
    userId: useUser().userId,
    audioIncludePlus: readPlus === 'T',
    audioTypeShi: read10 === 'T',
  });
}

/** What follows a login or a restored session, before the first screen. */
async function afterLogin() {
  await useUser().loadAccess();
  useUserUses().setUserUse({ userId: useUser().userId, langType: langType.value });
  void outbox.flush();
  // The screens work without these.
  void restoreLanguage().catch((error) => console.warn('[session language]', error));
  void checkPersonalSetting().catch((error) => console.info('[session listening]', error));
  void useUser()
    .checkMatchOpen()
    .catch((error) => console.warn('[session checkMatchOpen]', error));
}

export async function login(account: string, password: string) {
  const user = useUser();
  await user.login({ account, password });
  try {
    await afterLogin();
  } catch (error) {
    user.clear();
    throw error;
  }
  await setLangBeforePageJump();
}

export async function logout() {
  await succeeded(Api.logout());
  useUser().clear();
}

let running: Promise<void> | undefined;

/**
 * Resolves once the pupil is logged in with details loaded; a session in the cookie is taken up. Rejects with what
 * stands in the way: nobody is logged in, or the server can't be asked.
 */
export function auth(): Promise<void> {
  running ??= check().finally(() => (running = undefined));
  return running;
}

/** What `auth` rejects with when there is no session at all. */
export const noSession = { err: errIsLogout, msg: '请先登录' };

async function check() {
  const user = useUser();
  if (user.isKnown && user.accessConfig) return;
  if (!user.token && !user.restore()) throw noSession;
  await user.info();
  await afterLogin();
}
