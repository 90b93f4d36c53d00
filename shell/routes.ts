import type { Component } from 'vue';
import type { RouteRecordRaw } from 'vue-router';
import { columnState } from './core/columns';
import { pages } from './core/games';
import { usePaper } from './core/stores/paper';
import type { ContestRunner } from './screens/contest/runners';
import type { RunnerName } from './screens/exam/runners';
import Home from './screens/home/Home.vue';
import Login from './screens/login/Login.vue';
import Splash from './screens/splash/Splash.vue';

declare module 'vue-router' {
  interface RouteMeta {
    /** Whether the screen can be opened without a login. */
    open?: boolean;
    /**
     * Key of the column that the screen belongs to (see `protocol/columns.ts`). If the column is closed, so are its
     * screens.
     */
    column?: string;
    /** The screen that opens from the column's building on the home screen. */
    isDoor?: true;
  }
}

const exam = (path: string, runner: RunnerName, column?: string): RouteRecordRaw => ({
  path,
  component: () => import('./screens/exam/Exam.vue'),
  props: { runner },
  meta: { column },
});

const result = (path: string, component: () => Promise<Component>): RouteRecordRaw => ({
  path,
  component,
  beforeEnter: ({ query }) => usePaper().recall(Number(query.at)),
});

const contest = (path: string, runner: ContestRunner, column: string): RouteRecordRaw => ({
  path,
  component: () => import('./screens/contest/ContestExam.vue'),
  props: { runner },
  meta: { column },
});

/** Makes a launcher the entrance of its column if the column has game pages. */
const doorTo = (column: string) =>
  pages.some(({ shelf }) => shelf === column) ? { column, isDoor: true as const } : {};

/**
 * All screens. Most are loaded when they are first opened.
 *
 * Result screens belong to no column, so that a pupil still sees a result if the school closes the column in the
 * meantime.
 */
export const routes: RouteRecordRaw[] = [
  { path: '/', name: 'home', component: Home },
  { path: '/splash/', name: 'splashscreen', component: Splash, meta: { open: true } },
  { path: '/login/', name: 'login', component: Login, meta: { open: true } },
  { path: '/find/', component: () => import('./screens/find/Find.vue'), meta: { column: 'games', isDoor: true } },
  { path: '/find/practice/', component: () => import('./screens/find/FindSecond.vue'), meta: doorTo('practice') },
  { path: '/find/level/', component: () => import('./screens/find/FindThird.vue'), meta: { column: 'levelTest' } },
  {
    path: '/homework/',
    component: () => import('./screens/homework/HomeworkIndex.vue'),
    meta: { column: 'homework', isDoor: true },
  },
  { path: '/homework/ready/', component: () => import('./screens/homework/Ready.vue'), meta: { column: 'homework' } },
  {
    path: '/levelTest/',
    component: () => import('./screens/levels/Levels.vue'),
    meta: { column: 'levelTest', isDoor: true },
  },
  exam('/homework/exam/', 'HomeworkExam', 'homework'),
  exam('/levelTest/exam/', 'LevelTestExam', 'levelTest'),
  exam('/pelora/exam/', 'PeloraExam'),
  exam('/testing/exam/', 'TestingExam', 'homework'),
  exam('/aiTest/exam/', 'AiTestExam', 'house'),
  { path: '/aiTest/', component: () => import('./screens/aiTest/AiTestIndex.vue'), meta: { column: 'house' } },
  result('/aiTest/finish/', () => import('./screens/aiTest/AiTestFinish.vue')),
  { path: '/analysis/', component: () => import('./screens/analysis/PracticeAnalysis.vue'), meta: { column: 'house' } },
  { path: '/history/', component: () => import('./screens/analysis/History.vue'), meta: { column: 'house' } },
  { path: '/pelora/aiAnalysisItem/', component: () => import('./screens/analysis/AiAnalysisItem.vue') },
  { path: '/set/', component: () => import('./screens/settings/Set.vue') },
  { path: '/clock/', component: () => import('./screens/clock/ClockTool.vue') },
  result('/homework/finish/', () => import('./screens/results/HomeworkFinish.vue')),
  result('/levelTestFinish/', () => import('./screens/results/LevelTestFinish.vue')),
  result('/pelora/finish/', () => import('./screens/results/PeloraFinish.vue')),
  result('/testing/finish/', () => import('./screens/results/TestingFinish.vue')),
  {
    path: '/paperless/',
    component: () => import('./screens/contest/ContestRoomList.vue'),
    meta: { column: 'contest', isDoor: true },
    // A school may have switched on only the class contests.
    beforeEnter: () => columnState('paperless') === 'open' || { path: '/classpk/', replace: true },
  },
  contest('/paperless/exam', 'LiveContestExam', 'paperless'),
  { path: '/classpk/', component: () => import('./screens/contest/ScoreExchange.vue'), meta: { column: 'classpk' } },
  contest('/classpk/exam/', 'ClassPkExam', 'classpk'),
  { path: '/classpk/finishedRank/', component: () => import('./screens/contest/FinishedRank.vue') },
  { path: '/:rest(.*)', redirect: '/' },
];
