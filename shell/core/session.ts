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

const pending = 'user-set-langType';
/** The phone's own language: the one chosen before a login. A pupil's saved language doesn't change it. */
const phoneKey = 'phone-langType';

/** Shows the language that was shown last. A phone without a language of its own keeps this one. */
export async function startLanguage() {
  const last = localStorage.getItem('langType') ?? app.lang;
  if (!localStorage.getItem(phoneKey)) remember(phoneKey, last);
  await switchLanguage(last);
}

/** Shown at once, and saved as soon as somebody is logged in. */
export async function chooseLanguage(code: LangCode) {
  await switchLanguage(code);
  // Another one was chosen meanwhile.
  if (langType.value !== code) return;
  remember(pending, code);
  if (useUser().isKnown) await setLangBeforePageJump();
  else remember(phoneKey, code);
}

/** Makes a language chosen before the login the pupil's own. */
export async function setLangBeforePageJump() {
  const code = localStorage.getItem(pending) as LangCode | null;
  if (!code) return;
  localStorage.removeItem(pending);
  useUserUses().setUserUse({ userId: useUser().userId, langType: code });
  await switchLanguage(code);
  changeLanguageSetting(code).catch(() => {
    // Goes out with the next start, unless another one is chosen first.
    if (langType.value === code) remember(pending, code);
  });
}

/** On another phone, or after somebody else, pupils find the language that they chose last; who has chosen none, the phone's. */
async function restoreLanguage() {
  const { val } = await succeeded(Api.getSharedVal({ key: languageKey }, { limit: 3000 }));
  await switchLanguage(recordIn(val).langmkstudent ?? localStorage.getItem(phoneKey));
}

/** The pupil's own choice: it shows everywhere once the server has it, and stays as it was when that fails. */
export async function saveLanguage(code: LangCode) {
  await changeLanguageSetting(code);
  localStorage.removeItem(pending);
  useUserUses().setUserUse({ userId: useUser().userId, langType: code });
  await switchLanguage(code);
}

/** What follows a login or a restored session, before the first screen. */
async function afterLogin() {
  forgetStars();
  sessionStorage.setItem(deviceKey, phone.uuid);
  await Promise.all([useUser().loadAccess(), getColumnLimit()]);
  await setLangBeforePageJump();
  useUserUses().setUserUse({ userId: useUser().userId, langType: langType.value });
  keepUnsent(localStorage, outbox);
  void outbox.closeBegun().then(() => outbox.flush());
  // The screens work without these.
  void checkPersonalSetting().catch((error) => console.info('[session listening]', error));
  void useUser()
    .checkMatchOpen()
    .catch((error) => console.warn('[session checkMatchOpen]', error));
}

export async function login(account: string, password: string) {
  const user = useUser();
  await user.login({ account, password });
  try {
    if (!localStorage.getItem(pending))
      await restoreLanguage().catch((error) => console.warn('[session language]', error));
    await afterLogin();
    remember(lastAccount, user.name ?? '');
  } catch (error) {
    user.clear();
    throw error;
  }
}

const lastAccount = 'account';
/** Who logged in here last: needs only the password. */
export const knownAccount = () => localStorage.getItem(lastAccount) ?? '';

/** Logs out, if the pupil means it. */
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
