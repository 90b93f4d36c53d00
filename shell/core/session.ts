import { errIsLogout } from '../../protocol/operations';
import { keepUnsent } from '../../protocol/contest/kept';
import { languageKey, type LangCode } from '../../protocol/languages';
import { deviceKey } from '../../protocol/outbox';
import { Api, succeeded } from './api';
import { app } from './app';
import { getColumnLimit } from './columns';
import { ask, catchErrorMessage } from './notice';
import { outbox } from './outbox';
import { phone } from './phone';
import { router } from './router';
import { changeLanguageSetting, checkPersonalSetting } from './listening';
import { forgetStars } from './stars';
import { useUser } from './stores/user';
import { useUserUses } from './stores/userUses';
import { getLang, langType, switchLanguage } from './texts';
import { recordIn, remember } from '../../protocol/storage';

/** Storage key of a language that was chosen before the login. It becomes that of the pupil who logs in. */
const pending = 'user-set-langType';
/** Storage key of a language that the server doesn't have yet. It must not become another pupil's. */
const unsaved = () => `${pending}:${useUser().userId}`;
/**
 * Storage key of the phone's own language, which is chosen before a login. A pupil's saved language doesn't change it.
 */
const phoneKey = 'phone-langType';

/** Shows the language that was used last. If the phone has no language of its own yet, this one is stored as such. */
export async function startLanguage() {
  const last = localStorage.getItem('langType') ?? app.lang;
  if (!localStorage.getItem(phoneKey)) remember(phoneKey, last);
  await switchLanguage(last);
}

/** Shows the language immediately, and saves it as soon as a pupil is logged in. */
export async function chooseLanguage(code: LangCode) {
  await switchLanguage(code);
  // The user has chosen another language in the meantime.
  if (langType.value !== code) return;
  remember(pending, code);
  if (useUser().isKnown) await setLangBeforePageJump();
  else remember(phoneKey, code);
}

/** Returns the language that has to be saved for this pupil, if any. */
const languageToSave = () => (localStorage.getItem(pending) ?? localStorage.getItem(unsaved())) as LangCode | null;

function forgetPending() {
  for (const key of [pending, unsaved()]) localStorage.removeItem(key);
}

/** Saves the language that was chosen before the login, or couldn't be saved before, as the pupil's own. */
export async function setLangBeforePageJump() {
  const code = languageToSave();
  const key = unsaved();
  if (!code) return;
  // Stays on the phone until the server has it, because the app may be closed before.
  localStorage.removeItem(pending);
  remember(key, code);
  useUserUses().setUserUse({ userId: useUser().userId, langType: code });
  await switchLanguage(code);
  void changeLanguageSetting(code).then(
    // The pupil may have chosen another language in the meantime.
    () => localStorage.getItem(key) === code && localStorage.removeItem(key),
    // Saved again at the next start.
    () => {},
  );
}

/** Shows the language that the pupil has saved on the server, or the phone's if there is none. */
async function restoreLanguage() {
  const { val } = await succeeded(Api.getSharedVal({ key: languageKey }, { limit: 3000 }));
  await switchLanguage(recordIn(val).langmkstudent ?? localStorage.getItem(phoneKey));
}

/** Saves the pupil's choice on the server first, and then shows it. If saving fails, the language stays the same. */
export async function saveLanguage(code: LangCode) {
  await changeLanguageSetting(code);
  forgetPending();
  useUserUses().setUserUse({ userId: useUser().userId, langType: code });
  await switchLanguage(code);
}

/** Loads everything that the first screen needs, after a login or with a restored session. */
async function afterLogin() {
  forgetStars();
  sessionStorage.setItem(deviceKey, phone.uuid);
  await Promise.all([useUser().loadAccess(), getColumnLimit()]);
  await setLangBeforePageJump();
  useUserUses().setUserUse({ userId: useUser().userId, langType: langType.value });
  keepUnsent(localStorage, outbox);
  void outbox.closeBegun().then(() => outbox.flush());
  // The screens work without these, so nobody waits for them.
  void checkPersonalSetting().catch((error) => console.info('[session listening]', error));
  void useUser()
    .checkMatchOpen()
    .catch((error) => console.warn('[session checkMatchOpen]', error));
}

export async function login(account: string, password: string) {
  const user = useUser();
  await user.login({ account, password });
  try {
    if (!languageToSave()) await restoreLanguage().catch((error) => console.warn('[session language]', error));
    await afterLogin();
    remember(lastAccount, user.name ?? '');
  } catch (error) {
    user.clear();
    throw error;
  }
}

const lastAccount = 'account';
/** The account that was last used on this phone. Its pupil only has to type the password. */
export const knownAccount = () => localStorage.getItem(lastAccount) ?? '';

/** Logs out after a confirmation. */
export async function logout() {
  const stay = await ask({
    title: getLang('要退出登录吗？'),
    text: getLang('账号帮你记着，下次只要输入密码。'),
    cancel: getLang('退出登录'),
    ok: getLang('再玩一会儿'),
    stays: true,
  });
  if (stay) return;
  try {
    await succeeded(Api.logout());
    useUser().clear();
    await router.replace('/login/');
  } catch (error) {
    await catchErrorMessage(error);
  }
}

let running: Promise<void> | undefined;

/**
 * Resolves once a pupil is logged in and their details are loaded. Restores the session from the cookie if there is
 * one. Rejects if nobody is logged in or the server can't be reached.
 */
export function auth(): Promise<void> {
  running ??= check().finally(() => (running = undefined));
  return running;
}

/** `auth` rejects with this if there is no session. */
export const noSession = { err: errIsLogout, msg: '请先登录' };

async function check() {
  const user = useUser();
  if (user.isKnown && user.accessConfig) return;
  if (!user.token && !user.restore()) throw noSession;
  await user.info();
  await afterLogin();
}
