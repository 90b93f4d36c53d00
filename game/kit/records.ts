import { clock } from '../../engine/clock';
import { isLangCode } from '../../lang/load';
import { defaultListening, type Listening } from '../../protocol/listening';
import type { LangCode } from '../../protocol/records';

export type Query = Readonly<Record<string, string | undefined>>;

/** Parses the parameters of a URL. Values aren't decoded, and end before a second "=". */
export function parseQuery(search: string): Query {
  const query: Record<string, string | undefined> = Object.create(null);
  for (const part of search.replace(/^\?/, '').split('&')) {
    const [name = '', value] = part.split('=');
    if (name) query[name] = value;
  }
  return query;
}

export const $_GET = parseQuery(globalThis.location?.search ?? '');

/** The page's language. */
export let FONT_TYPE: LangCode = isLangCode($_GET.lang) ? $_GET.lang : 'CN';

export function setFontType(code: LangCode): void {
  FONT_TYPE = code;
}

export interface Domains {
  www: string;
  api: string;
  login: string;
  tts: string;
  jjpt: string;
}

/** Settings of the page. Games add their own fields by extending this interface. */
export interface Configs {
  /** Whether the page runs in development mode. */
  debug: boolean;
  /** The game's name on the server. */
  name: string;
  version: string;
  env: 'prod' | 'dev' | 'local';
  domain: Domains;
  /** Base URL of the static site. */
  url: string;
  /** Width / height of the screen, rounded up to two decimals. */
  screenScale: number;
  /** The layout class for this screen. */
  screenAdapt: 1.34 | 1.6 | 1.78 | 2;
  deviceUuid: string;
  token?: string;
  /** The app that the page runs in. Results are stored under its name. */
  app: string;
  /** When the page's script started, on the page's clock. */
  starttime: number;
  isMobile: boolean;
  userId?: string | number;
  /** Sent as `gameParams` of visits and results. */
  params: Record<string, unknown>;
  /** Test builds only: percentage of contest questions that the page answers correctly by itself. */
  autoSubmitRate?: number;
  /** How the pupil listens to questions and types answers. */
  userset: Listening;
}

/** Name of the student app. With it, results are sent to the practice service. */
export const STUDENT_APP = 'mkstudent-app';

export const NO_DEVICE = 'f'.repeat(32);

const origin = globalThis.location?.origin ?? '';

export const $_configs: Configs = {
  debug: false,
  name: '',
  version: '',
  env: 'prod',
  domain: { www: origin, api: origin, login: origin, tts: origin, jjpt: `${origin}/jjpt` },
  url: origin,
  screenScale: 1.78,
  screenAdapt: 1.78,
  deviceUuid: NO_DEVICE,
  app: 'pelora-app',
  starttime: clock.now(),
  isMobile: /Android|webOS|iPhone|iPod|BlackBerry/i.test(globalThis.navigator?.userAgent ?? ''),
  params: {},
  userset: defaultListening,
};

/** Parameters of the round. Games change them while they run. */
export interface Params {
  mode?: string;
  levelId?: number;
  type?: string | number;
  /** The level's time limit and the time used, in milliseconds. -1 means no limit. */
  finishLimit?: number;
  finishTime?: number;
  [more: string]: unknown;
}

export const $_params: Params = {};

/**
 * Results of this game by mode and level ("normal_3"), the last result ("recently"), and other records that pages store
 * here.
 */
export const $_cache: Record<string, unknown> = {};

/** The request for questions, which the opening page has passed on. `qtype` in the URL overrides its own. */
export let $_qparams: Record<string, unknown> = {};
/** Layout of the calculations: in a line ("tra") or in a column ("ver"). */
export let $_qtype: 'tra' | 'ver' | undefined;

export function setQparams(param: Record<string, unknown>): void {
  $_qparams = param;
  const type = $_GET.qtype ?? param.qtype;
  $_qtype = type === 'tra' || type === 'ver' ? type : undefined;
}

/** Objects of the waste sorting game, as category and number. */
export const grabageIds: readonly string[] = [10, 6, 6, 4].flatMap((count, category) =>
  Array.from({ length: count }, (_, i) => `${category + 1}_${i + 1}`),
);
