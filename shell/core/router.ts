import { createRouter, createWebHashHistory, type RouteLocationNormalized, type RouteLocationRaw } from 'vue-router';
import { download } from '../../protocol/download';
import { recordNavigation } from './access';
import { app } from './app';
import { takeBackKey } from './backKey';
import { columnState, tellClosed } from './columns';
import { toast } from './notice';
import { trapBrowserBack } from './phone';
import { mendSheets } from './sheets';
import { useUser } from './stores/user';
import { getLang } from './texts';

// First, so that it sees the browser's back button before the router does.
trapBrowserBack();

/** The screens import this file, so the start script adds their routes. */
const vueRouter = createRouter({ history: createWebHashHistory(), routes: [] });

/** The event word of the navigation under way; goes into its access record. */
let recordEvent: string | undefined;
/** The screens behind the present one, the nearest last. */
const trail: string[] = [];
/** Whether the screen that is left is one of them. */
let staysBehind = false;

function follow(to: RouteLocationNormalized, from: RouteLocationNormalized) {
  if (staysBehind && to.path !== from.path) trail.push(from.fullPath);
  // A screen may come twice with other contents, such as the analysis of all papers and that of one.
  const before = to.name === 'home' || to.name === 'login' ? 0 : trail.indexOf(to.fullPath);
  if (before >= 0) trail.length = before;
}
let started = false;

/** The app starts anew and goes on there. */
function restartAt({ fullPath }: RouteLocationNormalized) {
  history.replaceState(history.state, '', `#${fullPath}`);
  location.reload();
}

/** Where the pupil is being led. */
let goal: RouteLocationNormalized | undefined;

export const splash = 'splashscreen';

/** Only routes of the app are followed, whatever stands in the address. */
export function inAppRoute(target: unknown): string {
  if (typeof target !== 'string' || !target.startsWith('/') || target.startsWith('//')) return '/';
  const { matched, name, query } = vueRouter.resolve(target);
  // A login screen that was loaded anew still knows where it leads.
  if (name === 'login') return inAppRoute(query.redirect);
  return matched.length && name !== splash ? target : '/';
}

vueRouter.beforeEach((to) => {
  if (to.name === splash) return true;
  // Every start passes the splash screen, which takes up the session.
  if (!started) return { name: splash, query: { redirect: to.fullPath }, replace: true };
  if (!to.meta.open && !useUser().isKnown) return { name: 'login', query: { redirect: to.fullPath }, replace: true };
  return true;
});
vueRouter.beforeEach((to, from) => {
  const { column } = to.meta;
  const state = column ? columnState(column) : 'open';
  if (state === 'open' || state === 'unknown') return true;
  void tellClosed(column!);
  // Whoever comes back from a screen must get away from it.
  return recordEvent || from.meta.open ? { path: '/', replace: true } : false;
});
vueRouter.beforeEach((to) => {
  goal = to;
  globalThis.awaitCode?.(
    () => goal === to,
    () => restartAt(to),
  );
});
vueRouter.beforeResolve(mendSheets);
vueRouter.afterEach((to, from, failure) => {
  // One that was given up may end after the next has begun.
  if (goal === to) goal = undefined;
  if (!failure) {
    recordNavigation(to, recordEvent);
    follow(to, from);
  }
  recordEvent = undefined;
});

/** The stamp of the app that the server has now; none while it can't be reached. */
async function newestRelease(): Promise<string | undefined> {
  try {
    const page = await (await download(location.pathname, 2000, 1, 'no-store')).text();
    // Anything else is no page of ours: networks answer with their own when they want a login.
    return /app\.release = '(\d+)'/.exec(page)?.[1];
  } catch {
    return undefined;
  }
}

/** The screen that couldn't be loaded last. */
let missing = '';

/** Screens of an app that is no longer the newest may be gone from the server. */
vueRouter.onError(async (error, to) => {
  console.warn('[router]', error);
  if (goal === to) goal = undefined;
  const release = await newestRelease();
  const isOutdated = release && release !== app.release;
  if (isOutdated) sessionStorage.setItem('updateReload', 'true');
  // Some browsers don't ask for a script again that has failed once: only a new start does.
  if (isOutdated || (release && missing === to.path)) return restartAt(to);
  missing = to.path;
  toast(getLang('网络出错了，请稍后重试'), { type: 'error' });
});

const go = (to: RouteLocationRaw, event?: string, stays = false) => {
  recordEvent = event;
  staysBehind = stays;
  return vueRouter.replace(to);
};

export const router = {
  vue: vueRouter,
  /**
   * Goes to a screen. `event` says what led there ("back"). The browser's history keeps one entry for the whole app:
   * its back button is our back key.
   */
  push: (to: RouteLocationRaw, event?: string) => go(to, event, true),
  /** As `push`, for a screen that nobody comes back to, such as a paper that is over. */
  replace: (to: RouteLocationRaw) => go(to),
  /** To the screen that led here; after a new start to `home`. */
  back: (home: string) => go(trail.at(-1) ?? home, 'back'),
  get isGoingBack() {
    return recordEvent === 'back';
  },
  get current() {
    return vueRouter.currentRoute.value;
  },
  /** The splash screen has done its work. */
  start(target: RouteLocationRaw) {
    started = true;
    return go(target, 'start');
  },
  /** The back key on screens that don't take it themselves: home. */
  backbuttonHandler: () => void go('/', 'back'),
};
vueRouter.push = (to) => router.push(to);
takeBackKey(router.backbuttonHandler);

/** The server says that nobody is logged in: to the login screen, and back here afterwards, also into the game. */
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
