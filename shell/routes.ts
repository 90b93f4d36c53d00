import type { RouteRecordRaw } from 'vue-router';
import Home from './screens/home/Home.vue';
import Login from './screens/login/Login.vue';
import Splash from './screens/splash/Splash.vue';

declare module 'vue-router' {
  interface RouteMeta {
    /** Can be seen without a login. */
    open?: boolean;
    /** The home column that leads here (a key of `protocol/columns.ts`): its building opens this screen. */
    column?: string;
  }
}

/** Every screen. All but the first ones are loaded when they are opened. */
export const routes: RouteRecordRaw[] = [
  { path: '/', name: 'home', component: Home },
  { path: '/splash/', name: 'splashscreen', component: Splash, meta: { open: true } },
  { path: '/login/', name: 'login', component: Login, meta: { open: true } },
  { path: '/find/', component: () => import('./screens/find/Find.vue'), meta: { column: 'games' } },
  { path: '/find/practice/', component: () => import('./screens/find/FindSecond.vue'), meta: { column: 'practice' } },
  { path: '/find/level/', component: () => import('./screens/find/FindThird.vue'), meta: { column: 'levelTest' } },
  { path: '/:rest(.*)', redirect: '/' },
];
