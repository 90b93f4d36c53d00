import { ref, shallowRef, watch } from 'vue';
import { createRouter, createWebHashHistory, type RouteLocationNormalized, type RouteLocationRaw } from 'vue-router';
import { download } from '../../protocol/browser/download';
import { recordNavigation } from './access';
import { alarm } from './alarm';
import { app } from './app';
import { takeBackKey } from './backKey';
import { columnState, tellClosed } from './columns';
import { layers, toast } from './notice';
import { trapBrowserBack } from './phone';
import { mendSheets } from './sheets';
import { stage } from './stage';
import { useUser } from './stores/user';
import { getLang } from './texts';

// Runs before the router is created, so that it handles the browser's back button first.
trapBrowserBack();

/** The start script adds the routes, because the screens import this file. */
const vueRouter = createRouter({ history: createWebHashHistory(), routes: [] });

/** The event of the current navigation, for its access record. */
let recordEvent: string | undefined;
/** Addresses of the previous screens, the latest last. The back button returns to them. */
const trail: string[] = [];
/** Whether the back button may return to the screen that is being left. */
let staysBehind = false;

function follow(to: RouteLocationNormalized, from: RouteLocationNormalized) {
  if (staysBehind && to.path !== from.path) trail.push(from.fullPath);
  // Compares full addresses, because a screen may be opened twice with different content, such as the analysis of all
  // papers and that of one.
  const before = to.name === 'home' || to.name === 'login' ? 0 : trail.indexOf(to.fullPath);
  if (before >= 0) trail.length = before;
}
let started = false;

/** Restarts the app at this screen. */
function restartAt({ fullPath }: RouteLocationNormalized) {
  history.replaceState(history.state, '', `#${fullPath}`);
  location.reload();
}

/** The screen that is being opened. */
const goal = shallowRef<RouteLocationNormalized>();

/** Milliseconds after which the app says that a screen is still loading. */
const SLOW = 300;
/** Whether a screen is taking long to open. The app then says so, because pupils would tap again, or elsewhere. */
export const isSlow = ref(false);
let slowTimer = 0;
watch(
  () => Boolean(goal.value),
  (isOpening) => {
    clearTimeout(slowTimer);
    isSlow.value = false;
    if (isOpening) slowTimer = window.setTimeout(() => (isSlow.value = true), SLOW);
  },
);

export const splash = 'splashscreen';

/** Returns the address if it is a screen of the app, otherwise the home screen's. The address may come from outside. */
export function inAppRoute(target: unknown): string {
  if (typeof target !== 'string' || !target.startsWith('/') || target.startsWith('//')) return '/';
  const { matched, name, query } = vueRouter.resolve(target);
  // The address of a reloaded login screen still contains the real target.
  if (name === 'login') return inAppRoute(query.redirect);
  return matched.length && name !== splash ? target : '/';
}

vueRouter.beforeEach((to) => {
  if (to.name === splash) return true;
  // Every start opens the splash screen first, which restores the session.
  if (!started) return { name: splash, query: { redirect: to.fullPath }, replace: true };
  if (!to.meta.open && !useUser().isKnown) return { name: 'login', query: { redirect: to.fullPath }, replace: true };
  return true;
});
vueRouter.beforeEach((to, from) => {
  const { column } = to.meta;
  const state = column ? columnState(column) : 'open';
  if (state === 'open' || state === 'unknown') return true;
  void tellClosed(column!);
  // The column is closed. The pupil stays on the current screen, unless they are going back or come from the login.
  // Then the home screen opens.
  return recordEvent || from.meta.open ? { path: '/', replace: true } : false;
});
vueRouter.beforeEach((to) => {
  goal.value = to;
  globalThis.awaitCode?.(
    () => goal.value === to,
    () => restartAt(to),
  );
});
vueRouter.beforeResolve(mendSheets);
vueRouter.afterEach((to, from, failure) => {
  // An abandoned navigation may end after the next one has begun.
  if (goal.value === to) goal.value = undefined;
  if (!failure) {
    recordNavigation(to, recordEvent);
    follow(to, from);
  }
  recordEvent = undefined;
});

/**
 * Returns the release of the app on the server, or `undefined` if the server doesn't answer within `patience`
 * milliseconds.
 */
async function newestRelease(patience = 2000): Promise<string | undefined> {
  try {
    const page = await (await download(location.pathname, patience, 1, 'no-store')).text();
    // The release is missing if a network that wants a login answers with its own page.
    return /app\.release = '(\d+)'/.exec(page)?.[1];
  } catch {
    return undefined;
  }
}

/** Restarts the app with a new release. The HTML page then says that it is updating. */
function restartUpdated(to: RouteLocationNormalized) {
  sessionStorage.setItem('updateReload', 'true');
  restartAt(to);
}

/**
 * Restarts an app that has stayed open during an update, because its games would already be new, but not its screens.
 * Only does so on the home screen while nothing covers it, so that it never interrupts a game. If a countdown is
 * running, it waits until the home screen is next opened without one.
 */
export async function followUpdate(): Promise<void> {
  const release = await newestRelease();
  const isFree =
    router.current.name === 'home' && !goal.value && !stage.covered && !layers.length && alarm.timeState === 'stop';
  // Tries each release only once. Otherwise a cache that returns the old page would restart the app again and again.
  if (!isFree || !release || release === app.release || sessionStorage.getItem('lastUpdate') === release) return;
  sessionStorage.setItem('lastUpdate', release);
  restartUpdated(router.current);
}

/** Path of the screen that last failed to load. */
let missing = '';

/** Handles a screen whose code fails to load. After an update, the server may no longer have the old version's files. */
async function handleMissing(error: unknown, to: RouteLocationNormalized) {
  console.warn('[router]', error);
  const [wanted, here] = [goal.value, router.current];
  // From the second failure on, only a restart may help, so it is worth a longer wait.
  const release = await newestRelease(missing === to.path ? 8000 : undefined);
  // The pupil may have opened another screen or a game meanwhile.
  if (goal.value !== wanted || router.current !== here) return;
  goal.value = undefined;
  if (release && release !== app.release) return restartUpdated(to);
  // Some browsers don't request a failed script again until the page is reloaded.
  if (release && missing === to.path) return restartAt(to);
  missing = to.path;
  toast(getLang('网络出错了，请稍后重试'), { type: 'error' });
}
// A screen that the pupil has given up may still fail to load.
vueRouter.onError((error, to) => goal.value === to && handleMissing(error, to));

const go = (to: RouteLocationRaw, event?: string, stays = false) => {
  recordEvent = event;
  staysBehind = stays;
  return vueRouter.replace(to);
};

export const router = {
  vue: vueRouter,
  /**
   * Opens a screen. `event` says why, for example "back". The browser's history has one entry for the whole app,
   * because the browser's back button acts as the back key.
   */
  push: (to: RouteLocationRaw, event?: string) => go(to, event, true),
  /** Like `push`, but the pupil can't go back to the current screen, for example a finished paper. */
  replace: (to: RouteLocationRaw) => go(to),
  /** Returns to the previous screen, or to `home` after a restart. */
  back: (home: string) => go(trail.at(-1) ?? home, 'back'),
  /** Stays on the current screen, even if another one is still loading. */
  stay() {
    if (!goal.value) return;
    goal.value = undefined;
    void go(vueRouter.currentRoute.value.fullPath);
  },
  get isGoingBack() {
    return recordEvent === 'back';
  },
  get current() {
    return vueRouter.currentRoute.value;
  },
  /** Handles code of the current screen that fails to load. */
  handleMissing: (error: unknown) => handleMissing(error, router.current),
  /** Opens the first screen after the splash screen. */
  start(target: RouteLocationRaw) {
    started = true;
    return go(target, 'start');
  },
  /** The default for the back key: opens the home screen. */
  backbuttonHandler: () => void go('/', 'back'),
};
vueRouter.push = (to) => router.push(to);
takeBackKey(router.backbuttonHandler);

/**
 * Opens the login screen after the server has said that nobody is logged in. The pupil then returns to this screen, and
 * to the `game` if there was one.
 */
export function logoutHandler(game?: string) {
  const user = useUser();
  if (user.token)
    toast(getLang('帐号在其它设备登录了，请重新登录'), { type: 'warning', duration: 8000, showClose: true });
  user.clear();
  const { name, path, query } = router.current;
  if (name === splash || !started) {
    console.info('[core.logoutHandler] 启动页不跳转登录页');
    return;
  }
  const here = vueRouter.resolve({ path, query: { ...query, game } }).fullPath;
  void router.replace({ path: '/login/', query: { redirect: query.redirect ?? here } });
}
