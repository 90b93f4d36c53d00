import type { RouteRecordRaw } from 'vue-router';
import { columnState } from './core/columns';
import { pages } from './core/games';
import type { ContestRunner } from './screens/contest/runners';
import type { RunnerName } from './screens/exam/runners';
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

const exam = (path: string, runner: RunnerName): RouteRecordRaw => ({
  path,
  component: () => import('./screens/exam/Exam.vue'),
  props: { runner },
});

const contest = (path: string, runner: ContestRunner): RouteRecordRaw => ({
  path,
  component: () => import('./screens/contest/ContestExam.vue'),
  props: { runner },
});

/** A column of pages opens with its first page. */
const ofPages = (column: string) => (pages.some(({ shelf }) => shelf === column) ? { column } : {});

/** Every screen. All but the first ones are loaded when they are opened. */
export const routes: RouteRecordRaw[] = [
  { path: '/', name: 'home', component: Home },
  { path: '/splash/', name: 'splashscreen', component: Splash, meta: { open: true } },
  { path: '/login/', name: 'login', component: Login, meta: { open: true } },
  { path: '/find/', component: () => import('./screens/find/Find.vue'), meta: { column: 'games' } },
  { path: '/find/practice/', component: () => import('./screens/find/FindSecond.vue'), meta: ofPages('practice') },
  { path: '/find/level/', component: () => import('./screens/find/FindThird.vue') },
  { path: '/homework/', component: () => import('./screens/homework/HomeworkIndex.vue'), meta: { column: 'homework' } },
  { path: '/homework/ready/', component: () => import('./screens/homework/Ready.vue') },
  { path: '/levelTest/', component: () => import('./screens/levels/Levels.vue'), meta: { column: 'levelTest' } },
  exam('/homework/exam/', 'HomeworkExam'),
  exam('/levelTest/exam/', 'LevelTestExam'),
  exam('/pelora/exam/', 'PeloraExam'),
  exam('/testing/exam/', 'TestingExam'),
  exam('/aiTest/exam/', 'AiTestExam'),
  { path: '/aiTest/', component: () => import('./screens/aiTest/AiTestIndex.vue') },
  { path: '/aiTest/finish/', component: () => import('./screens/aiTest/AiTestFinish.vue') },
  { path: '/analysis/', component: () => import('./screens/analysis/PracticeAnalysis.vue') },
  { path: '/history/', component: () => import('./screens/analysis/History.vue') },
  { path: '/pelora/aiAnalysisItem/', component: () => import('./screens/analysis/AiAnalysisItem.vue') },
  { path: '/set/', component: () => import('./screens/settings/Set.vue') },
  { path: '/clock/', component: () => import('./screens/clock/ClockTool.vue') },
  { path: '/homework/finish/', component: () => import('./screens/results/HomeworkFinish.vue') },
  { path: '/levelTestFinish/', component: () => import('./screens/results/LevelTestFinish.vue') },
  { path: '/pelora/finish/', component: () => import('./screens/results/PeloraFinish.vue') },
  { path: '/testing/finish/', component: () => import('./screens/results/TestingFinish.vue') },
  {
    path: '/paperless/',
    component: () => import('./screens/contest/ContestRoomList.vue'),
    meta: { column: 'contest' },
    // A school may have only the class's contests.
    beforeEnter: () =>
      columnState('paperless') === 'open' || columnState('classpk') !== 'open' || { path: '/classpk/', replace: true },
  },
  contest('/paperless/exam', 'LiveContestExam'),
  { path: '/classpk/', component: () => import('./screens/contest/ScoreExchange.vue') },
  contest('/classpk/exam/', 'ClassPkExam'),
  { path: '/classpk/finishedRank/', component: () => import('./screens/contest/FinishedRank.vue') },
  { path: '/:rest(.*)', redirect: '/' },
];
